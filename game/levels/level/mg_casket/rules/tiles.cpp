#include "game/levels/level/mg_casket/rules/tiles.h"

#include <algorithm>

namespace game::casket {

Tiles Tiles::sorted() {
    Tiles tiles;
    tiles.rows.fill({1, 2, 3, 4});
    return tiles;
}

void Tiles::push_row(int row, int way) {
    const auto old = rows[row];
    for (int i = 0; i < SIZE; ++i) rows[row][(i + way + SIZE) % SIZE] = old[i];
}

void Tiles::push_column(int column, int way) {
    const auto old = rows;
    for (int j = 0; j < SIZE; ++j) rows[(j + way + SIZE) % SIZE][column] = old[j][column];
}

bool Tiles::complete(int column) const {
    return std::ranges::all_of(rows, [&](const auto& row) { return row[column] == column + 1; });
}

bool Tiles::solved() const {
    return rows == sorted().rows;
}

/// Four of each colour.
bool Tiles::possible() const {
    for (int color = 1; color <= SIZE; ++color) {
        std::ptrdiff_t found = 0;
        for (const auto& row : rows) found += std::ranges::count(row, color);
        if (found != SIZE) return false;
    }
    return true;
}

void to_json(engine::Value& kept, const Tiles& tiles) {
    kept = tiles.rows;
}

void from_json(const engine::Value& kept, Tiles& tiles) {
    kept.get_to(tiles.rows);
}

} // namespace game::casket
