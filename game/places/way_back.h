// The way out of a place that fills the screen: a sign in the upper left corner, where neither the
// inventory nor a panel covers it. The scene data only names the gate: <grm_sledge_street />.
#pragma once

#include "game/core/services.h"

namespace game {

/// Puts up the sign, and returns the function that moves it to the edge of the picture. That has to
/// be called whenever the picture has a new width.
engine::Bus::Handler signpost_way_back(const Services& services, const std::string& place);

} // namespace game
