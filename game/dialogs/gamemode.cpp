// Asks how hard the game should be: one of four modes. Opens before a chapter begins, and from the
// options.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/dialogs/dialog.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"

#include <array>

namespace game {

namespace {
const std::array<std::string, 4> gamemode_types = {"casual", "advanced", "hardcore", "custom"};
}

class GameMode : public Dialog {
  public:
    explicit GameMode(const Services& services) : Dialog(services, "gamemode") {}

    /// `variant` is "newgame" if the chosen chapter follows, or "options" if the player returns
    /// there.
    void Open(const std::string& variant) override {
        ButtonsSet(variant == "newgame" ? Foot::center : Foot::sides);
        CheckDown(gamemode_types[static_cast<std::size_t>(profile.GetGameMode())]);
    }

    void ButtonMouseDown(const std::string& button, const std::string& mode) override {
        if (button != "check") return Close(button);
        CheckDown(mode);
        if (mode == "custom") dialog.DialogWindowShow("gamemode_custom");
    }

    void Close(const std::string& button) override {
        Dialog::Close(button);
        if (button != "right") {
            profile.state()["gamemode"] = chosen_;
            dialog.UpdateGameMode(chosen_);
            interface.ButtonHintReloadGameUpdate();
        }
        if (button == "left") dialog.Refresh("options", "gamemode");
        if (button == "center") dialog.Play(profile.current_track());
    }

  private:
    void CheckDown(const std::string& mode) {
        for (int i = 0; const std::string& type : gamemode_types) {
            scene.set("spr_dialog_gamemode_" + type + "_check_light", alp, type == mode);
            if (type == mode) chosen_ = i;
            ++i;
        }
    }

    int chosen_ = 0;
};

namespace {
const bool known = Modules::at<GameMode>("assets/shared/dialogs/gamemode");
}

} // namespace game
