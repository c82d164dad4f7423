// The rules of the puzzle box's seven boards, without anything that shows them.
#include "game/levels/level/mg_casket/rules/berries.h"
#include "game/levels/level/mg_casket/rules/gallery.h"
#include "game/levels/level/mg_casket/rules/paints.h"
#include "game/levels/level/mg_casket/rules/plates.h"
#include "game/levels/level/mg_casket/rules/snowflakes.h"
#include "game/levels/level/mg_casket/rules/stars.h"
#include "game/levels/level/mg_casket/rules/tiles.h"
#include "game/places/kept.h"

#include <gtest/gtest.h>

namespace {

using namespace game::casket;
using engine::Value;
using game::restored;

TEST(PuzzleBox, only_one_tab_has_room_where_sockets_meet) {
    Plates plates;
    plates.sockets[0] = 5; // its tabs cover two corners of the next socket, too
    EXPECT_FALSE(plates.fits(4, 1));
    EXPECT_TRUE(plates.fits(8, 1));
    EXPECT_TRUE(Plates::sorted().solved() && Plates::sorted().possible());
}

/// An impossible board is replaced by a new one.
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
    check(Berries::sorted(), {spoilt(berries, "/0", 2), spoilt(berries, "/11", 13)});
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
