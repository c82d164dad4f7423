// What the parts of the developers' console share.
#pragma once

#include "game/core/module.h"

namespace game {

class ConsolePart : public Module {
  protected:
    explicit ConsolePart(const Services& services) : Module(services, "cheater") {}

    /// A white button, which loses its red under the pointer.
    void bind_button(const std::string& back, Action click, double red = 1);
    void bind_hand(const std::string& object, Action over, Action left);
};

} // namespace game
