#include "game/rules/locks.h"

#include "game/core/names.h"
#include "game/core/whereabouts.h"

#include <algorithm>
#include <stdexcept>

namespace game {

namespace {

constexpr char GLOBAL[] = "obj_int_lock", ROOM[] = "obj_int_lock_room",
               CUSTOM[] = "obj_int_lock_custom_";

/// Figures and buttons that idle, the music, and news that wait for the lock: none of them ends it.
bool goes_on_by_itself(const std::string& what) {
    constexpr const char* PARTS[] = {"_static", "_mus_env", "_next_look"};
    return std::ranges::any_of(PARTS,
                               [&](const char* part) { return what.find(part) != what.npos; });
}

} // namespace

void Locks::LockAdd() {
    scene.attach("int_lock", hub::INTERFACE);
    scene.set("int_lock", pos_z, 1490);
    scene.set(GLOBAL, On::mouse_down, [this] { keep_press(); });
    scene.set(GLOBAL, On::mouse_up, [this] {
        if (kept_.empty()) return;
        kept_.back().release = engine.pointer.place();
        make_kept();
    });
}

bool Locks::Lock(int state) {
    const bool free = state != 1 || !IsLocked();
    if (state == 0 || state == 1) set(GLOBAL, state);
    show_state("spr_cheater_current_lock", state);
    return free;
}

// -- quick hands

void Locks::keep_press() {
    constexpr std::size_t MOST = 2; // many a move takes two clicks
    const Vec at = engine.pointer.place();
    kept_.push_back(
        {lying_below(at), whereabouts.GetNearest(), engine.pointer.dragged(), at, engine.clock()});
    if (kept_.size() > MOST) kept_.pop_front();
}

/// Where something just flies by, also what it flies over.
std::vector<std::string> Locks::lying_below(Vec at) {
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

/// While he holds the next thing, the move before it would take that out of his hand.
bool Locks::is_turn_of_kept() const {
    const bool holds_next = kept_.size() > 1 && !kept_.back().release;
    return !kept_.empty() && !is_any_on() && !holds_next;
}

/// One after the other, since each may lock again. Until then whatever the player presses now has
/// to wait behind them.
void Locks::make_kept() {
    if (!is_turn_of_kept()) return;
    scene.set(GLOBAL, input, 1);
    motion.wait("", 0, [this] {
        scene.set(GLOBAL, input, IsLocked());
        if (!is_turn_of_kept()) return;
        const Press press = kept_.front();
        kept_.pop_front();
        make(press);
        for (Press& next : kept_) next.time = engine.clock(); // it waits for another move now
        make_kept();
    });
}

void Locks::make(const Press& press) {
    constexpr double STILL = 8; // nobody's hand is, as he clicks
    // Later nobody expects it any more. But who asks for a hint has nothing else to do.
    const bool for_hint = std::ranges::count(press.meant, "obj_int_button_hint_button") > 0;
    const double patience = for_hint ? 5 : 2;
    if (engine.clock() - press.time > patience || press.where != whereabouts.GetNearest()) return;
    if (!press.held.empty() && press.held != engine.pointer.dragged()) return;
    Vec at = press.at;
    for (const std::string& item : press.meant)
        if (prefix(item) == "inv") // the strip has closed the gap of what was used
            at = engine.pointer.reach(item).value_or(at);
    const engine::Object* under = engine.pointer.hit(at);
    if (!under || std::ranges::count(press.meant, under->name) == 0) return;
    const Vec now = engine.pointer.place();
    engine.mouse_down(at);
    if (press.release)
        engine.mouse_up(distance(press.at, *press.release) < STILL ? at : *press.release);
    engine.mouse_move(now);
}

// -- the layers

void Locks::LockRm(int state) {
    set(ROOM, state);
    show_state("spr_cheater_current_rmlock", state);
}

void Locks::LockTask(int state) {
    set("obj_int_lock_task", state);
}

void Locks::LockCustom(const std::string& holder, int state) {
    const std::string layer = CUSTOM + holder;
    if (state == 1 && !scene.exists(layer)) {
        scene.copy(ROOM, layer, "int_lock");
        scene.set(layer, pos_z, -1); // behind a move's lock, which keeps what is pressed
    }
    if (state == 1 && !IsLocked()) kept_.clear(); // two clicks on what opens now are one
    set(layer, state);
    show_state("spr_cheater_current_rmlock", state);
}

bool Locks::IsLocked() const {
    const auto global = layers_.find(GLOBAL);
    return global != layers_.end() && global->second.on;
}

bool Locks::is_any_on() const {
    return std::ranges::any_of(layers_, [](const auto& layer) { return layer.second.on; });
}

bool Locks::IsAnyCustomNow() const {
    return std::ranges::any_of(layers_, [](const auto& layer) {
        return layer.second.on && layer.first.starts_with(CUSTOM);
    });
}

void Locks::set(const std::string& layer, int state) {
    scene.set(layer, input, state);
    layers_[layer] = {state == 1, layers_[layer].changes + 1};
    state == 1 ? watch(layer) : make_kept();
}

/// No lock stays on for long. One that does tells what may still end it; if nothing can, that is a
/// fault, and the player must not stay locked out.
void Locks::watch(const std::string& layer) {
    constexpr double LONG = 30;
    motion.wait("", LONG, [this, layer, change = layers_[layer].changes] {
        if (change != layers_[layer].changes) return;
        std::string to_come;
        for (const std::string& end : motion.pending())
            if (!goes_on_by_itself(end)) to_come += " " + end;
        if (to_come.empty()) {
            set(layer, 0);
            throw std::runtime_error("nothing took " + layer + " off any more");
        }
        engine.journal.trace(layer + " is still on; to come:" + to_come);
        watch(layer);
    });
}

/// Red or green on the developers' panel, where there is one.
void Locks::show_state(const std::string& indicator, int state) {
    if (scene.exists(indicator)) scene.set(indicator, {{color_r, state}, {color_g, 1 - state}});
}

} // namespace game
