// The box before Ella's mirror: four panes of coloured glass, each dragged into its place in the
// lid. A click takes one out again.
#pragma once

#include "game/places/boards/slots.h"

namespace game {

class StainedGlass : public SlotPuzzle {
  public:
    explicit StainedGlass(const Services& services);

    /// The panes as the zone and the room show them: beside the box, or in its lid.
    static Objects seen_from_afar(bool in_lid);

  private:
    void build(int piece) override;
    void taken(int piece) override;
    void dropped(int piece, bool on_slot) override;
    void shown(int piece, bool on_slot) override;
    void celebrate(Action end) override;
};

} // namespace game
