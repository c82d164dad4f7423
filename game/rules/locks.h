// Layers over the whole screen that take the player's clicks while something runs. Each is on or
// off and counts nobody: whoever holds one for himself takes a name of his own.
#pragma once

#include "game/core/module.h"

#include <map>
#include <optional>

namespace game {

class Locks : public Module {
  public:
    explicit Locks(const Services& services) : Module(services, "common_impl") {}

    /// Every level puts the layers in place before anything locks.
    void LockAdd();

    /// False when it was taken already: then the click that asked is one too many.
    bool Lock(int state);
    /// For a move that is soon over: the last click that falls on this lock is made when it comes
    /// off.
    void keep_click() { keeps_click_ = true; }
    void LockRm(int state);   // while rooms change
    void LockTask(int state); // over the task panel; nobody calls it yet
    void LockCustom(const std::string& holder, int state);

    bool IsLocked() const;
    bool IsAnyCustomNow() const;

  private:
    void repeat(Vec click);
    void set(const std::string& layer, int state);
    void watch(const std::string& layer);
    void show_state(const std::string& indicator, int state);

    struct Layer {
        bool on = false;
        int changes = 0; // how often it was switched
    };
    std::map<std::string, Layer> layers_;
    bool keeps_click_ = false;
    std::optional<Vec> kept_click_;
};

} // namespace game
