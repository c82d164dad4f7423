// The chime over the tailor's street door: fifteen bells of five tones, which are swapped until
// they play its tune.
#pragma once

#include "game/places/boards/order.h"
#include "game/places/boards/swapping.h"
#include "game/places/puzzle.h"

namespace game {

using Tune = Order<std::array{2, 6, 13, 12, 15, 3, 8, 10, 9, 7, 1, 11, 4, 14, 5},
                   std::array{1, 2, 3, 4, 5, 3, 4, 5, 2, 1, 5, 2, 1, 4, 3}>;

class Bells : public PuzzleWith<Tune> {
  public:
    using PuzzleWith::PuzzleWith;

    static constexpr char ROOT[] = "obj_doorstreet_mmg_root";
    static std::string bell(int number);

  private:
    void build() override;
    void show_board() override { bells_.show(); }
    void reset(Action end) override { hang({}, std::move(end)); }
    void solve(Action end) override { hang(Tune::sorted(), std::move(end)); }
    void celebrate(Action end) override;
    void hang(const Tune& tune, Action end);

    Swapping bells_{*this, board.pieces, [this] { moved(); }};
};

} // namespace game
