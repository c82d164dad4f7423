// A tall field of coloured balls hangs from its upper row, with a diamond in it. When three or more
// balls of a colour come together, they burst, and the balls that have lost their hold fall. The
// diamond is free when no ball touches it any more.
#pragma once

#include "engine/random.h"
#include "engine/value.h"

#include <array>
#include <vector>

namespace game {

struct Bubbles {
    static constexpr int COLUMNS = 17, COLORS = 4; // colours are 1 to 4
    enum { WALL = -2, FREE = -1, DIAMOND = 5 };

    struct Cell {
        int row, column; // from above and from the left, each from 1
        friend auto operator<=>(const Cell&, const Cell&) = default;
    };

    using Row = std::array<int, COLUMNS>;
    std::vector<Row> rows = first_rows();
    std::vector<int> hands = {1, 2}; // the colours of the next balls, in the order of the shots
    int sack = 60;                   // how many balls are left in it

    int operator[](Cell cell) const { return rows[cell.row - 1][cell.column - 1]; }
    int& operator[](Cell cell) { return rows[cell.row - 1][cell.column - 1]; }
    /// The cells that hold a ball or the diamond.
    std::vector<Cell> taken() const;
    /// The six neighbours of a cell, counter-clockwise from the one to the right.
    static std::array<Cell, 6> around(Cell cell);
    Cell diamond() const;

    /// Takes the ball out of the hand; the next one comes from the sack.
    int shoot();
    /// The ball in that cell and all balls of its colour that are connected with it.
    std::vector<Cell> group(Cell cell) const;
    bool bursts(Cell cell) const { return group(cell).size() >= 3; }
    /// The coloured balls that have lost their hold.
    std::vector<Cell> loose() const;
    /// Makes the field end in exactly one free row, in which the next ball may come to rest.
    void leave_one_free_row();

    bool solved() const;
    bool possible() const;

  private:
    static std::vector<Row> first_rows();
    int draw_color();

    engine::Random chance_{7};
    int last_drawn_ = 0;
};
void to_json(engine::Value& kept, const Bubbles& bubbles);
void from_json(const engine::Value& kept, Bubbles& bubbles);

} // namespace game
