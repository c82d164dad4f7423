#include "game/levels/level/rm_workshop/bells.h"

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"

namespace game {

namespace {
constexpr char BELL[] = "spr_doorstreet_mmg_bell_", CHANGE[] = "aud_change_bells";
constexpr double FLIGHT = 0.5;
} // namespace

std::string Bells::bell(int number) {
    return BELL + std::to_string(number);
}

void Bells::build() {
    const Objects bells = numbered(BELL, Tune::PLACES);
    for (const std::string& bell : bells) {
        add_light(*this, bell, "_light");
        add_ring(*this, bell);
    }
    bells_.build({.pieces = bells,
                  .by = Swapping::By::clicks,
                  .seconds = FLIGHT,
                  .bow = 50,
                  .sound_take = "aud_clk_bell",
                  .sound_put = CHANGE});
    save(); // the profile tells how they hang from the first look at them
}

void Bells::hang(const Tune& tune, Action end) {
    board = tune;
    bells_.fly(FLIGHT, std::move(end), CHANGE);
}

/// Lights the bells up by their numbers, in the beat of their tune.
void Bells::celebrate(Action end) {
    constexpr double BEAT = 0.2, RINGING = 1;
    sound.SoundSfx("aud_win_doortostreet");
    scene.set(ROOT, input, 0);
    double time = 0;
    for (int number = 1; number <= Tune::PLACES; ++number) {
        time += BEAT;
        motion.animate(
            bell(number) + "_light", alp,
            {{time, linear, 0}, {time + RINGING / 2, linear, 1}, {time + RINGING, linear, 0}});
    }
    timers.StartTimer(time + RINGING, std::move(end));
}

} // namespace game
