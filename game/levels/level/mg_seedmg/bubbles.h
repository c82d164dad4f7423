// A tall field of coloured balls hangs from its upper row, with a diamond in it. Where three or
// more balls of a colour come together they burst, and what has lost its hold falls. Once nothing
// touches the diamond any more, it is free.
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
    std::vector<int> hands = {1, 2}; // what is shot next, and what after it
    int sack = 60;                   // balls to come

    int operator[](Cell cell) const { return rows[cell.row - 1][cell.column - 1]; }
    int& operator[](Cell cell) { return rows[cell.row - 1][cell.column - 1]; }
    /// Those that hold a ball or the diamond.
    std::vector<Cell> taken() const;
    /// Its six neighbours: to the right, and on counter-clockwise.
    static std::array<Cell, 6> around(Cell cell);
    Cell diamond() const;

    /// Takes the ball out of the hand; the next one comes from the sack.
    int shoot();
    /// All of its colour that hang together with that ball.
    std::vector<Cell> group(Cell cell) const;
    bool bursts(Cell cell) const { return group(cell).size() >= 3; }
    /// Coloured balls that nothing holds.
    std::vector<Cell> loose() const;
    /// The last free row is where the next ball may come to lie.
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
