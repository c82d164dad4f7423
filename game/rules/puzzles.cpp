#include "game/rules/puzzles.h"

#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/port.h"
#include "game/presentation/sound.h"
#include "game/rules/achievement_record.h"
#include "game/rules/hint_table.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

namespace game {

// -- beginning and end

bool Puzzles::MiniGameShow(const std::string& puzzle, PuzzleButtons buttons) {
    const std::string win = "win_" + puzzle;
    if (in_minigame() && !whereabouts.IsInSubRoom() && !progress.is_replay())
        achievements.tracker.StartMgAchievements(puzzle);
    current_mg = puzzle;
    port.LogEvent(win, "open");
    if (in_minigame()) {
        interface.WidgetSetInput(InterfaceWidget_Inventory, false);
        interface.WidgetSetVisible(InterfaceWidget_Inventory, false);
    }
    const bool begins = !progress.IsEventStart(win);
    if (begins) {
        progress.SetEventStart(win);
        progress.set(win, "skiptimer", 1);
    }
    const bool already_there = !interface.ButtonInfoShowForGame().empty();
    if (buttons == PuzzleButtons::all) interface.ButtonInfoShow(puzzle);
    if (!already_there) {
        interface.ButtonHintHide();
        if (buttons == PuzzleButtons::all) interface.ButtonResetShow();
        interface.ButtonSkipShow();
    }
    interface.ButtonSkipReload(as_number(progress.get(win, "skiptimer")));
    return begins;
}

bool Puzzles::MiniGameHide(const std::string& puzzle, bool win_sound) {
    if (current_mg.empty()) return false;
    const std::string name = puzzle.empty() ? short_name(room.GetCurrent()) : puzzle;
    const std::string win = "win_" + name;
    const bool won = win_sound || puzzle.empty();
    current_mg.clear();
    if (in_minigame()) {
        interface.WidgetSetInput(InterfaceWidget_Inventory, true);
        interface.WidgetSetVisible(InterfaceWidget_Inventory, true);
    }
    if (!progress.IsEventStart(win) || progress.IsEventDone(win)) return false;
    progress.set(win, "skiptimer", interface.ButtonSkipGetTime());
    if (!interface.ButtonInfoShowForGame().empty()) {
        interface.ButtonInfoHide();
        interface.ButtonResetHide();
    }
    interface.ButtonSkipHide();
    interface.ButtonHintShow();
    if (won) sound.SoundSfx(fills_screen() ? "aud_win_mg" : "aud_win_mmg");
    port.LogEvent(win, "close", won);
    if (fills_screen() && !progress.is_replay())
        achievements.tracker.SaveAchievementsTimers("mg_" + name);
    return true;
}

bool Puzzles::in_minigame() const {
    return room.GetCurrent().starts_with("mg_");
}

/// True if the puzzle is neither in a zone nor in an item's close-up.
bool Puzzles::fills_screen() const {
    return !whereabouts.IsInSubRoom() && interface.GetCurrentComplexInv().empty();
}

// -- its buttons

/// The module that can skip and reset the puzzle.
std::string Puzzles::owner() const {
    return interface.GetCurrentComplexInv().empty() ? room.GetCurrent() : "level_inv";
}

bool Puzzles::Skip() {
    return !current_mg.empty() && !locks.IsLocked() &&
           engine.calls.call_if_offered(owner(), "Skip");
}

void Puzzles::ButtonInfo_Click() {
    std::string name = interface.ButtonInfoShowForGame();
    if (name.empty())
        name = short_name(whereabouts.IsInSubRoom() ? whereabouts.GetCurrentSubRoom()
                                                    : room.GetCurrent());
    if (progress.is_replay()) name = original(name);
    interface.DialogShow("ifo_" + name);
    sound.SoundSfx("aud_clk_menu");
}

void Puzzles::ButtonReset_Click() {
    engine.calls.call(owner(), "Reset");
    sound.SoundSfx("aud_clk_menu");
}

void Puzzles::ButtonSkip_Click(bool ready) {
    if (profile.GetGameMode() == Mode::hardcore || !profile.custom_allows("skip"))
        return interface.DialogShow("str_skip_hardcore");
    if (!ready) {
        engine.journal.trace("Skip is not ready now.");
        return interface.DialogShow("str_dialog_skip_not_ready");
    }
    const bool minigame = fills_screen(); // asked first, since the skip may close its zone
    sound.SoundSfx("aud_skip_mg");
    port.skip_mg = true;
    engine.calls.call(owner(), "Skip");
    interface.ButtonSkipReload(1);
    if (minigame) achievements.tracker.CountSkipMgAchievement();
}

// -- the game's mode, and what is saved

void Puzzles::UpdateGameMode() {
    const bool shown = profile.custom_allows("plus_inv");
    // Also on items that the player has not found yet.
    for (const auto& [step, record] : hint.all()) {
        if (record.room != "inv_complex_inv") continue;
        const std::string item = short_name(record.zz_gate);
        scene.set("spr_" + item + "_plus",
                  {{visible, shown}, {pos_x, 23}, {pos_y, -34}, {scale_x, 1.05}, {scale_y, 1.05}});
        scene.set("fx_" + item + "_plus", visible, shown);
    }
    for (const char* badge : {"spr_casket_plus", "fx_casket_plus"})
        if (scene.exists(badge)) scene.set(badge, visible, shown);
}

void Puzzles::SaveInterfaceTimers() {
    if (progress.is_replay()) interface.PanelscrSaveTime();
}

} // namespace game
