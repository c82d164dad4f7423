#include "game/levels/level/mg_fight/grudges.h"

#include "engine/random.h"

#include <algorithm>
#include <utility>

namespace game {

const Grudges::Plan Grudges::POLE = {
    "XXXXXXXXXXX", //
    "X*********X", //
    "X* * * * *X", //
    "X*********X", //
    "X* * * * *X", //
    "X*********X", //
    "X* * * * *X", //
    "X*********X", //
    "X* * * * *X", //
    "X*********X", //
    "XXXXXXXXXXX",
};

namespace {

using Cell = Grudges::Cell;

constexpr Cell WAY_LINE[] = {{2, 0}, {0, -2}, {-2, 0}, {0, 2}};
constexpr Cell WAY_DIAG[] = {{2, -2}, {-2, -2}, {-2, 2}, {2, 2}};

/// With colours by mere chance, sixteen turns are enough for only one player in six. With these
/// seeds nine in ten win, even if they overlook the best chain every other time.
constexpr std::uint64_t SEEDS[] = {2060, 3059, 5337,  5660,  6119,  6370,  7504,  8334,
                                   8419, 9013, 10766, 10943, 11182, 12877, 13360, 14657};

constexpr int LONGEST_DEAL = 1000; // more chips than a battle can use up

int color_of(int deal, int chip) {
    return engine::Random(LONGEST_DEAL * SEEDS[deal] + chip).whole(1, Grudges::BLOCK_TYPES);
}

Cell operator+(Cell from, Cell way) {
    return {from.row + way.row, from.column + way.column};
}

Cell between(Cell a, Cell b) {
    return {(a.row + b.row) / 2, (a.column + b.column) / 2};
}

Grudges::Entry entry_of(char sign) {
    switch (sign) {
    case 'X':
        return {Grudges::BORDER};
    case 'A':
        return {Grudges::FIXED_BARRIER};
    case 'B':
        return {Grudges::BREAKABLE_BARRIER, Grudges::HITS};
    case 'a':
        return {Grudges::SOLID_WALL};
    case 'b':
        return {Grudges::BREAKABLE_WALL, Grudges::HITS};
    default:
        return {};
    }
}

} // namespace

const int Grudges::DEALS = std::size(SEEDS);

Grudges::Grudges(const Plan& plan) {
    for (int row = 0; row < SIDE; ++row)
        std::ranges::transform(plan[row], map[row].begin(), entry_of);
}

Grudges::Cells Grudges::inside() {
    Cells all;
    for (int row = 2; row < SIDE; ++row)
        for (int column = 2; column < SIDE; ++column) all.push_back({row, column});
    return all;
}

// -- chains

/// True if two neighbours can follow each other in a chain. If they touch only at a corner, each
/// needs an open side towards the other.
bool Grudges::linked(Cell from, Cell to) const {
    if ((*this)[from].type != (*this)[to].type) return false;
    const Cell middle = between(from, to);
    if (from.row == to.row || from.column == to.column) return is_free(middle);
    const auto open = [&](Cell chip) {
        return is_free({chip.row, middle.column}) || is_free({middle.row, chip.column});
    };
    return open(from) && open(to);
}

Grudges::Cells Grudges::followers(const Cells& chain) const {
    Cells found;
    for (const auto* ways : {&WAY_LINE, &WAY_DIAG})
        for (const Cell way : *ways)
            if (const Cell next = chain.back() + way;
                linked(chain.back(), next) && std::ranges::count(chain, next) == 0)
                found.push_back(next);
    return found;
}

/// True if there is a chain of three: a chip with two followers can be its middle.
bool Grudges::has_move() const {
    return std::ranges::any_of(
        inside(), [&](Cell at) { return has_chip(at) && followers({at}).size() >= 2; });
}

// -- what happens to the field

std::vector<Grudges::Fall> Grudges::drop() {
    std::vector<Fall> falls;
    Cells upwards = inside();
    std::ranges::reverse(upwards);
    for (const Cell from : upwards) {
        const Cell to = from + Cell{2, 0};
        if (!has_chip(from) || !is_free(between(from, to)) || !is_free(to)) continue;
        std::swap((*this)[from], (*this)[to]);
        falls.push_back({from, to});
    }
    for (int column = 3; column < SIDE; column += 2) {
        const Cell from{1, column}, to{3, column};
        if (!is_free(between(from, to)) || !is_free(to)) continue;
        (*this)[to].type = color_of(deal, dealt++);
        falls.push_back({from, to});
    }
    return falls;
}

void Grudges::clear() {
    for (const Cell at : inside())
        if (has_chip(at)) (*this)[at] = {};
    deal = dealt = 0;
}

Grudges::Cells Grudges::damage_around(Cell chip) {
    Cells damaged;
    for (const Cell way : WAY_LINE) {
        const Cell beyond = chip + way, wall = between(chip, beyond);
        const Cell first = (*this)[wall].hp > 0 ? wall : beyond;
        Entry& entry = (*this)[first];
        if (entry.hp == 0) continue;
        if (--entry.hp == 0) entry = {};
        damaged.push_back(first);
    }
    return damaged;
}

// -- the foes

bool Grudges::locked(int foe) const {
    return foe == 1 && std::ranges::min(lives) > 0;
}

void Grudges::shoot(Cell chip) {
    const int foe = std::exchange((*this)[chip], {}).type;
    if (can_be_hit(foe)) --lives[foe - 1];
}

bool Grudges::solved() const {
    return std::ranges::max(lives) == 0;
}

// -- what is kept

bool Grudges::possible() const {
    const Grudges at_first;
    for (int row = 1; row <= SIDE; ++row)
        for (int column = 1; column <= SIDE; ++column) {
            const Cell at{row, column};
            const auto [type, hp] = (*this)[at];
            const Entry first = at_first[at];
            const bool stands = type == first.type && hp <= first.hp && (hp > 0) == (first.hp > 0);
            const bool open = hp == 0 && (first.type == FREE || first.hp > 0) && type >= FREE &&
                              type <= (at.is_slot() ? FREE : BLOCK_TYPES);
            if (!stands && !open) return false;
        }
    return hit_counter >= 1 && hit_counter <= TURNS && std::ranges::min(lives) >= 0 &&
           std::ranges::max(lives) <= FOE_LIFE && !solved() && deal >= 0 && deal < DEALS &&
           dealt >= 0 && dealt < LONGEST_DEAL;
}

void to_json(engine::Value& kept, const Grudges& battle) {
    kept = {{"hit_counter", battle.hit_counter}, {"deal", battle.deal}, {"dealt", battle.dealt}};
    for (const auto& row : battle.map) {
        engine::Value& entries = kept["map"].emplace_back();
        for (const auto [type, hp] : row) {
            entries.push_back({{"type", type}});
            if (hp > 0) entries.back()["hp"] = hp;
        }
    }
    for (int foe = 1; foe <= Grudges::BLOCK_TYPES; ++foe)
        kept["foes"].push_back(
            {{"type", foe}, {"hp", battle.life(foe)}, {"locked", battle.locked(foe)}});
}

void from_json(const engine::Value& kept, Grudges& battle) {
    for (std::size_t row = 0; row < Grudges::SIDE; ++row)
        for (std::size_t column = 0; column < Grudges::SIDE; ++column) {
            const engine::Value& entry = kept.at("map").at(row).at(column);
            battle.map[row][column] = {entry.at("type").get<int>(), entry.value("hp", 0)};
        }
    for (std::size_t foe = 0; foe < battle.lives.size(); ++foe)
        kept.at("foes").at(foe).at("hp").get_to(battle.lives[foe]);
    kept.at("hit_counter").get_to(battle.hit_counter);
    battle.deal = kept.value("deal", 0);
    battle.dealt = kept.value("dealt", 0);
}

} // namespace game
