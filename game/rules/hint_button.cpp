#include "game/rules/hint_button.h"

#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/subroom.h"
#include "game/core/tables.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"
#include "game/rules/achievement_record.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"
#include "game/rules/smart_hint.h"

#include <algorithm>

namespace game {

void HintButton::ButtonHint_Click(bool hint_state) {
    constexpr char JUST_PRESSED[] = "tmr_hint_just_pressed";
    if (timers.IsRunning(JUST_PRESSED) || subroom.IsAnim()) return interface.DialogStay();
    timers.StartTimer(JUST_PRESSED, 1, {});

    if (profile.GetGameMode() == Mode::hardcore || !profile.custom_allows("hint"))
        return interface.DialogShow("str_dialog_hnt_hardcore");
    if (!hint_state) {
        engine.journal.trace("Hint is not ready now.");
        return interface.DialogShow("str_dialog_hnt_not_ready");
    }
    const std::string here = room.GetCurrent();
    if (here.starts_with("ho_")) return hint_in_scene(here);
    engine.calls.call_if_offered(tables.hunt, "FailedWithoutHint");
    if (const std::string step = choose_step(); !step.empty()) show_way(step, *hint.find(step));
}

/// Some scenes have a hint of their own. Whoever plays them again gets the hint of the panel, which
/// shows less, or nothing if the scene has no panel.
void HintButton::hint_in_scene(const std::string& ho) {
    notes.NoteHide();
    achievements.tracker.TaskHoWithoutHintFailed();
    if (!progress.is_replay()) achievements.tracker.CountHintHoAchievement();
    if (progress.is_replay() || !engine.calls.call_if_offered(ho, "clk_hint")) {
        interface.TaskPanelHoHintShow();
        interface.ItemPanelHoHintShow();
    }
    interface.ButtonHintSpent();
}

/// The nearest step that can be made now, or else the next one of the story that is not done.
std::string HintButton::choose_step() const {
    std::string step = smart_hint.SmartHint_GetNearestPrg();
    if (step == BOX_STEP) step.clear();
    if (step.empty() && progress.is_replay())
        step = smart_hint.SmartHint_GetNearestPrg_Full(whereabouts.GetCurrentRoom());
    if (!step.empty()) return step;
    const auto& story = tables.progress_names;
    const auto next = std::ranges::find_if(story, [this](const std::string& name) {
        return hint.find(name) && !progress.IsEventDone(name);
    });
    return next == story.end() ? "" : *next;
}

// -- the way to a step, as far as the next click

void HintButton::show_way(const std::string& step, const HintRecord& record) {
    const std::string here = room.GetCurrent(), zone = whereabouts.GetCurrentSubRoom();
    const std::string close_up = interface.GetCurrentComplexInv();
    const auto point_at = [this](const std::string& target, bool in_close_up = false) {
        hint_highlight.HintShowAnm(target, in_close_up);
    };
    // An open note is in the way, unless the step shows its own hint on it.
    if (!record.hint || record.zz != close_up) notes.NoteHide();

    if (record.room == "inv_complex_inv") {
        if (record.zz == close_up) {
            show_step(record, true);
            return sound.SoundSfx("aud_hint");
        }
        interface.InventoryShowAnim();
        hint_highlight.DeleteHintFx();
        return point_at(record.zz_gate);
    }
    if (record.zz == BOX_ROOM && here != BOX_ROOM) return point_at(BOX_ITEM);

    const std::string place = whereabouts.GetCurrentRoom();
    if (place != record.room && (progress.is_replay() || place != record.zz)) {
        if (!hint_highlight.dialog.empty()) return;
        interface.ComplexInvHide();
        whereabouts.CloseSubRoom();
        hint_highlight.dialog = step;
        return interface.DialogHintShow(record.room);
    }

    if (!close_up.empty()) return point_at("btn_int_complex_inv_impl_close", true);
    if (record.zz == here) return show_step(record);
    const bool in_room = scene.get(here, input) != 0; // and in none of its zones
    if (in_room && !record.zz.empty()) return point_at(record.zz_gate);
    if (in_room ? here == record.room : !zone.empty() && zone == record.zz)
        return show_step(record);
    point_at("obj_int_frame_subroom_button");
}

// -- the step itself

void HintButton::show_step(const HintRecord& record, bool in_close_up) {
    if (record.hint) {
        interface.ButtonHintReload(1);
        return record.hint();
    }
    std::string target = record.use_place;
    if (record.type == "use") hint_highlight.HintShowAnm(record.inv_obj);
    if (record.type == "get") {
        const std::string click_zone = "gfx_" + short_name(record.get_obj);
        target = scene.exists(click_zone) ? click_zone : record.get_obj;
        if (target == record.get_obj) // in the secret game it may not have appeared yet
            engine.calls.call_if_offered(tables.hunt, "MorphActivate",
                                         {short_name(original(target))});
    }
    hint_highlight.HintShowAnm(target, in_close_up);
    interface.ButtonHintSpent();
}

} // namespace game
