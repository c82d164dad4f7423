#include "game/places/hover.h"

#include "game/core/names.h"

#include <algorithm>

namespace game {

void add_light(const Services& services, const std::string& object, const std::string& suffix) {
    engine::Scene& scene = services.scene;
    scene.create(object + suffix, Kind::picture, object);
    scene.set(object + suffix, {{width, scene.get(object, width)},
                                {height, scene.get(object, height)},
                                {blendmode, 2},
                                {alp, 0},
                                {input, 0}});
}

void add_ring(const Services& services, const std::string& object) {
    engine::Scene& scene = services.scene;
    const std::string ring = object + "_choise";
    const double size = 1.5 * std::max(scene.get(object, width), scene.get(object, height));
    scene.create(ring, Kind::picture, object);
    scene.set(ring, Words::res, "assets/parts/chosen");
    scene.set(ring, {{width, size}, {height, size}, {alp, 0}, {input, 0}});
}

void add_early(const Services& services, const std::string& place, Action says) {
    engine::Scene& scene = services.scene;
    const engine::Object* seen = scene.find(place);
    if (!seen) return;
    scene.create(EARLY + place, Kind::group, seen->parent->name);
    scene.write(EARLY + place, seen->properties);
    scene.set(EARLY + place, {{visible, 0}, {input, 1}, {pos_z, -1}});
    if (says) on_click(services, EARLY + place, std::move(says), {.shape = CURSOR_DEFAULT});
}

void on_hover(const Services& services, const std::string& object, Hover hover) {
    if (hover.light.empty() && services.scene.exists(object + "_focus"))
        hover.light = object + "_focus";
    const auto moves = [&](bool over) {
        return [&cursor = services.cursor, &motion = services.motion, hover, over] {
            cursor.ShCur(over ? hover.shape : CURSOR_DEFAULT);
            if (!hover.light.empty())
                motion.fade(hover.light, over ? hover.strength : 0, hover.seconds);
            if (hover.also) hover.also(over);
        };
    };
    services.scene.set(object, On::mouse_enter, moves(true));
    services.scene.set(object, On::mouse_leave, moves(false));
}

void on_click(const Services& services, const std::string& object, Action click, Hover hover) {
    services.scene.set(object, input, 1);
    services.scene.set(object, On::mouse_down, std::move(click));
    on_hover(services, object, std::move(hover));
}

} // namespace game
