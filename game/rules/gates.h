// How ways out of a place answer the pointer: a light, a name, a shape. A gate bears its way in its
// name: "gzz_hall_cupboard" leads from the hall to "zz_cupboard".
#pragma once

#include "game/core/module.h"

namespace game {

class Gates : public Module {
  public:
    explicit Gates(const Services& services);

    void Gate_MEnter(const std::string& gate);
    void Gate_MLeave(const std::string& gate);

    // For a way that is no gate.
    void GateMouseEnter(int shape, const std::string& name);
    void GateMouseLeave();

    /// In the easiest mode, on the ways out of the room into each zone, scene or minigame in which
    /// there is something to do now. They lie where one reaches the way, and so wait until the
    /// room takes clicks.
    void Sparkle();

    /// The tooltip "pop_" + name.
    void PopupShow(const std::string& name);
    void PopupHide();

  private:
    /// Most gates have a light over them.
    void Light(const std::string& gate, bool on);

    bool sparkles_ = false;
};

} // namespace game
