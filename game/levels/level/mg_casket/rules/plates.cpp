#include "game/levels/level/mg_casket/rules/plates.h"

#include <algorithm>
#include <string_view>
#include <vector>

namespace game::casket {

namespace {

using Cell = Plates::Cell;

constexpr int GRID = 11, FREE_CORNER = -99;

// The ways from a socket to its corners, counter-clockwise from the upper right one.
constexpr std::array<Cell, 6> WAYS = {{{-1, 1}, {-2, 0}, {-1, -1}, {1, -1}, {2, 0}, {1, 1}}};

// By plate and corner, 1 if there is a tab.
constexpr std::array<std::string_view, Plates::COUNT> TABS = {
    "011110", "111110", "010101", "011000", "111011", "000100", "100101",
    "000010", "011111", "001111", "001011", "001010", "000111", "100011"};

using Grid = std::array<std::array<int, GRID>, GRID>;

int& at(Grid& grid, Cell cell) {
    return grid[cell.row - 1][cell.column - 1];
}

/// The corners that the tabs of a plate cover when it lies in that socket.
std::vector<Cell> tabs_of(int plate, int socket) {
    const Cell middle = Plates::cell_of(socket);
    std::vector<Cell> corners;
    for (std::size_t corner = 0; corner < WAYS.size(); ++corner)
        if (TABS[plate - 1][corner] == '1')
            corners.push_back({middle.row + WAYS[corner].row, middle.column + WAYS[corner].column});
    return corners;
}

Grid grid_of(const Plates& plates) {
    Grid grid;
    for (auto& row : grid) row.fill(FREE_CORNER);
    for (int socket = 0; socket < Plates::COUNT; ++socket) {
        const int plate = at(grid, Plates::cell_of(socket)) = plates.sockets[socket];
        if (plate == 0) continue;
        for (const Cell corner : tabs_of(plate, socket)) at(grid, corner) = -plate;
    }
    return grid;
}

} // namespace

Plates Plates::sorted() {
    Plates plates;
    for (int socket = 0; socket < COUNT; ++socket) plates.sockets[socket] = socket + 1;
    return plates;
}

bool Plates::fits(int plate, int socket) const {
    Grid grid = grid_of(*this);
    return std::ranges::all_of(tabs_of(plate, socket),
                               [&](Cell corner) { return at(grid, corner) == FREE_CORNER; });
}

int Plates::socket_of(int plate) const {
    const auto found = std::ranges::find(sockets, plate);
    return found == sockets.end() ? -1 : static_cast<int>(found - sockets.begin());
}

bool Plates::solved() const {
    return std::ranges::find(sockets, 0) == sockets.end();
}

/// True if the plates can have been put in one by one.
bool Plates::possible() const {
    Plates laid;
    for (int socket = 0; socket < COUNT; ++socket) {
        const int plate = sockets[socket];
        if (plate == 0) continue;
        if (plate < 0 || plate > COUNT || laid.socket_of(plate) >= 0 || !laid.fits(plate, socket))
            return false;
        laid.sockets[socket] = plate;
    }
    return true;
}

Plates::Cell Plates::cell_of(int socket) {
    if (socket < 5) return {3, 2 + 2 * socket};
    if (socket < 9) return {6, 3 + 2 * (socket - 5)};
    return {9, 2 + 2 * (socket - 9)};
}

void to_json(engine::Value& kept, const Plates& plates) {
    kept = grid_of(plates);
}

void from_json(const engine::Value& kept, Plates& plates) {
    auto grid = kept.get<Grid>();
    for (int socket = 0; socket < Plates::COUNT; ++socket)
        plates.sockets[socket] = at(grid, Plates::cell_of(socket));
}

} // namespace game::casket
