// Layers over the whole screen that take the player's clicks while something runs. Each is on or
// off and counts nobody: whoever holds one for himself takes a name of his own.
//
// Who plays fast loses nothing: what he presses while a move runs is pressed once all locks are
// off, if what it was meant for still lies there. The other layers cover what opens and closes, and
// keep nothing: who clicks twice there means it once.
#pragma once

#include "game/core/module.h"

#include <deque>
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
    void LockRm(int state);   // while rooms change
    void LockTask(int state); // over the task panel; nobody calls it yet
    void LockCustom(const std::string& holder, int state);

    bool IsLocked() const;
    bool IsAnyCustomNow() const;

  private:
    bool is_any_on() const;
    void set(const std::string& layer, int state);
    void watch(const std::string& layer);
    void show_state(const std::string& indicator, int state);

    struct Layer {
        bool on = false;
        int changes = 0; // how often it was switched
    };
    std::map<std::string, Layer> layers_;

    struct Press {
        std::vector<std::string> meant; // what lay below the lock
        std::string where;              // the player was
        std::string held;               // in his hand; "" for nothing
        Vec at;
        double time;
        std::optional<Vec> release = {}; // none while the button is down
    };
    void keep_press();
    std::vector<std::string> lying_below(Vec at);
    bool is_turn_of_kept() const;
    void make_kept();
    void make(const Press& press);

    std::deque<Press> kept_;
};

} // namespace game
