#include "game/interface/int_dialog_video.h"

#include "game/core/modules.h"
#include "game/presentation/sound.h"

#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntDialogVideo>("assets/interface/int_dialog_video");

constexpr char SUBTITLE[] = "txt_int_dialog_video_subtitle",
               STRIP[] = "spr_int_dialog_video_strip"; // behind the words, until the film is over
constexpr double ANIM_TIME = 0.6, SUBTITLE_ANIM_TIME = 0.3;
} // namespace

IntDialogVideo::IntDialogVideo(const Services& services)
    : Widget(services, "int_dialog_video"), skip_caption_(services, name, [this] { SkipClick(); }) {
    offer("SkipClick", &IntDialogVideo::SkipClick);
    listen(message::SUBTITLE, [this](const auto&, const Value& record) {
        if (as_flag(record.value("show", Value())))
            ShowSubtitle(as_text(record.value("text_id", Value())));
        else
            HideSubtitle();
    });
}

void IntDialogVideo::Show(const std::string& video, bool block_input, Action skip,
                          double skip_delay) {
    if (object_current_) return;
    remove_faded(); // a film that is still fading makes way at once
    object_current_ = video;
    skip_func_ = std::move(skip);
    scene.set(name, {{active, 1}, {visible, 1}, {input, 1}});
    scene.set("obj_int_dialog_video_input", input, block_input);
    scene.set(STRIP, alp, 0);
    scene.set(video, engine::Property::pos_z, -1000);
    scene.attach(video, name);
    motion.animate(name, alp, {{0, ease_in_out, 0}, {ANIM_TIME, ease_in_out, 1}});
    skip_caption_.Show(ANIM_TIME, skip_delay);
}

void IntDialogVideo::SkipClick() {
    if (!skip_func_) return;
    motion.fade(STRIP, 0, SUBTITLE_ANIM_TIME, ease_in_out); // it would stay on the black screen
    sound.SoundVid("");
    const Action skip = skip_func_; // it may show the next film
    skip();
}

void IntDialogVideo::Hide() {
    if (!object_current_) return;
    skip_caption_.Hide();
    HideSubtitle();
    sound.SoundVoice("");
    object_fading_ = std::exchange(object_current_, std::nullopt);
    disappear(alp, {{0, ease_in_out, 1}, {ANIM_TIME, ease_in_out, 0}}, [this] { remove_faded(); });
}

void IntDialogVideo::remove_faded() {
    if (const auto film = std::exchange(object_fading_, std::nullopt)) scene.detach(*film);
}

void IntDialogVideo::ShowSubtitle(const std::string& text_id) {
    scene.set(SUBTITLE, Words::text, text_id);
    for (const char* shown : {STRIP, SUBTITLE})
        motion.fade(shown, 1, SUBTITLE_ANIM_TIME, ease_in_out);
}

void IntDialogVideo::HideSubtitle() {
    motion.fade(SUBTITLE, 0, SUBTITLE_ANIM_TIME, ease_in_out);
}

} // namespace game
