// Where and how each step of the story is performed by hand: what is picked up, what is dropped on
// which place, behind which gate. Item use, hints and the ends of zones all read it.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

struct HintRecord {
    std::string type = {}; // "get", "use", "click" or "win"; "" for a collectible piece
    std::string room;      // the room that owns the step; "inv_complex_inv" in an item's close-up
    std::string zz = {}, zz_gate = {}; // the place in the room and what leads into it, or neither
    std::string get_obj = {};
    std::string inv_obj = {}; // what is dropped on use_place
    std::string use_place = {};
    Action change_places = {}; // swaps the place with another that looks the same
    Action hint = {};          // shows its own hint instead of the usual light
};

class HintTable : public Module {
  public:
    explicit HintTable(const Services& services) : Module(services, "hint") {}

    HintRecord& add(const std::string& step, HintRecord record) {
        return records_.insert_or_assign(step, std::move(record)).first->second;
    }

    /// Null for a step that is not performed by hand.
    const HintRecord* find(const std::string& step) const {
        const auto found = records_.find(step);
        return found == records_.end() ? nullptr : &found->second;
    }

    const std::map<std::string, HintRecord>& all() const { return records_; }

  private:
    std::map<std::string, HintRecord> records_;
};

} // namespace game
