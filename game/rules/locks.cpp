#include "game/rules/locks.h"

#include <algorithm>
#include <stdexcept>

namespace game {

namespace {

constexpr char GLOBAL[] = "obj_int_lock", ROOM[] = "obj_int_lock_room",
               CUSTOM[] = "obj_int_lock_custom_";

/// True for idle figures and buttons, the music, and notifications that wait until nothing is
/// locked: their ends never take a lock off.
bool never_unlocks(const std::string& what) {
    constexpr const char* PARTS[] = {"_static", "_mus_env", "_next_look"};
    return std::ranges::any_of(PARTS,
                               [&](const char* part) { return what.find(part) != what.npos; });
}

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
    const auto global = layers_.find(GLOBAL);
    return global != layers_.end() && global->second.on;
}

bool Locks::IsAnyOn() const {
    return std::ranges::any_of(layers_, [](const auto& layer) { return layer.second.on; });
}

bool Locks::IsAnyCustomNow() const {
    return std::ranges::any_of(layers_, [](const auto& layer) {
        return layer.second.on && layer.first.starts_with(CUSTOM);
    });
}

void Locks::set(const std::string& layer, int state) {
    scene.set(layer, input, state);
    layers_[layer] = {state == 1, layers_[layer].changes + 1};
    state == 1 ? watch(layer) : kept_presses_.make_next();
}

/// No lock should stay on for long. If one does, the journal lists what is still running and may
/// take it off. If nothing is, that is a fault, and the lock is taken off: the player must not stay
/// locked out.
void Locks::watch(const std::string& layer) {
    constexpr double LONG = 30;
    motion.wait("", LONG, [this, layer, change = layers_[layer].changes] {
        if (change != layers_[layer].changes) return;
        std::string running;
        for (const std::string& end : motion.pending())
            if (!never_unlocks(end)) running += " " + end;
        if (running.empty()) {
            set(layer, 0);
            throw std::runtime_error(layer + " was left on, and nothing would have taken it off");
        }
        engine.journal.trace(layer + " is still on; still running:" + running);
        watch(layer);
    });
}

/// Shows red or green on the developers' panel, if there is one.
void Locks::show_state(const std::string& indicator, int state) {
    if (scene.exists(indicator)) scene.set(indicator, {{color_r, state}, {color_g, 1 - state}});
}

} // namespace game
