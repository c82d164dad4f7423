// Five tiles slide along the rows and columns of three by three cells until they form a cross.
#pragma once

#include "engine/value.h"

#include <array>

namespace game {

struct Cell {
    int column, row; // from the middle
    friend bool operator==(Cell, Cell) = default;
};

struct Cross {
    static constexpr int TILES = 5;

    std::array<std::array<int, 3>, 3> rows = {{{5, 0, 0}, {0, 1, 3}, {0, 2, 4}}}; // 0 is empty
    static Cross whole() { return {{{{0, 1, 0}, {4, 5, 2}, {0, 3, 0}}}}; }

    Cell cell_of(int tile) const;
    /// The last cell that a tile can reach in that direction, before another tile or the rim.
    Cell farthest(int tile, Cell way) const;
    void slide(int tile, Cell to);

    bool solved() const { return *this == whole(); }
    bool possible() const;

    friend bool operator==(const Cross&, const Cross&) = default;
    friend void to_json(engine::Value& kept, const Cross& cross) { kept = cross.rows; }
    friend void from_json(const engine::Value& kept, Cross& cross) { kept.get_to(cross.rows); }
};

} // namespace game
