#include "game/levels/level/mg_fight/foes.h"

#include "game/core/names.h"

namespace game {

std::string Foes::label(int color) const {
    return "txt_" + short_name(foe(color));
}

void Foes::write_smaller() {
    for (int color = 1; color <= Grudges::BLOCK_TYPES; ++color)
        scene.set(label(color), {{font_size, 36}, {pos_y, scene.get(label(color), pos_y) + 10}});
}

void Foes::show(const Grudges& battle, double seconds) {
    for (int color = 1; color <= Grudges::BLOCK_TYPES; ++color) show(battle, color, seconds);
}

void Foes::show(const Grudges& battle, int color, double seconds) {
    const std::string picture = "spr_" + short_name(foe(color));
    const bool locked = battle.locked(color);
    const double light = locked ? 0.6 : 1;
    scene.set(label(color), Words::text, std::to_string(battle.life(color)));
    motion.animate(picture, alp, {{seconds, linear, battle.life(color) > 0 ? 1.0 : 0.0}});
    motion.animate(picture, engine::Property::color, {{seconds, linear, light, light, light}});
    if (color == 1) show_lock(locked, seconds);
}

void Foes::show_lock(bool locked, double seconds) {
    const std::string lock = "anm_" + short_name(foe(1)) + "_lock";
    const bool springs = !locked && seconds > 0 && scene.get(lock, alp) == 1;
    if (locked) motion.pose(lock, "lock", 0);
    if (springs) motion.play(lock, "lock");
    motion.animate(lock, alp, {{springs ? 3 * seconds : seconds, ease_in, locked ? 1.0 : 0.0}});
}

void Foes::flinch(int color) {
    motion.animate(foe(color), scale_xy, {{0.05, ease_out, 1.12, 0.88}, {0.3, ease_in_out, 1, 1}});
}

void Foes::berta_plays(const char* function, Action end) {
    const std::string stirred = berta_ + "_changer";
    motion.animate(berta_, alp, {{0.25, ease_in, 0}});
    motion.animate(stirred, alp, {{0.25, ease_out, 1}});
    motion.play(stirred, function, [=, this, end = std::move(end)] {
        motion.animate(berta_, alp, {{0.25, ease_out, 1}});
        motion.animate(stirred, alp, {{0.25, ease_in, 0}});
        if (end) end();
    });
}

} // namespace game
