#include "game/core/timers.h"

namespace game {

Timers::Timers(const Services& services) : Module(services, "timers") {
    scene.create(HOLDER, Kind::group, hub::LEVEL);
}

void Timers::StartTimer(double seconds, Action fn) {
    StartTimer("tmr_global_temp_timer_" + std::to_string(++unnamed_), seconds, std::move(fn));
}

void Timers::StartTimer(const std::string& timer, double seconds, Action fn) {
    scene.create(timer, Kind::timer, HOLDER);
    motion.start_timer(timer, seconds, [this, timer, fn = std::move(fn)] {
        // The timer is removed first, since `fn` may start another one of the same name.
        const Action run = fn;
        scene.remove(timer);
        if (run) run();
    });
}

} // namespace game
