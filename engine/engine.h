// The engine that a game stands on. It moves in steps of 1/60 s, whoever lets the time pass: a
// window, or a test that plays an hour in a moment.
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
#include <utility>

namespace engine {

struct Folders {
    std::filesystem::path assets;           // what comes with the game
    std::filesystem::path player;           // profiles and settings
    std::filesystem::path output;           // what the player is given
    std::filesystem::path more_assets = {}; // looked at first: a level that is tried out
    std::filesystem::path sounds = {};      // what the build has made of their texts
};

/// The level to run, and what it is told: a word or a number, never code.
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

    /// A window writes what it shows into that file, and tells whether it could.
    std::function<bool(const std::filesystem::path&)> save_screen;
    /// A window gives the player a picture or a sound of the game under that name, and tells the
    /// file if it could.
    std::function<std::optional<std::filesystem::path>(const std::string& asset,
                                                       const std::string& name)>
        export_asset;

    double clock() const { return in_seconds(now_); }

    // -- time

    /// Lets time pass, in whole steps; the rest is kept for the next call.
    void advance(double seconds);
    /// More or fewer steps a second; nothing for the usual pace.
    void set_time_scale(std::optional<double> factor) { time_scale_ = factor.value_or(1); }

    // -- the player

    void mouse_move(Vec to);
    void mouse_down(Vec at);
    /// What he did at that moment, and had to wait for. False for the second half of a double
    /// click: it does nothing.
    bool press(Vec at, double moment);
    void mouse_up(Vec at);
    void mouse_leave();
    void key(int code); // a character, or one of the codes below
    void type(std::string_view text);
    static constexpr int BACKSPACE = 8, ENTER = 13;
    void set_width(double application_width);
    void to_background(); // no update runs there, and all is silent
    void to_foreground();
    void close(); // all is saved

    // -- levels

    /// Called for every start, the first one with an empty level. The game ends its old level,
    /// calls reset() and makes the next.
    std::function<void(const LevelStart&)> on_start;
    void reset();
    void start();
    /// The caller goes on working; the switch comes when the running update or input is over.
    void switch_level(LevelStart next);
    bool level_loading() const { return loading_; }
    void pause_level(bool paused);
    /// The game closes when the running update or input is over.
    void quit();
    bool closed() const { return closed_; }

  private:
    /// An update or an input event. The outermost turn carries out a level switch when it ends.
    template<class Work>
    void turn(Work work);
    void step();
    bool ends_double_click(Vec at, double moment) const;
    void erase_last(const Object& edit);
    std::string unmark(const Object& edit);
    void run_level(const LevelStart& start);

    static constexpr double NEVER = -1;
    double pressed_ = NEVER; // when the player last did, unless each press counts there
    Vec pressed_at_;
    double time_scale_ = 1;
    double unspent_ = 0;
    int turns_ = 0;
    std::optional<LevelStart> next_;
    bool loading_ = false, quits_ = false, closed_ = false, in_background_ = false;
    Subscription screenshots_;
};

} // namespace engine
