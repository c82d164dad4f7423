// The companion, the tasks of the chapter and the secret game's panel: not every level has them.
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

namespace game {

// -- the task of the level

void Interface::DialogTaskShow(const std::string& task, const std::string& state, Action func_end) {
    IntDialogTask* popup = widgets.int_dialog_task;
    if (!popup) return;
    if (popup->show()) return DialogTaskHide();
    const std::string current = as_text(profile.state().value("task_current", Value()));
    sound.SoundSfx("aud_task_window");
    popup->Show(task.empty() ? current : task, state, std::move(func_end));
}

void Interface::DialogTaskHide() {
    if (!widgets.int_dialog_task || !widgets.int_dialog_task->show()) return;
    engine.sounds.stop("assets/levels/common/audio/aud_task_window", 0.5);
    widgets.int_dialog_task->Hide();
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

/// A save may name a task that the game does not know any more.
void Interface::KeyUpdate() {
    const std::string task = as_text(profile.state().value("task_current", Value()));
    if (widgets.int_button_task)
        widgets.int_button_task->Update(engine.texts.has("str_dialog_task_" + task));
}

void Interface::ButtonTaskStepDone(const std::string& step) {
    if (widgets.int_button_task) widgets.int_button_task->Update_FromSetEventDone(step);
}

// -- the panel of the secret game

IntPanelscr& Interface::PanelscrAdd(double pos_z) {
    WidgetAdd(InterfaceWidget_Panelscr, pos_z);
    return *widgets.int_panelscr;
}

void Interface::PanelscrSaveTime() {
    engine.calls.call_if_offered(InterfaceWidget_Panelscr, "SaveTime");
}

// -- the companion

void Interface::SimonAdd() {
    WidgetAdd(InterfaceWidget_Simon, 9); // what is told lies in front of him
}

void Interface::SimonFirstVid() {
    if (widgets.int_simon) widgets.int_simon->SimonFirstVid();
}

void Interface::SimonSetVisible(bool flag) {
    if (widgets.int_simon) widgets.int_simon->SimonSetVisible(flag);
}

void Interface::LoadAnotherPrg(const std::string& person) {
    if (widgets.int_simon) widgets.int_simon->LoadAnotherPrg(person);
}

void Interface::SimonActiveCursor() {
    if (widgets.int_simon) widgets.int_simon->SimonActiveCursor();
}

void Interface::SimonJump(Action func) {
    if (widgets.int_simon)
        widgets.int_simon->SimonJump(std::move(func));
    else if (func)
        func(); // nobody to wait for
}

void Interface::SimonReturn() {
    if (widgets.int_simon) widgets.int_simon->SimonReturn();
}

void Interface::SimonWrongApply() {
    if (widgets.int_simon) widgets.int_simon->SimonDeActiveCursor();
}

void Interface::SimonVidStart() {
    if (widgets.int_simon) widgets.int_simon->SimonVidStart();
}

void Interface::SimonVidEnd() {
    if (widgets.int_simon) widgets.int_simon->SimonVidEnd();
}

/// Over a zone the pointer tells only if there is something for him to do in it.
void Interface::SimonEnterZone(const std::string& zone) {
    if (!widgets.int_simon || !widgets.int_simon->drag_simon) return;
    const bool wanted = std::ranges::any_of(hint.all(), [&](const auto& entry) {
        const auto& [step, record] = entry;
        return record.type == "use" && record.inv_obj == COMPANION && record.zz == "zz_" + zone &&
               !progress.CheckRequirements({step});
    });
    if (zone.empty() || wanted) widgets.int_simon->SimonCursorEnterZone();
}

void Interface::SimonLeaveZone() {
    if (widgets.int_simon && widgets.int_simon->drag_simon)
        widgets.int_simon->SimonCursorLeaveZone();
}

} // namespace game
