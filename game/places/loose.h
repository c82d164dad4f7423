// What lies loose on a board: the player puts it down wherever he likes, and takes it again.
#pragma once

#include "game/core/services.h"

namespace game {

/// For its drop. It stays where it was let go, and goes home where it would lie on a button, under
/// one or beyond the edge of the screen.
void put_down(const Services& services, const std::string& thing, Vec home);

} // namespace game
