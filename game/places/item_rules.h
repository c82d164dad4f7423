// The things that the player carries through a chapter, as far as something can be done to them.
// In whichever chapter, the rules are called "level_inv", and the things wait in "level_inv_hub"
// until they are found.
#pragma once

#include "game/places/steps.h"

namespace game {

class ItemRules : public Steps {
  public:
    explicit ItemRules(const Services& services);

  protected:
    /// A click on a thing tells its name, whatever else it does: it comes after all close-ups.
    void name_things();

    // In a close-up, a film comes up over what lies there and gives way to what it leaves.
    static Act cross_fade(const std::string& before, const std::string& after, double seconds);
    static Act watch(const std::string& film);
};

} // namespace game
