#include "game/levels/level/rm_cabinet/photo_wall.h"

#include "game/presentation/cursor.h"

namespace game {

namespace {
constexpr int PIECES = 6;
constexpr double AT_REST = 0.5;
} // namespace

PhotoWall::PhotoWall(const Services& services)
    : SlotPuzzle(services, {.pieces = numbered("spr_photowall_", PIECES),
                            .slots = numbered("spr_photowall_place_", PIECES),
                            .reach = 30,
                            .seconds = 0.35,
                            .sound_take = "aud_get_stuff",
                            .sound_put = "aud_put_picture_part"}) {}

void PhotoWall::scatter(double seconds) {
    const Objects torn = numbered("spr_photowall_fake_", PIECES);
    for (int piece = 0; piece < PIECES; ++piece) {
        const Vec from = scene.get_place(torn[piece]), to = scene.get_place(layout.pieces[piece]);
        for (const std::string& name : {torn[piece], layout.pieces[piece]})
            motion.animate(name, pos_xy,
                           {{0, linear, from.x, from.y}, {seconds, ease_in_out, to.x, to.y}});
        motion.animate(torn[piece], scale_xy, {{seconds, ease_in_out, AT_REST, AT_REST}});
    }
}

// -- a piece in the hand

void PhotoWall::build(int piece) {
    const std::string& name = layout.pieces[piece];
    scene.set(name, {{scale_x, AT_REST}, {scale_y, AT_REST}});
    // A piece that flies back shrinks on its way, wherever the pointer is.
    const auto flies = [this, name] { return motion.animating(name, pos_xy); };
    scene.set(name, On::mouse_enter, [this, name, flies] {
        cursor.ShCur(CURSOR_GET);
        if (!flies()) grow(name, 0.6, 1.5 - scene.get(name, scale_x));
    });
    scene.set(name, On::mouse_leave, [this, name, flies] {
        cursor.ShCur(CURSOR_DEFAULT);
        if (!flies()) grow(name, AT_REST, 0.5 + scene.get(name, scale_x));
    });
}

void PhotoWall::taken(int piece) {
    const std::string& name = layout.pieces[piece];
    grow(name, 1, 1.5 - scene.get(name, scale_x));
}

/// A piece that is dropped beside its place goes back to where it lay.
void PhotoWall::dropped(int piece, bool on_slot) {
    const std::string& name = layout.pieces[piece];
    if (on_slot) return scene.set(name, {{scale_x, AT_REST}, {scale_y, AT_REST}});
    const double way = (1.5 - scene.get(name, scale_x)) / 4;
    const Vec from = scene.place_in(name, scene.parent(name)), to = home(piece);
    motion.animate(name, pos_xy, {{0, linear, from.x, from.y}, {way, ease_in_out, to.x, to.y}});
    grow(name, AT_REST, 4 * way);
}

/// Scales a piece. One that is enlarged lies in front of the others.
void PhotoWall::grow(const std::string& piece, double scale, double seconds) {
    motion.animate(piece, scale_xy, {{seconds / 4, ease_in_out, scale, scale}});
    motion.animate(piece, pos_z, {{seconds / 4, ease_in_out, scale == AT_REST ? 0.0 : 100.0}});
}

} // namespace game
