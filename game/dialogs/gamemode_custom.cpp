// The player's own mode: which help there is, and how long hint and skip take to charge.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/dialogs/dialog.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/slider.h"

namespace game {

namespace {

class CustomMode : public Dialog {
  public:
    explicit CustomMode(const Services& services) : Dialog(services, "gamemode_custom") {}

    void Open(const std::string&) override {
        for (const auto& [flag, value] : profile.custom_mode().items()) show_light(flag);
        hint_.show(as_number(profile.custom_mode()["hint_value"]));
        skip_.show(as_number(profile.custom_mode()["skip_value"]));
    }

    void ButtonMouseDown(const std::string& button, const std::string& flag) override {
        if (button != "check") return Close(button);
        Value& allowed = profile.custom_mode()[flag];
        allowed = !as_flag(allowed);
        show_light(flag);
    }

    void Close(const std::string& button) override {
        Dialog::Close(button);
        dialog.UpdateGameMode(profile.GetGameMode());
    }

  private:
    void show_light(const std::string& flag) {
        scene.set("spr_" + name + "_" + flag + "_check_light", visible,
                  as_flag(profile.custom_mode()[flag]));
    }

    static constexpr Slider::Range SECONDS = {.width = 178, .least = 15, .most = 90};
    Slider hint_{*this, name + "_hint_scroll", SECONDS,
                 [this](double seconds) { profile.custom_mode()["hint_value"] = seconds; }};
    Slider skip_{*this, name + "_skip_scroll", SECONDS,
                 [this](double seconds) { profile.custom_mode()["skip_value"] = seconds; }};
};

const bool known = Modules::at<CustomMode>("assets/shared/dialogs/gamemode_custom");

} // namespace

} // namespace game
