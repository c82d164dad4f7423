// The way out of a place that fills the screen: a sign in the upper left corner, where neither the
// inventory nor a panel covers it. The scene data only names the gate: <grm_sledge_street />.
#pragma once

#include "game/core/services.h"

namespace game {

/// The sign keeps to the edge as long as the subscription lives: the player may change the width of
/// the picture at any time.
engine::Subscription signpost_way_back(const Services& services, const std::string& place);

} // namespace game
