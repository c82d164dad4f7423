// Profiles, game modes, options and messages, as a player uses them.
#include "tests/house/house.h"
#include "tests/player_file.h"

#include "game/core/common.h"
#include "game/core/hooks.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/rules/progress.h"

#include <fstream>

using engine::Setting;
using engine::Words;
using game::Value;
using Names = std::vector<std::string>;

namespace {

class DialogsTest : public HouseTest {
  protected:
    void open(const std::string& dialog_name, const std::string& parameter = "") {
        level().dialog.DialogWindowShow(dialog_name, parameter);
        player.wait(0.5);
    }
    /// "options.left" is the left button at the foot of the options.
    void press(const std::string& button) {
        player.click(object(button));
        player.wait(0.5);
    }
    bool can_press(const std::string& button) const { return player.can_click(object(button)); }
    bool is_open(const std::string& dialog_name) const {
        return scene.get("wnd_dialog_" + dialog_name, game::input) != 0 &&
               !scene.parent("wnd_dialog_" + dialog_name).empty();
    }
    std::string message() const { return scene.get("txt_dialog_common", Words::text); }

    void create_player(const std::string& name) {
        open("profile");
        press("profile.center");
        player.type(name);
        press("addprofile.left");
    }

    engine::Profiles& profiles = game.engine.profiles;

