// Buttons that are pressed in order: when a mistake shows, and which saved boards are continued.
#include "game/places/boards/presses.h"
#include "game/places/kept.h"

#include <gtest/gtest.h>

namespace {

using game::Presses;
using enum Presses::Order;

TEST(Presses, mistakes_show_at_once_or_at_the_end) {
    const struct {
        Presses::Order order;
        std::vector<int> pressed;
        bool solved, wrong;
    } cases[] = {{any, {3, 2, 1}, true, false},
                 {any, {4, 2}, false, false},
                 {any, {4, 2, 1}, false, true},
                 {judged_at_the_end, {2, 1, 3}, true, false},
                 {judged_at_the_end, {1, 2}, false, false},
                 {judged_at_the_end, {1, 2, 3}, false, true},
                 {judged_at_once, {2, 2, 1}, false, false},
                 {judged_at_once, {2, 3}, false, true}};
    for (const auto& [order, pressed, solved, wrong] : cases) {
        SCOPED_TRACE(testing::PrintToString(pressed));
        Presses board({.buttons = 4, .right = {2, 1, 3}, .order = order});
        for (const int button : pressed) board.press(button);
        EXPECT_EQ(board.solved(), solved);
        EXPECT_EQ(board.wrong(), wrong);
    }
}

TEST(Presses, a_saved_board_that_is_damaged_or_finished_starts_afresh) {
    struct Keys : Presses {
        Keys() : Presses({.buttons = 3, .right = {2, 1, 3}}) {}
    };
    const auto kept = [](const char* text) {
        return game::restored<Keys>(engine::Value::parse(text)).pressed();
    };
    EXPECT_EQ(kept("[3, 1]"), (std::vector{3, 1}));
    for (const char* damaged : {"[1, 1]", "[0]", "[4]", "[2, 1, 3]", "[\"2\"]", "null"})
        EXPECT_TRUE(kept(damaged).empty()) << damaged;
}

} // namespace
