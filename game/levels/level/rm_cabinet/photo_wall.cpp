#include "game/levels/level/rm_cabinet/photo_wall.h"

#include "game/core/timers.h"
#include "game/presentation/cursor.h"
#include "game/presentation/sound.h"

#include <utility>

namespace game {

namespace {

constexpr int PIECES = Photo::PIECES;
constexpr double AT_REST = 0.5, TIME = 0.35;
constexpr double REACH = 30; // a piece is on its place when their middles are that near

std::string piece(int number) {
    return "spr_photowall_" + std::to_string(number);
}
std::string place(int number) {
    return "spr_photowall_place_" + std::to_string(number);
}

} // namespace

void PhotoWall::build() {
    for (int number = 1; number <= PIECES; ++number) bind(number);
}

void PhotoWall::show_board() {
    for (int number = 1; number <= PIECES; ++number) show(number, board.placed[number - 1]);
}

void PhotoWall::scatter(double seconds) {
    for (int number = 1; number <= PIECES; ++number) {
        const std::string torn = "spr_photowall_fake_" + std::to_string(number);
        const Vec from = scene.get_place(torn), to = scene.get_place(piece(number));
        for (const std::string& name : {torn, piece(number)})
            motion.animate(name, pos_xy, {{0, 0, from.x, from.y}, {seconds, 3, to.x, to.y}});
        motion.animate(torn, scale_xy, {{seconds, 3, AT_REST, AT_REST}});
    }
}

void PhotoWall::show(int number, bool on_wall) {
    scene.set(piece(number), {{input, !on_wall}, {alp, !on_wall}});
    scene.set(place(number), alp, on_wall);
}

// -- a piece in the hand

void PhotoWall::bind(int number) {
    const std::string name = piece(number);
    scene.set(name, {{drag, 1}, {realdrag, 1}, {scale_x, AT_REST}, {scale_y, AT_REST}});
    scene.set(place(number), {{inputrect_init, 1},
                              {inputrect_x, -REACH},
                              {inputrect_y, -REACH},
                              {inputrect_w, 2 * REACH},
                              {inputrect_h, 2 * REACH}});
    scene.set(name, On::mouse_enter, [this, number] {
        cursor.ShCur(CURSOR_GET);
        grow(number, 0.6, 1.5 - scene.get(piece(number), scale_x));
    });
    scene.set(name, On::mouse_leave, [this, number] {
        cursor.ShCur(CURSOR_DEFAULT);
        grow(number, AT_REST, 0.5 + scene.get(piece(number), scale_x));
    });
    scene.set(name, On::drag_start, [this, number] {
        sound.SoundSfx("aud_get_stuff");
        grow(number, 1, 1.5 - scene.get(piece(number), scale_x));
    });
    scene.set(name, On::drop, [this, number] { drop(number); });
}

/// A larger one lies in front of the others.
void PhotoWall::grow(int number, double scale, double seconds) {
    const std::string name = piece(number);
    motion.animate(name, scale_xy, {{seconds / 4, 3, scale, scale}});
    motion.animate(name, pos_z, {{seconds / 4, 3, scale == AT_REST ? 0.0 : 100.0}});
}

void PhotoWall::drop(int number) {
    const std::string name = piece(number);
    sound.SoundSfx("aud_put_picture_part");
    if (engine.pointer.dropped_on(name, place(number))) {
        show(number, true);
        scene.set(name, {{scale_x, AT_REST}, {scale_y, AT_REST}});
        board.placed[number - 1] = 1;
        return moved();
    }
    const double way = (1.5 - scene.get(name, scale_x)) / 4;
    const Vec from = scene.place_in(name, scene.parent(name)), home = scene.get_place(name);
    motion.animate(name, pos_xy, {{0, 0, from.x, from.y}, {way, 3, home.x, home.y}});
    grow(number, AT_REST, 4 * way);
}

// -- anew, or over

/// The pieces fade over: onto the wall, or off it.
void PhotoWall::move_all(int to, Action end) {
    for (int number = 1; number <= PIECES; ++number) {
        if (std::exchange(board.placed[number - 1], to) == to) continue;
        motion.animate(place(number), alp, {{0, 0, 1.0 - to}, {TIME, 0, double(to)}});
        motion.animate(piece(number), alp, {{0, 0, double(to)}, {TIME, 0, 1.0 - to}});
        scene.set(piece(number), input, !to);
    }
    timers.StartTimer(TIME, std::move(end));
}

} // namespace game
