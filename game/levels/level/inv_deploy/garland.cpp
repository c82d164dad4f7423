#include "game/levels/level/inv_deploy/garland.h"

#include "game/places/angles.h"
#include "game/places/hover.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"

#include <cmath>

namespace game {

namespace {

using Wire = Tangle::Wire;

constexpr char ROOT[] = "obj_garland_root", HAND[] = "obj_garland_drag";
constexpr double WIRE_LENGTH = 62; // of its picture
constexpr double LAMPS_DEPTH = 10000;

std::string picture(const std::string& name) {
    return "assets/levels/level/inv_deploy/inv_complex_garland/" + name;
}

std::string part(const char* name, int lamp) {
    return name + std::to_string(lamp + 1);
}
std::string holder(int lamp) {
    return part("obj_garland_lamp_", lamp);
}
std::string name_of(Wire wire) {
    return part("spr_garland_wire_", wire.from) + "_" + std::to_string(wire.to + 1);
}

} // namespace

// -- lamps and wires

void Garland::hang_untangled() {
    if (!scene.exists(ROOT) || scene.exists(holder(0))) return;
    board = restored<Tangle>(progress.get(win_step(), "state"));
    if (!board.solved()) board = Tangle::untangled();
    build();
    for (int lamp = 0; lamp < Tangle::LAMPS; ++lamp)
        scene.set(part("spr_garland_light_", lamp), alp, 1); // already lit, so nothing chimes
    show_board();
}

void Garland::build() {
    for (int lamp = 0; lamp < Tangle::LAMPS; ++lamp) add_lamp(lamp);
    for (const Wire wire : Tangle::WIRES) add_wire(wire);
    scene.set(HAND, On::drag_start, [this] { sound.SoundSfx("aud_drag_lamp"); });
    scene.set(HAND, On::drag_move, [this] { carry(); });
    scene.set(HAND, On::drop, [this] { drop(); });
}

void Garland::add_lamp(int lamp) {
    const std::string bulb = part("spr_garland_lamp_", lamp),
                      glow = part("spr_garland_light_", lamp);
    scene.create(holder(lamp), Kind::group, ROOT);
    scene.create(bulb, Kind::picture, holder(lamp));
    scene.create(glow, Kind::picture, bulb);
    for (const std::string& object : {bulb, glow}) {
        scene.set(object, {{width, 52}, {height, 66}});
        scene.set(object, Words::res, picture(std::to_string((lamp + 1) % 5 + 1)));
    }
    scene.set(bulb, {{pos_y, 17.5}, {repeats, 1}});
    scene.set(glow, {{blendmode, 2}, {alp, 0}, {input, 0}});
    on_click(*this, bulb, [this, lamp] { take(lamp); }, {.shape = CURSOR_GET});
}

void Garland::add_wire(Wire wire) {
    const std::string name = name_of(wire);
    scene.create(name, Kind::picture, ROOT);
    scene.set(name, {{width, WIRE_LENGTH},
                     {height, 8},
                     {drawoff_x, WIRE_LENGTH / 2}, // it starts at its lamp
                     {pos_z, -2},
                     {input, 0}});
    scene.set(name, Words::res, picture("wire"));
}

void Garland::show_board() {
    for (int lamp = 0; lamp < Tangle::LAMPS; ++lamp) {
        const Vec at = board.lamps[lamp];
        scene.set(holder(lamp),
                  {{pos_x, at.x}, {pos_y, at.y}, {pos_z, LAMPS_DEPTH - at.x + at.y / 2000}});
    }
    for (const Wire wire : Tangle::WIRES) {
        const Vec from = board.lamps[wire.from], to = board.lamps[wire.to];
        scene.set(name_of(wire), {{pos_x, from.x},
                                  {pos_y, from.y},
                                  {ang, AngGip(from, to)},
                                  {scale_x, distance(from, to) / WIRE_LENGTH}});
    }
    for (std::size_t one = 0; one < Tangle::WIRES.size(); ++one)
        for (std::size_t other = 0; other < one; ++other)
            sparkle(Tangle::WIRES[other], Tangle::WIRES[one]);
    light(board.solved());
}

/// Puts sparks where two wires cross.
void Garland::sparkle(Wire one, Wire other) {
    const std::string sparks = "fx_garland_" + name_of(one) + "_" + name_of(other);
    const auto at = board.crossing(one, other);
    if (!scene.exists(sparks)) {
        if (!at) return;
        const std::string stars = sparks + "_sparkles"; // plain sparks hardly show on a lamp
        scene.create(sparks, Kind::group, ROOT);
        scene.create(stars, Kind::particles, sparks);
        scene.set(stars, {{width, 20}, {height, 20}});
        scene.set(sparks, {{pos_z, LAMPS_DEPTH + 1}, {input, 0}}); // no lamp hides them
    }
    scene.set(sparks, visible, at.has_value());
    if (at) scene.set(sparks, pos_xy, *at);
}

/// Lights all lamps or none: a single crossing keeps all of them dark.
void Garland::light(bool on) {
    const std::string hum = Sound::path("aud_lamps_light_on");
    bool lights_up = false;
    for (int lamp = 0; lamp < Tangle::LAMPS; ++lamp) {
        const std::string glow = part("spr_garland_light_", lamp);
        lights_up |= on && scene.get(glow, alp) < 1;
        motion.fade(glow, on, 1 / 3.0);
    }
    if (!on || lights_up) engine.sounds.stop(hum, 0.15);
    if (lights_up) engine.sounds.play(hum, engine::Channel::sfx, false, 0.25);
}

// -- a lamp in the hand

void Garland::take(int lamp) {
    carried_ = lamp;
    engine.pointer.start_drag(HAND);
}

/// Moves the lamp with the pointer, as far as there is room for it.
void Garland::carry() {
    const Vec hand = scene.to_object(engine.pointer.place(), ROOT);
    const Vec at = {std::floor(hand.x), std::floor(hand.y)};
    if (at == board.lamps[carried_] || !board.has_room(carried_, at)) return;
    board.lamps[carried_] = at;
    show_board();
}

void Garland::drop() {
    sound.SoundSfx("aud_drop_lamp");
    cursor.ShCur(CURSOR_DEFAULT);
    moved();
}

// -- reset, skip and win

/// Saves the winning board too, since the lamps stay where the player has put them.
void Garland::celebrate(Action end) {
    save();
    end();
}

void Garland::change_to(const Tangle& tangle, Action end) {
    constexpr double TIME = 0.35;
    run(*this,
        {fade(ROOT, 1, 0, TIME), call([=, this] {
             board = tangle;
             show_board();
         }),
         fade(ROOT, 0, 1, TIME)},
        std::move(end));
}

} // namespace game
