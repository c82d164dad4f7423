#include "game/interface/hud_buttons.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/interface/int_dialog_task.h"
#include "game/interface/interface.h"
#include "game/presentation/button_look.h"
#include "game/presentation/sound.h"
#include "game/rules/progress.h"

namespace game {

namespace {
const bool known = Modules::at<IntButtonGuide>("assets/interface/int_button_guide") &&
                   Modules::at<IntButtonMap>("assets/interface/int_button_map") &&
                   Modules::at<IntButtonMenu>("assets/interface/int_button_menu") &&
                   Modules::at<IntButtonInfo>("assets/interface/int_button_info") &&
                   Modules::at<IntButtonReset>("assets/interface/int_button_reset") &&
                   Modules::at<IntButtonLock>("assets/interface/int_button_lock") &&
                   Modules::at<IntButtonTask>("assets/interface/int_button_task");

constexpr double AWAY = 213, MOVE_ANIM_TIME = 0.4;
} // namespace

HudButton::HudButton(const Services& services, const std::string& name, std::string event,
                     Edge edge, const std::string& light)
    : Widget(services, name, edge),
      button("obj_" + name),
      focus("spr_" + name + light),
      event_(std::move(event)) {
    scene.set(button, On::mouse_down, [this] { MouseDown(); });
    scene.set(button, On::mouse_enter, [this] { MouseEnter(); });
    scene.set(button, On::mouse_leave, [this] { MouseLeave(); });
}

void HudButton::MouseDown() {
    engine.bus.send(event_);
}

void HudButton::MouseEnter() {
    interface.ButtonMouseEnterAnim(focus);
}

void HudButton::MouseLeave() {
    interface.ButtonMouseLeaveAnim(focus);
}

void HudButton::slide_in() {
    appear(pos_x, {{0, ease_out, AWAY}, {MOVE_ANIM_TIME, ease_out, 0}});
}

void HudButton::slide_out() {
    disappear(pos_x, {{0, ease_in, 0}, {MOVE_ANIM_TIME, ease_in, AWAY}});
}

// -- guide

IntButtonGuide::IntButtonGuide(const Services& services)
    : HudButton(services, "int_button_guide", Event_ButtonGuide_Click, Edge::right) {}

void IntButtonGuide::MouseDown() {
    if (engine.platform.name != "ios") return HudButton::MouseDown();
    // On iOS the guide is an app of its own.
    engine.mobile.call("analytics", 206);
    engine.mobile.call("launch_app");
    engine.mobile.call("analytics", 201);
}

void IntButtonGuide::MouseEnter() {
    HudButton::MouseEnter();
    scene.set_text_color("txt_int_button_guide", ButtonLook::ButtonTextColorEnter);
}

void IntButtonGuide::MouseLeave() {
    HudButton::MouseLeave();
    scene.set_text_color("txt_int_button_guide", ButtonLook::ButtonTextColorLeave);
}

// -- map

namespace {
constexpr char LABEL[] = "spr_int_button_map_button_txt_focus";
constexpr char HOVER[] = "anm_int_button_map_hover";
constexpr char PADLOCK[] = "spr_int_button_map_button_lock";
constexpr double LOCK_TIME = 0.5;
} // namespace

IntButtonMap::IntButtonMap(const Services& services)
    : HudButton(services, "int_button_map", Event_ButtonMap_Click, Edge::left) {}

void IntButtonMap::MouseEnter() {
    sound.SoundSfx("aud_menu_icon_focus");
    HudButton::MouseEnter();
    interface.ButtonMouseEnterAnim(LABEL);
    if (scene.get(HOVER, playing) == 0) motion.play(HOVER, "anim_focus");
}

void IntButtonMap::MouseLeave() {
    HudButton::MouseLeave();
    interface.ButtonMouseLeaveAnim(LABEL);
}

void IntButtonMap::Lock() {
    scene.attach(PADLOCK, button);
    motion.animate(PADLOCK, alp, {{0, linear, 0}, {LOCK_TIME, linear, 1}});
    scene.set(button, input, 0);
}

void IntButtonMap::UnLock() {
    motion.animate(PADLOCK, alp, {{LOCK_TIME, linear, 0}}, [this] { scene.detach(PADLOCK); });
    scene.set(button, input, 1);
}

// -- menu

IntButtonMenu::IntButtonMenu(const Services& services)
    : HudButton(services, "int_button_menu", Event_ButtonMenu_Click, Edge::left) {}

void IntButtonMenu::WideScreenUpdate() {
    scene.set("spr_int_button_menu_back_add", visible, wider() > 0);
}

// -- info and reset

IntButtonInfo::IntButtonInfo(const Services& services)
    : HudButton(services, "int_button_info", Event_ButtonInfo_Click, Edge::right) {}

void IntButtonInfo::Show(const std::string& minigame) {
    if (std::exchange(ShowForGame, minigame).empty()) slide_in();
}

void IntButtonInfo::Hide() {
    slide_out();
    ShowForGame.clear();
}

IntButtonReset::IntButtonReset(const Services& services)
    : HudButton(services, "int_button_reset", Event_ButtonReset_Click, Edge::right) {}

// -- on the inventory

void InventoryButton::MouseEnter() {
    interface.InventoryOpen();
    HudButton::MouseEnter();
}

void InventoryButton::MouseLeave() {
    interface.InventoryClose();
    HudButton::MouseLeave();
}

// -- the pin

namespace {
constexpr char UNPINNED[] = "spr_int_button_lock", PINNED[] = "spr_int_button_lock_1";
} // namespace

IntButtonLock::IntButtonLock(const Services& services)
    : InventoryButton(services, "int_button_lock", Event_ButtonLock_Click, Edge::none, "_light") {
    scene.set(button, toggles, 1);
}

void IntButtonLock::Init(double pos_z) {
    stand_under("obj_int_inventory_lock", pos_z);
}

void IntButtonLock::MouseDown() {
    const bool closes = scene.get(UNPINNED, alp) == 1;
    sound.SoundSfx(closes ? "aud_inventory_lock_close" : "aud_inventory_lock_open");
    HudButton::MouseDown();
}

void IntButtonLock::SetLock(bool hides) {
    scene.set(UNPINNED, alp, hides);
    scene.set(PINNED, alp, !hides);
    engine.bus.send(Event_Inventory_Lock_Change, {{"changeto", hides}});
}

// -- the task

IntButtonTask::IntButtonTask(const Services& services)
    : InventoryButton(services, "int_button_task", "", Edge::none) {}

void IntButtonTask::Init(double pos_z) {
    stand_under("obj_int_inventory_task", pos_z);
}

void IntButtonTask::Update(bool shown) {
    scene.set(name, {{active, shown}, {visible, shown}, {input, shown}});
}

void IntButtonTask::MouseDown() {
    if (interface.DialogTaskRests()) interface.DialogTaskShow();
}

/// If the step starts or ends several tasks, the first of them counts.
void IntButtonTask::Update_FromSetEventDone(const std::string& step) {
    const std::string track = profile.current_track();
    if (track == "scr") return;
    for (std::size_t i = 0; i < tables.level_tasks.size(); ++i) {
        const auto& [start, end] = tables.level_tasks[i];
        if ((step != start && step != end) || !progress.CheckRequirements({start})) continue;
        if (progress.CheckRequirements({end})) return interface.KeyTaskDone();
        return interface.SetTask((track == "std" ? "leveltask_" : "leveltask_ce_") +
                                 std::to_string(i + 1));
    }
}

} // namespace game
