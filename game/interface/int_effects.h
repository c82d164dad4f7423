// Sparks over the things that a hint in a hidden-object scene points at.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntEffects : public Widget {
  public:
    explicit IntEffects(const Services& services);

  private:
    void HoHintShowAnim(const std::string& target, Vec at, bool itempanel);
    void shine(const std::string& target, double seconds, bool was_there);
};

} // namespace game
