// Sound, picture and cursor, and the ways to the game's mode, the credits and the main menu.
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/dialog.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/interface/slider.h"
#include "game/presentation/cursor.h"
#include "game/presentation/port.h"
#include "game/presentation/sound.h"

#include <algorithm>
#include <deque>

namespace game {

namespace {

using engine::Channel;
using engine::Setting;

struct Slide {
    std::string slider;
    Setting setting;
};
const std::vector<Slide> SLIDES = {{"sfx", Setting::sfx},
                                   {"env", Setting::env},
                                   {"mus", Setting::soundtrack},
                                   {"voc", Setting::voice},
                                   {"gamma", Setting::gamma}};

std::string sample_of(const Slide& slide) {
    return "assets/levels/common/ad_temp_" + slide.slider;
}

struct Check {
    std::string option;
    Setting setting;
    bool lit; // the value of the setting for which the box is ticked
};
const std::vector<Check> CHECKS = {{"fullscreen", Setting::fullscreen, true},
                                   {"widescreen", Setting::widescreen, true},
                                   {"cursor", Setting::system_cursor, false},
                                   {"perfmode", Setting::performance, false}};

class Options : public Dialog {
  public:
    explicit Options(const Services& services) : Dialog(services, "options") {
        for (const Slide& slide : SLIDES) add_slider(services, slide);
        const bool speak = sound.has_voices();
        scene.set("txt_dialog_options_voc_scroll", visible, speak);
        scene.set("dialog_options_voc_scroll", {{visible, speak}, {input, speak}});
        listen(message::SCREEN_MODE_CHANGE,
               [this](const std::string&, const Value& changed) { screen_mode_change(changed); });
    }

    /// `variant` is "menu" or "game", which is then paused; or "gamemode" when the player comes
    /// back from that dialog.
    void Open(const std::string& variant) override {
        engine.mobile.call("analytics", 3);
        port.Scale(false);
        if (engine.platform.name == "mac") { // its windows have only one width
            scene.set("dialog_options_widescreen", input, 0);
            scene.set("spr_dialog_options_widescreen_check", visible, 0);
            scene.set("txt_dialog_options_widescreen", visible, 0);
            scene.set("spr_dialog_options_widescreen_tr", visible, 1);
        }
        if (variant != "gamemode") {
            ButtonsSet(variant == "menu" ? Foot::center : Foot::sides);
            for (std::size_t i = 0; i < SLIDES.size(); ++i)
                sliders_[i].show(engine.settings[SLIDES[i].setting]);
            CheckSet();
            if (variant == "game") engine.pause_level(true);
        }
        const auto film = interface.GetDialogVideoActive();
        const bool credits = !film; // they would cut the film short
        scene.set("dialog_options_button_credits",
                  {{active, credits}, {visible, credits}, {input, credits}, {alp, credits}});
        if (!film) return;
        motion.pause_video(*film);
        engine.sounds.pause();
    }

    void ButtonMouseDown(const std::string& button, const std::string& option) override {
        if (button == "check")
            CheckDown(option);
        else if (button == "gamemode")
            dialog.DialogWindowShow("gamemode", "options");
        else if (button == "credits")
            Credits();
        else
            Close(button);
    }

    void Close(const std::string& button) override {
        port.Scale(true);
        for (const Slide& slide : SLIDES) engine.sounds.stop(sample_of(slide));
        engine.profiles.begin_save();
        Dialog::Close(button);
        if (engine.platform.mobile() && room.GetCurrent() == "rm_menu")
            engine.mobile.call("advert", 1);
        if (button == "left") {
            dialog.ApplicationClose();
            engine.cursors.set(CURSOR_DEFAULT);
            common.LevelSwitch("menu", "game");
        }
        if (button == "right") engine.pause_level(false);
        if (const auto film = interface.GetDialogVideoActive()) {
            motion.resume_video(*film);
            engine.sounds.resume();
            engine.pause_level(false);
        }
    }

  private:
    void Credits() {
        whereabouts.OpenScreen("rm_credits");
        dialog.ButtonMouseDown("options", "right", "");
    }

    // -- sliders

    void add_slider(const Services& services, const Slide& slide) {
        const auto [least, most] = engine::range_of(slide.setting);
        Slider& slider = sliders_.emplace_back(
            services, name + "_" + slide.slider + "_scroll", Slider::Range{176, least, most},
            [this, setting = slide.setting](double value) { engine.settings.set(setting, value); });
        if (slide.setting == Setting::gamma) return;
        // While the slider is dragged, the player hears how loud the channel is.
        const std::string sample = sample_of(slide);
        slider.dragged = [this, sample, channel = static_cast<Channel>(slide.setting)] {
            if (!engine.sounds.playing(sample)) engine.sounds.play(sample, channel, true);
        };
        slider.dropped = [this, sample] { engine.sounds.stop(sample); };
    }

    // -- check boxes

    void CheckSet() {
        for (const auto& [option, setting, lit] : CHECKS)
            scene.set("spr_dialog_options_" + option + "_check_light", alp,
                      engine.settings.is(setting) == lit);
    }

    void CheckDown(const std::string& option) {
        const auto check = std::ranges::find(CHECKS, option, &Check::option);
        if (check == CHECKS.end()) return;
        is_changed_ = option;
        engine.settings.set(check->setting, !engine.settings.is(check->setting));
        is_changed_.clear();
        CheckSet();
    }

    /// Called while the setting is being written. If the screen refuses a mode, a dialog says so.
    void screen_mode_change(const Value& changed) {
        const bool refused = !as_flag(changed["fullscreen"]) && !as_flag(changed["widescreen"]);
        if (refused && dialog.is_enabled_show_window)
            dialog.DialogWindowShow("togglescreen", is_changed_ == "widescreen" ? "wide" : "full");
        else
            CheckSet();
    }

    std::deque<Slider> sliders_;
    std::string is_changed_; // the option whose value is being written
};

const bool known = Modules::at<Options>("assets/shared/dialogs/options");

} // namespace

} // namespace game
