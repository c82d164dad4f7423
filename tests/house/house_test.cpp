#include "tests/house/house.h"

#include "game/core/room.h"
#include "window/controls.h"
#include "window/window.h"

namespace {

TEST_F(HouseTest, opens_in_the_hall) {
    EXPECT_EQ(level().room.GetCurrent(), "rm_hall");
    EXPECT_TRUE(player.can_click("gzz_hall_cupboard"));
}

/// Opens the house for a person: ./test --gtest_also_run_disabled_tests --gtest_filter='*by_hand'
TEST_F(HouseTest, DISABLED_by_hand) {
    window::Window window(game.engine);
    window::Controls controls(game.engine, window);
    while (!game.engine.closed()) {
        controls.read();
        game.engine.advance(window.show());
    }
}

} // namespace
