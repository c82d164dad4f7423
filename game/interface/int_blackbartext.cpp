#include "game/interface/int_blackbartext.h"

#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/presentation/sound.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntBlackBarText>("assets/interface/int_blackbartext");

constexpr char TEXT[] = "txt_int_blackbartext";
constexpr char PORTRAIT[] = "obj_int_blackbartext_character_root";
constexpr char READING[] = "tmr_int_blackbartext_reading"; // runs on while the level is paused
constexpr double ANIM_TIME = 0.3;

double time_to_read(const std::string& text) {
    constexpr double AT_LEAST = 1.5, LETTER = 0.08; // seconds, also for slow readers
    return ANIM_TIME + std::max(AT_LEAST, LETTER * static_cast<double>(engine::characters(text)));
}
} // namespace

IntBlackBarText::IntBlackBarText(const Services& services) : Widget(services, "int_blackbartext") {
    scene.set("obj_int_blackbartext_transpanent", On::mouse_down, [this] { Hide(); });
    after_any_press([this] {
        const bool read = scene.get(READING, playing) == 0, in_view = scene.get(name, alp) == 1;
        if (read && in_view) Hide();
    });
}

void IntBlackBarText::Show(const std::string& text_id, const Speaker& speaker) {
    motion.start_timer(READING, time_to_read(engine.texts[text_id]), {});
    if (!isalreadyshow_) return show({text_id, speaker});
    // It appears when the present one has faded: too late for its voice.
    hide(Remark{text_id, {speaker.name, ""}});
}

void IntBlackBarText::Hide() {
    hide({});
}

void IntBlackBarText::hide(std::optional<Remark> next) {
    if (!isalreadyshow_) return;
    isalreadyshow_ = next.has_value();
    next_ = std::move(next);
    scene.set(name, input, 0);
    HideLipSink();
    motion.fade(look, 0, ANIM_TIME, ease_in_out, [this] {
        if (const auto remark = std::exchange(next_, {})) show(*remark);
    });
}

void IntBlackBarText::show(const Remark& remark) {
    isalreadyshow_ = true;
    scene.set(TEXT, Words::text, remark.text_id);
    show_portrait(remark.speaker.name);
    // The remark can be clicked away when it has faded in; at once if the speaker's lips move.
    scene.set(name, input, speak(remark.speaker));
    motion.animate(look, alp, {{0, ease_in_out, 0}, {ANIM_TIME, ease_in_out, 1}},
                   [this] { scene.set(name, input, 1); });
}

void IntBlackBarText::show_portrait(const std::string& character) {
    for (const std::string& last : scene.children(PORTRAIT)) scene.detach(last);
    const std::string portrait = "spr_int_blackbartext_character_" + character;
    const bool has_one = scene.exists(portrait);
    if (has_one) scene.attach(portrait, PORTRAIT);
    scene.set(TEXT, {{pos_x, has_one ? 50 : 0}, {wrap, has_one ? 924 : 1024}});
}

/// True if the speaker is in the scene, and his lips move.
bool IntBlackBarText::speak(const Speaker& speaker) {
    speaking_ = speaker;
    if (speaker.voice.empty()) return false;
    const std::string said = "tmr_int_blackbartext_voice_" + speaker.voice;
    const bool just_said = timers.IsRunning(said);
    timers.StartTimer(said, 1, {});
    if (just_said) return false;
    sound.SoundVoice(speaker.voice);
    const std::string lips = lips_of(speaker.voice, short_name(place()));
    if (!scene.exists(lips)) return false;
    scene.attach(lips, place());
    motion.animate(lips, alp, {{ANIM_TIME, ease_out, 1}});
    motion.play_video(lips, [this] { Hide(); });
    if (scene.exists(speaker.figure))
        motion.animate(speaker.figure, alp, {{ANIM_TIME, ease_in, 0}});
    return true;
}

void IntBlackBarText::HideLipSink(const std::string& zone) {
    const Speaker speaker = std::exchange(speaking_, {});
    if (speaker.voice.empty()) return;
    sound.SoundVoice("");
    const std::string lips = lips_of(speaker.voice, short_name(zone.empty() ? place() : zone));
    if (!scene.exists(lips)) return;
    motion.pause_video(lips);
    motion.animate(lips, alp, {{ANIM_TIME, ease_in, 0}}, [this, lips] { scene.detach(lips); });
    if (!scene.exists(speaker.figure)) return;
    motion.animate(speaker.figure, alp, {{ANIM_TIME, ease_out, 1}});
    if (speaker.end) speaker.end();
}

/// The place in which the speaker is looked for.
std::string IntBlackBarText::place() const {
    return whereabouts.IsInSubRoom() ? whereabouts.GetCurrentSubRoom()
                                     : whereabouts.GetCurrentRoom();
}

} // namespace game
