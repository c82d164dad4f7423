#include "game/levels/level/rm_secondfloor/sliding_tiles.h"

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

constexpr char CARRIER[] = "spr_phonetable_drag"; // invisible; it is dragged instead of the tile
constexpr char KNOCK[] = "aud_hit_puzzle_part";
constexpr double PITCH = 146;

std::string object(int tile) {
    return "spr_phonetable_" + std::to_string(tile);
}

Vec place_of(Cell cell) {
    return {PITCH * cell.column, PITCH * cell.row};
}

/// The nearest cell; halfway between two, the upper or left one.
Cell nearest(Vec place) {
    const auto line = [](double at) { return static_cast<int>(std::ceil(at / PITCH - 0.5)); };
    return {line(place.x), line(place.y)};
}

Cell back(Cell way) {
    return {-way.column, -way.row};
}

} // namespace

void SlidingTiles::build() {
    for (int tile = 1; tile <= Cross::TILES; ++tile) {
        on_click(*this, object(tile), [this, tile] { take(tile); }, {.shape = CURSOR_GET});
        scene.set(object(tile), repeats, 1);
    }
    scene.set(CARRIER, On::drag_move, [this] { pull(); });
    scene.set(CARRIER, On::drop, [this] { let_go(); });
}

void SlidingTiles::show_board() {
    for (int tile = 1; tile <= Cross::TILES; ++tile)
        scene.set(object(tile), pos_xy, place_of(board.cell_of(tile)));
}

// -- a tile in the hand

Vec SlidingTiles::pointer() const {
    return scene.to_object(engine.pointer.place(), scene.parent(CARRIER));
}

void SlidingTiles::take(int tile) {
    held_ = {tile, pointer()};
    sound.SoundSfx("aud_drag_puzzle_part");
    engine.pointer.start_drag(CARRIER);
}

void SlidingTiles::pull() {
    constexpr double SLACK = 5;
    const Vec pulled = pointer() - held_.grip;
    const double across = std::abs(pulled.x), down = std::abs(pulled.y);
    if (!held_.way && std::max(across, down) <= SLACK) return;
    if (!held_.way) held_.way = across > down ? Cell{1, 0} : Cell{0, 1};

    const Vec wanted = place_of(board.cell_of(held_.tile)) + pulled,
              first = place_of(board.farthest(held_.tile, back(*held_.way))),
              last = place_of(board.farthest(held_.tile, *held_.way)),
              now{std::clamp(wanted.x, first.x, last.x), std::clamp(wanted.y, first.y, last.y)};
    knock(now != scene.get_place(object(held_.tile)) && (now == first || now == last));
    scene.set(object(held_.tile), pos_xy, now);
}

/// Plays a sound when the tile runs into something, but not again while it is pressed against it.
void SlidingTiles::knock(bool now) {
    const std::string rest = std::string("tmr_sfx_") + KNOCK;
    if (now && !timers.IsRunning(rest)) {
        sound.SoundSfx(KNOCK);
        timers.StartTimer(rest, 0.1, [] {});
    } else if (!now && held_.knocks) {
        engine.sounds.stop(Sound::path(KNOCK), 0.2);
    }
    held_.knocks = now;
}

void SlidingTiles::let_go() {
    constexpr double SPEED = 500;
    if (!begin_move()) return show_board();
    const int tile = held_.tile;
    const Vec from = scene.get_place(object(tile));
    const Cell cell = nearest(from);
    const Vec to = place_of(cell);
    board.slide(tile, cell);
    const bool knocks = from != to && (board.farthest(tile, *held_.way) == cell ||
                                       board.farthest(tile, back(*held_.way)) == cell);
    motion.animate(object(tile), pos_xy,
                   {{engine::distance(from, to) / SPEED, ease_in_out, to.x, to.y}}, [this, knocks] {
                       if (knocks) sound.SoundSfx(KNOCK);
                       moved();
                   });
}

// -- reset, skip and win

void SlidingTiles::lay(const Cross& cross, Action end) {
    constexpr double TIME = 0.5;
    if (board == cross) return end();
    board = cross;
    sound.SoundSfx("aud_reset_puzzle");
    for (int tile = 1; tile <= Cross::TILES; ++tile) {
        const Vec to = place_of(board.cell_of(tile));
        motion.animate(object(tile), pos_xy, {{TIME, ease_in_out, to.x, to.y}});
    }
    timers.StartTimer(TIME, std::move(end));
}

void SlidingTiles::celebrate(Action end) {
    sound.SoundSfx("aud_win_puzzle_phonetable");
    for (int tile = 1; tile <= Cross::TILES; ++tile)
        motion.animate(object(tile) + "_light", alp, {{0.5, linear, 0.5}, {1, linear, 0}});
    timers.StartTimer(1, std::move(end));
}

} // namespace game
