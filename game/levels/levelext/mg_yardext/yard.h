// A yard paved with hexagons, and two guards with lanterns who make a step of their rounds for each
// step of the player. A lantern lights the six stones around it, but not the one below.
#pragma once

#include "engine/value.h"

#include <array>

namespace game {

struct Yard {
    struct Cell {
        int x, y; // odd rows lie half a stone further to the right
        friend bool operator==(Cell, Cell) = default;
        /// The neighbour in that direction. Ways are numbered counter-clockwise; 1 is to the right.
        Cell towards(int way) const;
        bool paved() const;
    };
    static constexpr int WAYS = 6, ROUND = 22;
    static constexpr Cell EXIT = {8, 2};

    Cell player = {2, 9};
    int steps = 0; // that the guards have made on this round
    friend bool operator==(const Yard&, const Yard&) = default;

    std::array<Cell, 2> lights() const;

    bool is_open(int way) const { return player.towards(way).paved(); }
    void walk(int way);

    bool caught() const;
    bool solved() const { return player == EXIT && !caught(); }
    bool possible() const;
};
void to_json(engine::Value& kept, const Yard& yard);
void from_json(const engine::Value& kept, Yard& yard);

} // namespace game
