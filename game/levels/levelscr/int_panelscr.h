// The panel of the secret game: what is sought now, how many quests are done, the clock, and the
// goals that are still within reach.
#pragma once

#include "game/interface/widget.h"
#include "game/levels/levelscr/secret_run.h"

namespace game {

class IntPanelscr : public Widget {
  public:
    explicit IntPanelscr(const Services& services);

    /// Shows the panel and starts its clock, when a run begins or goes on.
    void Enable();
    /// Saves the clock's seconds in the profile, except in a single replay, which has no clock.
    void SaveTime();
    void StopTimer();
    /// Takes the player back to the extras.
    void MouseDownClose();

    /// Shows the icon of a quest, with a text for the count; "" for no quest.
    void SetCurQuest(const std::string& quest, const std::string& text = "");
    /// Turns the quest's icon grey, or back. Grey means that the room has nothing of the quest.
    void SetCurQuestGray(bool on);

    /// Shows the quests before that one as done. Quests are counted from 1.
    void SetPrgBar(int order);
    /// Shows that the next quest is done, too.
    void AnimPrgBar(Action lit = {});

    /// Marks a goal as out of reach, once in a run.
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
