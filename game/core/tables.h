// What the core knows of a level: the level's module fills these tables. They outlive the level,
// until another one replaces what is in them.
#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

namespace game {

/// A task that the player has from the step `start` on, until the next task or until `end` is done.
struct LevelTask {
    std::string start, end = {};
};

/// A companion who goes with the player from the step `start` on, until the next one does. Steps
/// contain the name: "use_mouse_hole" sends the mouse.
struct Companion {
    std::string start = {}, name = {};
    int form = 0; // a Cursor::CompanionForm, for pointer, pictures and sounds
};

struct LevelTables {
    std::vector<std::string>
        room_names; // rooms, hidden-object scenes and minigames, in loading order
    bool has_room(const std::string& name) const {
        return std::ranges::find(room_names, name) != room_names.end();
    }
    std::vector<std::string> first_rooms;    // one for each act; no way leads back to earlier acts
    std::vector<std::string> progress_names; // the steps of the story, in order
    std::vector<LevelTask> level_tasks;
    std::vector<Companion> companions;
    std::map<std::string, std::string> exitroom; // where a hidden-object scene leads back to
    std::string hunt;                            // the module of the secret game, which hints call
};

} // namespace game
