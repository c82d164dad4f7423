#include "game/interface/int_dialog_hint.h"

#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/button_look.h"
#include "game/presentation/cursor.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/progress.h"

#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntDialogHint>("assets/interface/int_dialog_hint");

constexpr char PICTURE[] = "spr_int_dialog_hint", BUTTON[] = "obj_int_dialog_hint_teleport";
constexpr double ANIM_TIME = 0.3;
} // namespace

IntDialogHint::IntDialogHint(const Services& services) : Widget(services, "int_dialog_hint") {
    interface.FrameGridSet(name);
    scene.set("obj_int_dialog_hint_input", On::mouse_down, [this] { Hide(); });
    for (const char* way : {PICTURE, BUTTON})
        scene.set(way, On::mouse_down, [this] { MouseDown(); });
    scene.set(PICTURE, On::mouse_enter, [this] { engine.cursors.set(CURSOR_HAND); });
    scene.set(PICTURE, On::mouse_leave, [this] { engine.cursors.set(CURSOR_DEFAULT); });
    interface.BindHover(BUTTON, "spr_int_dialog_hint_teleport_focus");
    button_look.SetButtonTextColor({"txt_int_dialog_hint_teleport"});
}

void IntDialogHint::Show(const std::string& to_room) {
    to_room_ = to_room;
    scene.set(PICTURE, Words::res, profile.Miniature(to_room, progress.current));
    scene.set("txt_int_dialog_hint_room_name", Words::text, "pop_" + short_name(original(to_room)));
    scene.set(name, {{active, 1}, {visible, 1}, {input, 1}});
    motion.animate(name, alp, {{0, ease_out, 0}, {ANIM_TIME, ease_out, 1}});
}

void IntDialogHint::Hide() {
    if (std::exchange(to_room_, "").empty()) return;
    hint_highlight.DeleteHintFx();
    disappear(alp, {{ANIM_TIME, ease_out, 0}});
}

bool IntDialogHint::CloseByKey() {
    const bool was_shown = !to_room_.empty();
    Hide();
    return was_shown;
}

void IntDialogHint::MouseDown() {
    const std::string to = to_room_;
    Hide();
    sound.SoundSfx("aud_gotolocation");
    if (!engine.calls.call_if_offered(tables.hunt, "GotoRoom", {to})) whereabouts.GotoRoom(to);
}

} // namespace game
