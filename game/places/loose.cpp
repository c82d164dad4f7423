#include "game/places/loose.h"

#include "game/rules/locks.h"

#include <algorithm>

namespace game {

namespace {

/// True if the object answers clicks and does not belong to the board.
bool is_button(const Services& s, const engine::Object* under, const std::string& board) {
    if (!under || under->name == board || s.scene.is_below(under->name, board)) return false;
    return under->properties[On::mouse_down] || s.scene.is_below(under->name, hub::INTERFACE);
}

bool lies_free(const Services& s, const std::string& thing) {
    constexpr int STEPS = 4; // from edge to edge, between the points that are checked
    const engine::Scene& scene = s.scene;
    const engine::Object& object = *scene.find(thing);
    const engine::Rect screen = engine::Scene::input_area(scene.top()),
                       area = engine::Scene::transform(object).bounds(
                           engine::Scene::input_area(object));
    for (int across = 0; across <= STEPS; ++across)
        for (int down = 0; down <= STEPS; ++down) {
            const Vec at{area.x + area.w * across / STEPS, area.y + area.h * down / STEPS};
            if (!screen.holds(at) || is_button(s, s.engine.pointer.hit(at), scene.parent(thing)))
                return false;
        }
    return true;
}

} // namespace

void put_down(const Services& s, const std::string& thing, Vec home, Action lies) {
    const std::string board = s.scene.parent(thing);
    const bool stays = lies_free(s, thing);
    s.scene.set(thing, pos_xy, s.scene.place_in(thing, board));
    s.scene.attach(thing, board); // as the last child: it lies on top of what was there before
    if (stays) return lies();
    s.locks.Lock(1);
    fly_home(s, thing, home, [&locks = s.locks, lies = std::move(lies)] {
        locks.Lock(0);
        lies();
    });
}

void fly_home(const Services& s, const std::string& thing, Vec home, Action end) {
    constexpr double LONGEST = 0.2, SPEED = 1500; // in seconds; in pixels a second
    const Vec from = s.scene.place_in(thing, s.scene.parent(thing));
    const double time = std::min(LONGEST, engine::distance(from, home) / SPEED);
    s.scene.set(thing, drag, 0);
    s.motion.animate(thing, pos_xy,
                     {{0, linear, from.x, from.y}, {time, ease_in_out, home.x, home.y}},
                     [&scene = s.scene, thing, end = std::move(end)] {
                         scene.set(thing, drag, 1);
                         end();
                     });
}

} // namespace game
