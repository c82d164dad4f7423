// The panels of hidden-object scenes, as the scenes and their rules reach them. While such a scene
// is shown, one of them takes the place of the inventory, and shows what is left to do.
#include "game/core/app_messages.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/interface/int_dialog_ho.h"
#include "game/interface/int_itempanel.h"
#include "game/interface/int_taskpanel.h"
#include "game/interface/interface.h"
#include "game/rules/achievement_record.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>

namespace game {

// -- coming and going

void Interface::take_inventory_place(bool panel) {
    WidgetSetInput(InterfaceWidget_Inventory, !panel);
    EnableZoom(panel);
    WidgetSetVisible(InterfaceWidget_Inventory, !panel);
}

void Interface::begin_ho(const std::string& ho) {
    take_inventory_place(true);
    if (!progress.is_replay()) achievements.tracker.StartHoAchievements(ho);
}

void Interface::win_ho(const std::string& ho) {
    hidden_objects.win(ho);
    engine.calls.call_if_offered("ho_" + ho, "HoComplete");
}

void Interface::EnableZoom(bool flag) {
    const auto& platform = engine.platform;
    const bool phone = platform.name == "android" || (platform.name == "ios" && !platform.tablet);
    if (!phone) engine.bus.send(message::LEVEL_ZOOM, {{"zoom", flag}});
}

// -- things to find

void Interface::TaskPanelShow(std::vector<HoTask> list) {
    if (!find<IntTaskPanel>()) return;
    const std::string ho = short_name(room.GetCurrent());
    const Value found = progress.get("win_" + ho, "found");
    begin_ho(ho);
    finds_left_ = 0;
    for (HoTask& task : list) {
        if (hidden_objects.IsUnmarkedTask(ho, task.name)) task.marked = false;
        task.count -= static_cast<int>(std::ranges::count_if(
            found, [&](const Value& find) { return find.value("task", "") == task.name; }));
        task.name = "tsk_" + ho + "_" + task.name;
        finds_left_ += task.count;
    }
    progress.SetEventStart("win_" + ho);
    ask(&IntTaskPanel::Show, std::move(list));
}

void Interface::TaskPanelHide() {
    if (!find<IntTaskPanel>()) return;
    take_inventory_place(false);
    ask(&IntTaskPanel::Hide);
}

void Interface::TaskPanelTaskComplete(const std::string& ho, const std::string& task,
                                      const std::string& object) {
    if (!find<IntTaskPanel>()) return;
    if (--finds_left_ == 0) {
        locks.LockCustom(IntTaskPanel::LOCK, 1);
        win_ho(ho);
    }
    ask(&IntTaskPanel::CompleteTask, "tsk_" + ho + "_" + task, object);
}

void Interface::TaskPanelTaskUnmark(const std::string& ho, const std::string& task) {
    ask(&IntTaskPanel::SetTaskMark, "tsk_" + ho + "_" + task, false);
}

void Interface::TaskPanelTaskMark(const std::string& ho, const std::string& task) {
    ask(&IntTaskPanel::SetTaskMark, "tsk_" + ho + "_" + task, true);
}

void Interface::TaskPanelHoHintShow() {
    ask(&IntTaskPanel::ShowHoHint);
}

void Interface::TaskPanelSetTaskDoneSpecial(const std::string& suffix) {
    ask(&IntTaskPanel::SetTaskDoneSpecial, suffix);
}

void Interface::TaskPanelHideTextPanel(const std::string& ho) {
    ask(&IntTaskPanel::HideTextPanel, ho);
}

void Interface::TaskPanelShowTextPanel() {
    ask(&IntTaskPanel::ShowTextPanel);
}

// -- things to put back

void Interface::ItemPanelShow(std::vector<HoItem> list) {
    if (!find<IntItemPanel>()) return;
    const std::string ho = short_name(room.GetCurrent());
    const Value found = progress.get("win_" + ho, "found");
    std::erase_if(list, [&](const HoItem& item) {
        return std::ranges::any_of(found, [&](const Value& find) {
            return find.value("item", "") == "spr_" + ho + "_" + item.name;
        });
    });
    for (HoItem& item : list) item.name = "itm_" + ho + "_" + item.name;
    finds_left_ = static_cast<int>(list.size());
    begin_ho(ho);
    ask(&IntItemPanel::Show, list);
}

void Interface::ItemPanelHide() {
    if (!find<IntItemPanel>()) return;
    take_inventory_place(false);
    ask(&IntItemPanel::Hide);
}

void Interface::ItemPanelItemRemove(const std::string& panel_item) {
    if (!find<IntItemPanel>()) return;
    ask(&IntItemPanel::DeleteObject, panel_item);
    if (--finds_left_ == 0) win_ho(short_name(room.GetCurrent()));
}

void Interface::ItemPanelHoHintShow() {
    ask(&IntItemPanel::ShowHoHint);
}

void Interface::ItemShowObject(const std::string& panel_item) {
    ask<IntItemPanel>(&IntItemPanel::ShowObject, panel_item);
}

// -- what both can do

void Interface::HoHintShow(const std::vector<std::string>& objects, const std::string& panel_item) {
    Value hint = Value::array();
    const auto add = [&](const std::string& object, bool itempanel) {
        const Vec at = where_to_click(engine, object);
        hint.push_back(
            {{"pos_x", at.x}, {"pos_y", at.y}, {"obj_name", object}, {"itempanel", itempanel}});
    };
    if (!panel_item.empty()) add(panel_item, true);
    for (const std::string& object : objects) add(object, false);
    engine.bus.send(Command_Effect_ShowHoHint, {{"hint", hint}});
}

void Interface::DialogHoShow() {
    ask(&IntDialogHo::Show, "spr_" + short_name(room.GetCurrent()) + "_win");
}

} // namespace game
