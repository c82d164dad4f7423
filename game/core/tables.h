// What a level module tells the core of its level. It outlives the level, until the next one that
// has tables of its own.
#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

namespace game {

/// What the player is after, from one step on: until the next task, or until `end` is done.
struct LevelTask {
    std::string start, end = {};
};

struct LevelTables {
    std::vector<std::string>
        room_names; // rooms, hidden-object scenes and minigames, in loading order
    bool has_room(const std::string& name) const {
        return std::ranges::find(room_names, name) != room_names.end();
    }
    std::vector<std::string> progress_names; // the steps of the story, in order
    std::vector<LevelTask> level_tasks;
    std::map<std::string, std::string> exitroom; // where a hidden-object scene leads back to
};

} // namespace game
