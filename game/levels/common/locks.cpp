#include "game/levels/common/locks.h"

#include <algorithm>

namespace game {

void Locks::LockAdd() {
    scene.attach("int_lock", hub::INTERFACE);
    scene.set("int_lock", pos_z, 1490);
}

bool Locks::Lock(int state) {
    const bool free = state != 1 || !locked_;
    if (state == 0 || state == 1) {
        scene.set("obj_int_lock", input, state);
        locked_ = state == 1;
    }
    show_state("spr_cheater_current_lock", state);
    return free;
}

void Locks::LockRm(int state) {
    scene.set("obj_int_lock_room", input, state);
    show_state("spr_cheater_current_rmlock", state);
}

void Locks::LockTask(int state) {
    scene.set("obj_int_lock_task", input, state);
}

void Locks::LockCustom(const std::string& holder, int state) {
    const std::string layer = "obj_int_lock_custom_" + holder;
    if (state == 1 && !scene.exists(layer)) scene.copy("obj_int_lock", layer, "int_lock");
    custom_locks_[layer] = state == 1;
    scene.set(layer, input, state);
    show_state("spr_cheater_current_rmlock", state);
}

bool Locks::IsAnyCustomNow() const {
    return std::ranges::any_of(custom_locks_, [](const auto& lock) { return lock.second; });
}

/// Red or green on the developers' panel, where there is one.
void Locks::show_state(const std::string& indicator, int state) {
    scene.set(indicator, {{color_r, state}, {color_g, 1 - state}});
}

} // namespace game
