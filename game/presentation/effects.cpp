#include "game/presentation/effects.h"

#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"

namespace game {

Effects::Effects(const Services& services) : Module(services, "common_impl") {
    offer("MicroClick", &Effects::MicroClick);
}

void Effects::Sparkle(const std::string& object) {
    const std::string sparks = "fx_item_name_collect_" + object;
    scene.create(sparks, Kind::particles, scene.parent(object));
    scene.set(sparks, Words::res, "assets/interface/resources/effects_ho");
    scene.set(sparks, Words::mask, object);
    scene.set(sparks, pos_xy,
              scene.get_place(object) +
                  Vec{scene.get(object, drawoff_x), scene.get(object, drawoff_y)});
    scene.set(sparks, {{pos_z, 50}, {input, 0}, {blendmode, 2}});
    motion.animate(sparks, playing, {{4, linear, 1}, {5, linear, 0}});
    timers.StartTimer("tmr_" + sparks, 5, [this, sparks] { scene.remove(sparks); });
}

void Effects::FxAnmObj(const std::string& object, Action gone) {
    const Vec at = scene.place_in(object, InterfaceWidget_Top_Name);
    scene.attach(object, InterfaceWidget_Top_Name); // where it stood, above every panel
    scene.set(object, pos_xy, at);
    scene.set(object, {{pos_z, 1}, {input, 0}});
    sound.SoundOnce("aud_get_ho");
    Sparkle(object);
    motion.animate(object, alp, {{0, linear, 1}, {0.3, linear, 1}, {0.6, linear, 0}},
                   [this, object, gone = std::move(gone)] {
                       scene.detach(object);
                       if (gone) gone();
                   });
}

double Effects::Fall(const std::string& object, double below, int thrown) {
    constexpr double STEP = 0.05, WEIGHT = 4;
    Vec at = scene.get_place(object);
    Vec speed = {engine.random.whole(-30, 30) * 0.1,
                 engine.random.whole(-thrown - 30, -thrown) * 0.1};
    Keys way = {{0, linear, at.x, at.y}};
    while (at.y <= below) {
        at = at + speed;
        speed.y += WEIGHT;
        way.push_back({way.back().time + STEP, linear, at.x, at.y});
    }
    const double time = way.back().time;
    motion.animate(object, pos_xy, std::move(way));
    motion.animate(object, scale_xy, {{0, linear, 1, 1}, {0.4, ease_out, 1.1, 1.1}});
    motion.animate(object, ang,
                   {{time, ease_out, scene.get(object, ang) + engine.random.fraction() - 0.5}});
    return time;
}

void Effects::MicroClick(const std::string& fx_type) {
    constexpr char NEXT[] = "tmr_common_impl_micro_click";
    if (timers.IsRunning(NEXT)) return;
    timers.StartTimer(NEXT, 0.2, {});

    const std::string place = whereabouts.GetNearest();
    const std::string burst =
        "fx_" + place + "_micro_click_" + fx_type + "_" + std::to_string(++bursts_);
    scene.create(burst, Kind::particles, place);
    scene.set(burst, Words::res, "assets/levels/common/fx/fx_micro_click_" + fx_type);
    scene.set(burst, pos_xy, scene.to_object(engine.pointer.place(), place));
    scene.set(burst, {{pos_z, 39}, {input, 0}});
    timers.StartTimer(2, [this, burst] { scene.remove(burst); });

    if (fx_type == "dust_small_wall") sound.SoundSfx("aud_xx_stones");
    if (fx_type == "click_fx") sound.SoundSfx("aud_xx_dust");
}

} // namespace game
