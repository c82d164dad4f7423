// How a ball flies: straight on, off the walls and the ceiling, until it touches another ball or is
// lost on the floor.
#pragma once

#include "engine/geometry.h"
#include "game/levels/level/mg_seedmg/bubbles.h"

#include <optional>

namespace game {

/// Where a cell lies within the field.
engine::Vec place_of(Bubbles::Cell cell);
/// Where the field hangs when it rests: only its lower rows are on the screen.
double resting_height(const Bubbles& field);

struct Flight {
    enum End { at_ball, at_wall, at_ceiling, at_floor };
    engine::Vec from, to;
    End end = at_floor;
    Bubbles::Cell ball{}; // the one that it touches

    bool allowed() const { return to.y < 550; } // nobody shoots at their own feet
};

/// The straight flight of a ball, up to the first thing in its way. `height` is where the field
/// hangs now.
Flight aim(const Bubbles& field, double height, engine::Vec from, engine::Vec towards);
/// The next flight of a ball that has reached a wall or the ceiling.
Flight bounce(const Bubbles& field, double height, const Flight& before);
/// The free cell in which the ball comes to rest; none if there is no room.
std::optional<Bubbles::Cell> landing(const Bubbles& field, double height, const Flight& flight);

} // namespace game
