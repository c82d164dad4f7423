#include "game/interface/slider.h"

#include "game/presentation/cursor.h"

#include <algorithm>

namespace game {

Slider::Slider(const Services& services, const std::string& track, Range range,
               std::function<void(double)> changed)
    : Services(services),
      track_(track),
      handle_(track + "_slider"),
      knob_("spr_" + handle_),
      range_(range),
      changed_(std::move(changed)) {
    scene.set(track_, On::mouse_down, [this] { ScrollDown(); });
    scene.set(handle_, repeats, 1); // the player may click on the track and drag it on from there
    scene.set(handle_, On::drag_start,
              [this] { offset_ = pointer_x() - scene.get(handle_, pos_x); });
    scene.set(handle_, On::drag_move, [this] { ScrollDrag(); });
    scene.set(handle_, On::drop, [this] { ScrollDrop(); });
}

void Slider::show(double value) {
    const double x = (value - range_.least) * range_.width / (range_.most - range_.least);
    scene.set(handle_, pos_x, x);
    scene.set(knob_, pos_x, x);
}

void Slider::ScrollDown() {
    ScrollSet(pointer_x());
    ScrollDrop();
}

void Slider::ScrollDrag() {
    engine.cursors.set(CURSOR_HAND);
    ScrollSet(pointer_x() - offset_);
    if (dragged) dragged();
}

/// Puts the handle back on the knob: while it is dragged, it follows the pointer beyond the track.
void Slider::ScrollDrop() {
    scene.set(handle_, pos_xy, scene.get_place(knob_));
    if (dropped) dropped();
}

void Slider::ScrollSet(double x) {
    x = std::clamp(x, 0.0, range_.width);
    scene.set(knob_, pos_x, x);
    changed_(range_.least + (range_.most - range_.least) * x / range_.width);
}

double Slider::pointer_x() const {
    return scene.to_object(engine.pointer.place(), track_).x;
}

} // namespace game
