// What there is to do in a hidden-object scene.
#pragma once

#include "engine/scene.h"

#include <string>
#include <vector>

namespace game {

/// Something to find.
struct HoTask {
    std::string name; // as the scene knows it; on the panel "tsk_<ho>_<name>"
    int count = 1;
    bool marked = false; // cannot be found yet: something covers it
    /// What a hint may point at: the first group whose objects can all be clicked.
    std::vector<std::vector<std::string>> hint = {};
};

// The colours of a task, also for a scene that draws its tasks itself.
inline constexpr engine::Color TASK_COLOR{0.918, 0.671, 0.278};
inline constexpr engine::Color TASK_MARKED_COLOR{0.427, 0.761, 0.996};
inline constexpr engine::Color TASK_COMPLETED_COLOR{0.259, 0.259, 0.259};

/// Colours a line of the task panel, whose text takes red, green and blue as parameters.
inline void color_line(engine::Scene& scene, const std::string& line, engine::Color color) {
    scene.set(line, engine::Words::param0, std::to_string(color.r));
    scene.set(line, engine::Words::param1, std::to_string(color.g));
    scene.set(line, engine::Words::param2, std::to_string(color.b));
}

/// Something to put back.
struct HoItem {
    std::string name;                   // as the scene knows it; on the panel "itm_<ho>_<name>"
    std::vector<std::string> hint = {}; // its place, and what has to be clicked first
};

} // namespace game
