// The life of a place: its steps PreOpen, Open, PreClose and Close, and what others have hung
// before and after them. A place is a room, a scene, a minigame, a zoom zone or an item's close-up.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class Hooks : public Module {
  public:
    explicit Hooks(const Services& services) : Module(services, "hooks") {}

    /// `kind` is a step with "Before" or "After": "PreOpenBefore". With "Zone" before it, a zone
    /// over the place makes that step: "ZonePreOpen".
    void ZRMeventAdd(const std::string& kind, const std::string& place, Action function) {
        ZRMevents_[kind][place].push_back(std::move(function));
    }
    void ZRMeventRun(const std::string& kind, const std::string& place);

    /// The step of the place's own, where it has one, with all that hangs around it.
    void Run(const std::string& step, const std::string& place) { Run(step, place, place, step); }
    /// The same where another module does the step, under a name of its own.
    void Run(const std::string& step, const std::string& place, const std::string& module,
             const std::string& operation);

  private:
    std::map<std::string, std::map<std::string, std::vector<Action>>> ZRMevents_;
    std::string below_; // the room that zones open over; "" while the player leaves it
};

} // namespace game
