#include "game/interface/int_taskpanel.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/presentation/effects.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntTaskPanel>("assets/interface/int_taskpanel");

constexpr char LINES[] = "obj_int_taskpanel";

std::string text_of(std::ptrdiff_t line) {
    return "txt_int_taskpanel_task_" + std::to_string(line + 1);
}

std::string light_of(std::ptrdiff_t line) {
    return "spr_int_taskpanel_task_" + std::to_string(line + 1);
}
} // namespace

IntTaskPanel::IntTaskPanel(const Services& services)
    : SlidingPanel(services, "int_taskpanel", {847, 0.5, ease_out, ease_in}) {
    change_depth_on(Command_TaskPanel_IncreaseZ, Command_TaskPanel_DecreaseZ);
}

void IntTaskPanel::Show(std::vector<HoTask> list) {
    hidden_ = false;
    tasks_ = std::move(list);
    open_.clear();
    for (int line = 0; scene.exists(text_of(line)); ++line)
        scene.set(text_of(line), Words::param3, "");
    for (const HoTask& task : tasks_) {
        if (task.count > 0) open_.insert(task.name);
        draw(task);
    }
    open();
}

void IntTaskPanel::Hide() {
    if (std::exchange(hidden_, true)) return;
    tasks_.clear();
    close([this] {
        done_suffix_.clear();
        ShowTextPanel();
    });
}

// -- the lines

HoTask* IntTaskPanel::find(const std::string& task) {
    const auto found = std::ranges::find(tasks_, task, &HoTask::name);
    return found == tasks_.end() ? nullptr : &*found;
}

void IntTaskPanel::draw(const HoTask& task) {
    const std::string text = text_of(&task - tasks_.data());
    if (!scene.exists(text)) return; // a scene with a panel of its own may have more tasks
    scene.set(text, display_outline, task.count > 0); // a finished task loses its outline
    scene.set(text, Words::text,
              task.count > 1 ? "str_int_taskpanel_pattern_multiple" : "str_int_taskpanel_pattern");
    color_line(scene, text,
               task.marked      ? TASK_MARKED_COLOR
               : task.count > 0 ? TASK_COLOR
                                : TASK_COMPLETED_COLOR);
    scene.set(text, Words::param3, caption(task));
    scene.set(text, Words::param4, std::to_string(task.count));
}

/// The replay of a scene shares its texts: "tsk_sledgescr_bell" reads like "tsk_sledge_bell".
std::string IntTaskPanel::caption(const HoTask& task) const {
    std::string key = task.name;
    const auto ho_end = key.find('_', key.find('_') + 1);
    if (progress.is_replay() && key.substr(0, ho_end).ends_with("scr")) key.erase(ho_end - 3, 3);
    if (task.count == 0)
        key += done_suffix_;
    else if (task.marked && engine.texts.has(key + "_marked"))
        key += "_marked"; // says what has to be done first
    return engine.texts[key];
}

void IntTaskPanel::SetTaskMark(const std::string& task, bool mark) {
    HoTask* found = find(task);
    if (!found) return;
    found->marked = mark;
    if (!mark) draw(*found); // a new mark shows when its line is next drawn
}

// -- what is found

void IntTaskPanel::CompleteTask(const std::string& task, const std::string& object) {
    if (HoTask* found = find(task)) {
        found->count = std::max(0, found->count - 1);
        const std::string light = light_of(found - tasks_.data());
        if (scene.exists(light))
            motion.animate(light, alp, {{0, ease_out, 0}, {0.3, ease_out, 1}, {0.6, ease_out, 0}});
    }
    ++on_their_way_;
    if (engine.level_loading()) scene.remove(object);
    if (scene.exists(object))
        effects.FxAnmObj(object, [this, task] { collected(task); });
    else
        collected(task);
}

/// The last find keeps the player's clicks locked until every find has arrived.
void IntTaskPanel::collected(const std::string& task) {
    --on_their_way_;
    if (const HoTask* found = find(task)) {
        draw(*found);
        const bool last = found->count == 0 && open_.erase(task) != 0 && open_.empty();
        if (last) engine.bus.send(Event_DialogHo_Show);
    }
    if (on_their_way_ == 0) locks.LockCustom(LOCK, 0);
}

void IntTaskPanel::ShowHoHint() {
    if (tasks_.empty()) return;
    const auto can_be_clicked = [this](const std::string& object) {
        return scene.get(object, input) != 0;
    };
    std::vector<const std::vector<std::string>*> groups;
    bool blocked = false;
    for (const HoTask& task : tasks_) {
        if (task.count == 0) continue;
        const auto group = std::ranges::find_if(task.hint, [&](const auto& objects) {
            return !objects.empty() && std::ranges::all_of(objects, can_be_clicked);
        });
        if (group != task.hint.end()) groups.push_back(&*group);
        blocked |= !task.hint.empty();
    }
    if (!groups.empty())
        interface.HoHintShow(*engine.random.one_of(groups));
    else if (blocked)
        engine.bus.send(Event_HoHint_NoObjects);
    else // testers search the log for this text: do not correct it
        engine.journal.trace("Warning! No available tasks for hinterface.");
}

// -- tasks that the scene draws itself

void IntTaskPanel::HideTextPanel(const std::string& ho) {
    if (!own_panel_.empty()) return;
    own_panel_ = "obj_" + ho + "_taskpanel";
    scene.set(LINES, visible, 0);
    const Vec at = scene.get_place(own_panel_) - Vec{scene.get(look, pos_x), SHOWN_Y};
    scene.set(own_panel_, {{pos_x, at.x}, {pos_y, at.y}, {visible, 1}, {input, 1}});
    scene.attach(own_panel_, look);
}

void IntTaskPanel::ShowTextPanel() {
    if (own_panel_.empty()) return;
    const std::string panel = std::exchange(own_panel_, {});
    scene.set(LINES, visible, 1);
    const Vec at = scene.get_place(panel) + Vec{scene.get(look, pos_x), SHOWN_Y};
    scene.set(panel, {{pos_x, at.x}, {pos_y, at.y}, {visible, 0}, {input, 0}});
    scene.detach(panel);
}

} // namespace game
