// What surrounds the game: the machine it runs on, mouse cursors, the mobile bridge and web pages.
#pragma once

#include "engine/configuration.h"
#include "engine/geometry.h"
#include "engine/journal.h"
#include "engine/value.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

/// Facts about the machine, filled in by a window.
struct Platform {
    std::string name = "linux"; // or "android", "ios", "mac", on which the game behaves differently
    std::string version = "1.0"; // of the engine
    bool tablet = false;
    Vec screen{1366, 768};
    double application_width = 1366; // in field pixels: 1024, or more on a wide screen
    double frame_rate = 60;
    int draw_calls = 0;
    bool test_mode = false;
    bool sound_device = true;
    bool forced_fullscreen = false;

    bool mobile() const { return name == "ios" || name == "android"; }
};

/// Shapes of the mouse cursor, numbered from 0 in the order in which a level adds them.
class Cursors {
  public:
    int add(std::string picture, int system_cursor) {
        shapes_.push_back({std::move(picture), system_cursor});
        return static_cast<int>(shapes_.size()) - 1;
    }
    void set(int number) { current_ = number; }
    int current() const { return current_; }

    struct Shape {
        std::string picture;
        int system; // 0 none, 2 arrow, 4 hand, 10 four arrows
    };
    const Shape* shape() const {
        return current_ >= 0 && current_ < std::ssize(shapes_)
                   ? &shapes_[static_cast<std::size_t>(current_)]
                   : nullptr;
    }
    void reset() { *this = {}; }

  private:
    std::vector<Shape> shapes_;
    int current_ = 0;
};

/// Requests that only a phone can fulfil. Here they are only written to the journal.
class MobileBridge {
  public:
    explicit MobileBridge(Journal& journal) : journal_(journal) {}

    void call(const std::string& operation, const Value& argument = {}) {
        journal_.write("mobile",
                       argument.is_null() ? operation : operation + " " + as_text(argument));
    }

    std::string expansion = "ready"; // "download", "error"
    bool can_start = true, internet = true, rated = false;
    std::string language = "en";
    bool warned_of_performance = false; // once a run, not once a level

  private:
    Journal& journal_;
};

/// Opens web pages, but only those whose addresses are in the build's configuration.
class Browser {
  public:
    Browser(const Configuration& configuration, Journal& journal)
        : configuration_(configuration), journal_(journal) {}

    void open(const std::string& key) {
        const std::string address = configuration_.text(key);
        if (!address.starts_with("http://") && !address.starts_with("https://")) return;
        journal_.write("browser", address);
        if (show) show(address);
    }

    std::function<void(const std::string& address)> show;

  private:
    const Configuration& configuration_;
    Journal& journal_;
};

} // namespace engine
