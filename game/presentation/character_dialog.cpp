#include "game/presentation/character_dialog.h"

#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"

#include <utility>

namespace game {

using engine::Channel;

CharacterDialog::~CharacterDialog() {
    VolumeFadingOff(); // the player may leave the level in the middle of a phrase
}

void CharacterDialog::Start(Conversation conversation) {
    talk_ = std::move(conversation);
    talk_.phrases.push_back(std::move(talk_.closing));
    next_ = 0;
    spoken_ = {};
    place_ = short_name(room.GetCurrent());
    picture_ = "dlg_" + place_ + "_" + talk_.dialog;

    interface.ClearView();
    interface.HudSetVisible(false, 0.3);
    VolumeFadingOn();
    for (const Phrase& phrase : talk_.phrases) scene.set(lips(phrase), alp, 0);
    scene.attach(picture_, room.GetCurrent());
    dim_behind_speakers();
    scene.set(picture_, alp, 0);
    fade(picture_, 1, 0.3);
    fade(talk_.figure, 0, 0.3);
    ContinueClick();
}

/// Darkens the room: the speakers stand in front of it, not in it.
void CharacterDialog::dim_behind_speakers() {
    const std::string dim = "spr_" + short_name(picture_) + "_black";
    scene.create(dim, Kind::picture, picture_);
    scene.set(dim, {{width, 4000}, {height, 3000}, {alp, 0.5}, {pos_z, -1000}, {input, 0}});
}

void CharacterDialog::ContinueClick() {
    const Phrase phrase = talk_.phrases[next_++];
    const bool closing = next_ == talk_.phrases.size();
    if (!closing) {
        speak(phrase);
        const std::string words =
            "str_" + place_ + "_" + talk_.dialog + "_" + std::to_string(next_);
        interface.DialogCharacterShow(words, [this] { ContinueClick(); }, [this] { End(); });
    }
    run(*this, phrase.acts);
    hand_over(phrase);
    if (closing) End();
}

void CharacterDialog::End() {
    const Conversation over = std::exchange(talk_, {});
    for (; next_ < over.phrases.size(); ++next_) hand_over(over.phrases[next_]);
    sound.SoundVoice("");
    VolumeFadingOff();
    sound.SoundBackTheme();
    interface.DialogCharacterHide();
    fade(picture_, 0, 0.3, [this, picture = picture_, last = lips(spoken_)] {
        motion.stop_video(last);
        scene.detach(picture);
    });
    fade(over.figure, 1, 0.3);
    interface.HudSetVisible(true, 0.3);
    if (over.end) over.end();
}

void CharacterDialog::hand_over(const Phrase& phrase) {
    if (!phrase.gives.empty()) events.CallEventHandler(phrase.gives);
}

// -- who speaks

void CharacterDialog::speak(const Phrase& phrase) {
    const Phrase before = std::exchange(spoken_, phrase);
    if (phrase.voice == before.voice) return;
    fade(lips(before), 0, 0.3, [this, film = lips(before)] { motion.stop_video(film); });
    fade(listener(before), 1, 0.275);
    fade(lips(phrase), 1, next_ == 1 ? 0 : 0.275);
    if (scene.exists(lips(phrase))) {
        fade(listener(phrase), 0, 0.3);
        motion.play_video(lips(phrase));
    }
    sound.SoundVoice(phrase.voice);
}

void CharacterDialog::fade(const std::string& object, double to, double seconds, Action end) {
    // A picture comes quickly and goes late, so that the room does not shine through two half ones.
    const Easing easing = to == 1 ? ease_out : ease_in;
    if (scene.exists(object)) motion.animate(object, alp, {{seconds, easing, to}}, std::move(end));
}

std::string CharacterDialog::lips(const Phrase& phrase) const {
    return phrase.voice.empty() ? "" : lips_of(phrase.voice, place_);
}

std::string CharacterDialog::listener(const Phrase& phrase) const {
    return "spr_" + place_ + "_" + talk_.dialog + "_voc_" + phrase.speaker;
}

// -- music and ambience make room for the voices

void CharacterDialog::VolumeFadingOn() {
    engine::Sounds& sounds = engine.sounds;
    const double voice = sounds.volume(Channel::voice);
    const double above_music = voice - sounds.volume(Channel::soundtrack);
    const double above_ambience = voice - sounds.volume(Channel::env);
    if (voice <= 0.15 || sounds.volume(Channel::soundtrack) <= 0.15 || above_music >= 0.9) return;
    const bool close = above_music < 0.3;
    sounds.set_volume(Channel::voice, close ? 0.7 : 0.8);
    sounds.set_volume(Channel::soundtrack, close ? 0.2 : 0.3);
    if (above_ambience < (close ? 0.3 : 0.9)) sounds.set_volume(Channel::env, 0.6);
}

/// Goes back to the player's settings, even if they were changed meanwhile.
void CharacterDialog::VolumeFadingOff() {
    for (const auto channel : {Channel::voice, Channel::env, Channel::soundtrack})
        engine.sounds.set_volume(channel, engine.settings[static_cast<engine::Setting>(channel)]);
}

} // namespace game
