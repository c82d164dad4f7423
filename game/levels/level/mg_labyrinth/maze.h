// A clockwork mouse in a maze of five by five cells. It only ever drives to the right, until a wall
// stops it; the player writes down how the maze is to be turned under it, so that it gets out.
#pragma once

#include "engine/value.h"

#include <vector>

namespace game {

struct Maze {
    struct Cell {
        int x, y; // from the left and from the top of the upright maze, each from 1
        friend bool operator==(Cell, Cell) = default;
    };
    static constexpr Cell BEFORE_ENTRANCE = {0, 3}, START = {1, 3}, BEYOND_EXIT = {6, 3};
    static constexpr std::size_t MOST_TURNS = 9;

    /// Quarter turns: 1 is counter-clockwise, -1 clockwise.
    std::vector<int> turns;

    /// Where the mouse stops after each turn, until it is out.
    std::vector<Cell> stops() const;
    bool possible() const;
};
void to_json(engine::Value& kept, const Maze& maze);
void from_json(const engine::Value& kept, Maze& maze);

} // namespace game
