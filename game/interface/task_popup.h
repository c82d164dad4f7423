// Tells the player what to do next in the chapter, for a while.
#pragma once

#include "game/interface/widget.h"

namespace game {

class TaskPopup : public Widget {
  public:
    using Widget::Widget;

    virtual void Show(const std::string& task, const std::string& state, Action func_end) = 0;
    virtual void Hide() = 0;

    bool show = false; // fully there
};

} // namespace game
