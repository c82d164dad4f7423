// The lid of the box on the mantelpiece: three stars with coloured rays, and a gem between each
// two. Each half of a gem takes the colour of the ray that points at it. The lid opens when both
// halves of each gem have the same colour.
#pragma once

#include "game/places/boards/poses.h"

namespace game {

class LidOfStars : public PosePuzzle {
  public:
    explicit LidOfStars(const Services& services);

  private:
    void set_up(const Value& kept) override;
    void show_pose(int star, int turn) override;
    void turn(int star, int from, int to, Action end) override;
    void clicked() override;
    void celebrate(Action end) override;
};

} // namespace game
