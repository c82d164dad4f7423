// What the bot does with things: it clicks them, drags them, and tries other ways if a click has no
// effect. Do not change the texts of BotLog: testers search the log for them.
#include "game/console/bot/bot.h"
#include "game/core/names.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"

namespace game {

void Bot::BotMouseClick(Vec p) {
    BotMouseDown(p);
    BotMouseUp(p);
}

// -- a click

bool Bot::BotTryObjClick(const std::string& object, bool fake, const std::string& error_message) {
    if (!takes_input(object)) {
        BotLog("BotTryObjClick: '" + object + "' - объект не существует или Input выключен");
        return false;
    }
    if (run_.clicked.is_same_try(object, engine.clock())) return true;
    const int before = BotClickLogger(object);
    if (before >= BOT_CLICKS_BEFORE_STOP) return false;
    if (before == BOT_CLICKS_BEFORE_FAKE) BotTryObjClick_FindClickablePoint(object);
    if (before > BOT_CLICKS_BEFORE_FAKE) {
        BotLog("BotTryObjClick: prg_current >> '" + BotGetNextProgresName() + "'; object >> '" +
               object +
               "' - стандартный клик не удался (BOT_CLICKS_BEFORE_FAKE), возможно кликаем в "
               "прозрачку или объект перекрыт, пытаемся дёрнуть события объекта");
        if (!error_message.empty()) BotLog(error_message);
        fake = true;
    }
    if (fake) {
        call_handlers(object);
        return true;
    }
    const std::string twin = "gfx_" + short_name(object);
    const bool on_twin = before == BOT_CLICKS_BEFORE_FAKE - 1 && scene.exists(twin);
    BotMouseClick(middle(on_twin ? twin : object));
    return true;
}

/// Clicks the object, with the next update, at a point where nothing covers it, if there is one.
void Bot::BotTryObjClick_FindClickablePoint(const std::string& object) {
    constexpr int TRIES = 10; // on each side of its middle
    if (const auto point = engine.pointer.reach(object, TRIES))
        timers.StartTimer(0, [this, point] { BotMouseClick(*point); });
}

/// The object's position, or the middle of its input area if that lies elsewhere.
Vec Bot::middle(const std::string& name) const {
    const engine::Object& object = *scene.find(name);
    const engine::Transform to_field = engine::Scene::transform(object);
    const engine::Rect area = engine::Scene::input_area(object);
    if (!object.is(inputrect_init) || area.holds({0, 0})) return to_field.at;
    return to_field({area.x + area.w / 2, area.y + area.h / 2});
}

void Bot::call_handlers(const std::string& object) {
    for (const On event : {On::mouse_enter, On::mouse_down, On::mouse_up, On::mouse_leave})
        scene.get(object, event)({object});
}

// -- a drag

void Bot::BotMouseDragDrop(Vec take, Vec drop) {
    BotMouseDown(take);
    BotMouseMove(drop);
    timers.StartTimer(0.65, [this, drop] {
        const std::string carried = engine.pointer.dragged();
        if (carried.empty() || scene.get(carried, realdrag) != 0)
            BotMouseUp(drop);
        else
            BotMouseClick(drop);
    });
}

/// A thing that cannot be dragged yet gets some time; then dragging is switched on by force.
bool Bot::BotTryObjUse(const std::string& item, const std::string& place) {
    if (!scene.exists(item)) {
        BotLog("BotTryObjUse: '" + item +
               "' - объкт для драга не существует или Input/Drag выключен");
        return false;
    }
    for (const auto& [needed, name] : {std::pair{input, "Input"}, std::pair{drag, "Drag"}}) {
        if (scene.get(item, needed) != 0) continue;
        const double since = run_.out_of_order.try_emplace(item, engine.clock()).first->second;
        if (engine.clock() - since < TRY_TIME) return true;
        BotLog("BotTryObjUse: '" + item + "' - у объекта для драга выключен " + name +
               ", включаем програмно");
        scene.set(item, needed, 1);
        return true;
    }
    if (!scene.exists(place)) {
        BotLog("BotTryObjUse: '" + place + "' - места применения не существует");
        return false;
    }
    if (run_.clicked.is_same_try(item, engine.clock())) return true;
    if (BotClickLogger(item) >= BOT_CLICKS_BEFORE_STOP) return false;
    TryObjDragDrop(item, place);
    return true;
}

/// False if the inventory has to scroll to the item first.
bool Bot::BotInvObjShow(const std::string& item) {
    const std::string slot = "hub_int_inventory_" + short_name(item);
    if (!scene.exists(slot) || engine.pointer.dragged() == item || scene.get(slot, scale_x) == 1)
        return true;
    interface.InventoryShowObject(item);
    return false;
}

} // namespace game
