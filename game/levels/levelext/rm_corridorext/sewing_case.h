// The case on the sofa: its three buttons are pressed in the order that the note tells. Wrong ones
// stay down too, until all three are.
#pragma once

#include "game/places/boards/press_puzzle.h"

namespace game {

class SewingCase : public PressPuzzle {
  public:
    explicit SewingCase(const Services& services)
        : PressPuzzle(services, "spr_sofaext_button_", {.buttons = 3, .right = {2, 1, 3}}) {}

  private:
    PuzzleButtons buttons() const override { return PuzzleButtons::none; }
    void show_button(int button, bool down) override;
    void move_button(int button, bool down, Action end) override;
    void let_up(const std::vector<int>& buttons, Action end) override;
    void celebrate(Action end) override;
};

} // namespace game
