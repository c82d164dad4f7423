#include "game/interface/skip_caption.h"

#include "game/interface/interface.h"

namespace game {

SkipCaption::SkipCaption(const Services& services, const std::string& dialog, Action click)
    : Services(services),
      button_("obj_" + dialog + "_skip"),
      caption_("txt_" + dialog + "_skip"),
      x_(scene.get(button_, pos_x)) {
    scene.set(button_, On::mouse_down, std::move(click));
    interface.BindHover(button_, caption_ + "_focus");
}

void SkipCaption::Show(double fade_time, double delay) {
    constexpr double MARGIN = 22; // beside the word
    const double w = scene.get(caption_, width), h = scene.get(caption_, height) + 14;
    scene.set(button_, {{input, 0},
                        {inputrect_init, 1},
                        {inputrect_x, -w - MARGIN},
                        {inputrect_y, -h / 2},
                        {inputrect_w, w + 2 * MARGIN},
                        {inputrect_h, h}});
    constexpr double LATE_FADE_TIME = 0.3;
    const Keys with_dialog = {{0, linear, 1}, {fade_time, linear, 1}};
    const Keys late = {{0, linear, 0},
                       {fade_time + delay, linear, 0},
                       {fade_time + delay + LATE_FADE_TIME, ease_in_out, 1}};
    motion.animate(button_, alp, delay > 0 ? late : with_dialog,
                   [this] { scene.set(button_, input, 1); });
}

void SkipCaption::Hide() {
    motion.stop(button_, alp);
    scene.set(button_, input, 0);
}

} // namespace game
