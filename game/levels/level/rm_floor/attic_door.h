// Five animal heads on the attic door. The player presses them in the right order; a wrong one
// sends all of them back.
#pragma once

#include "game/places/boards/press_puzzle.h"

namespace game {

class AtticDoor : public PressPuzzle {
  public:
    explicit AtticDoor(const Services& services);

  private:
    void show_button(int head, bool out) override;
    void move_button(int head, bool out, Action end) override;
    void let_up(const std::vector<int>& heads, Action end) override;
};

} // namespace game
