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

    bool allowed() const { return to.y < 550; } // nobody shoots at his own feet
};

/// `height` is where the field hangs now.
Flight aim(const Bubbles& field, double height, engine::Vec from, engine::Vec towards);
/// And on from where it ended at a wall or at the ceiling.
Flight bounce(const Bubbles& field, double height, const Flight& before);
/// The free cell that the ball comes to lie in; none where there is no room.
std::optional<Bubbles::Cell> landing(const Bubbles& field, double height, const Flight& flight);

} // namespace game
