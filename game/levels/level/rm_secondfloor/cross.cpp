#include "game/levels/level/rm_secondfloor/cross.h"

#include <algorithm>
#include <cstdlib>

namespace game {

namespace {

auto& at(auto& rows, Cell cell) {
    return rows[cell.row + 1][cell.column + 1];
}

std::array<int, 9> all_cells(const Cross& cross) {
    std::array<int, 9> cells;
    auto next = cells.begin();
    for (const auto& row : cross.rows) next = std::ranges::copy(row, next).out;
    return cells;
}

} // namespace

Cell Cross::cell_of(int tile) const {
    const auto cells = all_cells(*this);
    const auto number = static_cast<int>(std::ranges::find(cells, tile) - cells.begin());
    return {number % 3 - 1, number / 3 - 1};
}

Cell Cross::farthest(int tile, Cell way) const {
    for (Cell cell = cell_of(tile);;) {
        const Cell next{cell.column + way.column, cell.row + way.row};
        if (std::abs(next.column) > 1 || std::abs(next.row) > 1 || at(rows, next) != 0) return cell;
        cell = next;
    }
}

void Cross::slide(int tile, Cell to) {
    std::swap(at(rows, cell_of(tile)), at(rows, to));
}

bool Cross::possible() const {
    return std::ranges::is_permutation(all_cells(*this), all_cells(whole()));
}

} // namespace game
