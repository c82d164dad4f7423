#include "game/levels/level/mg_seedmg/bubbles.h"

#include <algorithm>
#include <set>

namespace game {

namespace {

using Cell = Bubbles::Cell;

// x is a wall, 0 is free, 5 the diamond.
constexpr std::array FIRST = {
    "xxxxxxxxxxxxxxxxx", "x000000011000000x", "x000034151430000x", "x000003411430000x",
    "x000003424300000x", "x000000322300000x", "x000000424000000x", "x000000244200000x",
    "x000003222300000x", "x000002333320000x", "x000012222210000x", "x000021111112000x",
    "x000422222224000x", "x000244444444200x", "x003222222222200x", "x002333331122230x",
    "x022222113333320x", "x022222244222222x", "x000004111400000x", "x000004000040000x",
    "x000040030040000x", "x001104333340110x", "x013134030431310x", "x001330433403310x",
    "x033300030003330x", "x044033011033044x", "x434001232100434x", "x003001322310030x",
    "x333313333313333x", "x003001322310030x", "x434001232100434x", "x044033011033044x",
    "x033300030003330x", "x001330433403310x", "x413134030431310x", "x341104333340110x",
    "x340004030400000x", "x234000400420200x", "x233000303022000x", "x123400033224220x",
    "x113403313322404x", "x412240233121244x", "x412342323114434x", "x341234221131144x",
    "x341234000110404x", "x234121400131300x", "x223331400033000x", "x113412330330330x",
    "x123412340233000x", "x412341234232300x", "x412341234220000x", "x041234222400000x",
    "x041234113300000x", "x000000000000000x", "xxxxxxxxxxxxxxxxx",
};

bool is_color(int content) {
    return content >= 1 && content <= Bubbles::COLORS;
}

bool is_free(const Bubbles::Row& row) {
    return std::ranges::none_of(row, [](int content) { return content > 0; });
}

/// The cells `ahead` and all that can be reached from them, over neighbours for which `joins` is
/// true.
template<class Joins>
std::set<Cell> connected(std::vector<Cell> ahead, Joins joins) {
    std::set<Cell> found(ahead.begin(), ahead.end());
    while (!ahead.empty()) {
        const Cell cell = ahead.back();
        ahead.pop_back();
        for (const Cell next : Bubbles::around(cell))
            if (joins(next) && found.insert(next).second) ahead.push_back(next);
    }
    return found;
}

} // namespace

std::vector<Bubbles::Row> Bubbles::first_rows() {
    std::vector<Row> rows;
    for (const std::string_view line : FIRST)
        std::ranges::transform(line, rows.emplace_back().begin(), [](char content) {
            return content == 'x' ? WALL : content == '0' ? FREE : content - '0';
        });
    return rows;
}

// -- cells

/// Odd rows lie half a ball further to the right.
std::array<Cell, 6> Bubbles::around(Cell cell) {
    const auto [row, column] = cell;
    const int right = column + row % 2, left = right - 1;
    return {{{row, column + 1},
             {row - 1, right},
             {row - 1, left},
             {row, column - 1},
             {row + 1, left},
             {row + 1, right}}};
}

std::vector<Cell> Bubbles::taken() const {
    std::vector<Cell> cells;
    for (int row = 1; row <= std::ssize(rows); ++row)
        for (int column = 1; column <= COLUMNS; ++column)
            if ((*this)[{row, column}] > 0) cells.push_back({row, column});
    return cells;
}

Cell Bubbles::diamond() const {
    const auto cells = taken();
    return *std::ranges::find_if(cells, [&](Cell cell) { return (*this)[cell] == DIAMOND; });
}

// -- shots

int Bubbles::shoot() {
    const int color = hands.front();
    hands.erase(hands.begin());
    if (sack > 0) {
        --sack;
        hands.push_back(draw_color());
    }
    return color;
}

/// Draws a colour by chance. The more balls of a colour hang there, the likelier it is; the colour
/// that was drawn last is less likely.
int Bubbles::draw_color() {
    std::array<int, COLORS + 1> count{};
    for (const Cell cell : taken())
        if (is_color((*this)[cell])) ++count[(*this)[cell]];
    int drawn = 0;
    double most = 0;
    for (int color = 1; color <= COLORS; ++color) {
        const double luck = chance_.whole(0, count[color]) * (color == last_drawn_ ? 0.5 : 1);
        if (luck <= most) continue;
        most = luck;
        drawn = color;
    }
    if (!drawn) return chance_.whole(1, COLORS);
    return last_drawn_ = drawn;
}

std::vector<Cell> Bubbles::group(Cell cell) const {
    const auto found =
        connected({cell}, [&, color = (*this)[cell]](Cell next) { return (*this)[next] == color; });
    return {found.begin(), found.end()};
}

std::vector<Cell> Bubbles::loose() const {
    std::vector<Cell> cells = taken(), upper;
    std::ranges::copy_if(cells, std::back_inserter(upper), [](Cell cell) { return cell.row == 2; });
    const auto held = connected(upper, [&](Cell next) { return (*this)[next] > 0; });
    std::erase_if(cells,
                  [&](Cell cell) { return held.contains(cell) || (*this)[cell] == DIAMOND; });
    return cells;
}

void Bubbles::leave_one_free_row() {
    const Row floor = rows.back();
    while (is_free(rows.back())) rows.pop_back();
    Row& free = rows.emplace_back();
    free.fill(FREE);
    free.front() = free.back() = WALL;
    rows.push_back(floor);
}

bool Bubbles::solved() const {
    return std::ranges::none_of(around(diamond()), [&](Cell cell) { return (*this)[cell] > 0; });
}

// -- what is kept

bool Bubbles::possible() const {
    const auto is_wall = [](int content) { return content == WALL; };
    if (rows.size() < 4 || !std::ranges::all_of(rows.front(), is_wall) ||
        !std::ranges::all_of(rows.back(), is_wall))
        return false;
    int diamonds = 0;
    for (std::size_t row = 1; row + 1 < rows.size(); ++row) {
        if (!is_wall(rows[row].front()) || !is_wall(rows[row].back())) return false;
        for (int column = 1; column + 1 < COLUMNS; ++column) {
            const int content = rows[row][column];
            if (content != FREE && content != DIAMOND && !is_color(content)) return false;
            diamonds += content == DIAMOND;
        }
    }
    return diamonds == 1 && is_free(rows[rows.size() - 2]) &&
           std::ranges::all_of(hands, is_color) && sack >= 0 &&
           (hands.size() == 2 || (hands.size() == 1 && sack == 0));
}

void to_json(engine::Value& kept, const Bubbles& bubbles) {
    engine::Value map;
    for (const Bubbles::Row& row : bubbles.rows) {
        engine::Value& cells = map.emplace_back();
        for (const int content : row) cells.push_back({{"type", content}});
    }
    std::vector<int> hands = bubbles.hands;
    hands.resize(2); // a missing one is 0
    kept = {{"map", map},
            {"gun_chain", hands},
            {"gun_charges", bubbles.sack + static_cast<int>(bubbles.hands.size())}};
}

void from_json(const engine::Value& kept, Bubbles& bubbles) {
    bubbles.rows.clear();
    for (const auto& row : kept.at("map")) {
        Bubbles::Row& cells = bubbles.rows.emplace_back();
        for (std::size_t column = 0; column < cells.size(); ++column)
            row.at(column).at("type").get_to(cells[column]);
    }
    kept.at("gun_chain").get_to(bubbles.hands);
    std::erase(bubbles.hands, 0);
    bubbles.sack = kept.at("gun_charges").get<int>() - static_cast<int>(bubbles.hands.size());
}

} // namespace game
