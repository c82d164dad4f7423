#include "game/levels/level/rm_newhall/three_heads.h"

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"

#include <algorithm>

namespace game {

// -- the rules

Lullaby Lullaby::lulled(int note) const {
    Lullaby next = *this;
    for (int head = 1; head <= COUNT; ++head)
        if (head != woken_by(note)) next.levels[head - 1] = std::max(level(head) - 1, ASLEEP);
    return next;
}

Lullaby Lullaby::woken(int note) const {
    Lullaby next = *this;
    const int head = woken_by(note);
    next.levels[head - 1] = std::min(level(head) + 1, AWAKE);
    return next;
}

bool Lullaby::possible() const {
    return std::ranges::all_of(levels, [](int level) { return level >= ASLEEP && level <= AWAKE; });
}

// -- what is seen

namespace {

constexpr double FADE = 0.2;

std::string face(int head, int level) {
    return "anm_cerber_anm_" + std::to_string(head) + "_" + std::to_string(level);
}

} // namespace

void ThreeHeads::build() {
    for (int note = 1; note <= Lullaby::COUNT; ++note)
        on_click(*this, "obj_cerber_mmg_button_" + std::to_string(note),
                 [this, note] { press(note); },
                 {.light = "spr_cerber_mmg_button_" + std::to_string(note),
                  .seconds = FADE,
                  .also = [this, note](bool over) { show_arrows(note, over); }});
    on_click(*this, "obj_cerber_win_cerber_root", [this] { ring_bell(); },
             {.light = "spr_cerber_bell_focus"});
    save(); // the profile tells how awake they are from the first look at them
}

void ThreeHeads::show_board() {
    for (int head = 1; head <= Lullaby::COUNT; ++head)
        for (int level = Lullaby::ASLEEP; level <= Lullaby::AWAKE; ++level)
            scene.set(face(head, level), alp, level == board.level(head));
}

void ThreeHeads::show_arrows(int note, bool shown) {
    for (int head = 1; head <= Lullaby::COUNT; ++head)
        motion.fade("anm_cerber_win_cerber_arrows_" + std::to_string(head) +
                        (head == Lullaby::woken_by(note) ? "_up" : "_down"),
                    shown, FADE);
}

void ThreeHeads::become(const Lullaby& next, double seconds, Action end) {
    for (int head = 1; head <= Lullaby::COUNT; ++head) {
        if (board.level(head) == next.level(head)) continue;
        motion.fade(face(head, board.level(head)), 0, FADE, ease_in);
        motion.fade(face(head, next.level(head)), 1, FADE, ease_out);
    }
    board = next;
    timers.StartTimer(seconds, std::move(end));
}

// -- the player's moves

void ThreeHeads::press(int note) {
    if (!begin_move()) return;
    const std::string number = std::to_string(note);
    sound.SoundSfx("aud_change_head_" + std::to_string(engine.random.whole(1, 4)));
    motion.play("anm_cerber_anm_" + number, "button" + number, [this, note] { sound_note(note); });
}

void ThreeHeads::sound_note(int note) {
    become(board.lulled(note), 2 * FADE, [this, note] {
        if (board.solved()) return win();
        become(board.woken(note), FADE, [this] { moved(); });
    });
}

/// Rings the bell on their collar, which wakes all three.
void ThreeHeads::ring_bell() {
    if (!begin_move()) return;
    sound.SoundSfx("aud_clk_bell");
    reset([this] { moved(); });
}

/// Also makes the skip button start its wait again.
void ThreeHeads::reset(Action end) {
    puzzles.MiniGameShow("cerber");
    become({}, FADE, std::move(end));
}

void ThreeHeads::solve(Action end) {
    become({{Lullaby::ASLEEP, Lullaby::ASLEEP, Lullaby::ASLEEP}}, FADE, std::move(end));
}

} // namespace game
