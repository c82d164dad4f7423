// Levels, the background, the end of the program, and the services around the scene.
#include "tests/closed_folder.h"
#include "tests/engine/engine_fixture.h"
#include "tests/player_file.h"

#include <atomic>
#include <chrono>
#include <optional>
#include <stdexcept>
#include <thread>

namespace {

std::atomic<bool> disk_is_slow = false;

/// Makes everything that is written to the disk wait for that time.
std::jthread slow_down_disk(std::chrono::milliseconds time) {
    disk_is_slow = true;
    return std::jthread([time] {
        std::this_thread::sleep_for(time);
        disk_is_slow = false;
        disk_is_slow.notify_all();
    });
}

} // namespace

/// Replaces the system's function in all tests, which also makes them faster.
extern "C" int fsync(int) {
    disk_is_slow.wait(true);
    return 0;
}

namespace {

class LevelsTest : public EngineTest {
  protected:
    void SetUp() override {
        engine.on_start = [this](const LevelStart& start) {
            EXPECT_TRUE(engine.level_loading());
            engine.reset();
            scene.create("tmr_a", Kind::timer, hub::LEVEL);
            log.push_back("start " + start.level + start.param);
            if (start.level == "broken") engine.switch_level({"menu", ""});
        };
        engine.start();
    }

