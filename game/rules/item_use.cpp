#include "game/rules/item_use.h"

#include "game/core/names.h"
#include "game/core/subroom.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"
#include "game/presentation/port.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/ideas.h"
#include "game/rules/progress.h"
#include "game/rules/smart_hint.h"

#include <algorithm>

namespace game {

ItemUse::ItemUse(const Services& services) : Module(services, "common_impl") {
    offer("UseItem", &ItemUse::UseItem);
}

// -- a drop

void ItemUse::UseItem(const std::string& item) {
    port.ClosePopup(); // the item's name would cover what happens
    const bool possible = !UseItemLock() && !subroom.IsAnim();
    if (possible && (make_step(item) || react_to_wrong_use(item) || react_to_early_use(item) ||
                     react_to_idea(item)))
        return;
    if (is_on_interface(engine.pointer.hit(engine.pointer.place())))
        return give_way_to_button(item);
    sound.SoundSfx("aud_wrong");
    UseItemWrong(item);
    if (item == COMPANION) interface.SimonWrongApply();
}

/// Makes the step that needs the item here. If the item was dropped on a gate, and is needed behind
/// it, enters that place instead. False if it is needed in neither place.
bool ItemUse::make_step(const std::string& item) {
    const std::string kind = without_number(item); // "inv_snowflake1" and 2 are two of a kind
    for (const auto& [step, record] : hint.all()) {
        if (record.type != "use" || without_number(record.inv_obj) != kind ||
            progress.IsEventDone(step))
            continue;
        if (record.inv_obj == item && go_closer(item, record)) return true;
        if (!takes(record) || where_fell(item, record) != Fell::on_place) continue;
        const std::string served = step_served(item, step);
        if (served.empty()) continue;
        if (served != step && record.change_places) record.change_places();
        const std::string owner = record.zz.starts_with("mg_")       ? record.zz
                                  : record.room == "inv_complex_inv" ? "level_inv"
                                                                     : record.room;
        remarks.EndReply();
        engine.calls.call(owner, served, {hint.find(served)->inv_obj});
        calm(item);
        return true;
    }
    return false;
}

/// Two things of a kind look as if each fitted both places, so a drop on the wrong place makes the
/// step of the right one. If the places look the same, too, they are swapped first.
std::string ItemUse::step_served(const std::string& item, const std::string& step) const {
    const HintRecord& place = *hint.find(step);
    if (place.inv_obj == item) return step;
    for (const auto& [other, record] : hint.all())
        if (record.type == "use" && record.inv_obj == item && record.zz == place.zz &&
            smart_hint.IsOpen(record) && !progress.IsEventDone(other))
            return other;
    return "";
}

/// If the item was dropped on what leads to the place of its use (a gate, or a thing of the
/// inventory), enters that place.
bool ItemUse::go_closer(const std::string& item, const HintRecord& use) {
    const bool leads_on = takes(use) && where_fell(item, use) == Fell::on_way;
    if (leads_on) enter(item, use);
    return leads_on;
}

void ItemUse::enter(const std::string& item, const HintRecord& use) {
    remarks.EndReply();
    if (item == COMPANION) interface.SimonWrongApply(); // he is not carried along
    if (use.zz == BOX_ROOM)
        whereabouts.GotoRoom(use.zz, true);
    else if (use.zz.starts_with("mg_"))
        whereabouts.GotoRoom(use.zz);
    else if (use.zz.starts_with("zz_"))
        whereabouts.GotoSubRoom(use.zz);
    else
        interface.ComplexInvShow(use.zz);
}

bool ItemUse::react_to_wrong_use(const std::string& item) {
    const auto found = use_add.find(item);
    if (found == use_add.end()) return false;
    const std::vector<WrongUse>& uses = found->second;
    const auto wrong = std::ranges::find_if(uses, [&](const WrongUse& use) {
        const std::string close_up = interface.GetCurrentComplexInv();
        return close_up.empty() ? ApplyCheck(item, use.place, whereabouts.IsInSubRoom())
                                : close_up == use.zz && ObjIntersectCheck(item, use.place);
    });
    if (wrong == uses.end())
        return std::ranges::any_of(hint.all(), [&](const auto& entry) {
            const HintRecord& right = entry.second;
            return std::ranges::count(uses, right.use_place, &WrongUse::place) > 0 &&
                   go_closer(item, right);
        });
    if (const auto* remark = std::get_if<std::string>(&wrong->reaction)) {
        remarks.Reply(*remark);
        put_back(item);
    } else {
        remarks.EndReply();
        std::get<Action>(wrong->reaction)();
        calm(item);
    }
    return true;
}

/// Answers a use that is right, but too early: "bbt_early_use_soup" says what is missing. A gate
/// that is still shut answers as it does to a click.
bool ItemUse::react_to_early_use(const std::string& item) {
    for (const auto& [step, record] : hint.all()) {
        if (record.type != "use" || record.inv_obj != item || progress.IsEventDone(step)) continue;
        const std::string remark = EARLY + step, shut_way = EARLY + record.zz_gate;
        if (engine.texts.has("bbt_" + remark) && where_fell(item, record) != Fell::elsewhere)
            remarks.Reply(remark);
        else if (scene.exists(shut_way) && ApplyObj(item, shut_way, false))
            scene.get(shut_way, On::mouse_down)({shut_way});
        else
            continue;
        put_back(item);
        return true;
    }
    return false;
}

/// Answers a sensible use that the story does not need. If its place lies behind a gate, the player
/// enters first, as with a thing that works there.
bool ItemUse::react_to_idea(const std::string& item) {
    const std::string thing = item == COMPANION ? cursor.companion().name : short_name(item);
    const engine::Object* below = engine.pointer.hit(engine.pointer.place());
    for (const Idea& idea : ideas(engine.texts)) {
        if (std::ranges::count(idea.things, thing) == 0) continue;
        for (const auto& [step, use] : hint.all())
            if (use.type == "use" && where_fell(item, use) == Fell::on_way &&
                idea.is_about_inside(*scene.find(use.zz))) {
                enter(item, use);
                return true;
            }
        if (!below || !idea.is_about(below->name)) continue;
        remarks.Reply(idea.remark);
        put_back(item);
        return true;
    }
    return false;
}

// -- where it fell

/// In an open close-up only its own places count, otherwise those of the room or of its open zone.
/// If the place is inside a thing of the inventory, that can be reached from anywhere; while its
/// close-up is open, a drop on the thing counts as one on the place.
ItemUse::Fell ItemUse::where_fell(const std::string& item, const HintRecord& use) const {
    const std::string close_up = interface.GetCurrentComplexInv();
    const bool on_place = close_up.empty()
                              ? ApplyObj(item, use.use_place, use.zz.starts_with("zz_"))
                              : close_up == use.zz && scene.get(close_up, input) != 0 &&
                                    engine.pointer.overlap(item, use.use_place);
    const std::string holder = use.zz == BOX_ROOM ? BOX_ITEM : use.zz_gate;
    const bool on_holder = prefix(holder) == "inv"
                               ? engine.pointer.dropped_on(item, holder)
                               : close_up.empty() && ApplyCheck(item, holder, false);
    if (on_place || (on_holder && use.zz == whereabouts.GetNearest())) return Fell::on_place;
    return on_holder ? Fell::on_way : Fell::elsewhere;
}

bool ItemUse::takes(const HintRecord& use) const {
    return scene.get(use.use_place, input) != 0;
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

/// True for a button of the interface. Things of the inventory and those in an open close-up are
/// places to use an item on.
bool ItemUse::is_on_interface(const engine::Object* below) const {
    return below && scene.is_below(below->name, hub::INTERFACE) && prefix(below->name) != "inv" &&
           !scene.is_below(below->name, interface.GetCurrentComplexInv());
}

// -- after the drop

/// A thing dropped on a button is put back without a remark, and the button gets the press. Not the
/// companion's own corner: that would only pick him up again.
void ItemUse::give_way_to_button(const std::string& item) {
    put_back(item);
    engine.pointer.end_drag();
    const Vec at = engine.pointer.place();
    const engine::Object* below = engine.pointer.hit(at);
    if (engine.pointer.button_down() && below && below->name != item) engine.pointer.press(at);
}

void ItemUse::UseItemWrong(const std::string& item) {
    calm(item);
    remarks.WrongApply();
}

void ItemUse::put_back(const std::string& item) {
    calm(item);
    if (item == COMPANION) interface.SimonWrongApply();
}

/// Ends the animation and the sparks that an item has while it is carried.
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
               !progress.IsEventDone(step);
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
