// The companion and the tasks of the chapter: not every level has them.
#include "game/core/profile_state.h"
#include "game/interface/hud_buttons.h"
#include "game/interface/int_dialog_task.h"
#include "game/interface/int_simon.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/item_use.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <utility>

namespace game {

// -- the task of the level

void Interface::DialogTaskShow(const std::string& task, const std::string& state, Action func_end) {
    if (!find<IntDialogTask>()) return;
    if (ask(&IntDialogTask::show)) return DialogTaskHide();
    const std::string current = as_text(profile.state().value("task_current", Value()));
    sound.SoundSfx("aud_task_window");
    ask(&IntDialogTask::Show, task.empty() ? current : task, state, std::move(func_end));
}

bool Interface::DialogTaskRests() const {
    return ask(&IntDialogTask::rests);
}

void Interface::DialogTaskHide() {
    if (!ask(&IntDialogTask::show)) return;
    engine.sounds.stop("assets/levels/common/audio/aud_task_window", 0.5);
    ask(&IntDialogTask::Hide);
}

void Interface::DialogTaskMakeWay() {
    ask(&IntDialogTask::Hide);
}

void Interface::SetTask(const std::string& task_name) {
    profile.state()["task_current"] = task_name;
    KeyUpdate();
    if (!progress.unseen()) DialogTaskShow("", "new_task");
}

void Interface::KeyTaskDone() {
    profile.state()["task_current"] = "none";
    KeyUpdate();
}

/// Shows the button of the task if there is one: a save may name a task that no longer exists.
void Interface::KeyUpdate() {
    const std::string task = as_text(profile.state().value("task_current", Value()));
    ask(&IntButtonTask::Update, engine.texts.has("str_dialog_task_" + task));
}

void Interface::ButtonTaskStepDone(const std::string& step) {
    ask(&IntButtonTask::Update_FromSetEventDone, step);
}

// -- the companion

void Interface::SimonAdd() {
    WidgetAdd(InterfaceWidget_Simon, 9); // texts lie in front of him
}

void Interface::SimonFirstVid() {
    ask(&IntSimon::SimonFirstVid);
}

void Interface::SimonSetVisible(bool flag) {
    ask(&IntSimon::SimonSetVisible, flag);
}

void Interface::LoadAnotherPrg(const std::string& person) {
    ask(&IntSimon::LoadAnotherPrg, person);
}

void Interface::SimonActiveCursor() {
    ask(&IntSimon::SimonActiveCursor);
}

void Interface::SimonJump(Action func) {
    if (find<IntSimon>())
        ask(&IntSimon::SimonJump, std::move(func));
    else if (func)
        func(); // nobody to wait for
}

void Interface::SimonFlewHome() {
    companion_flew_home_ = true;
}

void Interface::SimonReturn() {
    ask(&IntSimon::SimonReturn, std::exchange(companion_flew_home_, false));
}

void Interface::SimonWrongApply() {
    ask(&IntSimon::SimonDeActiveCursor);
}

void Interface::SimonVidStart() {
    ask(&IntSimon::SimonVidStart);
}

void Interface::SimonVidEnd() {
    ask(&IntSimon::SimonVidEnd);
}

/// Over the gate of a zone, the pointer changes only if there is something for him to do in it.
void Interface::SimonEnterZone(const std::string& zone) {
    if (!ask(&IntSimon::drag_simon)) return;
    const bool wanted = std::ranges::any_of(hint.all(), [&](const auto& entry) {
        const auto& [step, record] = entry;
        return record.type == "use" && record.inv_obj == COMPANION && record.zz == "zz_" + zone &&
               !progress.IsEventDone(step);
    });
    if (zone.empty() || wanted) ask(&IntSimon::SimonCursorEnterZone);
}

void Interface::SimonLeaveZone() {
    if (ask(&IntSimon::drag_simon)) ask(&IntSimon::SimonCursorLeaveZone);
}

} // namespace game