    /// Adds a player who has made that many steps.
    void play(const std::string& name, int steps) {
        engine.profiles.add(name);
        engine.profiles.make_current(name);
        engine.profiles.state["steps"] = steps;
    }
};

TEST_F(LevelsTest, the_level_changes_when_the_current_update_or_input_is_over) {
    motion.start_timer("tmr_a", 0.1, [&] {
        engine.switch_level({"level", "2"});
        log.push_back("the caller goes on");
    });
    motion.animate("tmr_a", alp, {{0.1, linear, 0}}, note("so do the others"));
    motion.animate("tmr_a", ang, {{0.2, linear, 0}}, note("never"));
    engine.pause_level(true);
    engine.pause_level(false);
    engine.advance(1);
    EXPECT_EQ(log, Names({"start ", "the caller goes on", "so do the others", "start level2"}));

    square("obj_exit", {100, 100});
    scene.set("obj_exit", On::mouse_down, [&] { engine.switch_level({"broken", ""}); });
    engine.pause_level(true);
    engine.sounds.play("aud_theme", Channel::soundtrack, true);
    engine.mouse_down({100, 100});
    EXPECT_EQ(log.back(), "start menu"); // a starting level may request a switch, too
    EXPECT_FALSE(engine.sounds.playing("aud_theme"));
    EXPECT_FALSE(scene.exists("obj_exit"));
    EXPECT_FALSE(motion.level_paused);
    EXPECT_FALSE(engine.level_loading());
}

TEST_F(LevelsTest, an_exception_in_the_games_code_is_reported_and_the_game_goes_on) {
    const auto subscription =
        engine.bus.subscribe(message::SCRIPT_ERROR, [&](const auto&, const Value& record) {
            log.push_back(record["error"]);
        });
    motion.animate("tmr_a", alp, {{0.1, linear, 0}},
                   [] { throw std::runtime_error("no such step"); });
    motion.animate("tmr_a", ang, {{0.1, linear, 0}}, note("the next"));
    engine.advance(0.2);
    EXPECT_EQ(log, Names({"start ", "no such step", "the next"}));
}

TEST_F(LevelsTest, in_the_background_nothing_moves) {
    motion.start_timer("tmr_a", 1, note("end"));
    motion.animate("tmr_a", alp, {{0.5, linear, 0}}, [&] { engine.to_background(); });
    engine.advance(2);
    engine.advance(100);
    EXPECT_EQ(log, Names({"start "}));
    engine.to_foreground();
    engine.advance(0.5);
    EXPECT_EQ(log.back(), "end");
}

TEST_F(LevelsTest, closing_the_game_saves_once_after_the_last_message) {
    engine.profiles.add("Ann");
    engine.profiles.make_current("Ann");
    engine.profiles.state["hint"] = 1;
    const auto subscription =
        engine.bus.subscribe(message::APPLICATION_CLOSING, [&](const auto&, const auto&) {
            engine.profiles.state["hint"] = 0.5;
        });
    engine.settings.set(Setting::gamma, 1.5); // the highest value allowed
    motion.start_timer("tmr_a", 0.1, [&] {
        engine.switch_level({"level", ""});
        engine.quit();
        EXPECT_FALSE(engine.closed());
    });
    engine.advance(1);
    EXPECT_TRUE(engine.closed());
    engine.close();
    EXPECT_EQ(log, Names({"start "}));
    EXPECT_EQ(engine.journal.texts("save").size(), 2u); // at the switch and at the end
    Engine later(engine.folders);
    EXPECT_TRUE(later.profiles.load());
    EXPECT_EQ(later.profiles.state["hint"], 0.5);
    EXPECT_EQ(later.settings[Setting::gamma], 1.5);
}

TEST_F(LevelsTest, a_killed_program_loses_only_the_last_moment) {
    play("Ann", 0);
    engine.profiles.save();
    play("Bob", 1);
    engine.settings.set(Setting::voice, 0.5);
    engine.advance(1);
    const auto is_saved = [this] {
        // If the settings appeared while `later` looks for them, it would take them for damaged.
        if (!std::filesystem::exists(engine.folders.player / "settings.json")) return false;
        Engine later(engine.folders);
        return later.profiles.load() && later.profiles.state["steps"] == 1 &&
               later.settings[Setting::voice] == 0.5;
    };
    for (int tries = 0; tries < 500 && !is_saved(); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(10)); // written by another thread
    EXPECT_TRUE(is_saved());
    engine.profiles.state["steps"] = 2;
    engine.to_background();
    engine.profiles.state["steps"] = 3;
    engine.profiles.load();
    EXPECT_EQ(engine.profiles.state["steps"], 2);
}

TEST_F(LevelsTest, going_to_the_background_saves_everything_even_on_a_slow_disk) {
    play("Ann", 0);
    engine.profiles.save();
    const std::jthread disk = slow_down_disk(std::chrono::milliseconds(50));
    engine.profiles.state["steps"] = 1;
    engine.advance(1);
    engine.profiles.state["steps"] = 2;
    engine.to_background();
    Engine later(engine.folders);
    EXPECT_TRUE(later.profiles.load());
    EXPECT_EQ(later.profiles.state["steps"], 2);
}

TEST_F(LevelsTest, the_game_does_not_wait_for_a_slow_disk) {
    play("Ann", 0);
    engine.profiles.save();
    const auto state = player_file(engine.folders.player).string() + ".new";
    std::filesystem::create_directory(state); // at first the disk is full
    engine.profiles.state["steps"] = 1;
    play("Bob", 2);
    engine.profiles.save();
    std::filesystem::remove(state);
    engine.settings.set(Setting::voice, 0.5);
    const std::jthread disk = slow_down_disk(std::chrono::milliseconds(200));
    engine.advance(3);
    for (int rooms = 0; rooms < 3; ++rooms) engine.profiles.begin_save();
    EXPECT_TRUE(disk_is_slow) << "the game has waited until the disk had written everything";
    engine.profiles.save();
    EXPECT_FALSE(engine.profiles.has_unsaved());
}

TEST_F(LevelsTest, saving_works_even_if_no_thread_can_be_started) {
    play("Ann", 0);
    engine.profiles.save();
    pthread_attr_t usual, too_large;
    pthread_getattr_default_np(&usual);
    pthread_attr_init(&too_large);
    pthread_attr_setstacksize(&too_large, std::size_t{1} << 47);
    pthread_setattr_default_np(&too_large);
    EXPECT_THROW(std::thread([] {}).join(), std::system_error);
    engine.profiles.state["steps"] = 1;
    engine.settings.set(Setting::voice, 0.5);
    EXPECT_TRUE(engine.profiles.save());
    EXPECT_TRUE(engine.settings.save());
    pthread_setattr_default_np(&usual);
    Engine later(engine.folders);
    EXPECT_TRUE(later.profiles.load());
    EXPECT_EQ(later.profiles.state["steps"], 1);
    EXPECT_EQ(later.settings[Setting::voice], 0.5);
}

TEST_F(LevelsTest, a_screenshot_is_reported_in_a_later_update) {
    const auto subscription = engine.bus.subscribe(
        message::SCREENSHOT_SAVED, [&](const auto&, const auto&) { log.push_back("saved"); });
    scene.set(hub::LEVEL, active, 0);
    engine.bus.send(message::SCREENSHOT);
    EXPECT_EQ(log.size(), 1u);
    updates(1);
    EXPECT_EQ(log.back(), "saved");
}

TEST_F(LevelsTest, a_screenshot_takes_a_free_name_and_is_not_reported_as_saved_if_it_fails) {
    const auto subscription = engine.bus.subscribe(
        message::SCREENSHOT_SAVED, [&](const auto&, const auto&) { log.push_back("saved"); });
    folder.write("output/screenshot_1.png", "");
    engine.save_screen = [&](const std::filesystem::path& file) {
        log.push_back(file.filename());
        return false;
    };
    engine.bus.send(message::SCREENSHOT);
    updates(2);
    EXPECT_EQ(log.back(), "screenshot_2.png");
}

// -- the bus

TEST_F(EngineTest, a_message_reaches_only_those_subscribed_when_it_is_sent) {
    Subscription late;
    auto third =
        engine.bus.subscribe("go", [&](const auto&, const auto&) { log.push_back("never"); });
    Subscription first, second;
    second = engine.bus.subscribe("go", [&](const auto&, const Value& record) {
        log.push_back("one " + record.dump());
        third.end();
        second.end();
        late = engine.bus.subscribe("go", [&](const auto&, const auto&) { log.push_back("late"); });
    });
    third = engine.bus.subscribe("go", [&](const auto&, const auto&) { log.push_back("never"); });
    engine.bus.send("go", 1);
    EXPECT_EQ(log, Names({"one 1"}));
    engine.bus.send("go", "cut \xC3");
    EXPECT_EQ(log, Names({"one 1", "late"}));
}

// -- sounds

struct Recorder : SoundOutput {
    void play(const std::string& path, Channel, bool loop, double, double seconds) override {
        calls.push_back((loop ? "loop " : "play ") + path);
        heard = seconds;
    }
    void stop(const std::string& path, double) override { calls.push_back("stop " + path); }
    void stop_all() override { calls.push_back("stop all"); }
    void volume(Channel, double) override {}
    void pause(bool paused) override { silent = paused; }
    bool silent = false;
    double heard = 0;
    Names calls;
};

TEST_F(EngineTest, sounds_end_after_their_length_unless_paused_or_stopped) {
    Recorder speaker;
    Sounds& sounds = engine.sounds;
    sounds.connect(&speaker);
    sounds.lengths["aud_bell"] = 2;
    sounds.play("aud_bell", Channel::sfx, false, 0, note("bell"));
    sounds.play("aud_missing", Channel::sfx, false, 0, note("missing"));
    sounds.play("aud_theme", Channel::soundtrack, true, 0, note("never"));
    engine.pause_level(true);
    engine.advance(1);
    EXPECT_EQ(log, Names({"missing"}));
    sounds.pause();
    sounds.play("aud_voice", Channel::voice, false, 0, note("voice"));
    engine.advance(10);
    EXPECT_EQ(log, Names({"missing"}));
    sounds.resume();
    engine.advance(0.5);
    sounds.pause();
    engine.advance(0.1);
    sounds.connect(&speaker); // a device that is connected during a pause
    EXPECT_TRUE(speaker.silent);
    EXPECT_EQ(speaker.heard, 0.5) << "the voice should go on where it was paused";
    sounds.resume();
    EXPECT_FALSE(speaker.silent);
    engine.advance(0.4);
    EXPECT_EQ(log, Names({"missing"}));
    engine.advance(0.1);
    EXPECT_EQ(log, Names({"missing", "bell", "voice"}));
    EXPECT_FALSE(sounds.playing("aud_bell"));

    sounds.play("aud_bell", Channel::sfx, false, 0, note("never"));
    sounds.play("aud_bell", Channel::sfx, false, 0, note("never"));
    sounds.stop("aud_bell");
    EXPECT_TRUE(sounds.playing("aud_theme"));
    engine.advance(3);
    EXPECT_EQ(log.size(), 3u);

    engine.to_background();
    EXPECT_TRUE(speaker.silent);
    engine.to_foreground();
    EXPECT_FALSE(speaker.silent);
    engine.to_background();
    sounds.pause(); // a pause screen waits for the player's return
    engine.to_foreground();
    EXPECT_TRUE(speaker.silent);
    sounds.stop_all(); // the player leaves the level instead
    EXPECT_FALSE(speaker.silent);
    sounds.connect(nullptr);
}

TEST_F(EngineTest, sounds_of_unknown_length_can_be_stopped) {
    Recorder speaker;
    Sounds& sounds = engine.sounds;
    sounds.connect(&speaker);
    sounds.play("aud_film", Channel::sfx);
    sounds.play("aud_track", Channel::soundtrack);
    engine.advance(5);
    sounds.stop("aud_film");
    sounds.stop_all();
    EXPECT_EQ(speaker.calls,
              Names({"play aud_film", "loop aud_track", "stop aud_film", "stop all"}));
    sounds.connect(nullptr);
}

// -- settings

TEST_F(EngineTest, a_refused_screen_mode_is_reported_at_once) {
    Settings& settings = engine.settings;
    settings.apply = [](Setting setting, double) { return setting != Setting::fullscreen; };
    const auto subscription =
        engine.bus.subscribe(message::SCREEN_MODE_CHANGE, [&](const auto&, const Value& result) {
            log.push_back(result.dump() + (settings.is(Setting::fullscreen) ? " full" : ""));
        });
    settings.set(Setting::fullscreen, 1);
    settings.set(Setting::widescreen, 0);
    settings.set(Setting::voice, 0.25);
    EXPECT_EQ(log, Names({R"({"fullscreen":false,"widescreen":false})",
                          R"({"fullscreen":false,"widescreen":true})"}));
    EXPECT_EQ(engine.sounds.volume(Channel::voice), 0.25);
    EXPECT_TRUE(settings.save());

    Engine later(engine.folders);
    EXPECT_EQ(later.sounds.volume(Channel::voice), 0.25);
    EXPECT_FALSE(later.settings.is(Setting::widescreen));
    folder.write("player/settings.json", R"({"gamma": 0, "sfx": 7, "env": "off", "voice": 0.5})");
    const Engine with_bad_values(engine.folders);
    for (const Setting setting : {Setting::gamma, Setting::sfx, Setting::env})
        EXPECT_EQ(with_bad_values.settings[setting], 1);
    EXPECT_EQ(with_bad_values.settings[Setting::voice], 0.5);
    folder.write("player/settings.json", "{");
    EXPECT_TRUE(Engine(engine.folders).settings.is(Setting::widescreen));
    EXPECT_TRUE(std::filesystem::exists(folder.path / "player/settings.json.damaged-1"));
}

TEST_F(EngineTest, settings_that_could_not_be_read_are_not_overwritten) {
    engine.settings.set(Setting::voice, 0.25);
    engine.settings.save();
    const auto file = folder.path / "player/settings.json", whole = folder.path / "whole";
    std::filesystem::rename(file, whole);
    std::filesystem::create_symlink("/proc/self/mem", file); // reading it fails
    Engine now(engine.folders);
    now.settings.set(Setting::voice, 0.75);
    EXPECT_FALSE(now.settings.save());
    EXPECT_TRUE(std::filesystem::is_symlink(file));
    std::filesystem::rename(whole, file);
    std::optional<ClosedFolder> closed(folder.path / "player");
    Engine while_closed(engine.folders);
    closed.reset();
    while_closed.settings.set(Setting::voice, 0.75);
    EXPECT_FALSE(while_closed.settings.save());
    EXPECT_EQ(Engine(engine.folders).settings[Setting::voice], 0.25);
}

// -- the small services

TEST_F(EngineTest, the_browser_opens_only_web_pages_from_the_configuration) {
    engine.configuration.set("survey", "https://example.org/survey");
    engine.configuration.set("script", "file:///etc/passwd");
    for (const char* key : {"survey", "script", "none"}) engine.browser.open(key);
    EXPECT_EQ(engine.journal.texts("browser"), Names({"https://example.org/survey"}));
}

TEST_F(EngineTest, the_same_seed_gives_the_same_game) {
    Engine other(engine.folders);
    for (int i = 0; i < 1000; ++i) {
        const int number = engine.random.whole(-2, 3);
        EXPECT_TRUE(number >= -2 && number <= 3);
        EXPECT_EQ(other.random.whole(-2, 3), number);
        const double part = engine.random.fraction();
        EXPECT_TRUE(part >= 0 && part < 1);
        EXPECT_EQ(other.random.fraction(), part);
    }
}

} // namespace
