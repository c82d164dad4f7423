// The course of the bonus chapter: its steps in the order of the story, and the player's tasks and
// companions on the way.
#pragma once

#include "game/core/tables.h"

namespace game {

extern const std::vector<std::string> BONUS_STORY;
extern const std::vector<LevelTask> BONUS_TASKS;
extern const std::vector<Companion> BONUS_COMPANIONS;

} // namespace game
