// The way out of a place that fills the screen: a sign in the upper left corner, where neither the
// inventory nor a panel covers it. The scene data only names the gate: <grm_sledge_street />.
#pragma once

#include "game/core/services.h"

namespace game {

void signpost_way_back(const Services& services, const std::string& place);

} // namespace game
