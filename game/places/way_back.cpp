#include "game/places/way_back.h"

#include "game/core/names.h"

#include <algorithm>

namespace game {

namespace {
constexpr double SIZE = 72, FROM_EDGE = 46, BELOW_REMARKS = 84, ABOVE_ALL = 9000;
}

engine::Bus::Handler signpost_way_back(const Services& services, const std::string& place) {
    engine::Scene& scene = services.scene;
    const auto things = scene.children(place);
    const auto way = std::ranges::find(things, "grm", prefix);
    if (way == things.end()) return [](const auto&...) {};
    const std::string gate = *way, light = gate + "_focus", sign = "spr_" + place + "_way_back";

    scene.set(gate, {{pos_y, BELOW_REMARKS},
                     {pos_z, ABOVE_ALL},
                     {inputrect_init, 1},
                     {inputrect_x, -SIZE / 2},
                     {inputrect_y, -SIZE / 2},
                     {inputrect_w, SIZE},
                     {inputrect_h, SIZE}});
    scene.create(light, Kind::picture, gate);
    scene.set(light, {{width, 2.2 * SIZE}, {height, 2.2 * SIZE}, {alp, 0}, {input, 0}});
    scene.create(sign, Kind::picture, gate);
    scene.set(sign, {{width, SIZE}, {height, SIZE}, {input, 0}});
    scene.set(sign, Words::res, "assets/interface/way_back");
    const auto keep_to_edge = [&engine = services.engine, gate](const auto&...) {
        engine.scene.set(gate, pos_x, (1024 - engine.platform.application_width) / 2 + FROM_EDGE);
    };
    keep_to_edge();
    return keep_to_edge;
}

} // namespace game
