#include "game/levels/level/mg_statuemg/statue.h"

#include <algorithm>

namespace game {

bool Statue::complete() const {
    return std::ranges::count(parts, true) == PARTS;
}

bool Statue::solved() const {
    constexpr std::array WANTED = {1, 3, 2, 3, 2}; // pedestal, body, mane, head, antlers
    return complete() && colors == WANTED;
}

bool Statue::possible() const {
    const auto is_color = [](int color) { return color >= 0 && color <= COLORS; };
    const bool clean = !brush && std::ranges::count(colors, 0) == REGIONS;
    for (int part = 1; part <= PARTS; ++part)
        if (stands(part) && !holds(part)) return false;
    return stands(1) && std::ranges::all_of(colors, is_color) && is_color(brush) &&
           (clean || complete());
}

void to_json(engine::Value& kept, const Statue& statue) {
    kept = {{"stage1", statue.parts}, {"stage2", statue.colors}};
    kept["stage2"].push_back(statue.brush);
}

void from_json(const engine::Value& kept, Statue& statue) {
    kept.at("stage1").get_to(statue.parts);
    kept.at("stage2").get_to(statue.colors);
    kept.at("stage2").at(Statue::REGIONS).get_to(statue.brush);
}

} // namespace game
