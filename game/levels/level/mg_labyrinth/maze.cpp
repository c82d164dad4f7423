#include "game/levels/level/mg_labyrinth/maze.h"

#include <algorithm>
#include <string_view>

namespace game {

namespace {

using Cell = Maze::Cell;

// clang-format off
constexpr std::string_view PLAN[] = {
    "###########",
    "#. .#. . .#",
    "#   # #   #",
    "#. . .#. .#",
    "# ##### # #",
    " .#. .#.#. ",
    "# # # # ###",
    "#. .#.#. .#",
    "### # ### #",
    "#. . . . .#",
    "###########"};
// clang-format on

/// By the number of quarter turns, the direction in the maze that leads to the right on the screen.
constexpr Cell AHEAD[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};

/// True if nothing stops the mouse from driving on. From outside it can only drive in again.
bool is_open(Cell from, Cell ahead) {
    const int row = 2 * from.y + ahead.y - 1, column = 2 * from.x + ahead.x - 1;
    return column >= 0 && column < std::ssize(PLAN[row]) && PLAN[row][column] != '#';
}

} // namespace

std::vector<Cell> Maze::stops() const {
    std::vector<Cell> stops;
    Cell mouse = START;
    int quarters = 0;
    for (const int turn : turns) {
        quarters = (quarters + turn + 4) % 4;
        const Cell ahead = AHEAD[quarters];
        while (is_open(mouse, ahead)) mouse = {mouse.x + ahead.x, mouse.y + ahead.y};
        stops.push_back(mouse);
        if (mouse == BEYOND_EXIT) break;
    }
    return stops;
}

bool Maze::possible() const {
    return turns.size() <= MOST_TURNS &&
           std::ranges::all_of(turns, [](int turn) { return turn == 1 || turn == -1; });
}

void to_json(engine::Value& kept, const Maze& maze) {
    kept = maze.turns;
}

void from_json(const engine::Value& kept, Maze& maze) {
    kept.get_to(maze.turns);
}

} // namespace game
