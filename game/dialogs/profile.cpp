// The list of the players' profiles, where one is chosen, added or deleted.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/dialogs/dialog.h"
#include "game/dialogs/system_dialogs.h"

namespace game {

namespace {

class ProfileChoice : public Dialog {
  public:
    explicit ProfileChoice(const Services& services) : Dialog(services, "profile") {
        dialog.messages["delprofile"] = {Message::asks, [this] { DelProfile(); }};
        dialog.messages["unread"] = {Message::tells, [this] {
                                         dialog.DialogWindowHide("common");
                                         dialog.DialogWindowShow("profile");
                                     }};
    }

    void Open(const std::string&) override {
        engine.profiles.find_players(); // a drive may have been mounted late
        const auto names = engine.profiles.names();
        for (std::size_t i = 0; i < profiles_count; ++i) {
            const std::string text = slot_text(std::to_string(i + 1));
            const std::string shown = i < names.size() ? names[i] : "";
            scene.set(text, Words::text, shown);
            scene.set(text, input, !shown.empty());
            if (i == 0 || (!shown.empty() && shown == engine.profiles.current()))
                NameDown(std::to_string(i + 1));
        }
        const bool full = names.size() >= profiles_count;
        const double light = full ? 0.5 : 1;
        const std::string add = name + "_button_center";
        scene.set(add, input, !full);
        scene.set_color(add, {light, light, light});
    }

    void ButtonMouseDown(const std::string& button, const std::string& parameter) override {
        if (button == "name") NameDown(parameter);
        if (button == "left") OkDown();
        if (button == "center") dialog.DialogWindowShow("addprofile", "add");
        if (button == "right") {
            scene.set("txt_dialog_common", Words::param0, current_);
            dialog.DialogWindowShow("common", "delprofile");
        }
    }

    /// The dialog stays open while there is no current player: one has to be chosen.
    void Back() override {
        if (!engine.profiles.current().empty()) Close("");
    }

  private:
    static std::string slot_text(const std::string& slot) {
        return "txt_dialog_profile_names_" + slot;
    }

    void NameDown(const std::string& slot) {
        current_ = scene.get(slot_text(slot), Words::text);
        scene.set("spr_dialog_profile_names_focus", pos_xy, scene.get_place(slot_text(slot)));
    }

    /// Does not load the current player again: whatever is not saved yet would be lost.
    void OkDown() {
        Close("left");
        if (current_ != engine.profiles.current()) profile.ProfileSet(current_);
    }

    /// Deletes the selected player. If that was the current one, the first of the others takes
    /// over; if there is none, the game asks for a new one.
    void DelProfile() {
        engine.profiles.remove(current_);
        dialog.DialogWindowHide("common");
        const auto names = engine.profiles.names();
        if (engine.profiles.current().empty())
            profile.ProfileSet(names.empty() ? "" : names.front());
        Open("");
    }

    static constexpr std::size_t profiles_count = 8;
    std::string current_; // the selected name
};

const bool known = Modules::at<ProfileChoice>("assets/shared/dialogs/profile");

} // namespace

} // namespace game
