#include "game/interface/int_complex_inv.h"

#include "game/core/events.h"
#include "game/core/hooks.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/whereabouts.h"
#include "game/presentation/cursor.h"
#include "game/presentation/notes.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/hint_table.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"
#include "game/rules/zones.h"

#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntComplexInv>("assets/interface/int_complex_inv");

constexpr char RULES[] = "level_inv"; // the module with the steps in close-ups, in either chapter
constexpr double TIME = 0.5;
constexpr Vec SCREEN = {1366, 768};

/// Adds the corners of everything that is visible of the object.
void add_corners(const engine::Object& object, std::vector<Vec>& corners) {
    if (!object.is(visible) || object[alp] == 0) return;
    if (const engine::Rect drawn = engine::Scene::drawn_area(object); !drawn.empty()) {
        const auto own = engine::Scene::transform(object).corners(drawn);
        corners.insert(corners.end(), own.begin(), own.end());
    }
    for (const engine::Object* child : object.children) add_corners(*child, corners);
}
} // namespace

IntComplexInv::IntComplexInv(const Services& services) : Widget(services, "int_complex_inv") {
    engine.calls.add("common_impl", "ShowComplexItem", this, &IntComplexInv::ShowComplexItem);
    for (const char* area : {"btn_int_complex_inv_impl_close", "obj_int_complex_inv_impl_exit"})
        scene.set(area, On::mouse_down, [this] { Hide(); });
    scene.set("spr_int_complex_inv_impl_back", On::mouse_down, [this] {
        if (!holds(engine.pointer.place())) Hide();
    });
    bind_highlight("btn_int_complex_inv_impl_close", "spr_int_complex_inv_impl_close_focus",
                   CURSOR_HAND);
    bind_highlight("obj_int_complex_inv_impl_exit", "spr_int_complex_inv_impl_exit_focus",
                   CURSOR_DOWN);
}

void IntComplexInv::bind_highlight(const std::string& button, const std::string& focus,
                                   int cursor) {
    const auto light = [this, focus](int shape, Easing easing, double to) {
        engine.cursors.set(shape);
        motion.fade(focus, to, TIME, easing);
    };
    scene.set(button, On::mouse_enter, [=] { light(cursor, ease_out, 1); });
    scene.set(button, On::mouse_leave, [=] { light(CURSOR_DEFAULT, ease_in, 0); });
}

void IntComplexInv::Init(double pos_z) {
    Widget::Init(pos_z - 0.5); // just behind the inventory, which stays in reach
}

void IntComplexInv::ShowComplexItem(const std::string& item) {
    if (IsOnScreen()) return Hide();
    const std::string close_up = "inv_complex_" + item;
    events.CallRoomEventHandlers(close_up);
    Show(close_up);
    hint_highlight.DeleteHintFx();
}

void IntComplexInv::run_hooks(const std::string& close_up, const std::string& step,
                              const std::string& operation) {
    hooks.Run(step, close_up, RULES, piece(close_up, 3) + operation);
}

/// Where the item lies in the inventory, or the middle of the lower edge if it has gone.
Vec IntComplexInv::slot(const std::string& close_up) const {
    const std::string holder = "hub_int_inventory_" + piece(close_up, 3);
    return {scene.exists(holder) ? scene.place_in(holder, look).x : 0, SCREEN.y / 2};
}

/// True for a point on the item, or between its parts.
bool IntComplexInv::holds(Vec point) const {
    std::vector<Vec> corners;
    if (const engine::Object* item = scene.find(current_)) add_corners(*item, corners);
    return !corners.empty() && engine::bounds_of(corners).holds(point);
}

void IntComplexInv::Show(const std::string& close_up) {
    if (IsOnScreen()) {
        next_ = close_up;
        return Hide();
    }
    if (state_ != State::hidden) return;
    state_ = State::showing;
    current_ = close_up;
    whereabouts.CloseSubRoom();
    notes.NoteHide(); // while one is open, no thing can be used
    locks.LockCustom("complex", 1);
    scene.set(name, {{active, 1}, {visible, 1}, {input, 1}});
    scene.set(close_up, {{input, 0},
                         {croprect_init, 1},
                         {croprect_x, -SCREEN.x / 2},
                         {croprect_y, -SCREEN.y / 2},
                         {croprect_w, SCREEN.x},
                         {croprect_h, SCREEN.y}});
    scene.attach(close_up, look);
    const Vec from = slot(close_up);
    motion.animate(name, alp, {{0, ease_in_out, 0}, {TIME, ease_in_out, 1}}, [this, close_up] {
        locks.LockCustom("complex", 0);
        state_ = State::shown;
        scene.set(close_up, input, 1);
        run_hooks(close_up, "Open", "_open");
    });
    motion.animate(close_up, scale_xy, {{0, linear, 0, 0}, {TIME, linear, 1, 1}});
    motion.animate(close_up, pos_xy, {{0, linear, from.x, from.y}, {TIME, linear, 0, 0}});
    run_hooks(close_up, "PreOpen", "_preopen");
}

void IntComplexInv::Hide() {
    if (!IsOnScreen()) return;
    if (only_things_to_take())
        take_things();
    else
        close();
}

bool IntComplexInv::CloseByKey() {
    const bool was_open = IsOnScreen();
    Hide();
    return was_open;
}

/// True if nothing is left to do here but to take things.
bool IntComplexInv::only_things_to_take() const {
    return zones.ZzCompleteCheck(current_, "get", true) && !zones.ZzCompleteCheck(current_, "get");
}

/// Takes them for the player. The last one closes the close-up, as it always does.
void IntComplexInv::take_things() {
    const std::string close_up = current_;
    for (const auto& [step, record] : hint.all())
        if (record.zz == close_up && record.type == "get" && !progress.IsEventDone(step))
            engine.calls.call(RULES, step);
}

void IntComplexInv::close() {
    state_ = State::hiding;
    const std::string close_up = current_;
    scene.set(name, input, 0);
    motion.animate(name, alp, {{0, ease_in_out, 1}, {TIME, ease_in_out, 0}}, [this, close_up] {
        scene.set(name, {{active, 0}, {visible, 0}});
        scene.detach(close_up);
        state_ = State::hidden;
        current_.clear();
        run_hooks(close_up, "Close", "_close");
        if (!next_.empty()) Show(std::exchange(next_, {}));
    });
    motion.animate(close_up, scale_xy, {{0, linear, 1, 1}, {TIME, linear, 0, 0}});
    run_hooks(close_up, "PreClose", "_preclose");
    // Closing it also leaves a puzzle that is not solved.
    if (const std::string puzzle = puzzles.current_mg; !puzzle.empty())
        puzzles.MiniGameHide(puzzle);
    const Vec to = slot(close_up);
    motion.animate(close_up, pos_xy, {{0, linear, 0, 0}, {TIME, linear, to.x, to.y}});
}

} // namespace game
