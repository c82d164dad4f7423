// Puzzles and hidden-object scenes are begun, left, resumed, reset, skipped and won. Each keeps its
// progress in the profile, and leaves neither a lock nor a button behind.
#include "tests/house/loft.h"

#include "game/core/events.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/rules/item_use.h"
#include "game/rules/puzzles.h"

#include <algorithm>

namespace {

using game::Value;

class PuzzleTest : public LoftTest {
  protected:
    static constexpr char INFO[] = "obj_int_button_info", RESET[] = "obj_int_button_reset",
                          SKIP[] = "obj_int_button_skip_button";

    void enter_chest() {
        player.click("gmg_loft_chest");
        rest();
        ASSERT_EQ(level().puzzles.current_mg, "chest");
    }
    /// Checks that no puzzle is running, and that nothing keeps the player from going on.
    void expect_free() {
        EXPECT_EQ(level().puzzles.current_mg, "");
        EXPECT_FALSE(level().item_use.UseItemLock());
        EXPECT_FALSE(locked());
        for (const char* button : {INFO, RESET, SKIP})
            EXPECT_FALSE(player.can_click(button)) << button;
        EXPECT_TRUE(player.can_click("obj_int_button_hint_button"));
    }
};

TEST_F(PuzzleTest, a_minigame_is_left_resumed_and_won) {
    enter_chest();
    EXPECT_EQ(record("win_chest"), (Value{{"done", 0}, {"start", 1}, {"skiptimer", 1}}));
    player.click("spr_chest_bolt", 1);
    player.wait(28);
    player.click("grm_chest_loft");
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_loft");
    EXPECT_EQ(record("win_chest")["done"], 0);
    EXPECT_NEAR(game::as_number(record("win_chest")["skiptimer"]), 0.5, 0.05);
    expect_free();

    enter_chest();
    EXPECT_EQ(record("win_chest")["state"], 1);
    player.click(RESET);
    EXPECT_EQ(record("win_chest")["state"], 0);
    for (int bolt = 0; bolt < 3; ++bolt) player.click("spr_chest_bolt", 1);
    rest();
    EXPECT_EQ(record("win_chest")["done"], 1);
    expect_free();
}

TEST_F(PuzzleTest, a_skip_needs_a_charge_and_a_mode_that_allows_it) {
    enter_chest();
    player.click(SKIP); // not charged yet
    player.wait(70);
    constexpr int HARDCORE = 2, CUSTOM = 3;
    for (const auto& [mode, allowed] :
         {std::pair(HARDCORE, true), {CUSTOM, false}, {CUSTOM, true}}) {
        EXPECT_EQ(record("win_chest")["done"], 0) << "the puzzle was won before mode " << mode;
        player.click(engine::Vec{20, 300}); // anywhere: this closes the refusal
        level().profile.state()["gamemode"] = mode;
        level().profile.state()["gamemode_custom"]["skip"] = allowed;
        player.click(SKIP);
        rest();
    }
    EXPECT_EQ(record("win_chest")["done"], 1);
    expect_free();
    const auto reports = game.engine.journal.texts("mobile");
    EXPECT_EQ(std::ranges::count(reports, "analytics 7 mg_chest"), 1);
}

TEST_F(PuzzleTest, a_puzzle_opens_over_its_zone) {
    const auto open = [&] { return scene.get("obj_mirror_win_mirror_zoom", game::input) != 0; };
    player.click("gzz_loft_mirror");
    rest();
    player.click("gfx_mirror_win_mirror_zone");
    EXPECT_TRUE(open() && locked() && level().item_use.UseItemLock());
    rest();
    EXPECT_EQ(level().puzzles.current_mg, "mirror");
    EXPECT_FALSE(locked());
    game.engine.mouse_down({40, 700}); // beside the zone
    game.engine.mouse_up({40, 700});
    EXPECT_FALSE(open());
    rest();
    expect_free();
    EXPECT_TRUE(level().whereabouts.IsInSubRoom());

    player.click("gfx_mirror_win_mirror_zone");
    level().whereabouts.CloseSubRoom(); // the back key, while it still opens
    rest();
    EXPECT_FALSE(open());
    expect_free();

    player.click("gzz_loft_mirror");
    rest();
    player.click("gfx_mirror_win_mirror_zone");
    rest();
    player.click("spr_mirror_pane_1");
    player.click("spr_mirror_pane_2");
    rest();
    EXPECT_EQ(record("win_mirror")["done"], 1);
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "");
    EXPECT_FALSE(player.can_click("gzz_loft_mirror"));
    expect_free();
}

TEST_F(LoftTest, a_scene_keeps_what_was_found_and_ends_in_its_exit_room) {
    player.click("gho_loft_shelf");
    rest();
    player.click("spr_shelf_bird_2");
    EXPECT_FALSE(player.can_click("spr_shelf_candle"));
    player.click("spr_shelf_cloth");
    player.click("grm_shelf_loft");
    rest();
    const Value found = {{{"task", "bird"}, {"object", "spr_shelf_bird_2"}}};
    EXPECT_EQ(
        record("win_shelf"),
        (Value{
            {"done", 0}, {"start", 1}, {"found", found}, {"unmark", {{"candle", {{"done", 1}}}}}}));
    reload();
    player.click("gho_loft_shelf");
    rest();
    EXPECT_FALSE(scene.exists("spr_shelf_bird_2"));
    player.click("spr_shelf_bird_1");
    player.click("spr_shelf_candle");
    EXPECT_EQ(record("win_shelf")["done"], 1);
    EXPECT_EQ(level().profile.track_common()["currentroom"], "rm_loft");
    bool announced = false;
    level().events.AddSubscriber("win_shelf", [&] { announced = true; });
    rest();
    EXPECT_FALSE(announced);
    player.click("obj_int_dialog_ho_button");
    EXPECT_TRUE(announced);
    player.wait(1.3);
    EXPECT_EQ(level().room.GetCurrent(), "ho_shelf");
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_loft");
    EXPECT_FALSE(locked());
}

TEST_F(LoftTest, the_puzzle_box_shows_what_can_be_done_in_it) {
    const auto look = [&] {
        const std::string function = scene.get("anm_int_cube_button", engine::Words::function);
        return function + (scene.get("anm_int_cube_button", game::playing) != 0 ? " plays" : "");
    };
    EXPECT_EQ(look(), "cube_pasive");
    level().interface.InventoryItemAdd("inv_pin");
    level().interface.CubeLoad();
    EXPECT_EQ(look(), "cube_active plays");
    rest();
    player.click("obj_int_cube_button");
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "mg_casket");
    EXPECT_EQ(level().profile.track_common()["currentroom"], "rm_loft");
    player.drag("inv_pin", "gfx_casket_pin_zone");
    rest();
    EXPECT_EQ(look(), "cube_opened plays");
    player.click("gfx_casket_clk_lid_zone");
    rest();
    EXPECT_EQ(look(), "cube_pasive");
    player.click("obj_int_cube_button");
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_loft");
}

TEST_F(LoftTest, going_back_leads_through_each_place_that_was_covered) {
    player.click("obj_int_cube_button");
    rest();
    level().whereabouts.GotoRoom("ho_shelf", true); // as the credits do
    rest();
    EXPECT_EQ(level().profile.track_common()["currentroom"], "rm_loft");
    for (const char* place : {"mg_casket", "rm_loft"}) {
        level().whereabouts.GoBack();
        rest();
        EXPECT_EQ(level().room.GetCurrent(), place);
    }
}

} // namespace
