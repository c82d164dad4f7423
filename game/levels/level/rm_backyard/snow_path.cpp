#include "game/levels/level/rm_backyard/snow_path.h"

#include "game/core/subroom.h"
#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"

#include <algorithm>

namespace game {

namespace {

constexpr char COURIER[] = "anm_snowpath_anm_man", FOG_TICK[] = "tmr_snowpath_tmr";
constexpr double ABOVE_MARKER = 30, PACE = 90; // pixels, and pixels a second

constexpr struct {
    const char* name;
    Vec direction;
} ARROWS[] = {{"spr_snowpath_up", {0, -1}},
              {"spr_snowpath_down", {0, 1}},
              {"spr_snowpath_right", {1, 0}},
              {"spr_snowpath_left", {-1, 0}}};

struct Hazard {
    std::vector<int> markers; // that set it off
    const char* sound;
};
const std::array<Hazard, Journey::HAZARDS> HAZARDS = {{{{4}, "aud_firtreefall"},
                                                       {{18, 20}, "aud_firtreefall"},
                                                       {{6}, "aud_holeontheroad"},
                                                       {{8}, "aud_wolfsontheroad"},
                                                       {{22, 23}, "aud_bearontheroad"}}};
const Objects SQUARES = numbered("spr_snowpath_square_", Journey::SQUARES),
              SPRITES = numbered("anm_snowpath_anm_let_", Journey::HAZARDS),
              FUNCTIONS = numbered("let_", Journey::HAZARDS);

engine::Rect area_of(const engine::Scene& scene, const std::string& object) {
    const Vec size{scene.get(object, width), scene.get(object, height)};
    const Vec corner = scene.get_place(object) - size * 0.5;
    return {corner.x, corner.y, size.x, size.y};
}

} // namespace

void SnowPath::build() {
    for (const auto& arrow : ARROWS)
        on_click(*this, arrow.name, [this, &arrow] { go(arrow.direction); },
                 {.seconds = 0, .strength = 0.5});
    // What has cleared since the last move is not kept.
    subroom.Define("zz_snowpath", "PreOpen", [this] { show_board(); });
    subroom.Define("zz_snowpath", "PreClose", [this] { timers.StopTimer(FOG_TICK); });
}

void SnowPath::show_board() {
    scene.set(COURIER, pos_xy, standing_on(board.pos));
    for (int i = 0; i < Journey::SQUARES; ++i) scene.set(SQUARES[i], alp, board.fogOfWar[i]);
    for (int i = 0; i < Journey::HAZARDS; ++i) {
        motion.pose(SPRITES[i], FUNCTIONS[i], board.LockAnims[i] ? LAST_FRAME : 0);
        scene.set(SPRITES[i], alp, 1);
    }
}

Vec SnowPath::standing_on(int marker) const {
    return scene.get_place("spr_snowpath_marker_" + std::to_string(marker)) - Vec{0, ABOVE_MARKER};
}

// -- a move

/// The nearest marker that lies exactly in that direction, if any.
std::optional<int> SnowPath::next_marker(Vec direction) const {
    const Vec here = standing_on(board.pos);
    std::optional<int> nearest;
    double shortest = 0;
    for (int marker = 1; marker <= Journey::MARKERS; ++marker) {
        const Vec way = standing_on(marker) - here;
        const double ahead = way.x * direction.x + way.y * direction.y;
        if (ahead <= 0 || way != direction * ahead || (nearest && ahead >= shortest)) continue;
        nearest = marker;
        shortest = ahead;
    }
    return nearest;
}

void SnowPath::go(Vec direction) {
    sound.SoundSfx("aud_clk_ho");
    const std::optional<int> marker = next_marker(direction);
    if (!marker || !begin_move()) return;
    scene.set(COURIER, scale_x, direction.x < 0 ? -1 : 1);
    motion.play(COURIER, "walk");
    clear_fog();
    run(*this, {walk_to(*marker), change(pose(COURIER, "walk", 0)), hazard_at(*marker)}, [this] {
        keep_fog();
        moved();
    });
}

Act SnowPath::walk_to(int marker) {
    const Vec from = standing_on(std::exchange(board.pos, marker)), to = standing_on(marker);
    return glide(COURIER, to, distance(from, to) / PACE);
}

Act SnowPath::hazard_at(int marker) {
    Acts happens;
    for (int i = 0; i < Journey::HAZARDS; ++i)
        if (std::ranges::count(HAZARDS[i].markers, marker) &&
            !std::exchange(board.LockAnims[i], true))
            happens.push_back(play(SPRITES[i], FUNCTIONS[i], HAZARDS[i].sound));
    return together(happens);
}

/// Clears the fog around the courier, again and again while he walks and once more when he stops.
void SnowPath::clear_fog() {
    const engine::Rect courier = area_of(scene, COURIER);
    for (const std::string& square : SQUARES)
        if (scene.get(square, alp) == 1 && area_of(scene, square).meets(courier))
            motion.fade(square, 0, 0.3);
    if (scene.get(COURIER, playing) != 0) timers.StartTimer(FOG_TICK, 0.4, [this] { clear_fog(); });
}

void SnowPath::keep_fog() {
    for (int i = 0; i < Journey::SQUARES; ++i) board.fogOfWar[i] = scene.get(SQUARES[i], alp) > 0;
}

// -- reset, skip and win

/// Makes the courier fade away and appear at that marker, unless he is already there.
Act SnowPath::leap_to(int marker) const {
    if (board.pos == marker) return together({});
    const Vec from = standing_on(board.pos), to = standing_on(marker);
    return together(
        {animate(COURIER, alp, {{0.4, linear, 0}, {0.8, linear, 1}}),
         animate(COURIER, pos_xy, {{0.4, linear, from.x, from.y}, {0.41, linear, to.x, to.y}})});
}

void SnowPath::reset(Action end) {
    timers.StopTimer(FOG_TICK);
    Acts anew = {leap_to(1)};
    for (const std::string& square : SQUARES)
        anew.push_back(animate(square, alp, {{1, linear, 1}}));
    for (const std::string& hazard : SPRITES) anew.push_back(fade(hazard, 1, 0, 0.4));
    run(*this, {together(anew)}, [this, end = std::move(end)] { PuzzleWith::reset(end); });
}

void SnowPath::celebrate(Action end) {
    const Keys blink = {{0, linear, 0}, {0.5, linear, 1}, {1, linear, 0}, {1.5, linear, 1}};
    run(*this,
        {hear("aud_win_snowpath"), leap_to(Journey::GOAL),
         together({fade("obj_snowpath_mmg_fogofwar", 1, 0, 0.4),
                   animate("spr_snowpath_light_victory", alp, blink)})},
        std::move(end));
}

} // namespace game
