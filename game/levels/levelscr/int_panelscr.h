// The panel of the secret game: what is sought now, how many quests are done, the clock, and the
// goals that are still within reach.
#pragma once

#include "game/interface/widget.h"
#include "game/levels/levelscr/secret_run.h"

namespace game {

class IntPanelscr : public Widget {
  public:
    static constexpr char CLOCK[] = "tmr_panelscr_timer_state"; // the seconds of the run

    explicit IntPanelscr(const Services& services);

    /// The run goes on: the panel is seen from now on, and its clock runs.
    void Enable();
    /// The clock's seconds go into the profile. In a single replay it has none.
    void SaveTime();
    void StopTimer();
    /// The player leaves for the extras.
    void MouseDownClose();

    /// With the count of what is caught; "" for no quest.
    void SetCurQuest(const std::string& quest, const std::string& text = "");
    /// Where nothing of the quest is left in the room.
    void SetCurQuestGray(bool on);

    /// The quests before that one are done; they count from 1.
    void SetPrgBar(int order);
    /// And now that one too.
    void AnimPrgBar(Action lit = {});

    /// Once in a run.
    void FailedAch(const Goal& goal);

  private:
    void WideScreenUpdate() override;
    void SetTimer();
    void show_goal(const Goal& goal);

    SecretRun run_{profile};
    bool enabled_ = false;
    std::string quest_; // on the icon, or on its way there
    int next_step_ = 1; // of the bar
};

} // namespace game
