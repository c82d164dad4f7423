// Four figurines on the shelves of the landing. Each click changes a pose, until they stand as on
// their sample.
#pragma once

#include "game/places/boards/poses.h"

namespace game {

class Figurines : public PosePuzzle {
  public:
    explicit Figurines(const Services& services);

  private:
    void show_pose(int part, int pose) override;
    void turn(int part, int from, int to, Action end) override;
};

} // namespace game