  private:
    static std::string object(const std::string& button) {
        const auto dot = button.find('.');
        return "dialog_" + button.substr(0, dot) + "_button_" + button.substr(dot + 1);
    }
};

TEST_F(DialogsTest, dialogs_show_the_buttons_that_their_occasion_needs) {
    const struct {
        std::string dialog_name, parameter;
        bool sides;
    } cases[] = {{"common", "quit", true},      {"common", "emptyfield", false},
                 {"addprofile", "add", true},   {"addprofile", "new", false},
                 {"gamemode", "options", true}, {"gamemode", "newgame", false},
                 {"options", "game", true},     {"options", "menu", false}};
    for (const auto& [dialog_name, parameter, sides] : cases) {
        open(dialog_name, parameter);
        EXPECT_EQ(can_press(dialog_name + ".left"), sides) << parameter;
        EXPECT_EQ(can_press(dialog_name + ".center"), !sides) << parameter;
        EXPECT_EQ(can_press(dialog_name + ".right"), sides) << parameter;
        sides ? press(dialog_name + ".right") : level().dialog.DialogWindowHide(dialog_name);
        player.wait(0.5);
        EXPECT_FALSE(is_open(dialog_name)) << parameter;
    }
    EXPECT_EQ(profiles.names(), Names{"Ada"}) << "going back should add no player";
}

TEST_F(DialogsTest, players_can_be_added_chosen_and_removed) {
    level().profile.state()["gamemode"] = 2;
    create_player("Bea Bea");
    EXPECT_EQ(profiles.names(), (Names{"Ada", "Bea Bea"}));
    EXPECT_EQ(profiles.current(), "Bea Bea");
    EXPECT_EQ(level().profile.GetGameMode(), 0);
    EXPECT_EQ(scene.place("spr_dialog_profile_names_focus"),
              scene.place("txt_dialog_profile_names_2"));

    player.click("txt_dialog_profile_names_1");
    press("profile.left");
    EXPECT_EQ(profiles.current(), "Ada");
    EXPECT_EQ(level().profile.GetGameMode(), 2) << "Ada should still have the mode she had chosen";

    open("profile");
    player.click("txt_dialog_profile_names_2");
    press("profile.right");
    press("common.left");
    EXPECT_EQ(profiles.names(), Names{"Ada"});
    EXPECT_EQ(profiles.current(), "Ada");

    press("profile.right");
    press("common.left");
    EXPECT_TRUE(is_open("addprofile"));
    EXPECT_FALSE(can_press("addprofile.right"));
    for (const char* key : {"backspace", "a", "n", "n", "a"})
        player.click("wnd_dialog_addprofile_" + std::string(key), 1);
    press("addprofile.center");
    EXPECT_EQ(profiles.names(), Names{"Anna"});
    EXPECT_EQ(scene.get("txt_dialog_profile_names_1", Words::text), "Anna");

    press("profile.center");
    player.type("MacOy of Oykel");
    EXPECT_EQ(scene.get("ted_dialog_addprofile", Words::text), "MacOy of O")
        << "the name should not get longer";

    press("addprofile.right");
    for (const char* other : {"B", "C", "D", "E", "F", "G", "H"}) profiles.add(other);
    open("profile");
    EXPECT_FALSE(can_press("profile.center")) << "the list has no room for a ninth player";
}

TEST_F(DialogsTest, a_player_whose_file_appears_while_the_game_runs_can_be_chosen) {
    const auto folder = game.engine.folders.player;
    std::filesystem::copy(player_file(folder), folder / "profile-7.json");
    open("profile");
    EXPECT_EQ(profiles.names(), (Names{"Ada", "Ada 2"}));
    EXPECT_EQ(profiles.current(), "Ada");
    player.click("txt_dialog_profile_names_2");
    press("profile.left");
    EXPECT_EQ(profiles.current(), "Ada 2");
    EXPECT_FALSE(is_open("common")) << "the game should load without a message";
}

TEST_F(DialogsTest, an_empty_or_taken_name_is_refused_with_the_reason) {
    const struct {
        std::string typed, reason;
    } cases[] = {{"   ", "emptyfield"}, {" aDA ", "existprofile"}};
    open("addprofile", "add");
    for (const auto& [typed, reason] : cases) {
        scene.set("ted_dialog_addprofile", game::marked, 1);
        player.type(typed);
        press("addprofile.left");
        EXPECT_EQ(message(), "str_dialog_common_" + reason);
        press("common.center");
    }
    EXPECT_EQ(profiles.names(), Names{"Ada"});
}

TEST_F(DialogsTest, a_profile_that_cannot_be_read_is_tried_again_before_it_is_put_aside) {
    const auto file = player_file(game.engine.folders.player);
    const auto whole = game.engine.folders.player / "whole";
    const auto be_readable = [&](bool readable) {
        if (readable) std::filesystem::remove(file); // nothing has been written meanwhile
        std::filesystem::rename(readable ? whole : file, readable ? file : whole);
        if (!readable) std::filesystem::create_directory(file);
    };
    level().progress.SetEventDone("get_key");
    profiles.save();
    be_readable(false);
    level().profile.ProfileSet("Ada");
    player.wait(3);
    EXPECT_EQ(message(), "str_dialog_common_corrupt");
    be_readable(true);
    press("common.center");
    EXPECT_FALSE(is_open("common"));
    EXPECT_TRUE(done("get_key"));

    be_readable(false);
    level().profile.ProfileSet("Ada");
    player.wait(0.5);
    press("common.center");
    EXPECT_EQ(message(), "str_dialog_common_unread");
    press("common.center");
    EXPECT_TRUE(level().dialog.Close("wnd_dialog_profile"));
    player.wait(0.5);
    EXPECT_TRUE(is_open("profile")) << "the list should come back until a player is chosen";
    be_readable(true);
    press("profile.left");
    EXPECT_EQ(profiles.current(), "Ada");
    EXPECT_TRUE(done("get_key"));

    const auto begins_anew = [&](const std::string& reason) {
        level().profile.ProfileSet("Ada");
        player.wait(0.5);
        press("common.center");
        EXPECT_EQ(message(), "str_dialog_common_" + reason);
        press("common.center");
        EXPECT_FALSE(is_open("common"));
        EXPECT_TRUE(profiles.load());
        EXPECT_FALSE(done("get_key"));
    };
    profiles.save(); // no write is under way
    std::ofstream(file) << "{ half a fi";
    begins_anew("anew");
    EXPECT_EQ(scene.get("txt_dialog_common", Words::param0),
              file.filename().string() + ".damaged-1");
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".damaged-1"));

    level().progress.SetEventDone("get_key");
    profiles.save();
    std::filesystem::remove(player_file(game.engine.folders.player));
    begins_anew("gone");
}

