// The case on the sofa: its three buttons are pressed in the order that the note tells. Wrong ones
// stay down too, until all three are.
#pragma once

#include "game/places/boards/presses.h"
#include "game/places/puzzle.h"

namespace game {

struct CaseButtons : Presses {
    CaseButtons() : Presses({.buttons = 3, .right = {2, 1, 3}}) {}
};

class SewingCase : public PuzzleWith<CaseButtons> {
  public:
    using PuzzleWith::PuzzleWith;

    void show_hint();

  private:
    PuzzleButtons buttons() const override { return PuzzleButtons::none; }
    void build() override;
    void show_board() override;
    void celebrate(Action end) override;

    void press(int button);
};

} // namespace game
