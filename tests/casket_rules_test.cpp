// The rules of the puzzle box's seven boards, without anything that shows them.
#include "game/levels/level/mg_casket/rules/berries.h"
#include "game/levels/level/mg_casket/rules/gallery.h"
#include "game/levels/level/mg_casket/rules/kept.h"
#include "game/levels/level/mg_casket/rules/paints.h"
#include "game/levels/level/mg_casket/rules/plates.h"
#include "game/levels/level/mg_casket/rules/snowflakes.h"
#include "game/levels/level/mg_casket/rules/stars.h"
#include "game/levels/level/mg_casket/rules/tiles.h"

#include <gtest/gtest.h>

namespace {

using namespace game::casket;
using engine::Value;

TEST(PuzzleBox, berries_are_sorted_swap_by_swap) {
    Berries berries;
    int swaps = 0;
    while (const auto next = next_swap(berries, Berries::sorted())) {
        std::swap(berries[next->to], berries[next->from]);
        ++swaps;
    }
    EXPECT_TRUE(berries.solved());
    EXPECT_LE(swaps, 11);
}

TEST(PuzzleBox, the_tiles_go_back_the_way_they_came) {
    Tiles tiles;
    for (int i = 3; i >= 0; --i) {
        const int way = i % 2 ? -1 : 1;
        EXPECT_FALSE(tiles.solved());
        tiles.push_column(i, -way);
        tiles.push_row(i, -way);
    }
    EXPECT_TRUE(tiles.solved());
}

TEST(PuzzleBox, only_one_tab_has_room_where_sockets_meet) {
    Plates plates;
    plates.sockets[0] = 5; // its tab lies on the edge to the next socket
    EXPECT_FALSE(plates.fits(4, 1));
    EXPECT_TRUE(plates.fits(8, 1));
    EXPECT_TRUE(Plates::sorted().solved() && Plates::sorted().possible());
}

TEST(PuzzleBox, paint_flows_through_clean_buttons) {
    const std::vector<std::pair<int, std::vector<int>>> pours = {
        {3, {21, 22, 28}},
        {2, {2, 4, 6, 8, 9, 11, 14, 15, 17, 22, 24, 26}},
        {1, {2, 5, 6, 7, 10, 11, 12, 13, 14, 16, 21, 22, 23, 25, 29}},
        {4, {2, 5, 6, 8, 11, 12, 14, 20, 21, 22}}};
    Paints paints;
    for (const auto& [bucket, buttons] : pours) {
        for (const int button : buttons) paints.press(button);
        paints.pour(bucket);
        for (const int button : buttons) {
            EXPECT_EQ(paints[button].color, bucket);
            if (Paints::wanted(button) != bucket) paints.press(button);
        }
    }
    EXPECT_TRUE(paints.solved());
    EXPECT_TRUE(paints.pour(2).painted.empty());
}

/// What play can never lead to is no board: the stage begins anew.
TEST(PuzzleBox, a_board_is_kept_and_a_damaged_one_is_not_used) {
    const auto check = []<class Board>(Board played, std::vector<Value> damaged) {
        const Value kept = played, fresh = Board();
        EXPECT_NE(kept, fresh);
        EXPECT_EQ(Value(restored<Board>(kept)), kept);
        damaged.insert(damaged.end(), {nullptr, "lost", Value::array(), Value::object()});
        for (const Value& value : damaged) EXPECT_EQ(Value(restored<Board>(value)), fresh) << value;
    };
    const auto spoilt = [](Value value, const char* where, const Value& what) {
        value[Value::json_pointer(where)] = what;
        return value;
    };
    const Value berries = Berries::sorted(), tiles = Tiles::sorted(),
                snowflakes = Snowflakes::sorted(), plates = Plates::sorted(), paints = Paints();
    check(Berries::sorted(), {spoilt(berries, "/0/0", {2, 1}), spoilt(berries, "/2/3", {3})});
    check(Gallery{4}, {0, 11, -1});
    check(Tiles::sorted(), {spoilt(tiles, "/0/0", 2), spoilt(tiles, "/3", {1, 2, 3})});
    check(Stars{12}, {0, 30});
    check(Snowflakes::sorted(), {spoilt(snowflakes, "/0/0/id", 2)});
    check(Plates::sorted(), {spoilt(plates, "/2/1", 2), spoilt(plates, "/2/1", 99)});
    Paints pushed;
    pushed.press(21);
    check(pushed, {spoilt(paints, "/20/clr", 1), spoilt(paints, "/0/pushed", true)});
}

} // namespace
