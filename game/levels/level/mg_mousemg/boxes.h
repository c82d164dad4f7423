// Dots and boxes in a frame of six by six. The player and the mouse lay sticks on the inner sides.
// Whoever closes a box owns it and lays another stick; whoever owns more than half wins.
#pragma once

#include "engine/random.h"
#include "engine/value.h"

#include <array>
#include <vector>

namespace game {

struct Boxes {
    static constexpr int SIZE = 6;
    enum Owner : unsigned { NOBODY, PLAYER, MOUSE };

    struct Box {
        int row, column; // from the top and from the left, each from 1
    };
    /// Sides in odd rows stand upright, to the right of a box; those in even rows lie below one.
    struct Side {
        int row, column;
        bool upright() const { return row % 2 == 1; }
        /// The two boxes that it separates: first the one above or to the left.
        std::array<Box, 2> boxes() const;
    };
    // Both are listed row by row; the sides without those of the frame.
    static const std::vector<Side>& sides();
    static const std::vector<Box>& boxes();

    Owner operator[](Side side) const { return sticks[side.row - 1][side.column - 1]; }
    Owner operator[](Box box) const { return crosses[box.row - 1][box.column - 1]; }
    int points(Owner owner) const;

    /// Lays a stick. Returns the boxes that it has closed.
    std::vector<Box> lay(Side side, Owner owner);
    /// Where the mouse lays its stick: it closes a box if it can. If not, it tries for a while
    /// to find a side that gives no box away.
    Side mouse_choice(engine::Random& chance) const;
    static Boxes all_of_the_player();

    bool full() const { return points(NOBODY) == 0; }
    bool solved() const { return full() && points(PLAYER) > points(MOUSE); }
    bool possible() const;

    /// Counts the sides of the frame too.
    int closed_sides(Box box) const;

    std::array<std::array<Owner, SIZE>, 2 * SIZE - 1> sticks = {};
    std::array<std::array<Owner, SIZE>, SIZE> crosses = {};
};
void to_json(engine::Value& kept, const Boxes& board);
void from_json(const engine::Value& kept, Boxes& board);

} // namespace game
