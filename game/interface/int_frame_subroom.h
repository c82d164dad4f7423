// The frame around an open zone. It comes, moves and goes with the zone; a click on its edge
// or its button closes the zone.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntFrameSubroom : public Widget {
  public:
    explicit IntFrameSubroom(const Services& services);

    /// Fits the frame to a zone picture of that size.
    void Construct(double w, double h);
    void Show(const Keys& fade, const Keys& way, const Keys& growth);
    void Hide(const Keys& fade, const Keys& way, const Keys& growth);
};

} // namespace game
