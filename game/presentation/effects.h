// Small effects on things of the scene.
#pragma once

#include "game/core/module.h"

namespace game {

class Effects : public Module {
  public:
    explicit Effects(const Services& services);

    /// Shows sparks over a thing for a while.
    void Sparkle(const std::string& object);

    /// Covers a thing that the player has just found with sparks, then lets it vanish.
    void FxAnmObj(const std::string& object, Action gone = {});

    /// Tosses a thing up a little, faster for a larger `thrown`, and lets it drop below the height
    /// `below`. Returns how many seconds that takes.
    double Fall(const std::string& object, double below, int thrown);

    /// Shows a small burst under the pointer, at most every 0.2 seconds: "click_fx" or
    /// "dust_small_wall".
    void MicroClick(const std::string& fx_type);

  private:
    int bursts_ = 0;
};

} // namespace game
