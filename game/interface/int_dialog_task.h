// Tells the player what to do next in the chapter: a panel that writes its text letter by letter,
// stays a while and disappears.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntDialogTask : public Widget {
  public:
    explicit IntDialogTask(const Services& services);

    /// `state` is "new_task", or "current_task" if the player has asked for it.
    void Show(const std::string& task, const std::string& state, Action func_end = {});
    void Hide();

    bool show() const { return state_ == State::shown; } // fully visible
    /// True if it is neither appearing nor disappearing.
    bool rests() const { return show() || state_ == State::hidden; }

  private:
    enum class State { hidden, showing, shown, hiding } state_ = State::hidden;
    Action func_end_;
};

} // namespace game
