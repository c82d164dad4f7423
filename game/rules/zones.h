// Tells whether a place inside a room (a zone, a minigame, an item's close-up) is finished:
// all steps that the hint table lists for it are done, and no note keeps it open.
#pragma once

#include "game/core/module.h"
#include "game/rules/progress.h"

#include <map>

namespace game {

class Zones : public Module {
  public:
    explicit Zones(const Services& services) : Module(services, "common_impl") {}

    /// True if the place of that step is finished; never for a step in the room itself.
    bool ZzCompleteCheck(const std::string& step);
    /// True if all its steps of that type are done or, with `others`, all those of other types.
    bool ZzCompleteCheck(const std::string& place, const std::string& type, bool others = false);

    /// The place that an object lies in; "" for none.
    std::string ObjGetOwnerZzRmMgHo(const std::string& object) const;

  private:
    std::map<std::string, Requirements> left_; // steps by place; empty once it is finished
};

} // namespace game
