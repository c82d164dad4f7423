#include "game/levels/levelext/mg_yardext/yard.h"

namespace game {

namespace {

using Cell = Yard::Cell;

struct Guard {
    Cell start;
    std::array<int, Yard::ROUND> ways;

    Cell after(int steps) const {
        Cell cell = start;
        for (int step = 0; step < steps; ++step) cell = cell.towards(ways[step]);
        return cell;
    }
};
constexpr Guard GUARDS[] = {
    {{8, 4}, {6, 1, 5, 6, 5, 4, 3, 5, 4, 3, 5, 4, 3, 3, 2, 2, 6, 2, 1, 6, 2, 1}},
    {{5, 7}, {3, 3, 3, 3, 1, 1, 1, 5, 6, 1, 2, 3, 1, 1, 5, 5, 6, 6, 4, 4, 4, 4}}};

} // namespace

Cell Cell::towards(int way) const {
    constexpr Cell FROM_EVEN_ROW[] = {{1, 0}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}};
    const Cell step = FROM_EVEN_ROW[way - 1];
    return {x + step.x + (step.y == 0 ? 0 : y % 2), y + step.y};
}

bool Cell::paved() const {
    return *this == EXIT || (y >= 3 && y <= 9 && x >= 2 && x <= 10 - y % 2);
}

std::array<Cell, 2> Yard::lights() const {
    return {GUARDS[0].after(steps), GUARDS[1].after(steps)};
}

void Yard::walk(int way) {
    player = player.towards(way);
    steps = (steps + 1) % ROUND;
}

bool Yard::caught() const {
    for (const Cell light : lights())
        for (int way = 1; way <= WAYS; ++way)
            if (light.towards(way) == player) return true;
    return false;
}

bool Yard::possible() const {
    return steps >= 0 && steps < ROUND && player.paved() && player != EXIT && !caught();
}

void to_json(engine::Value& kept, const Yard& yard) {
    kept = {{"player", {{"x", yard.player.x}, {"y", yard.player.y}}}};
    for (const Guard& guard : GUARDS) {
        const Cell at = guard.after(yard.steps);
        kept["lights"].push_back(
            {{"x", at.x}, {"y", at.y}, {"step", yard.steps + 1}, {"path", guard.ways}});
    }
}

/// The step of one guard is enough: the other's is the same, and their rounds never change.
void from_json(const engine::Value& kept, Yard& yard) {
    yard.player = {kept.at("player").at("x"), kept.at("player").at("y")};
    yard.steps = kept.at("lights").at(0).at("step").get<short>() - 1;
}

} // namespace game
