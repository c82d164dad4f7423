// Says that the screen cannot show the game in the mode that the player has chosen, now or last
// time.
#include "game/core/modules.h"
#include "game/dialogs/dialog.h"
#include "game/dialogs/system_dialogs.h"

namespace game {

namespace {

class ScreenNotice : public Dialog {
  public:
    explicit ScreenNotice(const Services& services) : Dialog(services, "togglescreen") {}

    /// `kind` is the mode that the screen cannot show: "wide" or "full".
    void Open(const std::string& kind) override {
        scene.set("txt_dialog_togglescreen", Words::text,
                  kind == "wide" ? "str_dialog_widescreen" : "str_dialog_fullscreen");
    }

    void Close(const std::string& button) override {
        Dialog::Close(button);
        dialog.SoundDeviceCheck();
    }
};

const bool known = Modules::at<ScreenNotice>("assets/shared/dialogs/togglescreen");

} // namespace

} // namespace game
