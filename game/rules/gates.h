// Ways out of a place: into another room, a zoom zone, a minigame or a scene. A gate bears its way
// in its name: "gzz_hall_cupboard" leads from the hall to "zz_cupboard".
#pragma once

#include "game/core/module.h"

#include <optional>

namespace game {

class Gates : public Module {
  public:
    explicit Gates(const Services& services);

    /// A zone grows from the given point, or from the pointer.
    void Gate_MDown(const std::string& gate, std::optional<Vec> zz_pos_beg = {});
    void Gate_MEnter(const std::string& gate);
    void Gate_MLeave(const std::string& gate);

    // For a way that is no gate. Its scene data binds these, and GotoRm(hall), GotoHo, GotoMg or
    // GotoZz.
    void GateMouseEnter(int shape, const std::string& name);
    void GateMouseLeave();

    /// The replay of a single scene or minigame ends: back to where it was chosen.
    void go_back();

    /// Run before every change of room, and in place of every opening of a zone.
    void GotoRoom(const std::string& to);
    void GotoSubRoom(const std::string& zone, std::optional<Vec> pos_beg);

    /// In the easiest mode, on every way out of the room into a zone, a scene or a minigame. The
    /// room takes clicks already: sparks lie where one reaches the way.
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
