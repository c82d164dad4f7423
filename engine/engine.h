// The engine that the game runs on. Time moves in steps of 1/60 s, and only within advance(): the
// window calls it in real time, and a test can play an hour in a moment.
#pragma once

#include "engine/bus.h"
#include "engine/calls.h"
#include "engine/configuration.h"
#include "engine/journal.h"
#include "engine/motion.h"
#include "engine/platform.h"
#include "engine/pointer.h"
#include "engine/profiles.h"
#include "engine/random.h"
#include "engine/scene.h"
#include "engine/settings.h"
#include "engine/sound_names.h"
#include "engine/sounds.h"
#include "engine/texts.h"
#include "engine/transporter.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct Folders {
    std::filesystem::path assets;           // what comes with the game
    std::filesystem::path player;           // profiles and settings
    std::filesystem::path output;           // pictures and tunes that the player saves
    std::filesystem::path more_assets = {}; // searched first: tests have small levels there
    std::filesystem::path sounds = {};      // as the build has rendered them
};

/// The level to run, and its parameter: a word or a number, never code.
struct LevelStart {
    std::string level, param;
};

class Engine {
  public:
    explicit Engine(const Folders& folders, std::uint64_t seed = 1);

  private:
    Moment now_ = 0;

  public:
    const Folders folders;
    Journal journal{now_};
    Random random;
    Bus bus{journal};
    Scene scene{journal};
    Motion motion{scene, journal, bus, now_};
    Pointer pointer{scene, bus};
    Transporter transporter{scene, motion, pointer};
    Texts texts{journal};
    Calls calls{journal, bus};
    Sounds sounds{motion, journal};
    const SoundNames sound_names{folders.assets / "sounds/names.txt"};
    Configuration configuration;
    Platform platform;
    Cursors cursors;
    MobileBridge mobile{journal};
    Browser browser{configuration, journal};
    Profiles profiles;
    Settings settings;

    /// The file of an asset path, "assets/...".
    std::filesystem::path asset(std::string_view path) const;

    /// Set by a window: saves what it shows as a PNG file; false if that fails.
    std::function<bool(const std::filesystem::path&)> save_screen;
    /// Set by a window: saves a picture or a sound of the game for the player to keep, and returns
    /// the new file; nothing if that fails.
    std::function<std::optional<std::filesystem::path>(const std::string& asset,
                                                       const std::string& name)>
        export_asset;

    double clock() const { return in_seconds(now_); }

    // -- time

    /// Lets time pass in whole steps, and keeps the remainder for the next call.
    void advance(double seconds);
    /// Makes the game run faster or slower; without a factor, at its usual speed.
    void set_time_scale(std::optional<double> factor) { time_scale_ = factor.value_or(1); }

    // -- the player

    void mouse_move(Vec to);
    void mouse_down(Vec at);
    /// Handles a press that the player made at `moment`, perhaps a while ago. False for the second
    /// press of a double click, which clicks nothing.
    bool press(Vec at, double moment);
    void mouse_up(Vec at);
    void mouse_leave();
    void key(int code); // a digit, a capital letter, or the code of another key, such as:
    static constexpr int BACKSPACE = 8, ENTER = 13;
    void type(std::string_view text);
    void set_width(double application_width);
    void to_background(); // stops updates and sounds
    void to_foreground();
    void close(); // saves everything first

    // -- levels

    /// Called to start a level; the first one has an empty name. The game deletes its old level,
    /// calls reset() and creates the new one.
    std::function<void(const LevelStart&)> on_start;
    void reset();
    void start();
    /// Switches at the end of the current update or input event, so the caller can finish first.
    void switch_level(LevelStart next);
    bool level_loading() const { return loading_; }
    void pause_level(bool paused);
    /// Closes the game at the end of the current update or input event.
    void quit();
    bool closed() const { return closed_; }

  private:
    /// Runs an update or an input event. Turns can be nested; when the outermost one ends, it
    /// carries out a requested level switch or quit.
    template<class Work>
    void turn(Work work);
    void step();
    bool ends_double_click(Vec at, double moment) const;
    void erase_last(const Object& edit);
    std::string unmark(const Object& edit);
    void run_level(const LevelStart& start);

    /// The last press that a double click can begin with.
    struct Press {
        double time = -1;
        Vec at;
        std::string on; // the name of the object
    } last_press_;
    double time_scale_ = 1;
    double unspent_ = 0;
    int turns_ = 0;
    std::optional<LevelStart> next_;
    bool loading_ = false, quits_ = false, closed_ = false, in_background_ = false;
    Subscription screenshots_;
};

} // namespace engine
