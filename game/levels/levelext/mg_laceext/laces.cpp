#include "game/levels/levelext/mg_laceext/laces.h"

#include <algorithm>

namespace game {

const Laces::Knot& Laces::wanted() const {
    static constexpr Knot ALL[KNOTS] = {{{{1, 1}, {4, 2}, {7, 3}}},
                                        {{{3, 0}, {5, 1}, {8, 2}}},
                                        {{{2, 3}, {6, 0}, {7, 1}}},
                                        {{{4, 2}, {3, 3}, {8, 0}}}};
    return ALL[knot - 1];
}

bool Laces::is_chosen(int lace) const {
    return std::ranges::find(chosen, lace) != chosen.end();
}

int Laces::still_to_choose() const {
    return static_cast<int>(std::ssize(wanted()) - std::ssize(chosen));
}

void Laces::turn(int lace) {
    quarters[lace - 1] = (quarters[lace - 1] + 1) % 4;
}

bool Laces::choose(int lace) {
    if (std::erase(chosen, lace) > 0) return true;
    if (still_to_choose() == 0) return false;
    chosen.push_back(lace);
    return true;
}

bool Laces::match() const {
    return std::ranges::all_of(wanted(), [this](Lace lace) {
        return is_chosen(lace.number) && quarters[lace.number - 1] == lace.quarters;
    });
}

bool Laces::possible() const {
    const auto is_lace = [this](int lace) {
        return lace >= 1 && lace <= COUNT && std::ranges::count(chosen, lace) == 1;
    };
    return knot >= 1 && knot <= KNOTS && still_to_choose() >= 0 &&
           std::ranges::all_of(chosen, is_lace) &&
           std::ranges::all_of(quarters, [](int turned) { return turned >= 0 && turned < 4; });
}

void to_json(engine::Value& kept, const Laces& laces) {
    kept = {{"lvl_now", laces.knot}, {"arrow", laces.quarters}, {"laces_now", laces.chosen}};
}

void from_json(const engine::Value& kept, Laces& laces) {
    laces = {kept.at("lvl_now"), kept.at("arrow"), kept.at("laces_now")};
}

} // namespace game
