// The steps of this game that the bot cannot play by its general rules.
#pragma once

#include "game/console/bot/bot.h"

namespace game::botcontroller_impl {

void Init(Bot& bot, const engine::Engine& engine, const Progress& progress);

} // namespace game::botcontroller_impl
