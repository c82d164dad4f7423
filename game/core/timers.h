// Runs actions after a given time, whichever room is shown by then.
#pragma once

#include "game/core/module.h"

namespace game {

class Timers : public Module {
  public:
    explicit Timers(const Services& services);

    /// Runs `fn` after that time, and never before this call has returned, even for 0 seconds.
    void StartTimer(double seconds, Action fn);
    /// The same for a timer that can be checked and stopped by its name. It replaces a running one
    /// of that name.
    void StartTimer(const std::string& timer, double seconds, Action fn);
    bool IsRunning(const std::string& timer) const { return scene.exists(timer); }
    void StopTimer(const std::string& timer) {
        if (IsRunning(timer)) scene.remove(timer);
    }

    /// The parent of these timers. It lies below the level's own hub, since rooms come and go.
    static constexpr char HOLDER[] = "cmn_timers";

  private:
    int unnamed_ = 0;
};

} // namespace game