TEST_F(DialogsTest, progress_that_a_full_disk_refuses_is_kept_while_the_game_runs) {
    const auto fill_disk = [this](bool full) {
        for (const int number : {1, 2}) {
            const auto obstacle = player_file(game.engine.folders.player, number).string() + ".new";
            full ? std::filesystem::create_directory(obstacle) : std::filesystem::remove(obstacle);
        }
    };
    const auto reach_on_full_disk = [&](const std::string& step) {
        profiles.save(); // no write is under way
        fill_disk(true);
        level().progress.SetEventDone(step);
        EXPECT_TRUE(player.until([this] { return can_press("common.center"); }));
        press("common.center");
    };
    const auto choose = [this](const std::string& slot) {
        open("profile");
        player.click("txt_dialog_profile_names_" + slot);
    };
    create_player("Bea");
    choose("1");
    press("profile.left");
    reach_on_full_disk("get_key");

    choose("1");
    press("profile.left");
    EXPECT_TRUE(done("get_key"));
    choose("2");
    press("profile.left");
    EXPECT_FALSE(done("get_key"));
    choose("1");
    press("profile.left");
    EXPECT_TRUE(done("get_key"));
    choose("2");
    press("profile.left");
    fill_disk(false);
    EXPECT_TRUE(player.until([this] {
        engine::Profiles later(game.engine.folders.player, game.engine.bus, game.engine.journal);
        later.make_current("Ada");
        return later.load() && later.state["progress"]["std"]["get_key"]["done"] == 1;
    })) << "Ada's step should be saved while Bea plays";

    choose("1");
    press("profile.left");
    reach_on_full_disk("use_key");
    choose("2");
    press("profile.right");
    press("common.left");
    EXPECT_EQ(profiles.names(), Names{"Ada"});
    EXPECT_TRUE(done("use_key"));
}

TEST_F(DialogsTest, failing_saves_are_reported_at_once_and_then_every_ten_minutes) {
    const auto obstacle = player_file(game.engine.folders.player).string() + ".new";
    const auto step = [&](const std::string& name) {
        level().progress.SetEventDone(name);
        profiles.save();
        player.wait(2);
    };
    profiles.save(); // no write is under way
    std::filesystem::create_directory(obstacle);
    step("get_key");
    EXPECT_EQ(message(), "str_dialog_common_unsaved");
    press("common.center");
    step("use_key");
    EXPECT_FALSE(is_open("common"));
    std::filesystem::remove(obstacle);
    profiles.save();
    std::filesystem::create_directory(obstacle);
    open("common", "quit");
    step("get_oil");
    EXPECT_EQ(message(), "str_dialog_common_quit"); // the message waits behind the question
    press("common.right");
    step("use_oil_clock");
    EXPECT_EQ(message(), "str_dialog_common_unsaved");
    press("common.center");
    player.wait(10 * 60);
    profiles.save(); // the disk may have been busy until now
    player.wait(2);
    EXPECT_TRUE(is_open("common")) << "the message should come again after ten minutes";
}

