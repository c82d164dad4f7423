// How ways out of a place react to the pointer: with a light, a tooltip and a cursor shape. A gate
// is named after its way: "gzz_hall_cupboard" leads from the hall to "zz_cupboard".
#pragma once

#include "game/core/module.h"

namespace game {

class Gates : public Module {
  public:
    explicit Gates(const Services& services);

    void Gate_MEnter(const std::string& gate);
    void Gate_MLeave(const std::string& gate);

    // For a way out that is not a gate.
    void GateMouseEnter(int shape, const std::string& name);
    void GateMouseLeave();

    /// In the easiest mode, puts sparks on each way into a zone, scene or minigame in which there
    /// is something to do now. The room must take clicks already, since the sparks are put where a
    /// click reaches the way.
    void Sparkle();

    /// Shows the tooltip "pop_" + name.
    void PopupShow(const std::string& name);
    void PopupHide();

  private:
    /// Fades the light over a gate in or out, if it has one.
    void Light(const std::string& gate, bool on);

    bool sparkles_ = false;
};

} // namespace game
