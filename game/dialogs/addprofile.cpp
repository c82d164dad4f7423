// Asks a new player for a name, typed on the keyboard on the screen or on the real one.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/dialogs/dialog.h"
#include "game/dialogs/system_dialogs.h"
#include "game/presentation/button_look.h"
#include "game/presentation/port.h"

#include <algorithm>
#include <cctype>

namespace game {

namespace {

constexpr char FIELD[] = "ted_dialog_addprofile";

std::string lower(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

class ProfileName : public Dialog {
  public:
    explicit ProfileName(const Services& services) : Dialog(services, "addprofile") {
        offer("ButtonTap", &ProfileName::ButtonTap);
        offer("BackspaceTap", &ProfileName::BackspaceTap);
    }

    /// `variant` is "add" for another player, or "new" for the only one: then there is no way back.
    void Open(const std::string& variant) override {
        const std::string language = port.ios_lang();
        scene.set(FIELD, Words::text,
                  language == "fr"   ? "JOUEUR"
                  : language == "de" ? "SPIELER"
                                     : "PLAYER");
        scene.set(FIELD, marked, 1);
        ButtonsSet(variant == "new" ? Foot::center : Foot::sides);
    }

    void ButtonMouseDown(const std::string& button, const std::string&) override {
        if (button == "right")
            Close(button);
        else
            Down();
    }

    void Back() override {
        if (!engine.profiles.names().empty()) Close("");
    }

  private:
    void Down() {
        const std::string player = ProfileState::ProfileNameTrim(scene.get(FIELD, Words::text));
        if (player.empty()) return dialog.DialogWindowShow("common", "emptyfield");
        const bool taken =
            std::ranges::any_of(engine.profiles.names(), [&](const std::string& other) {
                return lower(other) == lower(player);
            });
        if (taken || !engine.profiles.add(player))
            return dialog.DialogWindowShow("common", "existprofile");
        profile.ProfileSet(player, true);
        dialog.Refresh("profile"); // it may be open below
        Close("");
    }

    // -- the keyboard on the screen

    /// The first letter of the name is a capital.
    void ButtonTap(const std::string& key) {
        ButtonFadeOn(key);
        const bool first = scene.get(FIELD, marked) != 0 || scene.get(FIELD, Words::text).empty();
        const char letter = key == "space" ? ' ' : key[0];
        engine.type(std::string(1, first ? static_cast<char>(std::toupper(letter)) : letter));
    }

    void BackspaceTap() {
        ButtonFadeOn("backspace");
        engine.key(engine.BACKSPACE);
    }

    void ButtonFadeOn(const std::string& key) {
        button_look.DialogButtonMouseDown();
        motion.animate(
            "wnd_dialog_addprofile_" + key, color,
            {{0, linear, 1, 1, 1}, {0.15, linear, 0.6, 0.6, 0.6}, {0.3, linear, 1, 1, 1}});
    }
};

const bool known = Modules::at<ProfileName>("assets/shared/dialogs/addprofile");

} // namespace

} // namespace game
