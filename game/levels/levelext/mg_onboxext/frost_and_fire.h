// Frost, the player, against fire, on a honeycomb. A new piece is put at most two steps from one of
// its own side, and turns the other side's pieces next to it. When a side cannot move, frost wins
// if it has more pieces.
#pragma once

#include "engine/random.h"
#include "engine/value.h"

#include <array>
#include <optional>
#include <vector>

namespace game {

struct FrostAndFire {
    enum Piece : int { NO_CELL = -1, EMPTY, FROST, FIRE };

    /// Rows are half a cell apart, and the odd ones lie half a column further to the right.
    struct Cell {
        int row, column;
        friend bool operator==(Cell, Cell) = default;
        int across() const { return 2 * column + row % 2; }
        /// Their order decides between moves that fire likes equally well.
        std::vector<Cell> neighbours() const;
    };
    /// All cells, row by row.
    static const std::vector<Cell>& cells();

    Piece operator[](Cell cell) const { return grid[cell.row - 1][cell.column - 1]; }
    int count(Piece piece) const;

    /// Where that side can put a piece: each cell once for every way that leads there.
    std::vector<Cell> targets(Piece side) const;
    /// Puts a piece. Returns the cells of the pieces that it has turned.
    std::vector<Cell> put(Cell cell, Piece side);
    /// The first target that turns the most pieces, or any target if none turns a piece.
    Cell fire_choice(engine::Random& chance) const;

    /// The winner if the side whose turn it is cannot move, or else nothing. Fire wins a tie.
    std::optional<Piece> winner(Piece to_move) const;
    bool possible() const;

    static constexpr int SIZE = 26;
    using Grid = std::array<std::array<Piece, SIZE>, SIZE>;
    Grid grid = first_grid();

  private:
    static Grid first_grid();
};
void to_json(engine::Value& kept, const FrostAndFire& board);
void from_json(const engine::Value& kept, FrostAndFire& board);

} // namespace game
