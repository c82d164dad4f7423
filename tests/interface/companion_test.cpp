// The companion: the player meets him, carries him to his work and leaves him behind.
#include "tests/house/village.h"

#include "game/core/whereabouts.h"
#include "game/presentation/cursor.h"
#include "game/rules/item_use.h"

#include <numbers>

namespace {

using game::COMPANION;

class CompanionTest : public VillageTest {
  protected:
    bool at_home() { return scene.is_below(COMPANION, "int_simon") && player.can_click(COMPANION); }
    /// The film that shows him now.
    std::string film() {
        std::string shown;
        for (const std::string& child : scene.children("int_simon_impl"))
            if (child.starts_with("vid_")) shown += child;
        return shown;
    }
    /// Where the arrow points while he is carried to `target`: 0 is left, a quarter turn is down.
    /// -1 if there is no arrow.
    double arrow(const std::string& target) {
        game.engine.mouse_move(scene.place(COMPANION));
        game.engine.mouse_down(scene.place(COMPANION));
        game.engine.mouse_move(scene.place(target));
        const bool seen = scene.get("spr_simon_arrow", game::alp) == 1;
        const double way = scene.get("spr_simon_arrow", game::ang);
        game.engine.mouse_up(scene.place(target));
        rest();
        return seen ? way : -1;
    }
};

TEST_F(CompanionTest, goes_where_the_player_cannot) {
    EXPECT_FALSE(scene.exists(COMPANION));
    meet_companion();
    ASSERT_TRUE(at_home());
    player.drag(COMPANION, "gfx_entrypoint_fence");
    rest();
    EXPECT_TRUE(at_home()) << "the companion should return from a place where he is not needed";

    player.drag(COMPANION, "gzz_entrypoint_window");
    rest();
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_window");
    EXPECT_TRUE(at_home());
    scene.set("gfx_window_elf_window_zone", game::input, 0); // he is not needed there yet
    player.drag(COMPANION, "gfx_window_elf_window_zone");
    rest();
    EXPECT_TRUE(at_home());
    scene.set("gfx_window_elf_window_zone", game::input, 1);
    player.drag(COMPANION, "gfx_window_elf_window_zone");
    player.wait(0.3);
    EXPECT_EQ(film(), "vid_simon_vid_dojump");
    EXPECT_FALSE(player.can_click(COMPANION));
    rest();
    EXPECT_TRUE(done("use_elf_window"));
    EXPECT_TRUE(player.can_click("grm_entrypoint_hall"));
    EXPECT_TRUE(at_home());
}

TEST_F(CompanionTest, stays_at_the_pointer_after_a_click) {
    meet_companion();
    player.click(COMPANION);
    player.wait(0.5);
    EXPECT_EQ(game.engine.pointer.dragged(), COMPANION);
    player.click("gzz_entrypoint_window");
    rest();
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_window");
    EXPECT_TRUE(at_home());
}

TEST_F(CompanionTest, stays_behind_until_he_is_called) {
    meet_companion();
    level().whereabouts.GotoRoom("rm_hall");
    rest();
    player.drag(COMPANION, "gfx_hall_elf_stove_zone");
    rest();
    for (const bool after_a_load : {false, true}) {
        if (after_a_load) reload();
        EXPECT_EQ(film(), "");
        EXPECT_FALSE(player.can_click(COMPANION));
        player.click("obj_simon_no_simon");
        player.wait(0.5);
        EXPECT_EQ(scene.get("txt_int_blackbartext", engine::Words::text), "bbt_no_simonbbt");
    }
    player.click("gfx_hall_clk_bell_zone");
    rest();
    EXPECT_TRUE(at_home());
    EXPECT_FALSE(player.can_click("obj_simon_no_simon"));
}

TEST_F(CompanionTest, an_arrow_points_to_where_he_is_needed) {
    meet_companion();
    constexpr double PI = std::numbers::pi;
    scene.set("gfx_entrypoint_fence", game::pos_xy, {900, 300}); // the window lies left of it
    EXPECT_NEAR(arrow("gfx_entrypoint_fence"), 0, 1e-9);
    scene.set("gfx_entrypoint_fence", game::pos_xy, {700, 100});
    EXPECT_NEAR(arrow("gfx_entrypoint_fence"), PI / 2, 1e-9);
}

TEST_F(CompanionTest, waves_under_the_pointer) {
    meet_companion();
    player.hover(COMPANION);
    player.wait(1);
    EXPECT_EQ(film(), "vid_simon_static");
    EXPECT_EQ(game.engine.cursors.current(), game::CURSOR_SIMON_USE);
    player.hover("gfx_entrypoint_fence");
    player.wait(1);
    EXPECT_EQ(film(), "vid_simon_vid_static_1");
    player.wait(10);
    EXPECT_NE(film(), "") << "the companion should always do something";
}

} // namespace
