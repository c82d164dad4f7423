#include "game/rules/hint_highlight.h"

#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/item_use.h"

#include <cmath>
#include <numbers>

namespace game {

namespace {
constexpr char ZONE_BUTTON[] = "obj_int_frame_subroom_button"; // on the frame of every zone
constexpr int STREAMS = 6;
constexpr double FAR = 500, NEAR = 40; // from the thing
constexpr double FADE = 0.4, HOLD = 1.5;
} // namespace

void draw_hint_ring(engine::Scene& scene, const std::string& holder, double size) {
    const std::string ring = "spr_" + holder + "_ring";
    scene.create(ring, Kind::picture, holder);
    scene.set(ring, Words::res, "assets/interface/resources/hint_ring");
    scene.set(ring, {{width, size}, {height, size}, {input, 0}});
}

Vec where_to_click(const engine::Engine& engine, const std::string& target) {
    constexpr int TRIES = 4;
    const Vec at = engine.scene.place(target);
    const engine::Object* there = engine.pointer.hit(at);
    return there && there->name == target ? at : engine.pointer.reach(target, TRIES).value_or(at);
}

void HintHighlight::HintShowAnm(const std::string& target, bool in_close_up) {
    const std::string holder = "obj_hint_" + target;
    if (!scene.exists(target) || scene.exists(holder)) return;
    sound.SoundOnce("aud_use_hint");
    holders_.insert(holder);
    if (target.starts_with("inv_") || target == COMPANION)
        glow_in_inventory(target, holder);
    else if (target == ZONE_BUTTON)
        spiral_in(target, holder, target);
    else
        spiral_in(target, holder, in_close_up ? "int_complex_inv_impl" : place_shown());
}

/// An open zone takes input, and the room behind it does not.
std::string HintHighlight::place_shown() const {
    const std::string& here = room.GetCurrent();
    const std::string& zone = whereabouts.GetCurrentSubRoom();
    return scene.get(here, input) == 0 && scene.get(zone, input) != 0 ? zone : here;
}

void HintHighlight::spiral_in(const std::string& target, const std::string& holder,
                              const std::string& place) {
    constexpr double PI = std::numbers::pi;
    const double flight = place.starts_with("zz_") ? 0.8 : 1;
    scene.create(holder, Kind::group, place);
    scene.set(holder, pos_xy, scene.to_object(where_to_click(engine, target), place));
    scene.set(holder, {{pos_z, 1000}, {input, 0}});
    draw_hint_ring(scene, holder, 170);
    for (int i = 0; i < STREAMS; ++i) {
        const std::string stream = "pfx_hint_" + target + "_" + std::to_string(i + 1);
        scene.create(stream, Kind::particles, holder);
        scene.set(stream, Words::res, "assets/interface/resources/fx/hint/fx_hint01");
        // Each stream ends where the next one starts: a sixth of a turn further on.
        const double from = 2 * PI * i / STREAMS, to = 2 * PI * (i + 1) / STREAMS;
        motion.animate(stream, pos_xy,
                       {{0, linear, FAR * std::cos(from), FAR * std::sin(from)},
                        {flight, ease_out, NEAR * std::cos(to), NEAR * std::sin(to)}},
                       [this, stream] { motion.stop_emitting(stream); });
    }
    motion.animate(holder, ang, {{0, linear, 0}, {flight, linear, -PI}});
    const std::string timer = "tmr_" + target, ring = "pfx_hint_" + target + "_center";
    scene.create(timer, Kind::timer, holder);
    motion.start_timer(timer, 1, [this, holder, ring] {
        scene.create(ring, Kind::particles, holder);
        scene.set(ring, Words::res, "assets/interface/resources/fx/hint/fx_hint_ring");
        scene.set(ring, scale_xy, {1.6, 1.6});
    });
    motion.animate(holder, alp,
                   {{0, linear, 0},
                    {FADE, linear, 1},
                    {flight + HOLD, linear, 1},
                    {flight + HOLD + FADE, linear, 0}},
                   [this, holder] { scene.remove(holder); });
}

void HintHighlight::glow_in_inventory(const std::string& item, const std::string& holder) {
    interface.InventoryOpen();
    interface.InventoryShowObject(item);
    const std::string glow = "pfx_hint_" + item;
    scene.create(holder, Kind::group, item);
    scene.set(holder, {{pos_z, 1000}, {input, 0}});
    draw_hint_ring(scene, holder, 140);
    scene.create(glow, Kind::particles, holder);
    scene.set(glow, Words::res, "assets/interface/resources/fx/hint/fx_hint_inventory");
    scene.set(glow, scale_xy, {1.6, 1.6});
    motion.animate(holder, alp, {{0, linear, 1}, {2.5, linear, 1}, {2.8, linear, 0}},
                   [this, holder] { scene.remove(holder); });
}

void HintHighlight::DeleteHintFx() {
    for (const std::string& holder : holders_) scene.remove(holder);
    holders_.clear();
    dialog.clear();
}

} // namespace game
