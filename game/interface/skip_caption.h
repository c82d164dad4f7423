// The word in the corner that leaves a film, a memory or a conversation. It may come late, so that
// no click too many skips the story.
#pragma once

#include "game/core/services.h"

namespace game {

class SkipCaption : Services {
  public:
    /// "obj_<dialog>_skip", as wide as its text.
    SkipCaption(const Services& services, const std::string& dialog, Action click);

    /// With a dialog that takes `fade_time` to appear, or that much later.
    void Show(double fade_time, double delay);
    void Hide();
    /// The edges of the screen lie that far outside the field.
    void keep_to_edge(double wider) { scene.set(button_, pos_x, x_ + wider); }

  private:
    const std::string button_, caption_;
    const double x_;
};

} // namespace game
