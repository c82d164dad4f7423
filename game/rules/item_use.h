// Decides what it means that the player has dropped an item, or the companion, somewhere: a step of
// the story, a way into the place where one can be made, an idea that has its own answer, a press
// on a button, or a mistake.
#pragma once

#include "game/core/module.h"

#include <map>
#include <set>
#include <variant>

namespace game {

struct HintRecord;

inline constexpr char COMPANION[] = "obj_simon_cursor_drag"; // the companion, carried or not

class ItemUse : public Module {
  public:
    explicit ItemUse(const Services& services);

    /// Called for each drop, with the name of the thing.
    void UseItem(const std::string& item);

    /// A wrong use that does something, or that gets a remark only while the place is open. A use
    /// that always gets the same remark needs no entry here: see `ideas.h`.
    struct WrongUse {
        std::string place;
        std::variant<std::string, Action> reaction; // a remark, or what happens
        std::string zz = {};                        // the close-up that it lies in
    };
    std::map<std::string, std::vector<WrongUse>> use_add; // by item; the first that fits counts

    /// True if the object was dropped on the target, and the player can reach it. If the target
    /// lies `in_zone`, a zone has to be open; otherwise none may be. Always false while a zone
    /// opens or closes.
    bool ApplyObj(const std::string& object, const std::string& target, bool in_zone) const;
    /// The same, and the target takes input.
    bool ApplyCheck(const std::string& object, const std::string& target, bool in_zone) const;
    /// The same within an open close-up.
    bool ObjIntersectCheck(const std::string& object, const std::string& place) const;
    void UseItemWrong(const std::string& item);

    /// Removes the item from the inventory if all its uses but the one in progress are done. Both
    /// names come without their prefix: "goldenfeather", "goldenfeather_case".
    void ProcessMultiUseAll(const std::string& item, const std::string& except);

    /// Blocks every use of items while an open note or puzzle, `by`, covers the places.
    void BlockUse(const std::string& by, bool blocked);
    bool UseItemLock() const { return !blocked_by_.empty(); }

  private:
    bool make_step(const std::string& item);
    std::string step_served(const std::string& item, const std::string& step) const;
    bool go_closer(const std::string& item, const HintRecord& use);
    void enter(const std::string& item, const HintRecord& use);
    bool react_to_wrong_use(const std::string& item);
    bool react_to_early_use(const std::string& item);
    bool react_to_idea(const std::string& item);

    /// Where an item fell: on the place of its use, on what leads there, or elsewhere.
    enum class Fell { elsewhere, on_way, on_place };
    Fell where_fell(const std::string& item, const HintRecord& use) const;
    bool takes(const HintRecord& use) const;
    bool is_on_interface(const engine::Object* below) const;

    void give_way_to_button(const std::string& item);
    void put_back(const std::string& item);
    void calm(const std::string& item);

    std::set<std::string> blocked_by_;
};

} // namespace game
