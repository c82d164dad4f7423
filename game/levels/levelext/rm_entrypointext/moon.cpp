#include "game/levels/levelext/rm_entrypointext/moon.h"

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char MOON[] = "spr_tableext_moon";
constexpr double TIME = 0.5;

Vec place_of(const Moon& moon) {
    constexpr double PIXELS = 20;
    return {PIXELS * moon.at[0], PIXELS * moon.at[1]};
}

} // namespace

void MoonAndRays::build() {
    const auto rays = scene.children("obj_tableext_win_worktableext_root_rays");
    for (std::size_t i = 0; i < std::size(Moon::RAYS); ++i) {
        on_click(*this, rays.at(i), [this, ray = rays[i], i] { click(ray, Moon::RAYS[i]); },
                 {.seconds = 0.2});
        scene.set(rays[i], repeats, 1);
    }
    save(); // the profile tells where the moon is from the first look at it
}

void MoonAndRays::show_board() {
    for (const char* moon : {MOON, "spr_tableext_cover_moon", "spr_entrypointext_cover_moon"})
        scene.set(moon, pos_xy, place_of(board));
}

/// No ray pulls the moon out of the sky.
void MoonAndRays::click(const std::string& ray, Moon::Way way) {
    const Moon next = board.pulled(way);
    if (!next.possible() || !begin_move()) return;
    sound.SoundSfx("aud_clk_ray_sun");
    motion.animate(ray, scale_xy,
                   {{TIME / 6, ease_in_out, 0.9, 0.9}, {TIME / 3, ease_in_out, 1, 1}});
    glide_to(next, [this] { moved(); });
}

void MoonAndRays::glide_to(Moon moon, Action end) {
    board = moon;
    const Vec to = place_of(moon);
    motion.animate(MOON, pos_xy, {{TIME, ease_in_out, to.x, to.y}}, [this, end = std::move(end)] {
        show_board();
        end();
    });
}

void MoonAndRays::celebrate(Action end) {
    sound.SoundSfx("aud_win_tableext");
    timers.StartTimer(1, std::move(end));
}

} // namespace game
