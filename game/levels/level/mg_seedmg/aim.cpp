#include "game/levels/level/mg_seedmg/aim.h"

#include <algorithm>
#include <limits>

namespace game {

namespace {

using engine::Vec;

constexpr Vec ORIGIN{170, 50};
constexpr double PITCH = 37, ROW = 0.9 * PITCH, RADIUS = 15;
constexpr double LEFT = 222, RIGHT = 802, FLOOR = 800;

double along(Vec a, Vec b) {
    return a.x * b.x + a.y * b.y;
}

} // namespace

Vec place_of(Bubbles::Cell cell) {
    return ORIGIN + Vec{PITCH * (cell.column + cell.row % 2 * 0.5), ROW * cell.row};
}

double resting_height(const Bubbles& field) {
    constexpr int SEEN = 12;
    return std::min(0.0, ROW * (SEEN - static_cast<double>(field.rows.size())));
}

Flight aim(const Bubbles& field, double height, Vec from, Vec towards) {
    if (from == towards) towards = from - Vec{0, 1};
    const Vec way = (towards - from) * (1 / distance(from, towards));
    Flight flight{from, from};
    double shortest = std::numeric_limits<double>::infinity();
    const auto may_end = [&](double length, Flight::End end, Bubbles::Cell ball = {}) {
        if (length >= shortest) return;
        shortest = std::max(length, 0.0);
        flight.end = end;
        flight.ball = ball;
    };
    const double ceiling = height + place_of({1, 1}).y + 2 * RADIUS;
    if (way.x < 0) may_end((LEFT + RADIUS - from.x) / way.x, Flight::at_wall);
    if (way.x > 0) may_end((RIGHT - RADIUS - from.x) / way.x, Flight::at_wall);
    if (way.y < 0) may_end((ceiling - from.y) / way.y, Flight::at_ceiling);
    if (way.y > 0) may_end((FLOOR - RADIUS - from.y) / way.y, Flight::at_floor);
    for (const Bubbles::Cell cell : field.taken()) {
        const Vec ball = place_of(cell) + Vec{0, height} - from;
        const double nearest = along(ball, way);
        const double passes = along(ball, ball) - nearest * nearest; // squared
        constexpr double TOUCH = 4 * RADIUS * RADIUS;
        if (nearest > 0 && passes < TOUCH)
            may_end(nearest - std::sqrt(TOUCH - passes), Flight::at_ball, cell);
    }
    flight.to = from + way * shortest;
    return flight;
}

Flight bounce(const Bubbles& field, double height, const Flight& before) {
    Vec way = before.to - before.from;
    (before.end == Flight::at_wall ? way.x : way.y) *= -1;
    return aim(field, height, before.to, before.to + way);
}

std::optional<Bubbles::Cell> landing(const Bubbles& field, double height, const Flight& flight) {
    std::optional<Bubbles::Cell> best;
    double nearest = std::numeric_limits<double>::infinity();
    for (const Bubbles::Cell cell : Bubbles::around(flight.ball)) {
        const double far = distance(place_of(cell) + Vec{0, height}, flight.to);
        if (field[cell] != Bubbles::FREE || far >= nearest) continue;
        best = cell;
        nearest = far;
    }
    return best;
}

} // namespace game
