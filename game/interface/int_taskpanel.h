// The panel of a hidden-object scene in which things are found: a line for each task, with how many
// are still missing.
#pragma once

#include "game/interface/ho_list.h"
#include "game/interface/sliding_panel.h"

#include <set>

namespace game {

class IntTaskPanel : public SlidingPanel {
  public:
    explicit IntTaskPanel(const Services& services);

    void Show(std::vector<HoTask> list);
    void Hide();
    /// One object of a task has been found: it is lifted out of the scene, and the line counts
    /// down. Once the last one has been collected the scene is over.
    void CompleteTask(const std::string& task, const std::string& object);
    /// Marks a task whose object is covered, or removes the mark when it is free.
    void SetTaskMark(const std::string& task, bool mark);
    /// Points at the objects of a task that is still open.
    void ShowHoHint();

    void SetTaskDoneSpecial(const std::string& suffix) { done_suffix_ = suffix; }
    void HideTextPanel(const std::string& ho);
    void ShowTextPanel();

    /// Locks the player's clicks after the last find, until everything found has been collected.
    static constexpr char LOCK[] = "TaskPanelTaskComplete";

  private:
    HoTask* find(const std::string& task);
    void draw(const HoTask& task);
    std::string caption(const HoTask& task) const;
    void collected(const std::string& task);

    std::vector<HoTask> tasks_;  // a line each; `count` is what is left to find
    std::set<std::string> open_; // those whose last object has not been collected
    int on_their_way_ = 0;       // finds that are not collected yet
    bool hidden_ = false;
    std::string done_suffix_, own_panel_;
};

} // namespace game
