// The extras and the three collections, as a player goes through them.
#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/rules/progress.h"
#include "window/exports.h"
#include "window/media.h"

#include <csignal>
#include <fstream>
#include <sys/resource.h>

namespace {

using namespace game;

class Extras : public GameTest {
  protected:
    Extras() {
        start_in("menu");
        level().profile.state()["bonusunlock"] = true;
        game.engine.export_asset = std::bind_front(window::export_asset, std::cref(game.engine));
        come_back();
    }

    void come_back() {
        level().common.LevelSwitch("menu", "game");
        rest();
        click("menu_but_extra");
    }
    void click(const std::string& object) {
        player.click(object);
        rest();
    }
    void press(const std::string& button) {
        click("spr_" + short_name(here()) + "_button_" + button);
    }
    void leave() {
        for (const std::string& way : scene.children(here()))
            if (prefix(way) == "grm" && player.until([&] { return player.can_click(way); }))
                return player.click(way);
    }
    void win(const char* track) {
        (*level().profile.track(track))["common"].update({{"gamewin", true}, {"gamestart", false}});
    }
    std::string here() { return level().room.GetCurrent(); }
    Value& record() { return level().profile.state()["achievements"]; }

    /// Answers the message box with that button, and returns what it said.
    std::string answer(const char* side) {
        const std::string text = scene.get("txt_dialog_common", Words::text);
        click(std::string("dialog_common_button_") + side);
        return text.substr(std::string("str_dialog_common_").size());
    }
};

TEST_F(Extras, each_chapter_opens_the_next_door) {
    press("secretroom");
    EXPECT_EQ(answer("center"), "unlockscr");
    press("playextra");
    press("playplayextra");
    EXPECT_EQ(answer("center"), "unlockextra");
    win("std");
    press("closeplayextra");
    press("mg");
    press("playmg");
    EXPECT_EQ(answer("center"), "unlockextra");
    press("closemg");
    press("playextra");
    press("bigplayplayextra");
    EXPECT_EQ(level().progress.current, "ext");
    EXPECT_FALSE(level().profile.begun("ext")) << "the extras should not mark it as begun";

    win("ext");
    (*level().profile.track("std"))["get_cake"]["done"] = 1;
    come_back();
    press("playextra");
    press("playplayextra");
    EXPECT_EQ(answer("left"), "finishext");
    click("dialog_gamemode_button_center");
    EXPECT_EQ(level().progress.current, "ext");
    EXPECT_TRUE(level().profile.won("ext"));
    EXPECT_TRUE(level().profile.track("std")->contains("get_cake"))
        << "the main chapter should keep its steps";
}

TEST_F(Extras, a_chapter_left_in_a_minigame_is_shown_by_a_picture_of_its_room) {
    level().dialog.Play("std");
    rest();
    for (const char* place : {"rm_hall", "mg_citymg"}) level().whereabouts.GotoRoom(place);
    rest();
    come_back();
    press("menu");
    click("menu_but_play");
    EXPECT_EQ(scene.get("spr_dialog_playchoice_std_miniback", Words::res),
              "assets/levels/level/rm_hall/miniback");
}

TEST_F(Extras, a_game_closed_in_a_replay_keeps_its_inventory_pinned) {
    win("std"), win("ext");
    press("mg");
    press("playmg");
    level().dialog.ApplicationClose();
    EXPECT_EQ(level().profile.state()["inventory_autohide"], false);
}

TEST_F(Extras, the_message_that_there_is_no_sound_changes_nothing) {
    game.engine.platform.sound_device = false;
    win("std");
    press("music");
    press("music_track4_play");
    EXPECT_EQ(answer("center"), "noaudio");
    EXPECT_TRUE(level().profile.won("std"));
}

TEST_F(Extras, each_replay_starts_in_the_extras_and_leads_back_there) {
    win("std"), win("ext");
    for (const std::string kind : {"ho", "mg"}) {
        // The puzzle box is the only one without a button there.
        const auto count = std::ssize(Modules::places("levelscr", kind)) - (kind == "mg");
        for (int number = 1; number <= count; ++number) {
            const std::string picture = "spr_extra_" + kind + "_" + std::to_string(number);
            const std::string name = std::filesystem::path(scene.get(picture, Words::res)).stem();
            const std::string copy = kind + "_" + name + "scr";
            SCOPED_TRACE(copy);
            for (const bool won : {false, true}) {
                press(kind);
                for (int page = 1; page < number; ++page) press(kind + "_right");
                player.click("spr_extra_button_play" + kind);
                if (kind == "mg") EXPECT_EQ(scene.get("int_button_hint", visible), 0);
                rest();
                ASSERT_EQ(here(), copy) << "each replay needs a button in the extras";
                won ? win_at_once() : leave();
                ASSERT_TRUE(player.until([this] { return here() == "rm_extra"; }));
                rest();
            }
        }
    }
    level().common.LevelSwitch("menu", "game");
    rest();
    EXPECT_EQ(here(), "rm_menu") << "the menu should no longer open at the extras";
}

TEST_F(Extras, the_picture_shown_is_saved_or_the_failure_is_reported) {
    const auto folder = game.engine.folders.output;
    press("art");
    press("art_left");
    EXPECT_EQ(scene.get("txt_extra_art_counter", Words::text), "14/14");
    const auto save = [this] {
        press("saveart");
        answer("left");
        return answer("center");
    };
    std::ofstream(folder) << "a file where the folder should be";
    EXPECT_EQ(save(), "not_saved");
    std::filesystem::remove(folder);

    rlimit room;
    getrlimit(RLIMIT_FSIZE, &room);
    const auto when_full = signal(SIGXFSZ, SIG_IGN);
    const rlimit little{1000, room.rlim_max};
    setrlimit(RLIMIT_FSIZE, &little);
    EXPECT_EQ(save(), "not_saved");
    setrlimit(RLIMIT_FSIZE, &room);
    signal(SIGXFSZ, when_full);
    EXPECT_TRUE(std::filesystem::is_empty(folder));

    std::filesystem::create_symlink(folder / "elsewhere.png", folder / "art_14.png");
    EXPECT_EQ(save(), "saved");
    EXPECT_FALSE(std::filesystem::exists(folder / "elsewhere.png"));
    const window::Owned<SDL_Surface> saved(IMG_Load((folder / "art_14_2.png").c_str()));
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->h, 1440) << "the picture should fill a large screen";
}

