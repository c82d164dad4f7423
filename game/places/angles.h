// Directions of things that turn in puzzles: angles in radians, counter-clockwise, as everywhere in
// the scene.
#pragma once

#include "engine/geometry.h"

#include <numbers>

namespace game {

inline constexpr double TURN = 2 * std::numbers::pi;

/// The same direction as an angle from 0 to TURN, both included.
inline double AngNorm(double angle) {
    while (angle > TURN) angle -= TURN;
    while (angle < 0) angle += TURN;
    return angle;
}

/// `from`, or the same direction a turn away, so that a thing that turns from there to `to` takes
/// the short way. Both angles have to lie between 0 and TURN.
inline double AngCloser(double from, double to) {
    if (from - to > TURN / 2) return from - TURN;
    if (to - from > TURN / 2) return from + TURN;
    return from;
}

/// The direction from one point to another, above 0 and at most TURN, which is to the right; 0 if
/// the points are the same.
inline double AngGip(engine::Vec from, engine::Vec to) {
    if (from == to) return 0;
    const double angle = std::atan2(from.y - to.y, to.x - from.x);
    return angle > 0 ? angle : angle + TURN;
}

} // namespace game
