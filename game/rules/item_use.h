// What it means that the player has dropped an item, or the companion, somewhere: a step of the
// story, a way into the place where one can be made, an idea that has its answer, a press on a
// button, or a mistake.
#pragma once

#include "game/core/module.h"

#include <map>
#include <set>
#include <variant>

namespace game {

struct HintRecord;

inline constexpr char COMPANION[] = "obj_simon_cursor_drag"; // what the pointer carries of him

class ItemUse : public Module {
  public:
    explicit ItemUse(const Services& services);

    /// Every draggable thing's drop calls it with the thing's name.
    void UseItem(const std::string& item);

    /// A wrong use that does something, or has its own words only while the place is open. One that
    /// always has them needs no row (`ideas.h`).
    struct WrongUse {
        std::string place;
        std::variant<std::string, Action> reaction; // a remark, or what happens
        std::string zz = {};                        // the close-up that it lies in
    };
    std::map<std::string, std::vector<WrongUse>>
        use_add; // by what is dropped; the first one counts

    /// Does it lie on the target, and is that within reach? Places of the room are while no zone is
    /// open, those of a zone while it stands still.
    bool ApplyObj(const std::string& object, const std::string& target, bool in_zone) const;
    /// And does the target take what lies there?
    bool ApplyCheck(const std::string& object, const std::string& target, bool in_zone) const;
    /// The same within an open close-up.
    bool ObjIntersectCheck(const std::string& object, const std::string& place) const;
    void UseItemWrong(const std::string& item);

    /// Takes the item away when all its uses but the one in progress are done. Both names come
    /// without their prefix: "goldenfeather", "goldenfeather_case".
    void ProcessMultiUseAll(const std::string& item, const std::string& except);

    /// While an open note or an open puzzle lies over the places, nothing can be used on them.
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

    /// Seen from the place where it is used, whether that is open or not.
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
