// The word in the corner that leaves a film, a memory or a conversation. It may appear late, so
// that an extra click does not skip the story.
#pragma once

#include "game/core/services.h"

namespace game {

class SkipCaption : Services {
  public:
    /// "obj_<dialog>_skip", as wide as its text.
    SkipCaption(const Services& services, const std::string& dialog, Action click);

    /// Shows it with a dialog that takes `fade_time` to fade in, or `delay` seconds after that.
    void Show(double fade_time, double delay);
    void Hide();
    /// `wider` is how far the edges of the screen lie outside the field.
    void keep_to_edge(double wider) { scene.set(button_, pos_x, x_ + wider); }

  private:
    const std::string button_, caption_;
    const double x_;
};

} // namespace game
