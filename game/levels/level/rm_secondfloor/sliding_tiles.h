// The lock of the case on the telephone table. A tile follows the pointer along one line, as far as
// it has room, and snaps into the nearest cell.
#pragma once

#include "game/levels/level/rm_secondfloor/cross.h"
#include "game/places/puzzle.h"

#include <optional>

namespace game {

class SlidingTiles : public PuzzleWith<Cross> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override { lay({}, std::move(end)); }
    void solve(Action end) override { lay(Cross::whole(), std::move(end)); }
    void celebrate(Action end) override;

    void take(int tile);
    void pull();
    void knock(bool now);
    void let_go();
    void lay(const Cross& cross, Action end);
    Vec pointer() const;

    struct Held {
        int tile = 0;
        Vec grip;                     // where the pointer took it
        std::optional<Cell> way = {}; // to the right or down, as soon as the pointer has shown it
        bool knocks = false;
    } held_;
};

} // namespace game
