#include "game/rules/item_use.h"

#include "game/core/names.h"
#include "game/core/subroom.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/port.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"

#include <algorithm>

namespace game {

ItemUse::ItemUse(const Services& services) : Module(services, "common_impl") {
    offer("UseItem", &ItemUse::UseItem);
}

// -- a drop

void ItemUse::UseItem(const std::string& item) {
    port.ClosePopup(); // its name would hang over what it does
    const bool possible = !UseItemLock() && !subroom.IsAnim();
    if (possible && (make_step(item) || react_to_wrong_use(item) || react_to_early_use(item)))
        return;
    sound.SoundSfx("aud_wrong");
    UseItemWrong(item);
    if (item == COMPANION) interface.SimonWrongApply();
}

/// The step that this item serves here, or the place behind this gate in which it serves one.
bool ItemUse::make_step(const std::string& item) {
    for (const auto& [step, record] : hint.all()) {
        if (record.type != "use" || record.inv_obj != item || progress.CheckRequirements({step}))
            continue;
        if (go_closer(item, record)) return true;
        const bool in_minigame = record.zz.starts_with("mg_");
        if (dropped_on(item, record.use_place, record.zz, !record.zz.empty() && !in_minigame)) {
            const std::string owner = in_minigame                        ? record.zz
                                      : record.room == "inv_complex_inv" ? "level_inv"
                                                                         : record.room;
            remarks.EndReply();
            engine.calls.call(owner, step, {item});
            calm(item);
            return true;
        }
    }
    return false;
}

/// From the gate on which it was dropped into the place where he can use it.
bool ItemUse::go_closer(const std::string& item, const HintRecord& use) {
    if (!interface.GetCurrentComplexInv().empty() || !ApplyCheck(item, use.zz_gate, false) ||
        scene.get(use.use_place, input) == 0)
        return false;
    if (item == COMPANION) interface.SimonWrongApply(); // he is carried no further
    if (use.zz.starts_with("mg_")) whereabouts.GotoRoom(use.zz);
    if (use.zz.starts_with("zz_")) whereabouts.GotoSubRoom(use.zz);
    return true;
}

bool ItemUse::react_to_wrong_use(const std::string& item) {
    const auto found = use_add.find(item);
    if (found == use_add.end()) return false;
    const std::vector<WrongUse>& uses = found->second;
    const auto wrong = std::ranges::find_if(uses, [&](const WrongUse& use) {
        return dropped_on(item, use.place, use.zz, whereabouts.IsInSubRoom());
    });
    if (wrong == uses.end())
        return std::ranges::any_of(hint.all(), [&](const auto& entry) {
            const HintRecord& right = entry.second;
            return std::ranges::count(uses, right.use_place, &WrongUse::place) > 0 &&
                   go_closer(item, right);
        });
    if (const auto* remark = std::get_if<std::string>(&wrong->reaction)) {
        remarks.Reply(*remark);
        if (item == COMPANION) interface.SimonWrongApply();
    } else {
        std::get<Action>(wrong->reaction)();
    }
    calm(item);
    return true;
}

/// A right idea whose time has not come: "bbt_early_soup" tells what is missing.
bool ItemUse::react_to_early_use(const std::string& item) {
    for (const auto& [step, record] : hint.all()) {
        const std::string remark = "early_" + short_name(step);
        if (record.type != "use" || record.inv_obj != item || !engine.texts.has("bbt_" + remark) ||
            progress.CheckRequirements({step}) || !fell_near(item, record))
            continue;
        remarks.Reply(remark);
        if (item == COMPANION) interface.SimonWrongApply();
        calm(item);
        return true;
    }
    return false;
}

// -- where it fell

/// On the place, whether it is open or not, or on the way into its zone.
bool ItemUse::fell_near(const std::string& item, const HintRecord& use) const {
    const std::string close_up = interface.GetCurrentComplexInv();
    if (!close_up.empty()) return close_up == use.zz && engine.pointer.overlap(item, use.use_place);
    const bool in_zone = use.zz.starts_with("zz_");
    return ApplyObj(item, use.use_place, in_zone) ||
           (in_zone && ApplyCheck(item, use.zz_gate, false));
}

/// In an open close-up only its own places count, elsewhere those of the room or of its open zone.
bool ItemUse::dropped_on(const std::string& item, const std::string& place, const std::string& zz,
                         bool in_zone) const {
    const std::string close_up = interface.GetCurrentComplexInv();
    if (close_up.empty()) return ApplyCheck(item, place, in_zone);
    return close_up == zz && ObjIntersectCheck(item, place);
}

bool ItemUse::ApplyObj(const std::string& object, const std::string& target, bool in_zone) const {
    return !subroom.IsAnim() && in_zone == whereabouts.IsInSubRoom() &&
           engine.pointer.dropped_on(object, target);
}

bool ItemUse::ApplyCheck(const std::string& object, const std::string& target, bool in_zone) const {
    return ApplyObj(object, target, in_zone) && scene.get(target, input) != 0;
}

bool ItemUse::ObjIntersectCheck(const std::string& object, const std::string& place) const {
    return engine.pointer.overlap(object, place) && scene.get(place, input) != 0 &&
           scene.get("inv_complex_" + piece(place, 2), input) != 0;
}

// -- and after it

void ItemUse::UseItemWrong(const std::string& item) {
    calm(item);
    remarks.WrongApply();
}

/// What lives while it is carried stands still again, and its sparks go out.
void ItemUse::calm(const std::string& item) {
    const engine::Object* object = scene.find(item);
    if (object && object->kind == Kind::video && object->clip().loops) motion.pause_video(item);
    scene.set("fx_" + piece(item, 2), active, 0);
}

void ItemUse::ProcessMultiUseAll(const std::string& item, const std::string& except) {
    const std::string inv_obj = "inv_" + item;
    const auto& steps = hint.all();
    const bool needed = std::ranges::any_of(steps, [&](const auto& entry) {
        const auto& [step, record] = entry;
        return record.type == "use" && record.inv_obj == inv_obj && step != "use_" + except &&
               !progress.CheckRequirements({step});
    });
    if (!needed) interface.InventoryItemRemove(inv_obj);
}

void ItemUse::BlockUse(const std::string& by, bool blocked) {
    if (blocked)
        blocked_by_.insert(by);
    else
        blocked_by_.erase(by);
}

} // namespace game
