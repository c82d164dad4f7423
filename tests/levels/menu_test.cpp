// The menu as a player meets it: the intro, every screen and the way back from it.
#include "tests/closed_folder.h"
#include "tests/house/house.h"
#include "tests/player_file.h"

#include "game/core/common.h"
#include "game/core/hooks.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/presentation/port.h"

#include <optional>

namespace {

class MenuTest : public HouseTest {
  protected:
    bool shown(const std::string& room) {
        return player.until([&] { return level().room.GetCurrent() == room && !fading(); });
    }
    bool fading() const { return scene.get("spr_room_black_screen", game::active) != 0; }
};

TEST_F(MenuTest, a_click_shortens_a_logo_only_while_it_is_fully_shown) {
    const struct {
        double click_at, film_at;
    } cases[] = {{-1, 6.2}, {0.4, 6.2}, {1.3, 5.2}, {2.6, 6.2}};
    for (const auto& [click_at, film_at] : cases) {
        level().common.LevelSwitch("menu");
        ASSERT_TRUE(shown("rm_intro"));
        const double start = game.engine.clock();
        if (click_at > 0) {
            player.wait(click_at);
            game.engine.mouse_down({512, 384});
            game.engine.mouse_up({512, 384});
        }
        player.until([&] { return scene.get("vid_intro_video", game::playing) == 1; });
        EXPECT_NEAR(game.engine.clock() - start, film_at, 0.04) << "clicked at " << click_at;
    }
}

TEST_F(MenuTest, however_the_film_ends_the_main_menu_opens_once) {
    for (const bool skipped : {false, true}) {
        level().common.LevelSwitch("menu");
        game.engine.journal.clear();
        int opened = 0;
        level().hooks.ZRMeventAdd("OpenBefore", "rm_menu", [&] { ++opened; });
        const std::string skip = "obj_int_dialog_video_skip";
        ASSERT_TRUE(player.until([&] { return player.can_click(skip); }));
        if (skipped) player.click(skip);
        ASSERT_TRUE(shown("rm_menu"));
        for (const std::string& played : game.engine.journal.texts("sound"))
            EXPECT_EQ(played.find("aud_track"), played.npos) << "the menu has a tune of its own";
        player.wait(60);
        EXPECT_EQ(opened, 1);
        const std::string read = scene.get("txt_int_dialog_video_subtitle", engine::Words::text);
        EXPECT_EQ(read == "srt_preintro_5", !skipped) << read;
        EXPECT_EQ(scene.get("txt_menu_but_profile_change", engine::Words::text), "Ada");
        EXPECT_TRUE(player.can_click("menu_but_play"));
    }
    game.engine.profiles.add("Bea");
    level().profile.ProfileSet("Bea", true);
    EXPECT_EQ(scene.get("txt_menu_but_profile_change", engine::Words::text), "Bea");
}

TEST_F(MenuTest, a_tester_can_leave_the_intro_at_any_time) {
    auto& edition = game.engine.configuration.edition;
    edition.cheats = edition.editor = true;
    for (const double moment : {0.5, 4.0, 12.0}) { // two logos and the film
        level().common.LevelSwitch("menu");
        ASSERT_TRUE(shown("rm_intro"));
        player.wait(moment);
        game.engine.key('W');
        ASSERT_TRUE(shown("rm_menu"));
        player.wait(10);
        EXPECT_TRUE(player.can_click("menu_but_play")) << "left after " << moment;
        EXPECT_FALSE(game.engine.sounds.playing("assets/levels/common/audio/aud_preintro"));
    }
}

TEST_F(MenuTest, a_link_is_shown_where_it_has_an_address_and_opens_it) {
    game.engine.configuration.set("forum_page", "https://example.org/forum");
    level().common.LevelSwitch("menu", "game");
    ASSERT_TRUE(shown("rm_menu"));
    for (const char* button : {"menu_but_moregames", "menu_but_gear"})
        EXPECT_FALSE(player.can_click(button)) << button;
    player.click("menu_but_forum");
    EXPECT_EQ(game.engine.journal.texts("browser"),
              std::vector<std::string>{"https://example.org/forum"});
}

TEST_F(MenuTest, every_screen_has_a_way_back) {
    for (const char* page : {"rating_page", "support_page"})
        game.engine.configuration.set(page, "https://example.org/");
    level().common.LevelSwitch("menu", "game");
    ASSERT_TRUE(shown("rm_menu"));
    const struct {
        std::string button, room, back;
    } cases[] = {{"menu_but_credits", "rm_credits", "obj_credits_btn_quit"},
                 {"menu_but_sequel", "rm_sequel", "obj_sequel_btn_back"},
                 {"menu_but_sequel", "rm_sequel", "obj_sequel_btn_rate"},
                 {"menu_but_credits", "rm_credits", "obj_credits_btn_quit"}}; // again
    for (const auto& [button, room, back] : cases) {
        player.click(button);
        ASSERT_TRUE(shown(room));
        ASSERT_TRUE(player.until([&, back = back] { return player.can_click(back); }));
        player.click(back);
        ASSERT_TRUE(shown("rm_menu"));
    }
    player.click("menu_but_gear");
    EXPECT_FALSE(player.can_click("menu_but_play"));
    player.click("spr_menu_but_back_button");
    EXPECT_TRUE(player.can_click("menu_but_play"));
}

TEST_F(MenuTest, a_picture_of_the_gallery_is_enlarged_paged_and_put_back) {
    level().common.LevelSwitch("menu", "game");
    ASSERT_TRUE(shown("rm_menu"));
    player.click("menu_but_sequel");
    ASSERT_TRUE(shown("rm_sequel"));
    const auto enlarged = [&](int number) {
        const std::string picture = "spr_sequel_screen_" + std::to_string(number);
        return scene.get(picture, game::scale_x) == 1 && scene.get_place(picture).x == 512;
    };
    player.click("spr_sequel_screen_3");
    player.wait(1);
    EXPECT_TRUE(enlarged(3));
    player.click("obj_sequel_btn_next");
    player.wait(1.5);
    EXPECT_TRUE(enlarged(1) && !enlarged(3));
    player.click("spr_sequel_screen_black");
    player.wait(1);
    EXPECT_FALSE(enlarged(1));
    EXPECT_TRUE(player.can_click("spr_sequel_screen_3"));
}

TEST_F(MenuTest, credits_during_play_lead_back_to_the_room) {
    level().whereabouts.OpenScreen("rm_credits");
    ASSERT_TRUE(shown("rm_credits"));
    player.wait(3.1);
    player.click("obj_credits_btn_quit");
    ASSERT_TRUE(shown("rm_hall"));
    EXPECT_TRUE(player.can_click("obj_int_button_menu"));
    EXPECT_FALSE(game::as_flag(level().profile.track_common()["gamewin"]));
    player.wait(100);
    EXPECT_EQ(level().room.GetCurrent(), "rm_hall");
}

TEST_F(MenuTest, an_album_leads_back_to_where_it_was_opened) {
    level().common.LevelSwitch("menu", "game");
    ASSERT_TRUE(shown("rm_menu"));
    level().whereabouts.OpenScreen("rm_achievements");
    ASSERT_TRUE(shown("rm_achievements"));
    player.click("spr_achievements_button_main_menu");
    EXPECT_TRUE(shown("rm_menu"));
}

TEST_F(MenuTest, an_unreadable_folder_is_reported_before_a_name_is_asked_for) {
    game.engine.profiles.save(); // waits for what is being written
    for (const bool opens : {true, false}) {
        std::optional<ClosedFolder> closed(game.engine.folders.player);
        game::Game later(game.engine.folders);
        later.start();
        later.level().services().common.LevelSwitch("menu", "game");
        Player guest(later.engine);
        const std::string ok = "dialog_common_button_center";
        ASSERT_TRUE(guest.until([&] { return guest.can_click(ok); }));
        if (opens) closed.reset();
        guest.click(ok);
        guest.wait(1);
        EXPECT_EQ(later.engine.profiles.current(), opens ? "Ada" : "");
        EXPECT_EQ(guest.can_click("dialog_addprofile_button_center"), !opens);
    }
}

TEST_F(MenuTest, quit_and_the_back_key_ask_before_the_game_ends) {
    level().common.LevelSwitch("menu", "game");
    ASSERT_TRUE(shown("rm_menu"));
    const auto is_asked = [&](const std::string& question) {
        rest();
        return player.can_click("dialog_common_button_right") &&
               scene.get("txt_dialog_common", engine::Words::text) == question;
    };
    level().port.AndroidBackPressed();
    EXPECT_TRUE(is_asked("str_dialog_common_quit"));
    player.click("dialog_common_button_right");
    rest();

    const std::string ok = "dialog_common_button_center";
    game.engine.profiles.save(); // no write is under way
    std::filesystem::create_directory(player_file(game.engine.folders.player).string() + ".new");
    level().profile.state()["gamemode"] = 1;
    ASSERT_TRUE(player.until([&] { return player.can_click(ok); }))
        << "the failed save should be reported";
    player.click(ok);
    rest();
    player.click("menu_but_quit");
    EXPECT_TRUE(is_asked("str_dialog_common_quit_unsaved"));
    EXPECT_FALSE(game.engine.closed());
    player.click("dialog_common_button_left");
    EXPECT_TRUE(game.engine.closed());
}

TEST_F(MenuTest, a_new_game_begins_the_story_whatever_chapter_the_file_names) {
    level().profile.state()["currentprogress"] = "scr";
    level().common.LevelSwitch("menu", "game");
    ASSERT_TRUE(shown("rm_menu"));
    player.click("menu_but_play");
    rest();
    player.click("dialog_gamemode_button_center");
    EXPECT_TRUE(shown("rm_hall"));
}

TEST_F(MenuTest, credits_after_the_last_step_win_the_chapter_and_end_in_the_menu) {
    level().profile.state()["progress"]["std"]["clk_outro3"] = {{"done", 1}, {"start", 1}};
    level().whereabouts.OpenScreen("rm_credits");
    ASSERT_TRUE(shown("rm_credits"));
    game.engine.profiles.load();
    EXPECT_TRUE(game::as_flag(level().profile.track_common()["gamewin"]));
    // All of them are seen to the end.
    ASSERT_TRUE(player.until([this] { return level().common.is_inmenunow(); }, 100));
    ASSERT_TRUE(shown("rm_menu"));
    player.wait(1);
    player.click("dialog_common_button_center"); // the player is congratulated, once
    level().common.LevelSwitch("menu", "game");
    ASSERT_TRUE(shown("rm_menu"));
    player.wait(1);
    EXPECT_TRUE(player.can_click("menu_but_play"));
    for (const char* play : {"menu_but_play", "dialog_playchoice_std_button_play"}) {
        player.click(play);
        player.wait(1);
    }
    EXPECT_EQ(scene.get("txt_dialog_common", engine::Words::text), "str_dialog_common_reset")
        << "the player should be asked before the story starts over";
}

TEST_F(MenuTest, a_telephone_offers_the_sequel_only_online_and_until_the_game_is_rated) {
    game.engine.platform.name = "android";
    game.engine.mobile.internet = false;
    level().common.LevelSwitch("menu", "game");
    ASSERT_TRUE(shown("rm_menu"));
    EXPECT_FALSE(player.can_click("menu_but_sequel"));
    game.engine.mobile.internet = true;
    player.wait(0.6);
    EXPECT_TRUE(player.can_click("menu_but_sequel"));
    game.engine.mobile.rated = true;
    player.wait(0.6);
    EXPECT_FALSE(player.can_click("menu_but_sequel"));
    EXPECT_FALSE(player.can_click("menu_but_forum"));
}

} // namespace
