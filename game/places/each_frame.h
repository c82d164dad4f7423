// For things that move as long as their place is shown, like a gun that follows the pointer.
//
//     each_frame(*this, name, [this] { aim_at(engine.pointer.place()); });
#pragma once

#include "game/core/services.h"

namespace game {

inline constexpr double FRAME_TIME = 1 / 60.0;

/// Calls `frame` in each frame while the room or zone is shown and the game is not paused. To be
/// called once, when the place is loaded.
void each_frame(const Services& services, const std::string& place, Action frame);

} // namespace game
