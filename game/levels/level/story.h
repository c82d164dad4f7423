// The course of the main chapter: its steps in the order of the story, and the player's tasks and
// companions on the way. A loaded level is rebuilt from the steps done, in this order.
#pragma once

#include "game/core/tables.h"

namespace game {

extern const std::vector<std::string> MAIN_STORY;
extern const std::vector<LevelTask> MAIN_TASKS;
extern const std::vector<Companion> MAIN_COMPANIONS;

} // namespace game
