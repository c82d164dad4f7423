// What the player can do to the things of the inventory. Each chapter has its own rules, always
// called "level_inv"; its things wait in "level_inv_hub" until they are found.
#pragma once

#include "game/places/steps.h"

namespace game {

class ItemRules : public Steps {
  public:
    explicit ItemRules(const Services& services);

  protected:
    /// Makes a click on a thing also show its name. To be called after all close-ups are declared,
    /// since they bind the click.
    void name_things();

    static Act watch(const std::string& film); // in a close-up, between two cross_fade()
};

} // namespace game
