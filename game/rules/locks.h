// Layers over the whole screen that take the player's clicks while something runs. Each is on or
// off and counts nobody: whoever holds one for himself takes a name of his own.
//
// What is pressed while a move runs is not lost (`kept_presses.h`); the other layers cover what
// opens and closes, and keep nothing.
#pragma once

#include "game/core/module.h"
#include "game/rules/kept_presses.h"

#include <map>

namespace game {

class Locks : public Module {
  public:
    explicit Locks(const Services& services) : Module(services, "common_impl") {}

    /// Every level puts the layers in place before anything locks.
    void LockAdd();

    /// False when it was taken already: then the click that asked is one too many.
    bool Lock(int state);
    void LockRm(int state);   // while rooms change
    void LockTask(int state); // over the task panel; nobody calls it yet
    void LockCustom(const std::string& holder, int state);

    bool IsLocked() const;
    bool IsAnyCustomNow() const;
    bool IsAnyOn() const;
    /// None is on, and nothing that the player has pressed meanwhile waits for its turn.
    bool IsAtRest() const { return !IsAnyOn() && !kept_presses_.any(); }

  private:
    void set(const std::string& layer, int state);
    void watch(const std::string& layer);
    void show_state(const std::string& indicator, int state);

    struct Layer {
        bool on = false;
        int changes = 0; // how often it was switched
    };
    std::map<std::string, Layer> layers_;

    KeptPresses kept_presses_{*this};
};

} // namespace game
