// What the profile remembers of achievements, collectibles and picture puzzles; and the survey that
// opens when the game closes.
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
    /// To be called when a chapter is restarted: the running counts keep only what the other
    /// chapter has added.
    void ProgressReset(const std::string& track);
    void CheaterKeyPress(int key);
    void Application_Closing();
};

} // namespace game
