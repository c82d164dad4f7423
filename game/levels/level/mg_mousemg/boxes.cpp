#include "game/levels/level/mg_mousemg/boxes.h"

#include <algorithm>

namespace game {

namespace {

using Box = Boxes::Box;
using Side = Boxes::Side;

bool is_inner(Side side) {
    const int columns = side.upright() ? Boxes::SIZE - 1 : Boxes::SIZE;
    return side.row >= 1 && side.row < 2 * Boxes::SIZE && side.column >= 1 &&
           side.column <= columns;
}

} // namespace

std::array<Box, 2> Side::boxes() const {
    const Box first{(row + 1) / 2, column};
    return {first, upright() ? Box{first.row, column + 1} : Box{first.row + 1, column}};
}

const std::vector<Side>& Boxes::sides() {
    static const auto all = [] {
        std::vector<Side> sides;
        for (int row = 1; row < 2 * SIZE; ++row)
            for (int column = 1; column <= SIZE; ++column)
                if (is_inner({row, column})) sides.push_back({row, column});
        return sides;
    }();
    return all;
}

const std::vector<Box>& Boxes::boxes() {
    static const auto all = [] {
        std::vector<Box> boxes;
        for (int row = 1; row <= SIZE; ++row)
            for (int column = 1; column <= SIZE; ++column) boxes.push_back({row, column});
        return boxes;
    }();
    return all;
}

int Boxes::points(Owner owner) const {
    return static_cast<int>(
        std::ranges::count(boxes(), owner, [this](Box box) { return (*this)[box]; }));
}

int Boxes::closed_sides(Box box) const {
    const int row = 2 * box.row - 1, column = box.column;
    int closed = 0;
    for (const Side side :
         {Side{row - 1, column}, {row + 1, column}, {row, column - 1}, {row, column}})
        closed += !is_inner(side) || (*this)[side] != NOBODY;
    return closed;
}

std::vector<Box> Boxes::lay(Side side, Owner owner) {
    sticks[side.row - 1][side.column - 1] = owner;
    std::vector<Box> closed;
    for (const Box box : side.boxes())
        if (closed_sides(box) == 4) {
            crosses[box.row - 1][box.column - 1] = owner;
            closed.push_back(box);
        }
    return closed;
}

Side Boxes::mouse_choice(engine::Random& chance) const {
    const auto boxes_with = [this](int closed, Side side) {
        return std::ranges::count(side.boxes(), closed,
                                  [this](Box box) { return closed_sides(box); });
    };
    std::vector<Side> free, closing;
    for (const Side side : sides()) {
        if ((*this)[side] != NOBODY) continue;
        if (boxes_with(3, side) == 2) return side;
        (boxes_with(3, side) == 1 ? closing : free).push_back(side);
    }
    if (!closing.empty()) return chance.one_of(closing);

    constexpr int PATIENCE = 13;
    for (int tried = 0; tried < PATIENCE; ++tried)
        if (const Side side = chance.one_of(free); boxes_with(2, side) == 0) return side;
    return chance.one_of(free);
}

Boxes Boxes::all_of_the_player() {
    Boxes board;
    for (const Side side : sides()) board.lay(side, PLAYER);
    return board;
}

/// True if there is a cross in each closed box, and in no other.
bool Boxes::possible() const {
    const auto is_known = [](Owner owner) { return owner <= MOUSE; };
    return std::ranges::all_of(sides(), [&](Side side) { return is_known((*this)[side]); }) &&
           std::ranges::all_of(boxes(), [&](Box box) {
               return is_known((*this)[box]) &&
                      ((*this)[box] != NOBODY) == (closed_sides(box) == 4);
           });
}

void to_json(engine::Value& kept, const Boxes& board) {
    kept = {{"pos", board.sticks},
            {"cross", board.crosses},
            {"player_point", board.points(Boxes::PLAYER)},
            {"enemy_point", board.points(Boxes::MOUSE)}};
}

void from_json(const engine::Value& kept, Boxes& board) {
    kept.at("pos").get_to(board.sticks);
    kept.at("cross").get_to(board.crosses);
}

} // namespace game
