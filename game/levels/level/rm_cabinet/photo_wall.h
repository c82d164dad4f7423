// The torn photo on the wall of the study: six pieces, each dragged onto its place.
#pragma once

#include "game/places/boards/slots.h"

namespace game {

class PhotoWall : public SlotPuzzle {
  public:
    explicit PhotoWall(const Services& services);

    /// Moves the pieces from the torn photo, as it was put up, to where they lie at first.
    void scatter(double seconds);

  private:
    void build(int piece) override;
    void taken(int piece) override;
    void dropped(int piece, bool on_slot) override;

    void grow(const std::string& piece, double scale, double seconds);
};

} // namespace game
