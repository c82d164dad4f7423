// The cupboard over the flower table: four seasons, and below them twelve tiles, three for each. A
// tile that is dropped on another changes places with it.
#pragma once

#include "game/places/boards/order.h"
#include "game/places/boards/swapping.h"
#include "game/places/puzzle.h"

namespace game {

/// The tiles, column by column.
using SeasonTiles = Order<std::array{5, 7, 1, 12, 3, 8, 4, 10, 9, 2, 11, 6},
                          std::array{1, 1, 1, 2, 2, 2, 3, 3, 3, 4, 4, 4}>;

class Seasons : public PuzzleWith<SeasonTiles> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    void build() override;
    void show_board() override { swapping_.show(); }
    void reset(Action end) override { blink_to({}, std::move(end)); }
    void solve(Action end) override { blink_to(SeasonTiles::sorted(), std::move(end)); }
    void celebrate(Action end) override;

    void blink_to(const SeasonTiles& tiles, Action end);

    Objects tiles_;
    Swapping swapping_{*this, board.pieces, [this] { moved(); }};
};

} // namespace game
