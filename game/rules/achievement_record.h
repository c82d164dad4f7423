// What the profile remembers of achievements, collectibles and picture puzzles; and the rules' last
// word when the game closes.
#pragma once

#include "game/core/module.h"
#include "game/rules/achievement_tracker.h"

namespace game {

class AchievementRecord : public Module {
  public:
    explicit AchievementRecord(const Services& services)
        : Module(services, "common_impl"), tracker(services) {}

    AchievementTracker tracker; // writes most of it

    void ProfileInit();
    /// A chapter begins anew: running counts keep what the other one has added.
    void ProgressReset(const std::string& track);
    void CheaterKeyPress(int key);
    void Application_Closing();
};

} // namespace game