TEST_F(Extras, the_tune_that_plays_is_saved_once_the_build_has_made_it) {
    const engine::Folders& folders = game.engine.folders;
    press("music");
    press("music_track5_play");
    press("savemusic");
    answer("left");
    EXPECT_EQ(answer("center"), "not_saved");

    std::filesystem::create_directories(folders.sounds);
    std::ofstream(folders.sounds / "ball.wav") << "waltz";
    press("savemusic");
    answer("left");
    EXPECT_EQ(answer("center"), "saved");
    EXPECT_EQ(std::filesystem::file_size(folders.output / "soundtrack_5.wav"), 5u);
}

TEST_F(Extras, one_tune_plays_at_a_time_and_only_in_the_extras) {
    const auto playing = [this] {
        std::string tracks;
        for (const std::string track : {"1", "2", "3", "4", "5"})
            if (game.engine.sounds.playing("assets/levels/menu/rm_extra/aud_soundtrack_" + track +
                                           "_mus"))
                tracks += track;
        return tracks;
    };
    EXPECT_EQ(playing(), "1");
    press("music");
    click("spr_extra_music_track2_row");
    EXPECT_EQ(playing(), "2") << "a click on its title should choose a tune";
    press("music_track4_play");
    EXPECT_EQ(playing(), "4");
    press("music_track4_pause");
    EXPECT_EQ(playing(), "");
    press("closemusic");
    press("collectibles");
    press("main_menu");
    EXPECT_EQ(playing(), "4");
    press("menu");
    EXPECT_EQ(playing(), "");
}

TEST_F(Extras, a_stamp_sparkles_once_and_says_how_far_the_player_is) {
    record()["counter"]["ho_less_3min"] = 3;
    record()["puzzle"][4] = true;
    for (const bool first_view : {true, false}) {
        press("achievments");
        for (const std::string step : {"1", "3", "5"})
            EXPECT_EQ(scene.get("spr_achievements_ho_less_3min_" + step, alp), step != "5");
        EXPECT_EQ(scene.get("fx_achievements_ho_less_3min_1", active), first_view);
        click("spr_achievements_morph_all");
        EXPECT_EQ(game.engine.texts.line(*scene.properties("txt_achievements_description")).text,
                  "Pieces of the picture puzzle: 1 of 36 found.");
        press("main_menu");
    }
}

TEST_F(Extras, the_mouse_house_is_full_only_for_a_player_who_has_let_all_mice_in) {
    for (const bool all : {true, false}) { // another player looks in after the first
        for (Value& let_in : record()["miniature"]) let_in = all;
        press("collectibles");
        EXPECT_EQ(scene.get("txt_collectibles_about", Words::text),
                  all ? "str_collectibles_all" : "str_collectibles_about");
        press("main_menu");
    }
}

TEST_F(Extras, the_three_pictures_are_put_together) {
    for (Value& found : record()["puzzle"]) found = true;
    press("screensaver");
    for (int screen = 1; screen <= 3; ++screen) {
        click("obj_screensaver_screen" + std::to_string(screen) + "_clk_open");
        for (int left = 12, tries = 0; left > 0 && tries < 200; ++tries) {
            const int number = 12 * (screen - 1) + tries % 12 + 1;
            const std::string piece = "spr_screensaver_puzzle" + std::to_string(number);
            if (!player.can_click(piece)) continue;
            for (;; player.wait(0.4)) {
                const bool upright = scene.get(piece, ang) == 0;
                player.drag(piece, "obj_" + short_name(piece) + "_drop");
                ASSERT_EQ(record()["puzzle_done"][number - 1], upright) << piece;
                if (upright) break;
                player.drag(piece, "spr_screensaver_arrow" + std::to_string(1 + screen % 2));
                ASSERT_FALSE(HasFailure());
            }
            if (--left != 6 || screen != 1) continue;
            come_back(); // pieces that lie in their place stay there
            press("screensaver");
        }
        rest();
        press("setscreensaver" + std::to_string(screen));
        answer("left");
        EXPECT_EQ(answer("center"), "saved");
        press("screensaver_arrow_right");
    }
    EXPECT_EQ(record()["done_puzzle_screen"], Value({true, true, true}));
}

} // namespace
