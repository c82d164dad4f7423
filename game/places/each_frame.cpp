#include "game/places/each_frame.h"

#include "game/core/hooks.h"
#include "game/core/timers.h"

namespace game {

void each_frame(const Services& services, const std::string& place, Action frame) {
    const std::string timer = "tmr_" + place + "_frame";
    engine::Scene& scene = services.scene;
    const auto wind_up = [&scene, &motion = services.motion, timer] {
        scene.set(timer, playing, 1);
        motion.set_time(timer, FRAME_TIME);
    };
    scene.create(timer, Kind::timer, Timers::HOLDER);
    services.motion.set_timer_end(timer, [wind_up, frame = std::move(frame)] {
        wind_up();
        frame();
    });
    services.hooks.ZRMeventAdd("PreOpenAfter", place, wind_up);
    services.hooks.ZRMeventAdd("PreCloseBefore", place,
                               [&scene, timer] { scene.set(timer, playing, 0); });
}

} // namespace game
