// Five animal heads on the attic door. They come out in their order; a wrong one sends all back.
#pragma once

#include "game/places/boards/presses.h"
#include "game/places/puzzle.h"

namespace game {

struct AnimalHeads : Presses {
    AnimalHeads()
        : Presses({.buttons = 5, .right = {1, 2, 3, 4, 5}, .order = Order::told_at_once}) {}
};

class AtticDoor : public PuzzleWith<AnimalHeads> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override;
    void solve(Action end) override;

    void press(int head);
    void bring_out(const std::vector<int>& heads, Action end);
};

} // namespace game
