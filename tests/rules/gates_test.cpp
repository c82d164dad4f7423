// The player walks: through gates, into zones and out of them, until there is nothing left to do.
#include "tests/house/garden.h"

#include "game/core/common.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/presentation/cursor.h"
#include "game/presentation/notes.h"
#include "game/rules/gates.h"
#include "game/rules/hint_table.h"
#include "game/rules/zones.h"

namespace {

using GatesTest = GardenTest;

TEST_F(GatesTest, lead_into_zones_minigames_and_rooms) {
    player.click("gzz_garden_nest");
    rest();
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_nest");
    EXPECT_EQ(scene.get_place("zz_nest"), (engine::Vec{512, 350}));
    level().whereabouts.CloseSubRoom();
    level().whereabouts.GotoSubRoom("zz_nest"); // while it still closes
    rest();
    EXPECT_FALSE(level().whereabouts.IsInSubRoom());

    player.click("gmg_garden_well");
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "mg_well");
    EXPECT_EQ(level().profile.track_common()["currentmaproom"], "rm_garden");
    player.click("grm_well_garden");
    rest();

    player.click("grm_garden_shed");
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_shed");
    EXPECT_EQ(level().profile.track_common()["currentmaproom"], "rm_shed");
}

TEST_F(GatesTest, scene_data_may_lead_the_player_without_a_gate) {
    engine::Calls& calls = game.engine.calls;
    calls.call("common_impl", "GotoZz", {"nest"});
    rest();
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_nest");
    level().whereabouts.CloseSubRoom();
    rest();
    calls.call("common_impl", "GateMouseEnter", {game::CURSOR_UP, "shed"});
    player.wait(1);
    EXPECT_EQ(scene.get("txt_int_popup", engine::Words::text), "pop_shed");
    calls.call("common_impl", "GotoRm", {"shed"});
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_shed");
}

TEST_F(GatesTest, light_up_under_the_pointer) {
    const std::string gate = "grm_garden_shed", light = gate + "_focus";
    scene.set(light, engine::Property::alp, 0.75);
    level().gates.Gate_MEnter(gate);
    EXPECT_EQ(game.engine.cursors.current(), game::CURSOR_UP);
    player.wait(1.0 / 6 - 0.02);
    EXPECT_LT(scene.get(light, engine::Property::alp), 1);
    player.wait(0.04);
    EXPECT_EQ(scene.get(light, engine::Property::alp), 1);

    level().gates.Gate_MLeave(gate);
    EXPECT_EQ(game.engine.cursors.current(), game::CURSOR_DEFAULT);
    player.wait(0.98);
    EXPECT_GT(scene.get(light, engine::Property::alp), 0);
    player.wait(0.04);
    EXPECT_EQ(scene.get(light, engine::Property::alp), 0);
}

TEST_F(GatesTest, the_pointer_shows_what_can_be_taken_until_it_is_gone) {
    player.click("gzz_garden_nest");
    rest();
    player.hover("spr_nest_feather");
    EXPECT_EQ(game.engine.cursors.current(), game::CURSOR_GET);
    player.click("spr_nest_feather");
    player.wait(0.2);
    EXPECT_NE(game.engine.cursors.current(), game::CURSOR_GET);
}

TEST_F(GatesTest, end_a_replay_wherever_they_lead) {
    game::Value& state = level().profile.state();
    state["currentprogress"] = "scr";
    state["MOD_MASTERSCR_GOTO_ROOM"] = "mg_citymgscr";
    state["progress"]["scr"]["win_citymgscr"] = {{"done", 1}, {"start", 1}, {"state", 7}};
    state["progress"]["scr"]["opn_citymgscr"] = {{"done", 1}, {"start", 0}};
    level().whereabouts.Gate_MDown("grm_garden_shed");
    EXPECT_EQ(state["progress"]["scr"]["win_citymgscr"], (game::Value{{"done", 0}, {"start", 0}}));
    EXPECT_EQ(state["progress"]["scr"]["opn_citymgscr"]["done"], 0);
    EXPECT_TRUE(level().common.is_inmenunow());
    EXPECT_EQ(state["MOD_MASTERSCR_GOTO_ROOM"], false);
}

TEST_F(GatesTest, a_zone_closes_when_nothing_is_left_in_it) {
    // A piece of a picture that the player collects lies in the nest, too.
    level().profile.state()["achievements"]["puzzle"][11] = false;
    level().hint.add("puzzle12",
                     {.room = "rm_garden", .zz = "zz_nest", .zz_gate = "gzz_garden_nest"});
    player.click("gzz_garden_nest");
    rest();
    player.click("spr_nest_feather");
    rest();
    EXPECT_TRUE(done("get_feather"));
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_nest");

    level().profile.state()["achievements"]["puzzle"] = std::vector<int>(36, 1);
    scene.create("spr_nest_letter", game::Kind::picture, "zz_nest");
    level().notes.NoteInit("spr_nest_letter", "spr_nest_letter_open");
    EXPECT_FALSE(level().zones.ZzCompleteCheck("get_feather"));
    level().notes.NoteRelaseLock("spr_nest_letter");
    EXPECT_TRUE(level().zones.ZzCompleteCheck("get_feather"));
    level().profile.state()["achievements"]["puzzle"] = std::vector<int>(36, 0);
    EXPECT_TRUE(level().zones.ZzCompleteCheck("get_feather")); // finished for good
}

TEST_F(GatesTest, steps_of_a_place_are_counted_by_their_type) {
    player.click("gzz_garden_hedge");
    rest();
    player.drag("inv_shears", "gfx_hedge_shears_zone");
    rest();
    EXPECT_TRUE(level().zones.ZzCompleteCheck("zz_hedge", "use"));
    EXPECT_FALSE(level().zones.ZzCompleteCheck("zz_hedge", "get"));
    EXPECT_TRUE(level().zones.ZzCompleteCheck("zz_hedge", "get", true));
    player.click("spr_hedge_rope");
    rest();
    EXPECT_FALSE(level().whereabouts.IsInSubRoom());
    EXPECT_FALSE(player.can_click("gzz_garden_hedge"));
    EXPECT_FALSE(level().zones.ZzCompleteCheck("get_lamp")); // in the room itself
}

} // namespace
