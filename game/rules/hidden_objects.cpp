#include "game/rules/hidden_objects.h"

#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/effects.h"
#include "game/presentation/port.h"
#include "game/rules/achievement_record.h"
#include "game/rules/locks.h"
#include "game/rules/plus_markers.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {
constexpr char LOCK[] = "won_scene";
constexpr double REST = 1.5; // time for the player to see the prize
} // namespace

// -- as the scene is entered

void HiddenObjects::InitHo(const std::string& ho) {
    const std::string win = "win_" + ho;
    port.LogEvent(win, "open");
    progress.SetEventStart(win);
    progress.set(win, "unmark", Value::object());
    progress.set(win, "found", Value::array());
}

void HiddenObjects::SetMarkedTask(const std::string& ho, const std::string& task) {
    Value unmark = progress.get("win_" + ho, "unmark");
    unmark[task] = {{"done", 0}};
    progress.set("win_" + ho, "unmark", std::move(unmark));
}

void HiddenObjects::ProcessHoStart(const std::string& ho) {
    for (const Value& entry : progress.get("win_" + ho, "found")) {
        const std::string object = entry.value(entry.contains("task") ? "object" : "item", "");
        // A damaged save may name any object.
        if (object.starts_with("spr_" + ho + "_")) scene.remove(object);
    }
}

bool HiddenObjects::IsUnmarkedTask(const std::string& ho, const std::string& task) const {
    const Value unmark = progress.get("win_" + ho, "unmark");
    return unmark.contains(task) && as_flag(unmark[task].value("done", Value()));
}

// -- what the player does

void HiddenObjects::UnmarkTask(const std::string& ho, const std::string& task) {
    Value unmark = progress.get("win_" + ho, "unmark");
    unmark[task]["done"] = 1;
    progress.set("win_" + ho, "unmark", std::move(unmark));
    progress.SetEventStart("win_" + ho);
    interface.TaskPanelTaskUnmark(ho, task);
}

void HiddenObjects::found(const std::string& ho, const Value& find) {
    progress.SetEventStart("win_" + ho);
    Value list = progress.get("win_" + ho, "found");
    if (std::ranges::find(list, find) == list.end()) list.push_back(find);
    progress.set("win_" + ho, "found", std::move(list));
}

void HiddenObjects::HoTaskFind(const std::string& object, const std::string& task) {
    const std::string ho = short_name(room.GetCurrent());
    found(ho, {{"task", task}, {"object", object}});
    interface.TaskPanelTaskComplete(ho, task, object); // may end the scene
    if (!progress.is_replay()) achievements.tracker.CountTaskHoAchievement();
    engine.calls.call_if_offered("ho_" + ho, "ItemFound", {task});
}

void HiddenObjects::HoItemFind(const std::string& sprite, const std::string& panel_item) {
    const std::string ho = short_name(room.GetCurrent());
    found(ho, {{"item", sprite}});
    interface.ItemPanelItemRemove(panel_item); // may end the scene
    engine.calls.call_if_offered("ho_" + ho, "ItemFound", {sprite});
    effects.FxAnmObj(sprite);
    if (!progress.is_replay() && engine.configuration.edition.collectors)
        achievements.tracker.CountTaskHoAchievement();
}

// -- the end

void HiddenObjects::win(const std::string& ho) {
    progress.set("win_" + ho, "done", 1);
    whereabouts.Record(tables.exitroom["ho_" + ho]);
}

void HiddenObjects::DialogHo_Show() {
    const std::string here = room.GetCurrent(), ho = short_name(here);
    if (!here.starts_with("ho_") || !tables.has_room(here)) return;
    finished_ = here;
    const bool replay = progress.is_replay();
    if (!replay) {
        interface.TaskPanelHide();
        interface.ItemPanelHide();
    }
    interface.DialogHoShow();
    port.LogEvent("win_" + ho, "close");
    if (replay) return profile.RenewReplay(ho);
    win(ho);
    achievements.tracker.StopHoAchievements();
}

void HiddenObjects::DialogHo_Hide() {
    const std::string here = std::exchange(finished_, ""), win = "win_" + short_name(here);
    if (here.empty()) return;
    for (const std::string& event : {win, win + "_end"})
        events.AddSubscriber(event, [this] { plus_markers.CheckInvPlus(); });
    if (progress.is_replay()) return whereabouts.LeaveReplay();
    events.CallEventHandler(win);
    locks.LockCustom(LOCK, 1);
    timers.StartTimer(REST, [this, exit = tables.exitroom[here]] {
        whereabouts.GotoRoom(exit);
        locks.LockCustom(LOCK, 0);
    });
    achievements.tracker.ShowHoAchievements();
}

} // namespace game
