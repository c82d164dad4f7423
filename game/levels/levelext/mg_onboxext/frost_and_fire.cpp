#include "game/levels/levelext/mg_onboxext/frost_and_fire.h"

#include <algorithm>

namespace game {

namespace {

using Cell = FrostAndFire::Cell;

constexpr Cell FIRST_FROST[] = {{11, 3}, {11, 8}, {24, 6}},
               FIRST_FIRE[] = {{19, 3}, {19, 8}, {6, 6}}, BLOCKS[] = {{15, 4}, {12, 7}, {18, 7}};

/// True for the cells of a large hexagon, except for the three that are blocked.
bool is_cell(Cell cell) {
    const int aside = std::abs(cell.across() - 12);
    return aside <= 5 && std::abs(cell.row - 15) <= 9 - aside &&
           std::ranges::count(BLOCKS, cell) == 0;
}

} // namespace

std::vector<Cell> Cell::neighbours() const {
    const int left = column - 1 + row % 2, right = left + 1;
    std::vector<Cell> around = {{row - 1, left},  {row + 1, left},   {row - 1, right},
                                {row + 1, right}, {row - 2, column}, {row + 2, column}};
    std::erase_if(around, [](Cell cell) { return !is_cell(cell); });
    return around;
}

const std::vector<Cell>& FrostAndFire::cells() {
    static const auto all = [] {
        std::vector<Cell> cells;
        for (int row = 1; row <= SIZE; ++row)
            for (int column = 1; column <= SIZE; ++column)
                if (is_cell({row, column})) cells.push_back({row, column});
        return cells;
    }();
    return all;
}

FrostAndFire::Grid FrostAndFire::first_grid() {
    Grid grid;
    for (auto& row : grid) row.fill(NO_CELL);
    for (const auto [row, column] : cells()) grid[row - 1][column - 1] = EMPTY;
    for (const auto [row, column] : FIRST_FROST) grid[row - 1][column - 1] = FROST;
    for (const auto [row, column] : FIRST_FIRE) grid[row - 1][column - 1] = FIRE;
    return grid;
}

int FrostAndFire::count(Piece piece) const {
    return static_cast<int>(
        std::ranges::count(cells(), piece, [this](Cell cell) { return (*this)[cell]; }));
}

std::vector<Cell> FrostAndFire::targets(Piece side) const {
    std::vector<Cell> targets;
    for (const Cell own : cells()) {
        if ((*this)[own] != side) continue;
        for (const Cell near : own.neighbours()) {
            if ((*this)[near] == EMPTY) targets.push_back(near);
            for (const Cell far : near.neighbours())
                if ((*this)[far] == EMPTY) targets.push_back(far);
        }
    }
    return targets;
}

std::vector<Cell> FrostAndFire::put(Cell cell, Piece side) {
    grid[cell.row - 1][cell.column - 1] = side;
    std::vector<Cell> turned = cell.neighbours();
    std::erase_if(turned,
                  [&](Cell near) { return (*this)[near] == EMPTY || (*this)[near] == side; });
    for (const auto [row, column] : turned) grid[row - 1][column - 1] = side;
    return turned;
}

Cell FrostAndFire::fire_choice(engine::Random& chance) const {
    const auto turns = [this](Cell cell) {
        return std::ranges::count(cell.neighbours(), FROST,
                                  [this](Cell near) { return (*this)[near]; });
    };
    const std::vector<Cell> all = targets(FIRE);
    const Cell any = chance.one_of(all);
    const Cell best = *std::ranges::max_element(all, {}, turns);
    return turns(best) > 0 ? best : any;
}

/// A side without pieces has no target either.
std::optional<FrostAndFire::Piece> FrostAndFire::winner(Piece to_move) const {
    if (!targets(to_move).empty()) return {};
    return count(FROST) > count(FIRE) ? FROST : FIRE;
}

bool FrostAndFire::possible() const {
    return count(FROST) > 0 && count(FIRE) > 0 &&
           count(FROST) + count(FIRE) + count(EMPTY) == std::ssize(cells());
}

void to_json(engine::Value& kept, const FrostAndFire& board) {
    kept = board.grid;
}

void from_json(const engine::Value& kept, FrostAndFire& board) {
    kept.get_to(board.grid);
}

} // namespace game
