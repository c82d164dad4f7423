// A square of tiles. A row or a column moves on by one tile; what falls off at its end comes back
// at the other.
//
//     using Quilt = Rows<Square<2>{{{2, 1}, {4, 3}}}, Square<2>{{{1, 2}, {3, 4}}}>;
#pragma once

#include "engine/value.h"

#include <algorithm>
#include <array>
#include <string>
#include <vector>

namespace game {

/// A row or a column, and which way it goes.
struct Push {
    struct Cell {
        int row, column; // from 0
    };

    bool column;
    int number; // from 0
    int way;    // 1 down or to the right, -1 up or to the left

    static std::vector<Push> all(int size);
    Cell cell(int i) const { return column ? Cell{i, number} : Cell{number, i}; }
    /// The arrow that the player clicks for this push: "arrow_up_1" to "arrow_right_<size>".
    std::string arrow() const;
};

template<int SIZE>
using Square = std::array<std::array<int, SIZE>, SIZE>;

template<auto START, auto SORTED>
struct Rows {
    static constexpr int SIZE = START.size();

    Square<SIZE> rows = START;

    static Rows sorted() { return {SORTED}; }

    int at(Push::Cell cell) const { return rows[cell.row][cell.column]; }
    void push(Push push) {
        const Rows old = *this;
        for (int i = 0; i < SIZE; ++i) {
            const auto [row, column] = push.cell((i + push.way + SIZE) % SIZE);
            rows[row][column] = old.at(push.cell(i));
        }
    }

    bool complete(int column) const {
        const auto tile = [column](const auto& row) { return row[column]; };
        return std::ranges::equal(rows, SORTED, {}, tile, tile);
    }
    bool solved() const { return rows == SORTED; }
    bool possible() const { return std::ranges::is_permutation(tiles(), sorted().tiles()); }

    friend bool operator==(const Rows&, const Rows&) = default;
    friend void to_json(engine::Value& kept, const Rows& board) { kept = board.rows; }
    friend void from_json(const engine::Value& kept, Rows& board) { kept.get_to(board.rows); }

    std::vector<int> tiles() const {
        std::vector<int> all;
        for (const auto& row : rows) all.insert(all.end(), row.begin(), row.end());
        return all;
    }
};

} // namespace game
