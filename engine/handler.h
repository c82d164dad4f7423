// The handler of a scene object's event. It is a value, which can be copied, wrapped, replaced and
// cleared, whether it comes from code or from a binding in the scene data. An empty one does
// nothing.
#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <utility>

namespace engine {

/// What runs when an animation, a film, a timer or a flight has ended.
using Action = std::function<void()>;

struct Event {
    std::string sender; // the object's name
};

class Handler {
  public:
    Handler() = default;
    Handler(std::nullptr_t) {}

    template<std::invocable<const Event&> F>
    Handler(F function) : body_(std::make_shared<Body>(Body{std::move(function), {}})) {}

    template<std::invocable<> F>
    Handler(F function) : Handler([f = std::move(function)](const Event&) { f(); }) {}

    Handler(Action action) {
        if (action) *this = Handler([run = std::move(action)](const Event&) { run(); });
    }

    /// `text` is the binding as the scene data writes it: "rm_hall.get_cake(inv_cake)".
    static Handler bound(std::string text, std::function<void(const Event&)> function) {
        Handler handler;
        handler.body_ = std::make_shared<Body>(Body{std::move(function), std::move(text)});
        return handler;
    }

    explicit operator bool() const { return body_ != nullptr; }

    /// The handler may replace itself, or delete its object, while it runs.
    void operator()(const Event& event) const {
        if (const auto body = body_) body->function(event);
    }

    /// The text of a binding, empty for code.
    std::string binding() const { return body_ ? body_->binding : std::string(); }

    friend bool operator==(const Handler&, const Handler&) = default;

  private:
    struct Body {
        std::function<void(const Event&)> function;
        std::string binding;
    };
    std::shared_ptr<const Body> body_;
};

} // namespace engine
