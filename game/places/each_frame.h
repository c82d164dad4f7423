// What moves all the time while its place is shown, as a gun that follows the pointer does.
//
//     each_frame(*this, name, [this] { aim_at(engine.pointer.place()); });
#pragma once

#include "game/core/services.h"

namespace game {

inline constexpr double FRAME_TIME = 1 / 60.0;

/// Once for a room or a zone, as it is loaded. The frames stand still while the game is paused.
void each_frame(const Services& services, const std::string& place, Action frame);

} // namespace game
