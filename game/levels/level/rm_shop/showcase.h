// The showcase in the toy shop: three figures on its lid, whose arms, legs and heads are turned, a
// click a pose, until they stand as they should. Then it opens.
#pragma once

#include "game/places/boards/poses.h"

namespace game {

class Showcase : public PosePuzzle {
  public:
    explicit Showcase(const Services& services);

    // The box comes along into the puzzle's view, and goes back.
    void lift();
    void open();
    void close();
    void put_back(); // at once: its zone has closed

    static constexpr char BOX[] = "anm_showcase_anim_base";

  private:
    void show_pose(int part, int pose) override;
    void turn(int part, int from, int to, Action end) override;
    void clicked() override;
};

} // namespace game
