#include "game/levels/level/mg_casket/rules/berries.h"

#include <algorithm>

namespace game::casket {

namespace {
constexpr int ALL = Berries::ROWS * Berries::PLACES;
}

Berries Berries::sorted() {
    Berries berries;
    for (int place = 0; place < ALL; ++place)
        berries[place] = {place / PLACES + 1, place % PLACES + 1};
    return berries;
}

Berry& Berries::operator[](int place) {
    return rows[place / PLACES][place % PLACES];
}

Berry Berries::operator[](int place) const {
    return rows[place / PLACES][place % PLACES];
}

bool Berries::complete(int row) const {
    return std::ranges::all_of(rows[row], [&](Berry berry) { return berry.kind == row + 1; });
}

bool Berries::solved() const {
    return complete(0) && complete(1) && complete(2);
}

/// Each berry is there.
bool Berries::possible() const {
    const Berries all = sorted();
    for (int wanted = 0; wanted < ALL; ++wanted) {
        bool found = false;
        for (int place = 0; place < ALL; ++place) found |= (*this)[place] == all[wanted];
        if (!found) return false;
    }
    return true;
}

std::optional<Swap> next_swap(const Berries& berries, const Berries& wanted) {
    const auto wrong = [&](int place) { return berries[place].kind != wanted[place].kind; };
    for (int to = 0; to < ALL; ++to)
        for (int from = 0; wrong(to) && from < ALL; ++from)
            if (wrong(from) && berries[from].kind == wanted[to].kind) return Swap{to, from};
    return {};
}

void to_json(engine::Value& kept, Berry berry) {
    kept = {berry.kind, berry.number};
}

void from_json(const engine::Value& kept, Berry& berry) {
    kept.at(0).get_to(berry.kind);
    kept.at(1).get_to(berry.number);
}

void to_json(engine::Value& kept, const Berries& berries) {
    kept = berries.rows;
}

void from_json(const engine::Value& kept, Berries& berries) {
    kept.get_to(berries.rows);
}

} // namespace game::casket
