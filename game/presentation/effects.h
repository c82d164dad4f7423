// Small effects on things of the scene.
#pragma once

#include "game/core/module.h"

namespace game {

class Effects : public Module {
  public:
    explicit Effects(const Services& services);

    /// Sparks over a thing, for a while.
    void Sparkle(const std::string& object);

    /// A thing that has just been found stands out in a shower of sparks, and is gone.
    void FxAnmObj(const std::string& object, Action gone = {});

    /// It is thrown up a little, by up to so many pixels a step, and drops below that height.
    /// Answers how long it falls.
    double Fall(const std::string& object, double below, int thrown);

    /// A small burst under the pointer, now and then while he moves over something: "click_fx",
    /// "dust_small_wall".
    void MicroClick(const std::string& fx_type);

  private:
    int bursts_ = 0;
};

} // namespace game
