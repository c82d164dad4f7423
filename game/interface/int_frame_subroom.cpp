#include "game/interface/int_frame_subroom.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"

namespace game {

namespace {
const bool known = Modules::at<IntFrameSubroom>("assets/interface/int_frame_subroom");

constexpr char BUTTON[] = "obj_int_frame_subroom_button";
constexpr char TOP[] = "obj_int_frame_subroom_top", BOTTOM[] = "obj_int_frame_subroom_bot",
               LEFT[] = "obj_int_frame_subroom_left", RIGHT[] = "obj_int_frame_subroom_right";
} // namespace

IntFrameSubroom::IntFrameSubroom(const Services& services) : Widget(services, "int_frame_subroom") {
    interface.BindHover(BUTTON, "spr_int_frame_subroom_button_focus");
    for (const char* field : {TOP, BOTTOM, LEFT, RIGHT}) {
        scene.set(field, On::mouse_enter, [this] { engine.cursors.set(CURSOR_DOWN); });
        scene.set(field, On::mouse_leave, [this] { engine.cursors.set(CURSOR_DEFAULT); });
    }
    for (const char* closing : {BUTTON, TOP, BOTTOM, LEFT, RIGHT})
        scene.set(closing, On::mouse_down, [this, button = closing == BUTTON] {
            engine.bus.send(Event_FrameSubroom_Click, {{"button", button}});
        });
}

void IntFrameSubroom::Construct(double w, double h) {
    for (const char* field : {TOP, BOTTOM})
        scene.set(field, {{inputrect_x, -w / 2}, {inputrect_w, w}});
    scene.set(TOP, pos_y, -h / 2);
    scene.set(BOTTOM, pos_y, h / 2);
    scene.set(LEFT, pos_x, -w / 2);
    scene.set(RIGHT, pos_x, w / 2);
    constexpr double BORDER = 40, CORNER = 114;
    interface.FrameGridSet(name, {w + BORDER, h + BORDER, CORNER, CORNER});
}

void IntFrameSubroom::Show(const Keys& fade, const Keys& way, const Keys& growth) {
    appear(alp, fade);
    motion.animate(name, pos_xy, way);
    motion.animate(name, scale_xy, growth);
}

void IntFrameSubroom::Hide(const Keys& fade, const Keys& way, const Keys& growth) {
    disappear(alp, fade);
    motion.animate(name, pos_xy, way);
    motion.animate(name, scale_xy, growth);
}

} // namespace game
