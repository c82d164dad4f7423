// The showcase in the toy shop, with three figures on its lid. Each click turns an arm, a leg or a
// head to its next pose. When all are right, the showcase opens.
#pragma once

#include "game/places/boards/poses.h"

namespace game {

class Showcase : public PosePuzzle {
  public:
    explicit Showcase(const Services& services);

    // The box moves into the puzzle's view when that opens, and back when it closes.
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
