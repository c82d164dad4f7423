// The small things around the game: the machine it runs on, cursors, the mobile bridge, pages on
// the net.
#pragma once

#include "engine/configuration.h"
#include "engine/geometry.h"
#include "engine/journal.h"
#include "engine/value.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace engine {

/// What is known of the machine. A window fills it in.
struct Platform {
    std::string name = "linux";  // "android", "ios" and "mac" behave in ways of their own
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

/// Shapes of the pointer, numbered from 0 in the order in which a level registers them.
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

/// What only a telephone can do. Here it is recorded, and nothing leaves the machine.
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
    bool warned_of_performance = false; // once a run, whatever levels come and go

  private:
    Journal& journal_;
};

/// Opens a page whose address the build's configuration gives, and no other.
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
