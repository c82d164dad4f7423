// Makes steps of the story without playing them, and takes them back. Positions are those of the
// level's list of steps, from 0.
#pragma once

#include "game/core/module.h"

#include <vector>

namespace game {

class StepExecuter : private Services {
  public:
    explicit StepExecuter(const Services& services) : Services(services) {}

    /// Makes the open steps from `first` to `last`. If `last` lies further back, takes back the
    /// steps done after it, and reloads the chapter.
    void ProgressExecute(int first, int last);
    void ProgressStep();
    /// The first open step, or the last one if all are done; -1 in the menu.
    int ProgressFind() const;

    /// Makes the next step of the story, leaving out tutorials.
    void make_next();
    /// Makes all steps that come before the next one in the room shown.
    void catch_up();
    /// Takes back the step done last in this level. The rooms keep their look until they are
    /// loaded.
    void take_back_last();

    /// If on, the next time the hero says what he needs, all steps before its use are made.
    bool InsertFastExecuter = false;
    void InsertFastExecuterFunc(const std::string& step);

    void AddInGameDoneOrder(const std::string& step) { InGameDoneOrder_.push_back(step); }
    /// Sets the room that the player is going to: its handlers run.
    void enter(const std::string& room_name) { current_room_ = room_name; }

  private:
    const std::vector<std::string>& GetProgressNames() const;
    bool is_open(int position) const;
    int first_open(bool tutorials) const;
    void make(int position);
    void run_handlers();
    void take_back(const std::string& step);

    std::vector<std::string> InGameDoneOrder_;
    std::string current_room_;
};

} // namespace game
