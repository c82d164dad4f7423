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

char capital(char letter) {
    return static_cast<char>(std::toupper(letter));
}

class ProfileName : public Dialog {
  public:
    explicit ProfileName(const Services& services) : Dialog(services, "addprofile") {
        offer("ButtonTap", &ProfileName::ButtonTap);
        offer("BackspaceTap", &ProfileName::BackspaceTap);
        offer("ShiftTap", &ProfileName::ShiftTap);
    }

    /// `variant` is "add" for another player, or "new" for the only one: then there is no way back.
    void Open(const std::string& variant) override {
        const std::string language = port.ios_lang();
        scene.set(FIELD, Words::text,
                  language == "fr"   ? "JOUEUR"
                  : language == "de" ? "SPIELER"
                                     : "PLAYER");
        scene.set(FIELD, marked, 1);
        show_letters(true);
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

    void ButtonTap(const std::string& key) {
        ButtonFadeOn(key);
        const char letter = key == "space" ? ' ' : key[0];
        engine.type(std::string(1, capitals_ || is_first_letter() ? capital(letter) : letter));
        show_letters(false);
    }

    void BackspaceTap() {
        ButtonFadeOn("backspace");
        engine.key(engine.BACKSPACE);
        show_letters(is_first_letter());
    }

    void ShiftTap() {
        ButtonFadeOn("shift");
        show_letters(!capitals_ || is_first_letter());
    }

    /// True if the next letter is the first one of the name, which is always a capital.
    bool is_first_letter() const {
        return scene.get(FIELD, marked) != 0 || scene.get(FIELD, Words::text).empty();
    }

    void show_letters(bool capitals) {
        capitals_ = capitals;
        for (char letter = 'a'; letter <= 'z'; ++letter)
            scene.set("txt_dialog_addprofile_" + std::string(1, letter), Words::text,
                      std::string(1, capitals ? capital(letter) : letter));
    }

    void ButtonFadeOn(const std::string& key) {
        button_look.DialogButtonMouseDown();
        motion.animate(
            "wnd_dialog_addprofile_" + key, color,
            {{0, linear, 1, 1, 1}, {0.15, linear, 0.6, 0.6, 0.6}, {0.3, linear, 1, 1, 1}});
    }

    bool capitals_ = true; // on the keys
};

const bool known = Modules::at<ProfileName>("assets/shared/dialogs/addprofile");

} // namespace

} // namespace game
