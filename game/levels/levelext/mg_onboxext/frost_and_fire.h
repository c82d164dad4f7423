// Frost, the player, against fire, on a honeycomb. A new piece is put at most two steps from an own
// one, and turns all others around it. When a side cannot move, frost wins if it has more.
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
    /// Row by row.
    static const std::vector<Cell>& cells();

    Piece operator[](Cell cell) const { return grid[cell.row - 1][cell.column - 1]; }
    int count(Piece piece) const;

    /// Where that side can put a piece: each cell once for every way that leads there.
    std::vector<Cell> targets(Piece side) const;
    /// Answers the pieces that have been turned.
    std::vector<Cell> put(Cell cell, Piece side);
    /// The first target that turns most; any, where none turns a piece.
    Cell fire_choice(engine::Random& chance) const;

    /// Nothing while the game goes on with that side's move. A tie is fire's.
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
