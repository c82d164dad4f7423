#include "game/levels/level/mg_citymg/streets.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

using Cell = Streets::Cell;
using Figure = Streets::Figure;

constexpr int NO = -1; // no cell
using Layout = std::array<std::array<int, 11>, 3>;

constexpr Layout FIRST = {{
    {NO, NO, 33, 1, 0, 0, 3, 0, 0, NO, NO},
    {3, 2, 11, 0, 0, 0, 2, 1, 0, 0, 1},
    {NO, NO, 22, 3, 0, 2, 0, 0, 0, NO, NO},
}};
constexpr Layout SORTED = {{
    {NO, NO, 0, 0, 0, 1, 1, 1, 11, NO, NO},
    {0, 0, 0, 0, 0, 0, 0, 2, 2, 2, 22},
    {NO, NO, 0, 0, 0, 3, 3, 3, 33, NO, NO},
}};

int on(const Layout& layout, Cell cell) {
    const bool inside = cell.street >= 1 && cell.street <= 3 && cell.place >= 1 && cell.place <= 11;
    return inside ? layout[cell.street - 1][cell.place - 1] : NO;
}

std::vector<Figure> standing(const Layout& layout) {
    std::vector<Figure> figures;
    for (const Cell cell : Streets::cells())
        if (const int code = on(layout, cell)) figures.push_back({code, cell});
    return figures;
}

std::vector<Cell> neighbours(Cell cell) {
    constexpr Cell UPPER{1, 8}, CROSSING{2, 9}, LOWER{3, 8};
    std::vector<Cell> found = {{cell.street, cell.place - 1}, {cell.street, cell.place + 1}};
    if (cell == CROSSING) found.insert(found.end(), {UPPER, LOWER});
    if (cell == UPPER || cell == LOWER) found.push_back(CROSSING);
    std::erase_if(found, [](Cell next) { return on(FIRST, next) == NO; });
    return found;
}

} // namespace

const std::vector<Cell>& Streets::cells() {
    static const std::vector<Cell> all = [] {
        std::vector<Cell> list;
        for (int street = 1; street <= 3; ++street)
            for (int place = 1; place <= 11; ++place)
                if (on(FIRST, {street, place}) != NO) list.push_back({street, place});
        return list;
    }();
    return all;
}

std::vector<Figure> Streets::on_their_first_cells() {
    return standing(FIRST);
}

Streets Streets::sorted() {
    return {standing(SORTED)};
}

std::optional<std::size_t> Streets::standing_on(Cell cell) const {
    const auto found = std::ranges::find(figures, cell, &Figure::at);
    if (found == figures.end()) return {};
    return static_cast<std::size_t>(found - figures.begin());
}

std::map<Cell, Cell> Streets::reach(Cell from) const {
    std::map<Cell, Cell> before;
    std::vector<Cell> ahead = {from};
    while (!ahead.empty()) {
        const Cell cell = ahead.back();
        ahead.pop_back();
        for (const Cell next : neighbours(cell))
            if (next != from && !standing_on(next) && before.emplace(next, cell).second)
                ahead.push_back(next);
    }
    return before;
}

std::vector<Cell> Streets::way(Cell from, Cell to) const {
    const auto before = reach(from);
    std::vector<Cell> way;
    for (Cell cell = to; before.contains(cell); cell = before.at(cell)) way.push_back(cell);
    std::ranges::reverse(way);
    return way;
}

bool Streets::solved() const {
    return std::ranges::all_of(
        figures, [](const Figure& figure) { return on(SORTED, figure.at) == figure.code; });
}

/// True if these are the same twelve figures, no two of them on one cell.
bool Streets::possible() const {
    std::vector<int> here, first;
    std::vector<Cell> taken;
    for (const Figure& figure : figures) {
        if (on(FIRST, figure.at) == NO) return false;
        here.push_back(figure.code);
        taken.push_back(figure.at);
    }
    for (const Figure& figure : on_their_first_cells()) first.push_back(figure.code);
    std::ranges::sort(taken);
    return std::ranges::adjacent_find(taken) == taken.end() &&
           std::ranges::is_permutation(here, first);
}

void to_json(engine::Value& kept, const Streets& streets) {
    kept = engine::Value::array();
    for (const Figure& figure : streets.figures)
        kept.push_back({{"tp", figure.code}, {"j", figure.at.street}, {"i", figure.at.place}});
}

void from_json(const engine::Value& kept, Streets& streets) {
    streets.figures.clear();
    for (const auto& figure : kept)
        streets.figures.push_back({figure.at("tp"), {figure.at("j"), figure.at("i")}});
}

} // namespace game
