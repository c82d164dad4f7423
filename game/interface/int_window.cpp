#include "game/interface/int_window.h"

#include "game/core/modules.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"

#include <algorithm>

namespace game {

namespace {
const bool known = Modules::at<IntWindow>("assets/interface/int_window");

constexpr char HUB[] = "int_window_hub";
constexpr char BACK[] = "spr_int_window_blackback";
constexpr double SHOW_ANIM_TIME = 0.3, BLACKBACK_ALPHA = 0.8, SHADE_RGB = 0.1;
constexpr Vec REST = {512, 384};
} // namespace

IntWindow::IntWindow(const Services& services) : Widget(services, "int_window") {}

void IntWindow::Init(double pos_z) {
    scene.create(HUB, Kind::group, hub::INTERFACE);
    scene.set(HUB, engine::Property::pos_z, pos_z);
}

void IntWindow::Show(const std::string& window, const Action& opener, Vec from) {
    if (opener) opener();
    if (std::ranges::find(stack_, window, &Open::window) != stack_.end()) return;
    scene.set(window, input, 0);
    scene.attach(window, HUB);
    if (stack_.empty()) {
        scene.set(BACK, {{active, 1}, {visible, 1}, {input, 1}});
        scene.attach(BACK, HUB);
        motion.animate(BACK, alp, {{SHOW_ANIM_TIME, linear, BLACKBACK_ALPHA}});
    } else {
        shade(stack_.back().window);
    }
    stack_.push_back({window, from});
    motion.animate(window, pos_xy,
                   {{0, linear, from.x, from.y}, {SHOW_ANIM_TIME, linear, REST.x, REST.y}},
                   [this, window] { take_input(window); });
    motion.animate(window, scale_xy, {{0, linear, 0, 0}, {SHOW_ANIM_TIME, linear, 1, 1}});
    motion.animate(
        window, alp,
        {{0, ease_out, 0}, {SHOW_ANIM_TIME / 2, ease_out, 0}, {SHOW_ANIM_TIME, ease_out, 1}});
}

void IntWindow::Hide(const std::string& window) {
    if (stack_.empty()) return;
    const Vec at = scene.get_place(window), from = stack_.back().from;
    scene.set(window, input, 0);
    stack_.pop_back();
    if (stack_.empty()) {
        motion.animate(BACK, alp, {{SHOW_ANIM_TIME, linear, 0}}, [this] {
            scene.set(BACK, {{active, 0}, {visible, 0}, {input, 0}});
            scene.detach(BACK);
        });
    } else {
        brighten(stack_.back().window);
    }
    motion.animate(window, pos_xy,
                   {{0, linear, at.x, at.y}, {SHOW_ANIM_TIME, linear, from.x, from.y}},
                   [this, window] { scene.detach(window); });
    motion.animate(window, scale_xy, {{0, linear, 1, 1}, {SHOW_ANIM_TIME, linear, 0, 0}});
    motion.animate(
        window, alp,
        {{0, ease_in, 1}, {SHOW_ANIM_TIME / 2, ease_in, 0}, {SHOW_ANIM_TIME, ease_in, 0}});
}

void IntWindow::shade(const std::string& window) {
    scene.set(window, input, 0);
    motion.animate(window, color, {{SHOW_ANIM_TIME, linear, SHADE_RGB, SHADE_RGB, SHADE_RGB}});
}

void IntWindow::brighten(const std::string& window) {
    motion.animate(window, color, {{SHOW_ANIM_TIME, linear, 1, 1, 1}},
                   [this, window] { take_input(window); });
}

/// Lets the window take clicks, unless another one has opened over it meanwhile.
void IntWindow::take_input(const std::string& window) {
    if (!stack_.empty() && stack_.back().window == window) scene.set(window, input, 1);
}

bool IntWindow::GetIntShown() {
    if (!stack_.empty()) {
        const std::string window = stack_.back().window;
        if (!dialog.Close(window)) Hide(window);
        if (stack_.empty()) engine.pause_level(false);
        return true;
    }
    // No window is open: closes the topmost of whatever else covers the scene.
    for (const char* widget :
         {InterfaceWidget_ComplexInv, InterfaceWidget_StrategyGuide, InterfaceWidget_Map,
          InterfaceWidget_Dialog_Hint, InterfaceWidget_Tutorial})
        if (interface.WidgetClose(widget)) return true;
    return false;
}

} // namespace game
