#include "game/places/minigame.h"

#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/timers.h"
#include "game/places/way_back.h"
#include "game/presentation/port.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/achievement_record.h"
#include "game/rules/locks.h"
#include "game/rules/puzzles.h"

namespace game {

Minigame::Minigame(const Services& services, std::string name, Setting setting)
    : Steps(services, std::move(name)),
      setting_(std::move(setting)),
      short_name_(short_name(this->name)) {
    in_minigame(setting_.host);
    listen(message::INTERFACE_UPDATE, signpost_way_back(*this, this->name));
    offer("Reset", &Minigame::Reset);
    offer("Skip", &Minigame::Skip);
    for (const std::string& step : setting_.needs)
        events.AddSubscriber(step + "_end", [this] { Minigame::Open(); }, this->name);
}

// -- the player comes and goes

void Minigame::PreOpen() {
    sound.SoundEnv(setting_.ambience);
    if (setting_.music_stays) sound.SoundMgTheme();
    lay_out();
}

void Minigame::lay_out() {
    const std::string now = puzzle();
    if (std::exchange(set_up_, now) != now) set_up(progress.get("win_" + now, "state"));
}

void Minigame::Open() {
    if (!won() && (replayed() || progress.CheckRequirements(setting_.needs))) begin();
}

void Minigame::begin() {
    puzzles.MiniGameShow(puzzle());
    sound.SoundMgTheme();
}

void Minigame::PreClose() {
    if (setting_.music_stays) sound.SoundMgTheme(false);
}

void Minigame::Close() {
    const bool ran = puzzles.MiniGameHide(puzzle());
    if (ran && !setting_.music_stays) sound.SoundMgTheme(false);
}

// -- the player plays

void Minigame::save() {
    progress.set("win_" + puzzle(), "state", state());
}

bool Minigame::running() const {
    return !puzzles.current_mg.empty() && puzzles.current_mg == puzzle();
}

void Minigame::Reset() {
    if (running() && locks.Lock(1)) start_over();
}

/// Forgets the kept board before the new one is laid out: the player may quit in between.
void Minigame::forget_board() {
    progress.set("win_" + puzzle(), "state", kept_on_reset());
}

void Minigame::start_over() {
    forget_board();
    reset([this] {
        save();
        locks.Lock(0);
    });
}

void Minigame::lose() {
    forget_board();
    remarks.ShowBbt("lost_" + short_name(original(name)));
    timers.StartTimer(2.5, [this] { start_over(); });
}

void Minigame::reset(Action end) {
    set_up({});
    end();
}

void Minigame::Skip() {
    if (!running() || !locks.Lock(1)) return;
    if (!replayed()) port.skip_mg = true;
    solve([this] { win(); });
}

// -- the player wins

void Minigame::win() {
    locks.Lock(1);
    puzzles.MiniGameHide(puzzle(), true); // has to come before the step is marked done
    if (!setting_.music_stays) sound.SoundMgTheme(false);
    celebrate([this] { end_win(); });
}

void Minigame::end_win() {
    const std::string win = "win_" + puzzle();
    if (setting_.counted && !replayed()) // runs after the step's own handlers
        events.AddSubscriber(win, [this] { achievements.tracker.ShowMgAchievements(); });
    perform(win);
}

} // namespace game
