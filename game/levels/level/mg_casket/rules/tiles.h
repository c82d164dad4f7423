// Sixteen tiles of four colours, and each column wants a colour of its own. A row or a column moves
// on by one tile; what falls off at its end comes back at the other.
#pragma once

#include "engine/value.h"

#include <array>

namespace game::casket {

struct Tiles {
    static constexpr int SIZE = 4;

    std::array<std::array<int, SIZE>, SIZE> rows = {
        {{1, 3, 3, 4}, {2, 2, 2, 3}, {4, 1, 4, 1}, {1, 2, 4, 3}}}; // colours, from 1
    static Tiles sorted();

    void push_row(int row, int way);       // 1 to the right, -1 to the left
    void push_column(int column, int way); // 1 down, -1 up

    bool complete(int column) const;
    bool solved() const;
    bool possible() const;
};
void to_json(engine::Value& kept, const Tiles& tiles);
void from_json(const engine::Value& kept, Tiles& tiles);

} // namespace game::casket
