// Watches how the player gets through the scenes and minigames of both chapters, and awards the
// achievements. In an edition without achievements it does nothing.
#pragma once

#include "game/core/module.h"
#include "game/interface/interface.h"

namespace game {

/// A running count earns a badge when it reaches one of these.
inline constexpr int MILESTONES[] = {1, 3, 5, 10};

class AchievementTracker : public Module {
  public:
    explicit AchievementTracker(const Services& services) : Module(services, "interface_impl") {}

    // -- a hidden-object scene; each entry begins a new visit

    void StartHoAchievements(const std::string& ho);
    void CountTaskHoAchievement(); // a find
    void CountHintHoAchievement();
    void TaskHoWithoutHintFailed();
    void StopHoAchievements(); // it is completed
    void ShowHoAchievements(); // its dialog has been closed

    // -- a minigame

    void StartMgAchievements(const std::string& minigame);
    void CountSkipMgAchievement();
    void ShowMgAchievements(); // it is won

    /// Saves the time left on the running countdowns, so that the next start goes on with it.
    void SaveAchievementsTimers(const std::string& place = "");

    /// Awards an achievement, unless it is earned already.
    void GetAchievement(const std::string& key);
    /// Shows a notification. Its text is the key of an achievement or the kind of a collectible.
    void AchShow(Notification notification);

  private:
    /// The time that the player has for an achievement in one visit.
    struct Countdown {
        std::string key;
        double seconds;
        std::string timer = {}; // "" unless it runs
    };
    /// For N finds within N seconds.
    struct FindWindow : Countdown {
        int finds = 0;
    };

    bool is_on() const;
    Value& record(const std::string& field) const;
    bool earned(const std::string& key) const { return as_flag(record("flag")[key]); }
    void earn(const std::string& key);
    double saved(const std::string& key, const char* field) const;

    void run(Countdown& countdown, double seconds, Action expired = {});
    void resume(Countdown& countdown, Action expired = {});
    bool stop(Countdown& countdown);
    void start_minute(Countdown& minute);
    Value time_of(const Countdown& countdown) const;
    std::vector<FindWindow*> tracked_windows();

    int count_success(const std::string& key);
    bool reaches_milestone(const std::string& key, int count);
    static int count_of_both_chapters(const std::string& kind);
    void count_unaided(const std::string& key);

    std::string visited_; // the scene or minigame, without its prefix
    Countdown ho_less_1min_{"ho_less_1min", 60}, ho_less_3min_{"ho_less_3min", 180},
        ho_more_10min_{"ho_more_10min", 601}, mg_less_1min_{"mg_less_1min", 60};
    FindWindow windows_[3] = {
        {{"ho_complete_task_3", 3}}, {{"ho_complete_task_5", 5}}, {{"ho_complete_task_10", 10}}};
    bool searching_ = false, without_hint_ = false, without_skip_ = false;
    std::vector<Notification> behind_dialog_; // earned, shown once the scene's dialog is closed
};

} // namespace game
