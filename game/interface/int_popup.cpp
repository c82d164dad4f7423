#include "game/interface/int_popup.h"

#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/presentation/port.h"

namespace game {

namespace {
const bool known = Modules::at<IntPopup>("assets/interface/int_popup");

constexpr char TEXT[] = "txt_int_popup";
constexpr char TIMER[] = "tmr_int_popup_show"; // on the top layer, where it runs in pauses, too
constexpr double SHOW_TIME = 0.35, ANIM_TIME = 0.2;
constexpr double OFFSET_POS = 20, CURSOR_WIDTH = 32;
} // namespace

IntPopup::IntPopup(const Services& services) : Widget(services, "int_popup") {}

void IntPopup::Init(double pos_z) {
    Widget::Init(pos_z);
    scene.attach(TIMER, InterfaceWidget_Top_Name);
}

void IntPopup::Show(const std::string& text_id, const std::vector<std::string>& parameters) {
    Hide();
    motion.start_timer(TIMER, SHOW_TIME,
                       [this, text_id, parameters] { grow_from_pointer(text_id, parameters); });
}

void IntPopup::Hide() {
    scene.set(TIMER, playing, 0);
    if (ishide_) return;
    ishide_ = true;
    disappear(alp, {{ANIM_TIME, ease_out, 0}});
    motion.animate(name, scale_xy, {{ANIM_TIME, ease_out, 0, 0}});
}

void IntPopup::grow_from_pointer(const std::string& text_id,
                                 const std::vector<std::string>& parameters) {
    ishide_ = false;
    scene.set(TEXT, Words::text, text_id);
    constexpr Words PARAMETERS[] = {Words::param0, Words::param1, Words::param2, Words::param3,
                                    Words::param4};
    for (std::size_t i = 0; i < std::size(PARAMETERS); ++i)
        scene.set(TEXT, PARAMETERS[i], i < parameters.size() ? parameters[i] : "");

    Vec from = engine.pointer.place();
    // Names of places and items appear in the middle, where no finger covers them, and disappear by
    // themselves.
    if (text_id.find("pop_") != std::string::npos || text_id.find("inv_") != std::string::npos) {
        from = {512, 645};
        if (!port.active_popup) port.ShowPopUp();
    }
    const double w = scene.get(TEXT, width) + 60, h = scene.get(TEXT, height) + 20;
    const Vec to = beside(from, w, h);
    interface.FrameGridSet(name, {w, h, 25, 22});
    scene.set(name, {{active, 1}, {visible, 1}});
    motion.animate(name, alp, {{0, ease_in, 0}, {ANIM_TIME, ease_in, 1}});
    motion.animate(name, pos_xy, {{0, ease_in, from.x, from.y}, {ANIM_TIME, ease_in, to.x, to.y}});
    motion.animate(name, scale_xy, {{0, ease_in, 0, 0}, {ANIM_TIME, ease_in, 1, 1}});
}

/// Where the middle of the box goes: above the point and inside the screen, or below the point if
/// there is no room above.
Vec IntPopup::beside(Vec point, double w, double h) const {
    const double left = -wider(), right = 1024 + wider();
    if (point.y < h) {
        const bool at_left = point.x < left + w;
        return {at_left ? point.x + w / 2 + OFFSET_POS + CURSOR_WIDTH
                        : point.x - w / 2 - OFFSET_POS,
                point.y + h / 2 + OFFSET_POS};
    }
    Vec place{point.x, point.y - h / 2 - OFFSET_POS};
    if (point.x < left + w / 2) place.x = left + w / 2 + OFFSET_POS;
    if (point.x > right - w / 2) place.x = right - w / 2 - OFFSET_POS;
    return place;
}

} // namespace game
