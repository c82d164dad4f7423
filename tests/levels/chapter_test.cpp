// What belongs to no single room of the main chapter: tips for a new player, and items.
#include "game/core/events.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/places/changes.h"
#include "game/rules/item_use.h"
#include "game/rules/progress.h"
#include "tests/house/house.h"

#include <algorithm>

namespace {

using namespace game;

class MainChapter : public HouseTest {
  protected:
    MainChapter() : HouseTest("level") {}

    void mark(const Requirements& steps) {
        for (const std::string& step : steps) level().progress.SetEventDone(step);
    }
    /// Begins a new game in which Jack has left already and these steps are done.
    void begin(const Requirements& steps = {}) {
        level().profile.ProgressReset("std");
        reload();
        mark({"opn_entrypoint", "dlg_entrypoint_jack1"});
        mark(steps);
        reload();
    }
    void click(const std::string& object) {
        player.click(object);
        rest();
    }
};

// -- tips

constexpr char YES[] = "obj_int_tutorial_buttons_left", NO[] = "obj_int_tutorial_buttons_right",
               SKIP[] = "obj_int_tutorial_buttons_center";

class NewPlayer : public MainChapter {
  protected:
    /// The topic of the tip on screen.
    std::string tip() {
        if (!player.can_click(YES)) return "";
        return scene.get("txt_int_tutorial", Words::text).substr(std::size("str_tutorial_") - 1);
    }
    void read(const std::string& topic) {
        ASSERT_TRUE(player.until([this] { return !tip().empty(); }))
            << "no tip comes; it should be " << topic;
        rest();
        EXPECT_EQ(tip(), topic);
        EXPECT_TRUE(game.engine.texts.has("str_tutorial_" + topic));
        click(YES);
        EXPECT_TRUE(done("tutorial_" + topic));
    }
    auto tips_left() {
        return std::ranges::count_if(level().tables.progress_names, [this](const auto& step) {
            return step.starts_with("tutorial_") && !done(step);
        });
    }
};

TEST_F(NewPlayer, gets_each_tip_when_it_is_needed) {
    begin();
    player.click("obj_int_tutorial_input");
    read("question"); // a click beside it has not closed it
    read("zz");
    click("gzz_entrypoint_case");
    read("get");
    click("spr_case_amuletelf1");
    level().whereabouts.CloseSubRoom();
    rest();
    click("gzz_entrypoint_housedoor");
    click("spr_housedoor_casket");
    read("deploy");
    click("obj_int_cube_button");
    read("use");
    player.drag("inv_amuletelf1", "gfx_casket_amuletelf1_zone");
    read("mg");

    mark({"win_casket1"});
    level().profile.state()["inventory_autohide"] = true;
    reload();
    const double open = scene.place("inv_casket").y;
    read("task");
    EXPECT_GT(scene.place("inv_casket").y, open)
        << "the inventory should close again after the tip";

    click("obj_int_button_map");
    read("map2");
    EXPECT_TRUE(done("tutorial_map1"));
    reload();
    EXPECT_EQ(tip(), "");
}

TEST_F(NewPlayer, sees_a_notification_as_long_as_the_tip_about_it) {
    const auto shown = [this] { return scene.get("int_panel_notification", visible) != 0; };
    begin({"tutorial_question", "tutorial_zz"});
    const std::pair<const char*, const char*> news[] = {{"str_achievement_finder", YES},
                                                        {"str_achievement_puzzle", SKIP},
                                                        {"str_achievement_morphing", NO}};
    for (const auto& [text, answer] : news) {
        level().interface.PanelNotificationShow({.text = text});
        player.wait(10);
        EXPECT_TRUE(shown()) << text;
        player.click(answer);
        player.wait(4);
        EXPECT_FALSE(shown()) << text;
    }
}

TEST_F(NewPlayer, may_refuse_all_tips_or_only_the_lessons) {
    begin();
    EXPECT_EQ(tips_left(), 18);
    click(NO);
    EXPECT_EQ(tips_left(), 0);
    EXPECT_EQ(tip(), "");

    begin();
    click(SKIP);
    EXPECT_EQ(tips_left(), 8);
    click("gzz_entrypoint_housedoor");
    click("spr_housedoor_casket");
    player.until([this] { return tip() == "deploy"; });
    EXPECT_FALSE(player.can_click(SKIP));
    read("deploy");
}

TEST_F(NewPlayer, begins_once_and_without_tips_if_a_tester_skips_the_first_film) {
    auto& edition = game.engine.configuration.edition;
    edition.cheats = edition.editor = true;
    level().profile.ProgressReset("std");
    reload();
    int beginnings = 0;
    level().events.AddSubscriber("opn_entrypoint", [&] { ++beginnings; });
    game.engine.key('S');
    EXPECT_EQ(tips_left(), 0);
    rest();
    EXPECT_TRUE(done("opn_entrypoint"));
    EXPECT_EQ(beginnings, 1);
}

TEST_F(NewPlayer, gets_no_tips_about_what_the_mode_lacks) {
    Value& state = level().profile.state();
    begin({"tutorial_question", "tutorial_zz"});
    state["gamemode"] = 1; // the player wanted tips, but has now chosen a mode without them
    click("gzz_entrypoint_case");
    EXPECT_EQ(tip(), "");

    for (const int mode : {1, 2}) {
        state["gamemode"] = mode;
        begin();
        EXPECT_EQ(tips_left(), 0) << mode;
    }
    state["gamemode"] = 3;
    state["gamemode_custom"]["tutorial"] = false;
    begin();
    EXPECT_EQ(tips_left(), 0);

    state["gamemode_custom"]["tutorial"] = true;
    state["gamemode_custom"]["hint"] = false;
    begin({"tutorial_question", "use_goldenfeather_case"});
    read("zz");
    EXPECT_TRUE(done("tutorial_hint"));
}

// -- the inventory

TEST_F(MainChapter, an_item_in_pieces_can_be_used_only_once_it_is_whole) {
    const auto name = [this] {
        player.click("inv_cone");
        player.wait(1);
        const std::string shown = scene.get("txt_int_popup", Words::text);
        rest();
        return shown;
    };
    begin({"tutorial_question", "tutorial_zz", "win_underfirtreeho", "use_giftknife_gift",
           "get_sealingtape", "clk_giftcover", "get_cone1"});
    EXPECT_EQ(name(), "pop_inv_cone");
    click("inv_gift");
    player.click("spr_gift_cone2");
    EXPECT_FALSE(scene.get("inv_cone", drag)) << "the cone should not be usable yet";
    for (const char* moment : {"in play", "after a load"}) {
        SCOPED_TRACE(moment);
        rest();
        EXPECT_TRUE(scene.get("inv_cone", drag));
        EXPECT_EQ(scene.get("inv_cone", frame), 2);
        EXPECT_EQ(name(), "pop_inv_cone_all");
        reload();
    }
}

TEST_F(MainChapter, a_saved_place_that_no_longer_exists_never_leads_to_an_earlier_act) {
    do_steps_before("get_mouse");
    const struct {
        std::string saved, saved_map_room, room, map_room;
    } cases[] = {{"ho_torn_down", "rm_bedroom", "rm_bedroom", "rm_bedroom"},
                 {"ho_torn_down", "rm_torn_down", "rm_workshop", "rm_workshop"},
                 {"mg_mousemg", "rm_torn_down", "mg_mousemg", "rm_workshop"}};
    for (const auto& [saved, saved_map_room, room, map_room] : cases) {
        SCOPED_TRACE(saved + " " + saved_map_room);
        level().profile.track_common()["currentroom"] = saved;
        level().profile.track_common()["currentmaproom"] = saved_map_room;
        reload();
        EXPECT_EQ(level().whereabouts.GetCurrentRoom(), room);
        EXPECT_EQ(level().whereabouts.GetMapRoom(), map_room);
    }
}

TEST_F(MainChapter, every_thing_has_a_name) {
    const auto things = scene.children("level_inv_hub");
    ASSERT_FALSE(things.empty());
    for (const std::string& thing : things)
        EXPECT_TRUE(game.engine.texts.has("pop_" + thing)) << thing;
}

TEST_F(MainChapter, goody_slips_off_the_tree_as_often_as_she_is_sent) {
    begin({"tutorial_question", "tutorial_zz", "tutorial_goody", "get_elf", "opn_street"});
    level().whereabouts.GotoRoom("rm_street");
    rest();
    level().whereabouts.GotoSubRoom("zz_tree");
    rest();
    make({show({"gfx_tree_elfclimber_zone"})}, level());
    for (int time = 1; time <= 2; ++time) {
        player.drag(COMPANION, "gfx_tree_elfclimber_zone");
        EXPECT_TRUE(player.until(
            [this] { return scene.get("vid_tree_vid_goodie_cant_94", playing) != 0; }));
        EXPECT_FALSE(player.can_click("obj_int_button_menu"));
        EXPECT_TRUE(player.until([this] { return player.can_click(COMPANION); }));
        rest();
        EXPECT_EQ(scene.get("txt_int_blackbartext", Words::text), "bbt_elf_on_elfclimber_zone");
    }
}

} // namespace
