#include "game/interface/int_dialog.h"

#include "game/core/modules.h"
#include "game/interface/interface.h"

namespace game {

namespace {
const bool known = Modules::at<IntDialog>("assets/interface/int_dialog");

constexpr char TEXT[] = "txt_int_dialog";
constexpr char CATCHER[] = "obj_dialog_transpanent"; // takes the click that closes it, wherever that is
constexpr GridSide WIDTH{80, 220, 440}, HEIGHT{80, 150, 500};
constexpr double ANIM_TIME = 0.3;
} // namespace

IntDialog::IntDialog(const Services& services) : Widget(services, "int_dialog") {
    widgets.int_dialog = this;
    scene.set(CATCHER, On::mouse_down, [this] { Hide(); });
}

void IntDialog::Show(const std::string& text_id, Vec at) {
    scene.set(TEXT, Words::text, text_id);
    const double w = WIDTH.GetParamsForGrid(scene.get(TEXT, width));
    const double h = HEIGHT.GetParamsForGrid(scene.get(TEXT, height));
    interface.FrameGridSet(name, {w, h, 102, 88});
    scene.set(name, pos_xy, at);
    scene.set(name, {{active, 1}, {visible, 1}, {input, 1}});
    motion.animate(name, alp, {{0, 2, 0}, {ANIM_TIME, 2, 1}});
}

void IntDialog::Hide() {
    disappear(alp, {{0, 2, 1}, {ANIM_TIME, 2, 0}});
}

} // namespace game
