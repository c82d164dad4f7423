// Lets the player choose a chapter, and continue it or start it again.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/dialogs/dialog.h"
#include "game/dialogs/system_dialogs.h"
#include "game/presentation/button_look.h"

namespace game {

namespace {

class PlayChoice : public Dialog {
  public:
    explicit PlayChoice(const Services& services) : Dialog(services, "playchoice") {
        dialog.messages["reset"] = {Message::asks, [this] { dialog.Reset(resetprogress_); }};
    }

    void Open(const std::string&) override {
        const bool bonus = engine.configuration.edition.collectors && profile.won("std");
        scene.set("spr_dialog_playchoice_std", pos_x, bonus ? -210 : 0);
        scene.set("spr_dialog_playchoice_ext",
                  {{pos_x, bonus ? 210 : 0}, {visible, bonus}, {input, bonus}});
        for (const std::string& track : ProfileState::types) show_track(track);
    }

    void ButtonMouseDown(const std::string& button, const std::string& track) override {
        const bool over = profile.won(track) && !profile.begun(track);
        if (button == "reset" || (button == "play" && over))
            Reset(track);
        else if (button == "play")
            Play(track);
        else
            Close(button);
    }

  private:
    void show_track(const std::string& track) {
        const bool started = profile.begun(track);
        const std::string panel = name + "_" + track, reset = panel + "_button_reset";
        scene.set("txt_" + panel + "_button_play", Words::text,
                  started ? "str_dialog_playchoice_continue" : "str_dialog_playchoice_play");
        scene.set("spr_" + panel + "_miniback", Words::res, miniature(track));
        scene.set("spr_" + reset, input, started);
        scene.set("spr_" + reset + "_off", visible, !started);
        scene.set_text_color("txt_" + reset,
                             started ? ButtonLook::ButtonTextColorLeave : Color{0.66, 0.6, 0.78});
    }

    /// The room in which the player left the chapter, or the chapter's own picture.
    std::string miniature(const std::string& track) const {
        const Value record =
            profile.begun(track) ? profile.track(track)->at("common") : Value::object();
        std::string left = as_text(record.value("currentroom", Value()));
        if (!left.starts_with("rm_")) // a scene or a minigame is shown by the room around it
            left = as_text(record.value("currentmaproom", Value()));
        const std::string picture = profile.Miniature(left, track);
        return picture.empty() ? "assets/levels/common/playchoice/playchoice_" + track + "_miniback"
                               : picture;
    }

    void Play(const std::string& track) {
        Close("play");
        dialog.Play(track);
    }

    void Reset(const std::string& track) {
        resetprogress_ = track;
        dialog.DialogWindowShow("common", "reset");
    }

    std::string resetprogress_; // the track that the player is asked about
};

const bool known = Modules::at<PlayChoice>("assets/shared/dialogs/playchoice");

} // namespace

} // namespace game
