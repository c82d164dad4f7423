// Layers over the whole screen that take the player's clicks while something runs. Each is just on
// or off: one release takes it off, however often it was put on. For a lock that nobody else can
// take off, use LockCustom with a name of its own.
//
// Presses on the lock of a move are kept for later (`kept_presses.h`). The other layers, for things
// that open and close, swallow them.
#pragma once

#include "game/core/module.h"
#include "game/rules/kept_presses.h"

#include <set>

namespace game {

class Locks : public Module {
  public:
    explicit Locks(const Services& services) : Module(services, "common_impl") {}

    /// Puts the layers in place. Every level calls it before anything locks.
    void LockAdd();

    /// False if the lock was on already: then the caller must ignore the click that led here.
    bool Lock(int state);
    void LockRm(int state);   // while the room changes
    void LockTask(int state); // while a task is shown; so far that needs no lock
    void LockCustom(const std::string& holder, int state);

    bool IsLocked() const;
    bool IsAnyCustomNow() const;
    bool IsAnyOn() const;
    /// True if no lock is on, and no kept press waits for its turn.
    bool IsAtRest() const { return !IsAnyOn() && !kept_presses_.any(); }

  private:
    void set(const std::string& layer, int state);
    void take_off(const std::string& layer);
    void show_state(const std::string& indicator, int state);

    std::set<std::string> on_;

    KeptPresses kept_presses_{*this};
};

} // namespace game
