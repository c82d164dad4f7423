// The lock of the jeweller's showcase: three of its ten keys open it, in any order. Sugar sticks to
// those that fingers have touched.
#pragma once

#include "game/places/boards/press_puzzle.h"

namespace game {

class CodeLock : public PressPuzzle {
  public:
    explicit CodeLock(const Services& services);

    /// Shows the right keys pressed, and keeps them so in the profile.
    void stay_open();

  private:
    PuzzleButtons buttons() const override { return PuzzleButtons::none; }
    void show_button(int button, bool down) override;
    void move_button(int button, bool down, Action end) override;
};

} // namespace game
