#include "game/rules/kept_presses.h"

#include "game/core/names.h"
#include "game/core/whereabouts.h"
#include "game/rules/locks.h"

#include <algorithm>

namespace game {

namespace {

/// True for a button of the interface, and for the gate that leads out of a scene or minigame.
bool is_button(const std::string& name, const std::string& where) {
    if (name.find("_int_") != name.npos)
        return prefix(name) == "btn" || name.find("_button") != name.npos;
    return prefix(name) == "grm" && prefix(where) != "rm";
}

/// True for the buttons that reset or skip a puzzle. They are meant for the board that the player
/// sees, not for the next one.
bool ends_board(const std::string& name) {
    return name == "obj_int_button_reset" || name == "obj_int_button_skip_button";
}

} // namespace

void KeptPresses::keep_from(const std::string& layer) {
    layer_ = layer;
    scene.set(layer, On::mouse_down, [this] { keep(); });
    scene.set(layer, On::mouse_up, [this] {
        if (kept_.empty() || kept_.back().release) return; // the press was not kept
        kept_.back().release = engine.pointer.place();
        make_next();
    });
}

void KeptPresses::keep() {
    constexpr std::size_t MOST = 4; // some moves take two clicks, and some players click twice
    const Vec at = engine.pointer.place();
    const std::vector<std::string> meant = lying_below(at);
    engine.pointer.put_off();
    if (std::ranges::any_of(meant, ends_board)) return;
    kept_.push_back(
        {meant, whereabouts.GetNearest(), engine.pointer.dragged(), at, engine.clock()});
    if (kept_.size() > MOST) kept_.pop_front();
}

/// The object that would take a click there if nothing were locked. If it is just flying by, also
/// what lies below it.
std::vector<std::string> KeptPresses::lying_below(Vec at) {
    const auto flies = [this](const engine::Object* object) {
        while (object && !motion.animating(object->name, pos_xy)) object = object->parent;
        return object != nullptr;
    };
    std::vector<std::string> lifted = {"int_lock"};
    const engine::Object* below = nullptr;
    do {
        scene.set(lifted.back(), input, 0);
        below = engine.pointer.hit(at);
        if (below) lifted.push_back(below->name);
    } while (flies(below));
    for (const std::string& each : lifted) scene.set(each, input, 1);
    return {lifted.begin() + 1, lifted.end()};
}

/// False also while the mouse button is down for a later press: an earlier one, made now, would
/// take the thing out of the player's hand.
bool KeptPresses::is_turn_of_next() const {
    const bool holds_next = kept_.size() > 1 && !kept_.back().release;
    return !kept_.empty() && !locks.IsAnyOn() && !holds_next;
}

/// Makes the presses one after the other, since each may lock again. Meanwhile the layer stays on,
/// so that new presses queue up behind them.
void KeptPresses::make_next() {
    if (!is_turn_of_next()) return;
    scene.set(layer_, input, 1);
    motion.wait("", 0, [this] {
        scene.set(layer_, input, locks.IsLocked());
        if (!is_turn_of_next()) return;
        const Press press = kept_.front();
        kept_.pop_front();
        make(press);
        make_next();
    });
}

void KeptPresses::make(const Press& press) {
    // After two seconds the player no longer expects anything from a click, except on a button,
    // which still does the same.
    const bool on_button = std::ranges::any_of(
        press.meant, [&](const std::string& each) { return is_button(each, press.where); });
    const double waited = engine.clock() - std::max(press.time, made_);
    if (waited > (on_button ? 10 : 2) || press.where != whereabouts.GetNearest()) return;
    if (!press.held.empty() && press.held != engine.pointer.dragged()) return;
    Vec at = press.at;
    for (const std::string& item : press.meant)
        if (prefix(item) == "inv") // a new item may have moved it along the inventory
            at = engine.pointer.reach(item).value_or(at);
    const engine::Object* under = engine.pointer.hit(at);
    const auto is_meant = [&](const std::string& name) {
        return std::ranges::count(press.meant, name) > 0;
    };
    const bool just_taken = is_meant(engine.pointer.dragged()); // by an earlier click
    if (!just_taken && !(under && is_meant(under->name))) return;
    made_ = engine.clock(); // from now on, the others wait for the move that this press begins
    const Vec now = engine.pointer.place();
    const bool counts = engine.press(at, press.time);
    if (press.release) {
        const bool strayed = distance(press.at, *press.release) > engine::Pointer::STRAY;
        // The end of a double click would drop what its first press has left in the hand.
        if (counts || strayed) engine.mouse_up(strayed ? *press.release : at);
    }
    engine.mouse_move(now);
}

} // namespace game
