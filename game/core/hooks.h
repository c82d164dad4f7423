// The life of a place: its steps PreOpen, Open, PreClose and Close, and what other modules have
// added before and after them. A place is a room, a scene, a minigame, a zone or an item's
// close-up.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class Hooks : public Module {
  public:
    explicit Hooks(const Services& services) : Module(services, "hooks") {}

    /// Adds an action to a step of the place. `kind` is "PreOpenBefore" or "PreOpenAfter", and so
    /// on; "ZonePreOpen" stands for that step of any zone that opens over the place.
    void ZRMeventAdd(const std::string& kind, const std::string& place, Action function) {
        ZRMevents_[kind][place].push_back(std::move(function));
    }
    void ZRMeventRun(const std::string& kind, const std::string& place);

    /// Runs that step of the place, if it has one, and the actions added to it.
    void Run(const std::string& step, const std::string& place) { Run(step, place, place, step); }
    /// The same for a step that is an operation of another module.
    void Run(const std::string& step, const std::string& place, const std::string& module,
             const std::string& operation);

  private:
    std::map<std::string, std::map<std::string, std::vector<Action>>> ZRMevents_;
    std::string below_; // the room that zones open over; "" while the player leaves it
};

} // namespace game
