// What lies loose on a board: the player puts it down wherever he likes, and takes it again.
//
//     scene.set("spr_quilt_patch", On::drop, [this] {
//         if (!lies_in_its_gap()) put_down(*this, "spr_quilt_patch", {300, 640});
//     });
#pragma once

#include "game/core/services.h"

namespace game {

/// For its drop. It stays where it was let go, and goes home where it would lie on a button, under
/// one or beyond the edge of the screen.
void put_down(const Services& services, const std::string& thing, Vec home);

} // namespace game
