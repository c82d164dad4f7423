// Operations that can be called by name at run time: by bindings in the scene data, as steps of the
// story, or at the end of a dialog. A name is only looked up; no text is ever run as code.
#pragma once

#include "engine/bus.h"
#include "engine/handler.h"
#include "engine/journal.h"
#include "engine/value.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

class Calls {
  public:
    using Function = std::function<void(const Arguments&)>;

    Calls(Journal& journal, Bus& bus) : journal_(journal), bus_(bus) {}

    void add(std::string_view module, std::string_view operation, Function function) {
        modules_[std::string(module)][std::string(operation)] = std::move(function);
    }

    /// Adds a member function whose parameters are texts, numbers or flags. Arguments that a caller
    /// leaves out are "", 0 or false.
    template<class Module, class... Parameters>
    void add(std::string_view module, std::string_view operation, Module* object,
             void (Module::*function)(Parameters...)) {
        add(module, operation, [object, function](const Arguments& given) {
            pass(object, function, given, std::index_sequence_for<Parameters...>());
        });
    }

    void remove(std::string_view module) {
        if (const auto found = modules_.find(module); found != modules_.end())
            modules_.erase(found);
    }
    void clear() { modules_.clear(); }

    std::vector<std::string> modules() const {
        std::vector<std::string> names;
        for (const auto& [module, operations] : modules_) names.push_back(module);
        return names;
    }
    bool loaded(std::string_view module) const { return modules_.contains(module); }
    bool offers(std::string_view module, std::string_view operation) const {
        return find(module, operation);
    }

    /// Calls the operation if the module offers it; false if it does not.
    bool call_if_offered(std::string_view module, std::string_view operation,
                         const Arguments& arguments = {}) const {
        const Function* function = find(module, operation);
        if (!function) return false;
        const Function running = *function; // it may unload its own module
        bus_.guard([&] { running(arguments); });
        return true;
    }

    /// Calls an operation that has to exist, and reports it if it does not.
    void call(std::string_view module, std::string_view operation,
              const Arguments& arguments = {}) const {
        if (call_if_offered(module, operation, arguments)) return;
        const std::string called = std::string(module) + "." + std::string(operation);
        journal_.trace("no operation " + called);
        journal_.unknown("operation", called);
    }

    /// Makes a handler from a text such as "rm_hall.use_key(inv_key, 2, $name)", in which $name is
    /// the name of the object that has the handler. Empty if the text has another form.
    Handler binding(std::string_view text) const;

  private:
    const Function* find(std::string_view module, std::string_view operation) const {
        const auto found = modules_.find(module);
        if (found == modules_.end()) return nullptr;
        const auto function = found->second.find(operation);
        return function == found->second.end() ? nullptr : &function->second;
    }

    template<class T>
    static T argument(const Arguments& given, std::size_t index) {
        static const Value absent;
        const Value& value = index < given.size() ? given[index] : absent;
        if constexpr (std::is_same_v<T, bool>)
            return as_flag(value);
        else if constexpr (std::is_arithmetic_v<T>)
            return static_cast<T>(as_number(value));
        else if constexpr (std::is_same_v<T, Value>)
            return value;
        else if constexpr (std::is_constructible_v<T, std::string>)
            return T(as_text(value));
        else
            return T(); // a Value cannot hold such a parameter
    }

    template<class Module, class... Parameters, std::size_t... Index>
    static void pass(Module* object, void (Module::*function)(Parameters...),
                     const Arguments& given, std::index_sequence<Index...>) {
        // Parameters may be string views: their texts are kept until the call has returned.
        std::tuple<Kept<Parameters>...> values{argument<Kept<Parameters>>(given, Index)...};
        (object->*function)(std::get<Index>(values)...);
    }
    template<class T>
    using Kept = std::conditional_t<std::is_same_v<std::remove_cvref_t<T>, std::string_view>,
                                    std::string, std::remove_cvref_t<T>>;

    Journal& journal_;
    Bus& bus_;
    std::map<std::string, std::map<std::string, Function, std::less<>>, std::less<>> modules_;
};

} // namespace engine
