#include "game/presentation/button_look.h"

#include "game/interface/interface.h"

namespace game {

ButtonLook::ButtonLook(const Services& services) : Module(services, "common_impl") {
    offer("DialogButtonMouseEnter", &ButtonLook::DialogButtonMouseEnter);
    offer("DialogButtonMouseLeave", &ButtonLook::DialogButtonMouseLeave);
    offer("DialogCheckMouseEnter", &ButtonLook::DialogCheckMouseEnter);
    offer("DialogCheckMouseLeave", &ButtonLook::DialogCheckMouseLeave);
    offer("DialogOptionsScrollMouseEnter", &ButtonLook::DialogOptionsScrollMouseEnter);
    offer("DialogOptionsScrollMouseLeave", &ButtonLook::DialogOptionsScrollMouseLeave);
}

void ButtonLook::Init() {
    SetButtonTextColor(
        {"txt_dialog_addprofile_button_left",     "txt_dialog_addprofile_button_center",
         "txt_dialog_addprofile_button_right",    "txt_dialog_common_button_left",
         "txt_dialog_common_button_center",       "txt_dialog_common_button_right",
         "txt_dialog_togglescreen_button_center", "txt_dialog_profile_button_left",
         "txt_dialog_profile_button_center",      "txt_dialog_profile_button_right",
         "txt_dialog_playchoice_std_button_play", "txt_dialog_playchoice_std_button_reset",
         "txt_dialog_playchoice_ext_button_play", "txt_dialog_playchoice_ext_button_reset",
         "txt_dialog_playchoice_button_center",   "txt_dialog_gamemode_button_left",
         "txt_dialog_gamemode_button_center",     "txt_dialog_gamemode_button_right",
         "txt_dialog_options_button_left",        "txt_dialog_options_button_center",
         "txt_dialog_options_button_right",       "txt_dialog_gamemode_custom_button_center"});
    SetButtonTextColor({"txt_dialog_gamemode_button_custom"}, 16);
    SetButtonTextColor({"txt_dialog_options_button_gamemode", "txt_dialog_options_button_credits"},
                       18);
}

void ButtonLook::SetButtonTextColor(const std::vector<std::string>& captions, double size) {
    int missing = 0;
    for (const std::string& caption : captions) {
        missing += !scene.exists(caption);
        if (size > 0) scene.set(caption, font_size, size);
        scene.set_text_color(caption, ButtonTextColorLeave);
    }
    if (missing)
        engine.journal.trace("Error: SetButtonTextColor missing " + std::to_string(missing) +
                             " object(s) in list");
}

void ButtonLook::DialogButtonMouseDown() {
    engine.sounds.play("assets/levels/common/audio/aud_clk_menu", engine::Channel::sfx);
}

// -- the light

void ButtonLook::BindHover(const std::string& button) {
    scene.set("obj_" + button, On::mouse_enter,
              [=, this] { light_button(button, 1, ButtonTextColorEnter); });
    scene.set("obj_" + button, On::mouse_leave,
              [=, this] { light_button(button, 0, ButtonTextColorLeave); });
}

void ButtonLook::DialogButtonMouseEnter(const std::string& dialog_name, const std::string& side) {
    light_button("dialog_" + dialog_name + "_button_" + side, 1, ButtonTextColorEnter);
}

void ButtonLook::DialogButtonMouseLeave(const std::string& dialog_name, const std::string& side) {
    light_button("dialog_" + dialog_name + "_button_" + side, 0, ButtonTextColorLeave);
}

void ButtonLook::DialogCheckMouseEnter(const std::string& sender) {
    light("dialog_" + sender + "_check", 1);
}

void ButtonLook::DialogCheckMouseLeave(const std::string& sender) {
    light("dialog_" + sender + "_check", 0);
}

void ButtonLook::DialogOptionsScrollMouseEnter(const std::string& sender,
                                               const std::string& slider) {
    light("dialog_" + sender + "_" + slider + "_scroll_slider", 1);
}

void ButtonLook::DialogOptionsScrollMouseLeave(const std::string& sender,
                                               const std::string& slider) {
    light("dialog_" + sender + "_" + slider + "_scroll_slider", 0);
}

void ButtonLook::light(const std::string& thing, double to) {
    interface.FadeFocus("spr_" + thing + "_focus", to, linear);
}

/// A caption turns white at once when a dark button lights up; it takes its time only on the way
/// back.
void ButtonLook::light_button(const std::string& button, double to, Color color) {
    const double seconds =
        Interface::MOUSE_OVER_ANIM_TIME * scene.get("spr_" + button + "_focus", alp);
    light(button, to);
    motion.animate("txt_" + button, text_r, {{seconds, linear, color.r}});
    motion.animate("txt_" + button, text_g, {{seconds, linear, color.g}});
    motion.animate("txt_" + button, text_b, {{seconds, linear, color.b}});
}

} // namespace game
