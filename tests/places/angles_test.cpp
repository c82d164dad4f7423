// Things that turn in a puzzle take the short way round.
#include "game/places/angles.h"
#include "game/places/pulses.h"

#include <gtest/gtest.h>

using namespace game;
using engine::Vec;

TEST(Angles, directions_lie_between_zero_and_a_full_turn) {
    const std::pair<Vec, double> around[] = {
        {{1, 0}, TURN}, {{0, -1}, TURN / 4}, {{-1, 0}, TURN / 2}, {{0, 1}, TURN * 3 / 4}, {{}, 0}};
    for (const auto& [to, angle] : around) EXPECT_DOUBLE_EQ(AngGip({}, to), angle);
    EXPECT_DOUBLE_EQ(AngNorm(-TURN / 4), TURN * 3 / 4);
    EXPECT_EQ(AngNorm(TURN), TURN);
}

TEST(Angles, the_short_way_may_lead_through_zero) {
    EXPECT_DOUBLE_EQ(AngCloser(0.1, 6.2), 0.1 + TURN);
    EXPECT_DOUBLE_EQ(AngCloser(6.2, 0.1), 6.2 - TURN);
    EXPECT_EQ(AngCloser(1, 2), 1);
}

TEST(Pulses, the_last_pulse_ends_on_time) {
    const auto pulses = Liquid(0.8, 12, 0.95);
    EXPECT_NEAR(pulses.back().back().time, 0.8, 1e-12);
    EXPECT_NEAR(pulses.front().back().time, 0.8 / 1.55, 1e-12);
}
