#include "game/levels/levelext/rm_dressingroomext/lockpicks.h"

#include "game/core/timers.h"
#include "game/places/angles.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_highlight.h"

#include <cmath>

namespace game {

namespace {

constexpr char HANDLE[] = "obj_wardrobeext_drag_lockpick", QUIET[] = "tmr_win_wardrobeext1_drag";

// Angles are counted from straight down towards the side on which the pick lies.
struct Pick {
    double side, opens_at;
};
constexpr Pick PICKS[] = {{.side = -1, .opens_at = 2}, {.side = 1, .opens_at = 0.9}};
constexpr double LOWEST = 0.7, HIGHEST = 2.66, TOLERANCE = 0.05;
constexpr double NEAREST = 40; // to the side of the base; a nearer hand does not turn the pick

std::string picture(int pick) {
    return "spr_wardrobeext_otmychka" + std::to_string(pick);
}
std::string light(int pick) {
    return picture(pick) + "_light";
}
std::string arrows(int pick) {
    return "obj_wardrobeext_otmychka" + std::to_string(pick) + "_arrows";
}

} // namespace

void Lockpicks::set_up(const Value&) {
    for (const int pick : {1, 2}) {
        on_click(*this, picture(pick), [this, pick] { grab(pick); }, {.shape = CURSOR_GET});
        scene.set(picture(pick), repeats, 1);
    }
    scene.set(HANDLE, On::drag_move, [this] { turn(); });
    scene.set(HANDLE, On::drop, [this] { let_go(); });
}

bool Lockpicks::shines(int pick) const {
    return scene.get(light(pick), alp) == 1;
}

void Lockpicks::point_out() {
    if (!solved()) hint_highlight.HintShowAnm(picture(shines(1) ? 2 : 1));
}

void Lockpicks::grab(int pick) {
    held_ = pick;
    scene.set(arrows(pick), alp, 1);
    engine.pointer.start_drag(HANDLE);
    sound.SoundSfx("aud_clk_bell");
}

void Lockpicks::turn() {
    const auto [side, opens_at] = PICKS[held_ - 1];
    const Vec hand = scene.to_object(engine.pointer.place(),
                                     "obj_wardrobeext_lockpick_base_" + std::to_string(held_));
    const double angle = std::atan2(side * hand.x, hand.y);
    if (side * hand.x < NEAREST || angle < LOWEST || angle > HIGHEST) return;

    const bool fits = std::abs(angle - opens_at) <= TOLERANCE;
    if (fits && !shines(held_) && !timers.IsRunning(QUIET)) {
        sound.SoundSfx("aud_lockpicker_shines");
        timers.StartTimer(QUIET, 0.2, [] {});
    }
    scene.set(light(held_), alp, fits);
    scene.set("obj_wardrobeext_lockpick_" + std::to_string(held_), ang, side * (angle - TURN / 4));
}

void Lockpicks::let_go() {
    scene.set(arrows(held_), alp, 0);
    if (solved()) win();
}

} // namespace game
