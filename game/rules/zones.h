// When a place inside a room is finished: a zoom zone, a minigame, an item's close-up. Its steps
// are those that the hint table gives it.
#pragma once

#include "game/core/module.h"
#include "game/rules/progress.h"

#include <map>

namespace game {

class Zones : public Module {
  public:
    explicit Zones(const Services& services) : Module(services, "common_impl") {}

    /// Is the place of that step finished? Never for a step in the room itself.
    bool ZzCompleteCheck(const std::string& step);
    /// Are its steps of that type done, or with `others` all those of other types?
    bool ZzCompleteCheck(const std::string& place, const std::string& type, bool others = false);

    /// The place that an object lies in; "" for none.
    std::string ObjGetOwnerZzRmMgHo(const std::string& object) const;

  private:
    std::map<std::string, Requirements> left_; // by place; a finished one needs nothing any more
};

} // namespace game
