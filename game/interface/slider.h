// A knob on a track: the player drags it, or clicks where it is to go. Its position sets a value.
#pragma once

#include "game/core/services.h"

#include <functional>

namespace game {

class Slider : Services {
  public:
    /// The width of the track, and the values at its ends.
    struct Range {
        double width, least, most;
    };

    /// `track` is the object that the knob runs on, "dialog_options_mus_scroll"; the knob is
    /// "spr_<track>_slider", and "<track>_slider" what the pointer takes hold of.
    Slider(const Services& services, const std::string& track, Range range,
           std::function<void(double)> changed);
    Slider(const Slider&) = delete;

    void show(double value);

    Action dragged, dropped; // for what is heard while the player drags

  private:
    void ScrollDown();
    void ScrollDrag();
    void ScrollDrop();
    void ScrollSet(double x);
    double pointer_x() const;

    const std::string track_, handle_, knob_;
    const Range range_;
    const std::function<void(double)> changed_;
    double offset_ = 0; // from the handle's place to where the pointer took it
};

} // namespace game
