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

/// Who goes with the player from one step on, until the next of them: "use_mouse_hole" sends the
/// mouse.
struct Companion {
    std::string start = {}, name = {};
    int form = 0; // of those that pointer, pictures and sounds have
};

struct LevelTables {
    std::vector<std::string>
        room_names; // rooms, hidden-object scenes and minigames, in loading order
    bool has_room(const std::string& name) const {
        return std::ranges::find(room_names, name) != room_names.end();
    }
    std::vector<std::string> first_rooms;    // of its acts; no way leads back from one
    std::vector<std::string> progress_names; // the steps of the story, in order
    std::vector<LevelTask> level_tasks;
    std::vector<Companion> companions;
    std::map<std::string, std::string> exitroom; // where a hidden-object scene leads back to
    std::string hunt; // the module that leads a hunt through the rooms, and hears of hints
};

} // namespace game
