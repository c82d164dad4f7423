// The garland close up: the player carries its lamps about until no wires cross.
#pragma once

#include "game/levels/level/inv_deploy/tangle.h"
#include "game/places/puzzle.h"

namespace game {

class Garland : public PuzzleWith<Tangle> {
  public:
    using PuzzleWith::PuzzleWith;

    /// For a load: shows the garland as it was untangled in an earlier session.
    void hang_untangled();

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override { change_to({}, std::move(end)); }
    void solve(Action end) override { change_to(Tangle::untangled(), std::move(end)); }
    void celebrate(Action end) override;

    void add_lamp(int lamp);
    void add_wire(Tangle::Wire wire);
    void sparkle(Tangle::Wire one, Tangle::Wire other);
    void light(bool on);

    void take(int lamp);
    void carry();
    void drop();

    void change_to(const Tangle& tangle, Action end);

    int carried_ = 0;
};

} // namespace game
