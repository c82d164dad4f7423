// Things that lie loose on a board: the player can put them down anywhere and take them again.
//
//     scene.set("spr_quilt_patch", On::drop, [this] {
//         if (!lies_in_its_gap()) put_down(*this, "spr_quilt_patch", {300, 640});
//     });
#pragma once

#include "game/core/services.h"

namespace game {

/// To be called when the thing is dropped. It stays where it was let go, but flies back to `home`
/// if it would lie on or under a button or beyond the edge of the screen. `lies` is called when it
/// has come to rest.
void put_down(const Services& services, const std::string& thing, Vec home, Action lies = [] {});

/// To be called when the thing is dropped where it is not needed. The player cannot take it again
/// before it is home.
void fly_home(const Services& services, const std::string& thing, Vec home, Action end);

} // namespace game
