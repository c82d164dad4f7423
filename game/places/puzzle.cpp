#include "game/places/puzzle.h"

#include "game/core/events.h"
#include "game/core/hooks.h"
#include "game/core/names.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/places/changes.h"
#include "game/places/hover.h"
#include "game/rules/hint_table.h"
#include "game/rules/locks.h"
#include "game/rules/puzzle_overlay.h"

#include <utility>

namespace game {

// -- the player comes to it

void Puzzle::join(std::string name, Setting setting, Action won) {
    name_ = std::move(name);
    setting_ = std::move(setting);
    won_ = std::move(won);
    hooks.ZRMeventAdd("PreOpenAfter", hint.find(win_step())->zz, [this] { open_place(); });
    for (const std::string& step : setting_.needs)
        for (const std::string& event : {step, step + "_end"})
            events.AddSubscriber(event, [this] {
                if (unlock() && in_front()) begin();
            });
}

bool Puzzle::playable() const {
    return progress.CheckRequirements(setting_.needs) && !progress.IsEventDone(win_step());
}

bool Puzzle::in_front() const {
    const std::string& place = hint.find(win_step())->zz;
    return place == whereabouts.GetCurrentSubRoom() || place == interface.GetCurrentComplexInv();
}

void Puzzle::lay_out() {
    if (progress.IsEventDone(win_step()) || std::exchange(set_up_, true)) return;
    set_up(progress.get(win_step(), "state"));
}

void Puzzle::open_place() {
    lay_out();
    unlock();
    if (playable() && setting_.opens != Opens::on_click) begin();
}

/// Opens the board once all steps that it needs are done, now or in an earlier session. True if
/// this call has opened it.
bool Puzzle::unlock() {
    if (!playable() || std::exchange(unlocked_, true)) return false;
    if (!setting_.needs.empty()) {
        const std::string& board = hint.find(win_step())->use_place;
        make({remove({EARLY + board}), enable({board})}, *this);
    }
    if (lies_over())
        overlay.mmgZoomInit(win_step(), setting_.sound_in, setting_.sound_out,
                            setting_.opens == Opens::with_zone);
    return true;
}

void Puzzle::begin() {
    if (lies_over())
        overlay.mmgZoomShow(win_step());
    else if (buttons() == PuzzleButtons::none)
        progress.SetEventStart(win_step());
    else
        puzzles.MiniGameShow(name_, buttons());
}

// -- the player plays

bool Puzzle::begin_move() {
    return playable() && locks.Lock(1);
}

void Puzzle::moved() {
    if (solved()) return win();
    save();
    locks.Lock(0);
}

void Puzzle::save() {
    progress.set(win_step(), "state", state());
}

void Puzzle::Reset() {
    if (buttons() != PuzzleButtons::all || !begin_move()) return;
    progress.set(win_step(), "state", {}); // now: the player may quit while the pieces move back
    reset([this] { moved(); });
}

void Puzzle::Skip() {
    if (buttons() != PuzzleButtons::none && begin_move()) solve([this] { win(); });
}

void Puzzle::win() {
    locks.Lock(1);
    const auto hide_buttons = [this] { puzzles.MiniGameHide(name_, !setting_.own_win_sound); };
    if (setting_.won_at_once) hide_buttons();
    celebrate([this, hide_buttons] {
        if (!setting_.won_at_once) hide_buttons();
        if (lies_over()) overlay.mmgZoomShow(win_step());
        won_();
    });
}

} // namespace game