TEST_F(DialogsTest, a_profile_without_valid_progress_counts_as_damaged) {
    const std::string nested = std::string(200'000, '[') + std::string(200'000, ']'),
                      worded = R"({"std": {"a": ")" + std::string(200'000, 'W') + R"("}})",
                      large = R"({"std": {"a": 1}})" + std::string(1'000'000, ' ');
    for (const std::string& progress :
         Names{"5", "{}", R"({"std": [], "ext": {"a": 1}, "scr": {"a": 1}})", nested, worded,
               large}) {
        SCOPED_TRACE(progress.substr(0, 60));
        const std::string content = R"({"name": "Ada", "state": {"progress": )" + progress + "}}";
        profiles.save(); // nothing is being written while the file is damaged
        const auto file = player_file(game.engine.folders.player);
        std::ofstream(file) << content;
        level().profile.ProfileSet("Ada");
        player.wait(0.5);
        EXPECT_EQ(message(), "str_dialog_common_corrupt");
        press("common.center");
        press("common.center");
        const auto aside = file.string() + ".damaged-1";
        EXPECT_EQ(std::filesystem::file_size(aside), content.size());
        std::filesystem::remove(aside);
    }
}

TEST_F(DialogsTest, invalid_values_in_a_profile_are_replaced_by_defaults) {
    Value& state = level().profile.state();
    const Value project = state["project"] = {{"name", "Lanternfall"}, {"version", "0.9"}};
    state["gamemode"] = 12;
    state["gamemode_custom"] = {{"hint_value", 1e9}, {"tasks", false}};
    state["progress"]["std"]["use_key"] = "done";
    state["progress"]["std"]["win_trunk"] = {
        {"done", 0}, {"found", {"a hat"}}, {"unmark", {{"hat", 1}}}, {"skiptimer", {1}}};
    state["bbt"] = "closed";
    state["progress"]["ext"]["common"] = 5;
    state["progress"]["scr"] = Value::array();
    state["achievements"]["puzzle"] = {true};
    profiles.save();
    EXPECT_TRUE(level().profile.Load());
    EXPECT_EQ(state["project"], project);
    EXPECT_EQ(level().profile.GetGameMode(), 3);
    EXPECT_EQ(state["gamemode_custom"]["hint_value"], 90);
    EXPECT_EQ(state["gamemode_custom"]["tasks"], false);
    EXPECT_EQ(state["gamemode_custom"]["text"], true);
    EXPECT_EQ(state["progress"]["std"]["use_key"]["done"], 0);
    EXPECT_EQ(state["progress"]["std"]["win_trunk"], (Value{{"done", 0}, {"start", 0}}));
    EXPECT_FALSE(state.contains("bbt"));
    for (const std::string track : {"ext", "scr"})
        EXPECT_EQ(state["progress"][track]["common"]["chapter"], "level" + track);
    EXPECT_EQ(state["achievements"]["puzzle"].size(), 36u);
}

TEST_F(DialogsTest, quitting_saves_the_game) {
    level().progress.SetEventDone("get_key");
    level().profile.state()["gamemode"] = 1;
    open("common", "quit");
    press("common.left");
    EXPECT_TRUE(game.engine.closed());
    engine::Profiles kept(game.engine.folders.player, game.engine.bus, game.engine.journal);
    EXPECT_TRUE(kept.load());
    EXPECT_EQ(kept.state["gamemode"], 1);
    EXPECT_EQ(kept.state["progress"]["std"]["get_key"]["done"], 1);
}

TEST_F(DialogsTest, a_visit_to_the_menu_leaves_the_interface_as_it_was) {
    level().interface.InventoryAutoHideSet(true);
    level().interface.ButtonHintReload(1);
    open("options", "game");
    press("options.left");
    EXPECT_EQ(game.engine.journal.texts("level").back(), "menu game");
    reload();
    EXPECT_TRUE(level().interface.InventoryAutoHideGet());
    EXPECT_GT(level().interface.ButtonHintGetTime(), 0.5) << "the hint should still be charging";
}

TEST_F(DialogsTest, a_chapter_that_is_reset_stays_won) {
    Value& state = level().profile.state();
    level().progress.SetEventDone("get_key");
    state["progress"]["std"]["common"]["gamestart"] = true;
    state["progress"]["std"]["common"]["gamewin"] = true;
    state["progress"]["ext"]["get_hat"] = {{"done", 1}, {"start", 1}};
    state["task_current"] = "find_key";
    open("playchoice");
    player.click("spr_dialog_playchoice_std_button_reset");
    player.wait(0.5);
    press("common.left");
    EXPECT_TRUE(level().profile.won("std"));
    EXPECT_FALSE(level().profile.begun("std"));
    EXPECT_FALSE(state["progress"]["std"].contains("get_key"));
    EXPECT_TRUE(state["progress"]["ext"].contains("get_hat"));
    EXPECT_FALSE(state.contains("task_current"));

    state["progress"]["std"]["common"]["chapter"] = "house";
    game.engine.journal.clear();
    player.click("dialog_gamemode_hardcore");
    press("gamemode.center");
    EXPECT_FALSE(game.engine.journal.texts("level").empty());
    EXPECT_EQ(level().profile.GetGameMode(), 2);
    EXPECT_TRUE(level().profile.begun("std"));
}

TEST_F(DialogsTest, sliders_and_switches_set_what_they_show) {
    const auto drag = [this](const std::string& slider, double by) {
        const std::string handle = "dialog_" + slider + "_scroll_slider";
        const engine::Vec from = scene.place(handle);
        game.engine.mouse_down(from);
        game.engine.mouse_move({from.x + by, from.y + 40});
        player.wait(0.1);
        EXPECT_EQ(scene.place("spr_" + handle).y, from.y);
    };
    const std::string sample = "assets/levels/common/ad_temp_mus";
    game.engine.settings.set(Setting::system_cursor, 1);
    open("options", "menu");
    EXPECT_EQ(scene.get("spr_dialog_options_cursor_check_light", game::alp), 0);
    drag("options_mus", -88);
    EXPECT_NEAR(game.engine.sounds.volume(engine::Channel::soundtrack), 0.5, 1e-9);
    EXPECT_TRUE(game.engine.sounds.playing(sample));
    game.engine.mouse_up(game.engine.pointer.place());
    EXPECT_FALSE(game.engine.sounds.playing(sample));
    EXPECT_EQ(scene.place("dialog_options_mus_scroll_slider"),
              scene.place("spr_dialog_options_mus_scroll_slider"));
    drag("options_gamma", 500);
    EXPECT_EQ(game.engine.settings[Setting::gamma], 1.5);
    game.engine.mouse_up(game.engine.pointer.place());

    open("gamemode_custom");
    const Value& custom = level().profile.custom_mode();
    EXPECT_NEAR(scene.get("spr_dialog_gamemode_custom_hint_scroll_slider", game::pos_x), 106.8,
                1e-9);
    drag("gamemode_custom_hint", -500);
    EXPECT_EQ(custom["hint_value"], 15);
    game.engine.mouse_up(game.engine.pointer.place());
    const engine::Vec track = scene.place("dialog_gamemode_custom_skip_scroll");
    game.engine.mouse_down({track.x + 89, track.y});
    EXPECT_EQ(custom["skip_value"], 52.5);
    game.engine.mouse_up(game.engine.pointer.place());
    player.wait(0.3);
    drag("gamemode_custom_skip", -500);
    EXPECT_EQ(custom["skip_value"], 15) << "the knob should move right after a click on its track";
    game.engine.mouse_up(game.engine.pointer.place());
    player.click("dialog_gamemode_custom_tasks");
    EXPECT_EQ(custom["tasks"], false);
}

TEST_F(DialogsTest, a_refused_screen_mode_is_reported) {
    game.engine.settings.apply = [](Setting setting, double) {
        return setting != Setting::widescreen && setting != Setting::fullscreen;
    };
    for (const std::string mode : {"wide", "full"}) {
        open("options", "menu");
        const double lit =
            scene.get("spr_dialog_options_" + mode + "screen_check_light", game::alp);
        player.click("dialog_options_" + mode + "screen");
        player.wait(0.5);
        EXPECT_EQ(scene.get("txt_dialog_togglescreen", Words::text),
                  "str_dialog_" + mode + "screen");
        press("togglescreen.center");
        EXPECT_EQ(scene.get("spr_dialog_options_" + mode + "screen_check_light", game::alp), lit);
        press("options.center");
    }
}

TEST_F(DialogsTest, the_first_menu_reports_screen_then_sound_then_a_missing_player) {
    game.engine.platform.forced_fullscreen = true;
    game.engine.platform.sound_device = false;
    profiles.remove("Ada");
    level().dialog.CheckAtFirstMenu();
    level().hooks.Run("Open", "rm_menu");
    player.wait(0.5);
    press("togglescreen.center");
    EXPECT_EQ(message(), "str_dialog_common_noaudio");
    press("common.center");
    EXPECT_TRUE(is_open("addprofile"));
    EXPECT_TRUE(level().dialog.Close("wnd_dialog_addprofile"));
    player.wait(0.5);
    EXPECT_TRUE(is_open("addprofile")) << "the dialog should come back until there is a player";
}

TEST_F(DialogsTest, without_a_profile_the_player_is_asked_for_a_name) {
    profiles.remove("Ada");
    reload();
    EXPECT_TRUE(player.until([&] { return is_open("addprofile"); }, 5));
}

TEST_F(DialogsTest, the_game_is_paused_while_the_options_are_open) {
    open("options", "game");
    EXPECT_TRUE(game.engine.motion.level_paused);
    press("options.right");
    EXPECT_FALSE(game.engine.motion.level_paused);
}

TEST_F(DialogsTest, the_mode_changes_with_ok_and_not_with_cancel) {
    for (const auto& [answer, mode] : {std::pair("gamemode.right", 0), {"gamemode.left", 2}}) {
        open("options", "menu");
        press("options.gamemode");
        player.click("dialog_gamemode_hardcore");
        press(answer);
        EXPECT_EQ(level().profile.GetGameMode(), mode);
        EXPECT_EQ(scene.get("obj_int_button_hint_hardcore", game::visible), mode == 2);
        press("options.center");
    }
    level().profile.state()["gamemode"] = 1;
    open("gamemode", "options");
    press("gamemode.left");
    EXPECT_EQ(level().profile.GetGameMode(), 1) << "looking at the modes should change nothing";
}

TEST_F(DialogsTest, the_credits_close_the_zone_that_was_open) {
    level().whereabouts.GotoSubRoom("zz_cupboard");
    player.wait(1);
    open("options", "game");
    press("options.credits");
    player.wait(2);
    EXPECT_EQ(level().room.GetCurrent(), "rm_credits");
    EXPECT_EQ(scene.parent("zz_cupboard"), "");
}

TEST_F(DialogsTest, a_film_waits_behind_the_pause_screen_and_the_options) {
    scene.create("vid_film", engine::Kind::video);
    level().interface.DialogVideoShow("vid_film");
    game.engine.motion.play_video("vid_film");
    game.engine.to_background();
    game.engine.to_foreground();
    EXPECT_EQ(scene.get("vid_film", game::playing), 0);
    player.click("obj_int_pause_pause");
    EXPECT_EQ(scene.get("vid_film", game::playing), 1);
    open("options", "game");
    EXPECT_FALSE(can_press("options.credits"));
    EXPECT_EQ(scene.get("vid_film", game::playing), 0);
    press("options.right");
    EXPECT_EQ(scene.get("vid_film", game::playing), 1);

    level().interface.DialogVideoHide();
    game.engine.sounds.play("aud_bell", engine::Channel::sfx);
    player.wait(0.1);
    open("options", "game");
    EXPECT_TRUE(can_press("options.credits"))
        << "a film that fades out should not forbid the credits";
    press("options.right");
    rest();
    EXPECT_FALSE(game.engine.sounds.playing("aud_bell"))
        << "the sound should go on after the options, and end";
}

TEST_F(DialogsTest, resetting_a_chapter_takes_back_what_it_has_counted_for_achievements) {
    const auto running = [this](const std::string& restarted) {
        level().profile.ProfileInit();
        Value& record = level().profile.state()["achievements"];
        record["counter_std"]["ho_without_hint"] = 3;
        record["counter_ext"]["ho_without_hint"] = 2;
        record["data"] = {{"ho_without_hint", {{"counter", 5}}}, {"ho_less_1min", {"missed"}}};
        level().profile.ProgressReset(restarted);
        EXPECT_EQ(record["counter_" + restarted]["ho_without_hint"], 0);
        EXPECT_FALSE(record["data"].contains("ho_less_1min"));
        return record["data"]["ho_without_hint"]["counter"];
    };
    EXPECT_EQ(running("std"), 2);
    EXPECT_EQ(running("ext"), 3);
}

} // namespace
