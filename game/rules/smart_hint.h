// Finds the open step that is nearest to the player: first in the open close-up or zone, then in
// the room, then behind its gates, and finally in other rooms.
#pragma once

#include "game/core/module.h"

#include <map>
#include <set>

namespace game {

struct HintRecord;

class SmartHint : public Module {
  public:
    explicit SmartHint(const Services& services) : Module(services, "common_impl") {}

    /// To be called once per level, when all hint records and progress records are there.
    void SmartHint_Init();
    /// Drops the steps that are done from the head of each place's list: the first step left tells
    /// whether its gate is open. To be called before asking about a given place.
    void SmartHint_Refresh();

    // Each returns a step, or "" for none.
    std::string SmartHint_GetNearestPrg();
    /// Searches from a room outwards, through the open gates.
    std::string SmartHint_GetNearestPrg_Full(const std::string& from) const;
    std::string SmartHint_GetNearestPrg_InRoom(const std::string& in_room) const;
    /// In a minigame, a hidden-object scene or the puzzle box.
    std::string SmartHint_GetNearestPrg_InMgHo(const std::string& place) const;

    /// In a zone, a minigame or a scene of the room.
    std::string SmartHint_GetNearestPrg_Behind(const std::string& place) const;

    /// True if the item is in the inventory and complete. For the companion: if he is there.
    bool SmartHint_IsInvItemUsable(const std::string& item) const;

    /// True if the step can be made now: its thing or place takes clicks, and the player has the
    /// item that it needs.
    bool IsOpen(const HintRecord& record) const;

    using Names = std::vector<std::string>;
    const std::map<std::string, Names>& steps_left() const { return smart_hint; }
    const std::map<std::string, Names>& connections() const { return smart_hint_connections; }

  private:
    std::string first_possible(const std::string& place) const;
    std::string in_zone(const std::string& zone) const;
    std::string outwards(const std::string& from, std::set<std::string>& entered) const;
    bool gate_is_open(const std::string& place) const;
    std::vector<std::string> neighbours(const std::string& of) const;

    std::map<std::string, Names> smart_hint; // the steps left, by place, in the order of the story
    std::map<std::string, Names> smart_hint_connections; // the places of a room
};

} // namespace game
