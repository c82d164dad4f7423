#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/profile_state.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/rules/locks.h"

#include <algorithm>

namespace {

using engine::Vec;
using engine::Words;
using enum engine::Property;

class InterfaceTest : public HouseTest {
  protected:
    bool seen(const std::string& name) {
        return scene.get(name, visible) != 0 && scene.get(name, alp) == 1;
    }
    auto sent(const std::string& start) {
        return std::ranges::count_if(
            game.engine.journal.texts("bus"),
            [&](const std::string& line) { return line.starts_with(start); });
    }
    game::Interface& interface = level().interface;
};

// -- hint and skip

struct Charge {
    int mode;
    double share;       // of a full charge that is missing
    double seconds;     // until the button is charged
    double left, frame; // at first: ButtonHintGetTime() and the frame of the button's film
};

TEST_F(InterfaceTest, the_hint_charges_as_fast_as_the_mode_says) {
    // The house has 60 s in the casual modes and 90 s in the others; the custom mode here has 47.5.
    const Charge charges[] = {{0, 1, 30, 30 / 26.3, 0},  {1, 1, 60, 60 / 56.3, 0},
                              {1, 0.5, 30, 0.5, 567},    {2, 1, 90, 90 / 86.3, 0},
                              {3, 1, 47, 47 / 47.5, 11}, {1, 0.01, 0, 0, 0}};
    level().profile.state()["gamemode_custom"]["hint_value"] = 47.5;
    for (const Charge& charge : charges) {
        SCOPED_TRACE(testing::Message() << "mode " << charge.mode << ", share " << charge.share);
        level().profile.state()["gamemode"] = charge.mode;
        interface.ButtonHintReload(charge.share);
        EXPECT_NEAR(interface.ButtonHintGetTime(), charge.left, 1e-9);
        EXPECT_EQ(std::floor(scene.get("vid_int_button_hint_loader", frame)), charge.frame);
        if (charge.seconds > 0) {
            player.wait(charge.seconds - 0.1);
            player.click("obj_int_button_hint_button");
            EXPECT_EQ(sent("Event_ButtonHint_Click {\"hint_state\":false}"), 1);
            interface.DialogHide();
        }
        player.wait(0.1);
        player.click("obj_int_button_hint_button");
        EXPECT_EQ(sent("Event_ButtonHint_Click {\"hint_state\":true}"), 1);
        interface.DialogHide();
        game.engine.journal.clear();
    }
}

TEST_F(InterfaceTest, a_change_of_mode_keeps_the_share_that_the_hint_has_charged) {
    level().profile.state()["gamemode"] = 0;
    interface.ButtonHintReload(1);
    player.wait(30 - 13.15);
    level().profile.state()["gamemode"] = 1;
    interface.ButtonHintReloadGameUpdate();
    EXPECT_NEAR(interface.ButtonHintGetTime(), 0.5, 1e-3);
    player.wait(29.9);
    EXPECT_GT(interface.ButtonHintGetTime(), 0);
    player.wait(0.2);
    EXPECT_EQ(interface.ButtonHintGetTime(), 0);
}

TEST_F(InterfaceTest, each_puzzle_charges_its_own_skip) {
    interface.ButtonSkipReload(1);
    player.wait(5);
    interface.ButtonSkipReload(0); // the next puzzle's skip is charged
    EXPECT_EQ(interface.ButtonSkipGetTime(), 0);
}

// -- remarks

TEST_F(InterfaceTest, one_remark_follows_another) {
    const auto text = [&] { return scene.get("txt_int_blackbartext", Words::text); };
    interface.BBTShow("one");
    player.wait(0.15);
    interface.BBTShow("two");
    player.wait(0.1);
    EXPECT_EQ(text(), "one") << "the old remark should fade out first";
    player.wait(0.1);
    EXPECT_EQ(text(), "two");
    player.wait(0.3);
    EXPECT_TRUE(seen("int_blackbartext_impl"));
    interface.BBTShow("three");
    player.wait(0.1);
    interface.BBTHide();
    player.wait(1);
    EXPECT_EQ(text(), "two") << "hiding a remark should also cancel the one that waits";
    interface.BBTShow("four");
    player.wait(0.5);
    player.click("obj_int_blackbartext_transpanent");
    player.wait(0.5);
    EXPECT_EQ(scene.get("int_blackbartext_impl", alp), 0);
}

TEST_F(InterfaceTest, a_remark_that_has_been_read_goes_with_the_next_press) {
    const auto is_shown = [this] { return scene.get("int_blackbartext_impl", alp) == 1; };
    interface.BBTShow("one");
    player.wait(1);
    player.click(engine::Vec{900, 300}); // nothing is there
    player.wait(0.5);
    EXPECT_TRUE(is_shown()) << "there was no time to read it yet";
    player.wait(1);
    player.click("gzz_hall_cupboard");
    rest();
    EXPECT_FALSE(is_shown());
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_cupboard")
        << "the press should do its own work, too";
}

TEST_F(InterfaceTest, a_spoken_remark_shows_the_film_of_its_speaker) {
    constexpr char LIPS[] = "vid_parlour_vid_rose_1_voc", FIGURE[] = "spr_parlour_card";
    level().whereabouts.GotoRoom("rm_parlour");
    player.wait(2);
    player.click("obj_int_blackbartext_transpanent"); // what the hero says on entering
    player.wait(0.5);
    int ends = 0;
    const game::Speaker jack{"jack", "aud_rose_1_voc", FIGURE, [&] { ++ends; }};
    interface.BBTShow("casket_jack", jack);
    player.wait(0.5);
    EXPECT_TRUE(seen(LIPS) && seen("spr_int_blackbartext_character_jack"));
    EXPECT_EQ(scene.get(FIGURE, alp), 0);
    player.wait(4);
    EXPECT_EQ(scene.parent(LIPS), "")
        << "the film should go when it has ended, and the remark with it";
    EXPECT_EQ(scene.get("int_blackbartext_impl", alp), 0);
    EXPECT_TRUE(seen(FIGURE));
    EXPECT_EQ(ends, 1);

    interface.BBTShow("anything");
    interface.BBTShow("casket_jack", jack);
    player.wait(1);
    EXPECT_TRUE(seen("spr_int_blackbartext_character_jack"));
    EXPECT_EQ(scene.parent(LIPS), "") << "a remark that had to wait should have no voice";
}

// -- tooltips

TEST_F(InterfaceTest, a_tooltip_lies_beside_the_pointer) {
    const auto place = [&](Vec pointer) {
        game.engine.mouse_move(pointer);
        interface.PopupShow("str_a_name_of_some_length");
        player.wait(1);
        return scene.get_place("int_popup");
    };
    const double h = 20 + 1.2 * 18, half = (60 + 25 * 0.5 * 18) / 2; // of the text's 25 letters
    game.engine.set_width(1024);
    EXPECT_EQ(place({500, 400}), (Vec{500, 400 - h / 2 - 20}));
    EXPECT_EQ(place({5, 400}).x, half + 20);
    EXPECT_EQ(place({1020, 400}).x, 1024 - half - 20);
    EXPECT_EQ(place({500, 10}), (Vec{500 - half - 20, 10 + h / 2 + 20}));
    EXPECT_EQ(place({5, 10}).x, 5 + half + 52);
    game.engine.set_width(1366);
    EXPECT_EQ(place({5, 400}).x, 5);
}

TEST_F(InterfaceTest, only_the_last_tooltip_shows) {
    for (const char* text : {"str_one", "str_two", "str_three"}) interface.PopupShow(text);
    player.wait(0.3);
    EXPECT_FALSE(scene.get("int_popup", visible));
    player.wait(0.5);
    EXPECT_EQ(scene.get("txt_int_popup", Words::text), "str_three");
    interface.PopupHide();
    player.wait(0.3);
    interface.PopupShow("str_four");
    player.wait(0.3);
    interface.PopupHide();
    player.wait(1);
    EXPECT_FALSE(scene.get("int_popup", visible));
}

// -- notifications, the pause screen, the options

TEST_F(InterfaceTest, notifications_come_one_by_one) {
    const auto text = [&] {
        return scene.get("txt_int_panel_notification_achievement", Words::text);
    };
    int tips = 0;
    for (const char* tip : {"tutorial_ach", "tutorial_puzzle", "tutorial_morph"})
        game.engine.calls.add("level", tip, [&](const auto&) { ++tips; });
    interface.PanelNotificationShow({.text = "str_achievement_finder", .count = 3});
    interface.PanelNotificationShow({.text = "str_achievement_puzzle", .count = 4});
    interface.PanelNotificationShow({.text = "str_achievement_morphing", .count = 1, .num = 7});
    player.wait(1);
    EXPECT_EQ(text(), "str_achievement_finder_3");
    level().dialog.DialogWindowShow("options", "game");
    player.wait(10);
    player.click("dialog_options_button_right");
    player.wait(1);
    EXPECT_EQ(text(), "str_achievement_finder_3")
        << "the panel should wait while the game is paused";
    player.wait(2);
    EXPECT_EQ(text(), "str_achievement_puzzle");
    player.until([&] { return player.can_click("btn_int_panel_notification_achievement_goto"); });
    player.click("btn_int_panel_notification_achievement_goto");
    EXPECT_EQ(sent("Event_PanelNotification_Click {\"notification_type\":\"puzzle\"}"), 1);
    EXPECT_TRUE(player.until([&] { return text() == "str_achievement_morphing"; }, 5));
    EXPECT_EQ(tips, 3);
}

TEST_F(InterfaceTest, notifications_wait_until_no_dialog_is_open) {
    const auto is_shown = [this] {
        return player.can_click("btn_int_panel_notification_achievement_goto");
    };
    level().profile.state()["achievements"]["news"] = {5}; // damaged
    interface.DialogShow("str_anything");
    interface.PanelNotificationShow({.text = "str_achievement_finder", .count = 3});
    player.wait(5);
    EXPECT_FALSE(is_shown());
    interface.DialogHide();
    player.wait(2);
    EXPECT_TRUE(is_shown());
    interface.DialogShow("str_anything"); // before the player could read it
    player.wait(2);
    EXPECT_FALSE(is_shown());
    reload();
    player.wait(1);
    EXPECT_TRUE(is_shown());
    player.wait(5);
    EXPECT_FALSE(is_shown());
}

TEST_F(InterfaceTest, a_text_that_is_asked_for_again_and_again_does_not_flash) {
    for (double before = 0, now = 0; now < 1; before = now) {
        interface.DialogShow("str_anything");
        player.wait(0.1);
        now = scene.get("int_dialog", alp);
        ASSERT_GT(now, before);
    }
}

TEST_F(InterfaceTest, each_press_of_a_hint_that_the_mode_forbids_says_so) {
    level().profile.state()["gamemode"] = 2;
    for (int press = 0; press < 3; ++press) {
        player.click("obj_int_button_hint_button");
        player.wait(0.6); // less than the second for which the button ignores further presses
        EXPECT_EQ(scene.get("int_dialog", alp), 1) << "after press " << press + 1;
    }
}

TEST_F(InterfaceTest, after_the_background_the_game_waits_for_a_click) {
    const auto moves = [&] {
        const double before = interface.ButtonHintGetTime();
        player.wait(1);
        return interface.ButtonHintGetTime() < before;
    };
    interface.ButtonHintReload(1);
    interface.DialogShow("str_anything");
    EXPECT_TRUE(moves());
    game.engine.to_background();
    game.engine.to_foreground();
    EXPECT_FALSE(moves());
    game.engine.to_background(); // once more behind the screen
    game.engine.to_foreground();
    game.engine.mouse_down({-300, 200}); // on a black bar
    game.engine.mouse_up({-300, 200});
    EXPECT_TRUE(moves());
    game.engine.to_background();
    player.click("obj_int_pause_pause"); // a click that brings the window back
    game.engine.to_foreground();
    EXPECT_TRUE(moves());

    level().dialog.DialogWindowShow("options", "game");
    player.wait(1);
    game.engine.to_background();
    game.engine.to_foreground();
    player.click("obj_int_pause_pause");
    EXPECT_FALSE(moves()) << "the game should wait while the options are open";
    player.click("dialog_options_button_right");
    EXPECT_TRUE(moves());
    EXPECT_NE(scene.get("int_dialog", visible), 0)
        << "the presses that ended the pauses should not have closed what the player was reading";

    game.engine.bus.send(engine::message::PAUSE_SCREEN_SHOW);
    player.click("obj_int_pause_pause");
    game.engine.bus.send(engine::message::ENGINE_PAUSE, {{"pause", 0}});
    EXPECT_TRUE(moves()) << "without the pause screen the game should go on";
}

TEST_F(InterfaceTest, only_the_top_window_takes_clicks) {
    scene.create("wnd_one", engine::Kind::group);
    scene.create("wnd_two", engine::Kind::group);
    interface.WindowShow("wnd_one", {});
    player.wait(0.15);
    interface.WindowShow("wnd_two", {}, {100, 200});
    player.wait(0.2);
    EXPECT_EQ(scene.get("wnd_one", input), 0)
        << "a window should take no clicks if another has opened over it";
    player.wait(0.2);
    EXPECT_EQ(scene.get("wnd_two", input), 1);
    EXPECT_TRUE(interface.GetIntShown());
    player.wait(0.299);
    EXPECT_LT(engine::distance(scene.get_place("wnd_two"), {100, 200}), 30);
    player.wait(0.1);
    EXPECT_EQ(scene.parent("wnd_two"), "");
    EXPECT_EQ(scene.get("wnd_one", input), 1);
    EXPECT_TRUE(interface.GetIntShown());
    EXPECT_FALSE(interface.GetIntShown());
}

// -- everything at once

TEST_F(InterfaceTest, the_more_urgent_lies_on_top) {
    interface.PanelNotificationShow({.text = "str_achievement_puzzle", .count = 4});
    interface.PopupShow("str_menu_back");
    interface.BBTShow("bbt_wrongapply_1");
    player.wait(0.8);
    level().dialog.DialogWindowShow("options", "game");
    player.wait(0.6); // the remark has not been read yet
    level().locks.Lock(1);
    game.engine.to_background();
    game.engine.to_foreground();
    EXPECT_FALSE(player.can_click("dialog_options_button_right"));
    player.click("obj_int_pause_pause");
    player.wait(0.5);
    EXPECT_TRUE(player.can_click("obj_int_blackbartext_transpanent"));
    EXPECT_FALSE(player.can_click("dialog_options_button_right"))
        << "the lock should cover the options";
    level().locks.Lock(0);
    EXPECT_FALSE(player.can_click("btn_int_panel_notification_achievement_goto"));
    player.click("dialog_options_button_right");
    player.wait(2);
    EXPECT_TRUE(player.can_click("btn_int_panel_notification_achievement_goto"));
}

/// Two hours of random clicks, with the game in the background now and then.
TEST_F(InterfaceTest, no_click_leaves_the_player_locked_out) {
    const auto locked = [&] {
        std::string layers;
        for (const std::string& layer : scene.children("int_lock"))
            if (scene.get(layer, input) != 0) layers += layer + " ";
        return layers;
    };
    engine::Random chance(7);
    double free_at = 0; // when there was last no lock, or the game was paused
    while (game.engine.clock() < 2 * 3600) {
        player.fumble(chance);
        if (chance.whole(1, 500) == 1) {
            game.engine.to_background();
            game.engine.to_foreground();
        }
        if (!scene.exists("rm_hall")) level().common.LevelSwitch("house");
        if (locked().empty() || game.engine.motion.level_paused) free_at = game.engine.clock();
        ASSERT_LT(game.engine.clock() - free_at, 30)
            << locked() << "has locked the player out since " << free_at << " s";
    }
}

} // namespace
