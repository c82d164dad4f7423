// The pause screen, over everything. When the game comes back from the background, it stays paused
// until the player clicks.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntPause : public Widget {
  public:
    explicit IntPause(const Services& services);

  private:
    void Show();
    void Hide();
    void Hold();

    bool shown_ = false;
    bool pause_active_ = false; // shown, but Hold() has not paused the level yet
    bool was_paused_ = false;   // before it was shown
};

} // namespace game
