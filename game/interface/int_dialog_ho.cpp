#include "game/interface/int_dialog_ho.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/presentation/button_look.h"
#include "game/presentation/cursor.h"

#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntDialogHo>("assets/interface/int_dialog_ho");

constexpr char ROOT[] = "obj_int_dialog_ho_root";
constexpr char BUTTON[] = "obj_int_dialog_ho_button";
constexpr char EXIT[] = "obj_int_dialog_ho_exit";
constexpr double SHOW_ANIM_TIME = 0.6;
} // namespace

IntDialogHo::IntDialogHo(const Services& services) : Widget(services, "int_dialog_ho") {
    for (const char* area : {BUTTON, "spr_int_dialog_ho", EXIT})
        scene.set(area, On::mouse_down, [this] { MouseDown(); });
    interface.BindHover(BUTTON, "spr_int_dialog_ho_button_focus");
    scene.set(EXIT, On::mouse_enter, [this] { engine.cursors.set(CURSOR_DOWN); });
    scene.set(EXIT, On::mouse_leave, [this] { engine.cursors.set(CURSOR_DEFAULT); });
    button_look.SetButtonTextColor({"txt_int_dialog_ho_button"});
}

void IntDialogHo::Show(const std::string& picture) {
    scene.detach(std::exchange(picture_, picture)); // the picture of the scene before
    scene.set(picture, {{active, 1}, {visible, 1}, {input, 0}, {pos_x, 0}, {pos_y, 0}});
    scene.attach(picture, "obj_int_dialog_ho");
    scene.set("txt_int_dialog_ho_prize", Words::text, scene.get(picture, Words::text));
    scene.set(name, {{active, 1}, {visible, 1}, {input, 1}});
    scene.set(look, {{active, 1}, {visible, 1}, {input, 0}});
    engine.sounds.play("assets/levels/common/audio/aud_win_ho", engine::Channel::sfx);
    motion.animate(ROOT, scale_xy, {{0, ease_out, 0, 0}, {SHOW_ANIM_TIME, ease_out, 1, 1}},
                   [this] { scene.set(look, input, 1); });
    motion.animate(
        look, alp,
        {{0, ease_out, 0}, {SHOW_ANIM_TIME / 2, ease_out, 0}, {SHOW_ANIM_TIME, ease_out, 1}});
}

void IntDialogHo::MouseDown() {
    scene.set(look, input, 0);
    motion.animate(ROOT, scale_xy, {{0, ease_in, 1, 1}, {SHOW_ANIM_TIME, ease_in, 0, 0}}, [this] {
        scene.set(look, {{active, 0}, {visible, 0}});
        scene.set(name, {{active, 0}, {visible, 0}, {input, 0}});
    });
    motion.animate(
        look, alp,
        {{0, ease_in, 1}, {SHOW_ANIM_TIME / 2, ease_in, 0}, {SHOW_ANIM_TIME, ease_in, 0}});
    engine.bus.send(Event_DialogHo_Hide);
}

} // namespace game
