#include "game/core/subroom.h"

#include "game/core/hooks.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"

#include <utility>

namespace game {

namespace {
constexpr char LAYER[] = "subroom";
constexpr char BLACK[] = "spr_subroom_black_screen"; // dims the room behind the zone
constexpr double DIM = 0.8, TIME = 0.5;
} // namespace

Subroom::Subroom(const Services& services) : Module(services, "subroom") {
    scene.attach(LAYER, hub::LEVEL);
}

void Subroom::Define(const std::string& zone, const std::string& step, Action action) {
    engine.calls.add(zone, step, [action = std::move(action)](const Arguments&) { action(); });
}

void Subroom::Open(const std::string& zone, Vec pos_beg, Vec pos_end) {
    if (IsShown()) return;
    open_anim_ = true;
    room.SetCurrentRoomActive(false);
    room.SetCurrentRoomInput(false);
    scene.set(LAYER, {{input, 1}, {visible, 1}, {active, 1}});
    current_ = zone;
    pos_beg_ = pos_beg;
    scene.attach(BLACK, LAYER);
    scene.set(zone, {{pos_z, 1}, {input, 0}});
    scene.attach(zone, LAYER);
    const double w = scene.get(zone, width), h = scene.get(zone, height);
    scene.set(zone, {{croprect_init, 1},
                     {croprect_x, -w / 2},
                     {croprect_y, -h / 2},
                     {croprect_w, w},
                     {croprect_h, h}});

    sound.SoundSfx("aud_zoom_in_zz");
    const Keys fade = {{0, linear, 0}, {TIME / 2, ease_out, 1}, {TIME, linear, 1}};
    const Keys way = {{0, linear, pos_beg.x, pos_beg.y}, {TIME, ease_out, pos_end.x, pos_end.y}};
    const Keys growth = {{0, ease_in, 0, 0}, {TIME, ease_out, 1, 1}};
    motion.animate(zone, alp, fade, [this] { Shown(); });
    motion.animate(zone, pos_xy, way);
    motion.animate(zone, scale_xy, growth);
    motion.animate(BLACK, alp, {{0, linear, 0}, {TIME, linear, DIM}});
    interface.ShowFrameSubroom(fade, way, growth);
    interface.ConstructFrameSubroom(w, h);
    hooks.Run("PreOpen", zone);
}

void Subroom::Shown() {
    scene.set(current_, input, 1);
    hooks.Run("Open", current_);
    open_anim_ = false;
}

void Subroom::Close() {
    if (current_.empty() || close_anim_) return;
    close_anim_ = true;
    open_anim_ = false;
    scene.set(current_, input, 0);
    hooks.Run("PreClose", current_);

    sound.SoundSfx("aud_zoom_out_zz");
    const Vec scale{scene.get(current_, scale_x), scene.get(current_, scale_y)};
    const Vec from = scene.get_place(current_);
    const double opacity = scene.get(current_, alp), time = TIME * scale.x;
    const Keys fade = {{0, linear, opacity}, {time / 2, linear, opacity}, {time, ease_out, 0}};
    const Keys way = {{0, linear, from.x, from.y}, {time, ease_out, pos_beg_.x, pos_beg_.y}};
    const Keys shrinking = {{0, linear, scale.x, scale.y}, {time, ease_out, 0, 0}};
    motion.animate(current_, alp, fade, [this] { Hidden(); });
    motion.animate(current_, pos_xy, way);
    motion.animate(current_, scale_xy, shrinking);
    motion.animate(BLACK, alp, {{0, linear, DIM}, {time, linear, 0}});
    interface.HideFrameSubroom(fade, way, shrinking);
    leave_puzzle();
    interface.BBTHideLipSink(current_);
}

/// Leaves an unfinished puzzle of the closing zone; a minigame that has zones of its own goes on.
void Subroom::leave_puzzle() {
    const std::string puzzle =
        puzzles.current_mg.empty() ? short_name(current_) : puzzles.current_mg;
    const std::string win = "win_" + puzzle;
    if (!progress.has_record(win)) return;
    const HintRecord* record = hint.find(win);
    if (!puzzles.current_mg.empty() && record && record->zz.starts_with("mg_")) return;
    if (progress.IsEventStart(win) && !progress.IsEventDone(win)) puzzles.MiniGameHide(puzzle);
}

void Subroom::Hidden() {
    close_anim_ = false;
    hooks.Run("Close", current_);
    scene.detach(current_);
    scene.detach(BLACK);
    scene.set(LAYER, {{input, 0}, {visible, 0}, {active, 0}});
    current_.clear();
    room.SetCurrentRoomActive(true);
    room.SetCurrentRoomInput(true);
}

} // namespace game
