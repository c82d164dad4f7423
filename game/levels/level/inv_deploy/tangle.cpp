#include "game/levels/level/inv_deploy/tangle.h"

namespace game {

Tangle Tangle::untangled() {
    return {{{{333, 468},
              {479, 510},
              {633, 466},
              {685, 352},
              {604, 237},
              {469, 196},
              {352, 208},
              {269, 288},
              {266, 385}}}};
}

bool Tangle::has_room(int lamp, Vec at) const {
    constexpr double APART = 40;
    if (at.x <= 128 || at.x >= 800 || at.y <= 64 || at.y >= 600) return false;
    for (int other = 0; other < LAMPS; ++other)
        if (other != lamp && distance(lamps[other], at) <= APART) return false;
    return true;
}

std::optional<engine::Vec> Tangle::crossing(Wire one, Wire other) const {
    const auto cross = [](Vec a, Vec b) { return a.x * b.y - a.y * b.x; };
    const Vec start = lamps[one.from], way = lamps[one.to] - start;
    const Vec other_start = lamps[other.from], other_way = lamps[other.to] - other_start;
    const double turn = cross(way, other_way);
    if (turn == 0) return {}; // parallel
    const Vec between = other_start - start;
    const double share = cross(between, other_way) / turn, other_share = cross(between, way) / turn;
    // Wires that meet at a lamp do not cross there.
    const auto within = [](double part, Vec whole) {
        constexpr double END = 0.01;
        const double length = distance({}, whole), at = part * length;
        return at >= END && at <= length - END;
    };
    if (!within(share, way) || !within(other_share, other_way)) return {};
    return start + way * share;
}

bool Tangle::solved() const {
    for (const Wire one : WIRES)
        for (const Wire other : WIRES)
            if (crossing(one, other)) return false;
    return true;
}

bool Tangle::possible() const {
    for (int lamp = 0; lamp < LAMPS; ++lamp)
        if (!has_room(lamp, lamps[lamp])) return false;
    return true;
}

void to_json(engine::Value& kept, const Tangle& tangle) {
    for (const auto& [x, y] : tangle.lamps) kept["lamp"].push_back({{"x", x}, {"y", y}});
}

void from_json(const engine::Value& kept, Tangle& tangle) {
    for (int lamp = 0; lamp < Tangle::LAMPS; ++lamp) {
        const engine::Value& place = kept.at("lamp").at(lamp);
        tangle.lamps[lamp] = {place.at("x"), place.at("y")};
    }
}

} // namespace game
