// Where straight lines cross.
#pragma once

#include "engine/geometry.h"

#include <optional>

namespace game {

struct Segment {
    engine::Vec from, to;
};

/// The point that both share, their ends included; none for parallel ones.
inline std::optional<engine::Vec> crossing(const Segment& one, const Segment& other) {
    const auto cross = [](engine::Vec a, engine::Vec b) { return a.x * b.y - a.y * b.x; };
    const engine::Vec along = one.to - one.from, across = other.to - other.from;
    const engine::Vec between = other.from - one.from;
    const double turn = cross(along, across);
    if (turn == 0) return {};
    const double on_one = cross(between, across) / turn, on_other = cross(between, along) / turn;
    if (on_one < 0 || on_one > 1 || on_other < 0 || on_other > 1) return {};
    return one.from + along * on_one;
}

} // namespace game
