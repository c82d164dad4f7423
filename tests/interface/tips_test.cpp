// What tells the player how to play, what to do and where: tips, tasks, the travel map, hints that
// lead to another room, the guide.
#include "tests/house/village.h"

#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/remarks.h"
#include "game/rules/hint_button.h"
#include "game/rules/hud_clicks.h"
#include "game/rules/item_use.h"

namespace {

using engine::Words;
using enum engine::Property;

class TipsTest : public VillageTest {
  protected:
    bool seen(const std::string& name) { return player.can_click(name); }
    std::string text(const std::string& name) {
        return game.engine.texts.line(*scene.properties(name)).text;
    }
    /// The room that the player is in, after waiting for them to arrive.
    std::string here() {
        rest();
        return level().room.GetCurrent();
    }
    bool free() { return player.can_click("gzz_entrypoint_window"); }
};

// -- tips

TEST_F(TipsTest, a_new_tip_replaces_the_one_before) {
    constexpr char OK[] = "obj_int_tutorial_buttons_left";
    std::vector<std::string> clicked;
    for (const char* tip : {"tutorial_question", "tutorial_get"})
        game.engine.calls.add("level", tip + std::string("_click"), [&, tip](const auto&) {
            clicked.push_back(tip);
            level().interface.TutorialHide();
        });
    level().hud_clicks.tutorial_current = "tutorial_question";
    level().interface.TutorialShow("str_tutorial_question", true, {512, 200}, {{0, 150, 0}});
    player.wait(0.5);
    EXPECT_EQ(text("txt_int_tutorial_buttons_left"), "Yes");
    EXPECT_FALSE(free()) << "the question should block the scene until it is answered";
    player.click("obj_int_tutorial_input");
    EXPECT_TRUE(clicked.empty());

    level().interface.TutorialShow("str_tutorial_zz");
    level().hud_clicks.tutorial_current = "tutorial_get";
    level().interface.TutorialShow("str_tutorial_get");
    player.wait(1);
    EXPECT_EQ(text("txt_int_tutorial"), "Take it.");
    EXPECT_EQ(text("txt_int_tutorial_buttons_left"), "OK");
    EXPECT_FALSE(scene.exists("spr_int_tutorial_arrow_1"));
    EXPECT_FALSE(seen("obj_int_tutorial_buttons_center"))
        << "there is no lesson to skip, so there should be no button";
    player.click("gzz_entrypoint_window"); // perhaps the tip is about this window
    rest();
    EXPECT_EQ(clicked, std::vector<std::string>{"tutorial_get"});
    EXPECT_FALSE(seen(OK));
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_window")
        << "the click that closes a tip should also do its own work";
}

// -- tasks

TEST_F(TipsTest, tasks_follow_the_story) {
    constexpr char BUTTON[] = "obj_int_button_task", PANEL[] = "obj_int_dialog_task";
    const auto task = [&] { return level().profile.state()["task_current"]; };
    meet_companion();
    EXPECT_EQ(task(), "leveltask_1");
    EXPECT_TRUE(seen(PANEL));
    player.wait(3);
    EXPECT_EQ(text("txt_int_dialog_task_header"), "A new task");
    EXPECT_EQ(text("txt_int_dialog_task_description"), "Open your frozen case.");
    player.wait(4);
    EXPECT_FALSE(seen(PANEL)) << "the panel should close by itself";

    reload();
    player.hover("spr_int_inventory");
    rest();
    player.click(BUTTON);
    player.wait(1);
    player.click(PANEL); // while it is still being written
    player.wait(4);
    EXPECT_FALSE(seen(PANEL));
    player.hover("spr_int_inventory");
    rest();
    player.click(BUTTON);
    EXPECT_TRUE(seen(PANEL));

    level().whereabouts.GotoRoom("rm_hall"); // the second task ends here, before it has begun
    rest();
    EXPECT_EQ(task(), "leveltask_1");
    level().whereabouts.GotoRoom("rm_entrypoint");
    rest();
    player.drag(game::COMPANION, "gzz_entrypoint_window");
    rest();
    player.drag(game::COMPANION, "gfx_window_elf_window_zone");
    rest();
    EXPECT_EQ(task(), "none");
    EXPECT_FALSE(scene.get("int_button_task", visible));
}

// -- the travel map

TEST_F(TipsTest, the_map_leads_to_rooms_that_can_be_reached) {
    constexpr char STREET[] = "spr_map_impl_street", HALL[] = "spr_map_impl_hall";
    const auto open = [&] {
        player.click("obj_int_button_map");
        rest();
    };
    for (const double screen : {1024, 1366}) {
        game.engine.set_width(screen);
        open();
        EXPECT_TRUE(seen("spr_map_impl_entrypoint"));
        EXPECT_TRUE(seen(STREET)) << "the map should show the street, since the way is open";
        EXPECT_FALSE(seen(HALL));
        EXPECT_FALSE(free());
        player.click("obj_map_btn_close");
        rest();
        EXPECT_TRUE(free());
    }
    open();
    player.click(STREET, 1);
    player.wait(1);
    EXPECT_EQ(text("txt_map_magnifier_letter_pop_street_5"), "S");
    EXPECT_EQ(scene.get("txt_map_magnifier_letter_pop_street_1", alp), 1);
    player.wait(4);
    EXPECT_EQ(scene.get("txt_map_magnifier_letter_pop_street_1", alp), 0);
    player.click("spr_map_impl_entrypoint", 1);
    player.click(STREET);
    EXPECT_EQ(here(), "rm_street");
    EXPECT_TRUE(player.can_click("grm_street_entrypoint"));
}

TEST_F(TipsTest, quick_clicks_on_the_map_lead_to_a_room_only_once) {
    player.click("obj_int_button_map");
    rest();
    for (const char* room : {"entrypoint", "street", "street", "street"}) {
        player.click("spr_map_impl_" + std::string(room), 1);
        player.wait(0.25);
    }
    game.engine.journal.clear();
    rest();
    EXPECT_EQ(here(), "rm_street");
    EXPECT_EQ(game.engine.journal.texts("save").size(), 1u) << "the room was entered again";
}

TEST_F(TipsTest, the_map_shows_where_there_is_something_to_do) {
    const auto action = [&](const std::string& room) {
        return scene.get("spr_map_impl_" + room + "_pointer_screen_action", alp) == 1;
    };
    level().whereabouts.GotoRoom("rm_street");
    rest();
    for (const int mode : {0, 2}) {
        level().profile.state()["gamemode"] = mode;
        level().interface.MapShow();
        rest();
        EXPECT_EQ(action("entrypoint"), mode == 0);
        EXPECT_FALSE(action("street"));
        EXPECT_EQ(scene.parent("spr_map_impl_pointer_screen_player"),
                  "obj_map_impl_street_pointers");
        player.click("obj_map_btn_exit");
        rest();
    }
}

// -- a hint that leads to another room

TEST_F(TipsTest, a_hint_offers_the_way_to_another_room) {
    const auto hint = [&](double looks = 1) {
        level().whereabouts.GotoRoom("rm_street");
        rest();
        level().hint_button.ButtonHint_Click(true);
        player.wait(looks);
    };
    hint();
    EXPECT_EQ(text("txt_int_dialog_hint_room_name"), "The Gate");
    EXPECT_FALSE(player.can_click("grm_street_entrypoint"));
    player.click("obj_int_dialog_hint_input"); // beside the offer
    rest();
    EXPECT_TRUE(player.can_click("grm_street_entrypoint"));

    hint();
    level().whereabouts.GotoRoom("rm_hall"); // the player leaves another way
    rest();
    EXPECT_FALSE(seen("spr_int_dialog_hint"));

    hint(0.1);
    player.click("obj_int_dialog_hint_teleport"); // while the offer still appears
    EXPECT_EQ(here(), "rm_entrypoint");
    EXPECT_TRUE(free());
}

// -- the guide

TEST_F(TipsTest, a_guide_that_is_not_translated_is_read_in_english) {
    game.engine.platform.name = "android";
    game.engine.mobile.language = "de";
    level().interface.StrategyGuideShow();
    rest();
    EXPECT_EQ(text("txt_int_strategy_guide_title"), "The courier's guide");
}

TEST_F(TipsTest, the_guide_opens_where_it_was_closed) {
    const auto title = [&] { return text("txt_int_strategy_guide_title"); };
    const auto turn = [&](const std::string& button) {
        player.click("obj_int_strategy_guide_button_" + button);
        rest();
    };
    for (const double screen : {1024, 1366}) {
        game.engine.set_width(screen);
        level().interface.StrategyGuideShow();
        rest();
        turn("toc");
        EXPECT_EQ(title(), "The courier's guide");
        player.click("obj_int_strategy_guide_toc_chapter_2");
        rest();
        EXPECT_EQ(title(), "The Post House");
        EXPECT_EQ(text("txt_int_strategy_guide_place"), "Post House Gate");
        turn("prev");
        EXPECT_EQ(title(), "How to get on");
        turn("toc");
        turn("prev"); // from the contents to the last page
        EXPECT_EQ(title(), "Bonus: The Castle");
        turn("close");
        EXPECT_TRUE(free());
    }
    reload();
    level().interface.StrategyGuideShow();
    rest();
    EXPECT_EQ(title(), "Bonus: The Castle");
    turn("next");
    EXPECT_EQ(title(), "The courier's guide");
}

TEST_F(TipsTest, a_remark_waits_until_the_guide_is_closed) {
    const auto in_view = [&] { return scene.get("int_blackbartext", alp) == 1; };
    level().interface.StrategyGuideShow();
    level().remarks.ShowBbt("opn_street");
    player.wait(5);
    EXPECT_FALSE(in_view());
    player.click("obj_int_strategy_guide_button_close");
    rest();
    EXPECT_TRUE(in_view());
    EXPECT_EQ(scene.get("int_blackbartext_impl", alp), 1)
        << "the click that closes the guide should not close the remark";
}

// -- all of them at once

TEST_F(TipsTest, no_click_leaves_the_player_behind_a_panel) {
    engine::Random chance(11);
    for (int round = 0; round < 150; ++round) {
        switch (chance.whole(1, 6)) {
        case 1:
            level().interface.MapShow();
            break;
        case 2:
            level().interface.StrategyGuideShow();
            break;
        case 3:
            level().interface.DialogHintShow("rm_street");
            break;
        case 4:
            level().interface.TutorialShow("str_tutorial_get");
            break;
        case 5:
            level().interface.SetTask("leveltask_1");
            break;
        default:
            level().whereabouts.GotoRoom(chance.whole(1, 2) == 1 ? "rm_street" : "rm_entrypoint");
        }
        for (int i = 0; i < 5; ++i) player.fumble(chance);
        rest();
        while (level().interface.GetIntShown()) rest(); // the back key closes what is left open
        const std::string room = level().room.GetCurrent();
        if (!scene.exists("rm_street") || room == "rm_credits") {
            reload(); // the options have led out of the village
            continue;
        }
        ASSERT_TRUE(player.can_click("obj_int_button_menu"))
            << "after round " << round << " the player is stuck in " << room;
    }
}

} // namespace
