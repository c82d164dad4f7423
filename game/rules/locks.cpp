#include "game/rules/locks.h"

#include "game/core/timers.h"

#include <algorithm>
#include <stdexcept>

namespace game {

namespace {

constexpr char GLOBAL[] = "obj_int_lock", ROOM[] = "obj_int_lock_room",
               CUSTOM[] = "obj_int_lock_custom_";

} // namespace

void Locks::LockAdd() {
    scene.attach("int_lock", hub::INTERFACE);
    scene.set("int_lock", pos_z, 1490);
    kept_presses_.keep_from(GLOBAL);
    // Each press is meant for what lies below, and the next one may already reach it.
    for (const char* layer : {GLOBAL, ROOM}) scene.set(layer, repeats, 1);
}

bool Locks::Lock(int state) {
    const bool free = state != 1 || !IsLocked();
    if (state == 0 || state == 1) set(GLOBAL, state);
    show_state("spr_cheater_current_lock", state);
    return free;
}

void Locks::LockRm(int state) {
    set(ROOM, state);
    show_state("spr_cheater_current_rmlock", state);
}

void Locks::LockTask(int state) {
    set("obj_int_lock_task", state);
}

void Locks::LockCustom(const std::string& holder, int state) {
    const std::string layer = CUSTOM + holder;
    if (state == 1 && !scene.exists(layer)) {
        scene.copy(ROOM, layer, "int_lock");
        scene.set(layer, pos_z, -1); // behind a move's lock, which keeps what is pressed
    }
    set(layer, state);
    show_state("spr_cheater_current_rmlock", state);
}

bool Locks::IsLocked() const {
    return on_.contains(GLOBAL);
}

bool Locks::IsAnyOn() const {
    return !on_.empty();
}

bool Locks::IsAnyCustomNow() const {
    return std::ranges::any_of(on_, [](const auto& layer) { return layer.starts_with(CUSTOM); });
}

void Locks::set(const std::string& layer, int state) {
    constexpr double LONG = 30; // the longest move, nine turns in the maze, takes 16
    const std::string watch = "tmr_" + layer;
    scene.set(layer, input, state);
    if (state == 1) {
        on_.insert(layer);
        timers.StartTimer(watch, LONG, [this, layer] { take_off(layer); });
    } else {
        on_.erase(layer);
        timers.StopTimer(watch);
        kept_presses_.make_next();
    }
}

/// A lock that was left on is a fault, but the player must not stay locked out.
void Locks::take_off(const std::string& layer) {
    set(layer, 0);
    std::string running;
    for (const std::string& end : motion.pending()) running += " " + end;
    throw std::runtime_error(layer + " was left on; still running:" + running);
}

/// Shows red or green on the developers' panel, if there is one.
void Locks::show_state(const std::string& indicator, int state) {
    if (scene.exists(indicator)) scene.set(indicator, {{color_r, state}, {color_g, 1 - state}});
}

} // namespace game
