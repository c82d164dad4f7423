// Fourteen six-sided plates, and a socket for each. A plate has tabs on some of its corners, but
// where the corners of two or three sockets meet there is room for only one tab.
#pragma once

#include "engine/value.h"

#include <array>

namespace game::casket {

struct Plates {
    static constexpr int COUNT = 14;

    std::array<int, COUNT> sockets{}; // the plate in each, counted from 1; 0 if it is empty
    static Plates sorted();

    bool fits(int plate, int socket) const; // the socket has to be empty
    /// Counted from 0; -1 for a plate that lies beside the box.
    int socket_of(int plate) const;

    bool solved() const;
    bool possible() const;

    /// The sockets lie in three rows on a grid, and their corners between them.
    struct Cell {
        int row, column; // from 1
        friend bool operator==(Cell, Cell) = default;
    };
    static Cell cell_of(int socket);
};
/// Kept as the whole grid: the sockets, and the corners with the tabs that lie on them.
void to_json(engine::Value& kept, const Plates& plates);
void from_json(const engine::Value& kept, Plates& plates);

} // namespace game::casket
