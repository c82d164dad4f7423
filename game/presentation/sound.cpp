#include "game/presentation/sound.h"

#include "game/core/hooks.h"
#include "game/core/timers.h"
#include "game/rules/locks.h"

#include <algorithm>
#include <array>
#include <utility>

namespace game {

using engine::Channel;

namespace {

// The lengths, in seconds, of the tracks between scenes and puzzles: "aud_track1_mus_env" and so
// on.
constexpr std::array TRACKS = {140, 85, 73, 105, 135, 121, 50, 103, 111, 81, 57, 77, 85};
constexpr char NEXT[] = "tmr_sound_next"; // a track is about to begin

} // namespace

void Sound::play(const std::string& name, Channel channel, bool loop, double fade_in, Action end) {
    if (engine.platform.test_mode && !is_recorded(name))
        engine.journal.trace("ERROR: aud file not exist " + name);
    engine.sounds.play(path(name), channel, loop, fade_in, std::move(end));
}

void Sound::stop(const std::string& name, double fade_out) {
    engine.sounds.stop(path(name), fade_out);
}

bool Sound::is_recorded(const std::string& name) const {
    return !engine.sound_names.sound_of(path(name)).empty();
}

bool Sound::has_voices() const {
    return std::ranges::any_of(engine.sound_names.rules(), [](const auto& rule) {
        return rule.pattern.ends_with("_voc") && !rule.sound.empty();
    });
}

// -- effects and voices

void Sound::SoundSfx(const std::string& sfx, std::optional<double> fade) {
    if (sfx.empty()) {
        for (const std::string& name : std::exchange(sfx_, {})) stop(name, fade.value_or(0.5));
        return;
    }
    if (!fade && sfx.ends_with("_mus")) return SoundTheme(sfx, false);
    if (fade) stop(sfx, 0);
    sfx_.insert(sfx);
    play(sfx, Channel::sfx, false, fade.value_or(0));
}

void Sound::SoundOnce(const std::string& sfx) {
    const std::string guard = "tmr_once_" + sfx;
    if (timers.IsRunning(guard)) return;
    timers.StartTimer(guard, 0, {});
    play(sfx, Channel::sfx);
}

void Sound::SoundVid(const std::string& vid, double seconds) {
    SoundTheme("");
    if (vid.empty()) SoundBackTheme();
    film_ = vid.starts_with("vid_") ? "aud_" + vid.substr(4) : vid;
    if (seconds > 0) engine.sounds.lengths[path(film_)] = seconds;
    SoundSfx(film_);
}

void Sound::SoundVoice(const std::string& voice) {
    stop(std::exchange(voice_, voice), 0.5);
    if (!voice.empty()) play(voice, Channel::voice);
}

// -- ambience

void Sound::SoundEnv(const std::string& env, Env how, const Requirements& prg_true,
                     const Requirements& prg_false) {
    if (how == Env::remove) {
        if (env_.erase(env) && other_env_.empty()) stop(env, 0.75);
        return;
    }
    if (how == Env::only) {
        if (!other_env_.empty()) env_ = {std::exchange(other_env_, "")};
        std::erase_if(env_, [&](const std::string& name) {
            if (name != env) stop(name, 1);
            return name != env;
        });
    }
    const bool wanted = !env.empty() && progress.CheckRequirements(prg_true) &&
                        (prg_false.empty() || !progress.CheckRequirements(prg_false));
    if (wanted && env_.insert(env).second && other_env_.empty())
        play(env, Channel::env, true, 0.75);
}

void Sound::SoundEnvSwap(const std::string& env) {
    if (env == other_env_) return;
    if (other_env_.empty())
        for (const std::string& name : env_) stop(name, 1);
    else
        stop(other_env_, 1);
    other_env_ = env;
    if (!env.empty()) return play(env, Channel::env, true, 0.75);
    for (const std::string& name : env_) play(name, Channel::env, true, 0.75);
}

void Sound::SoundEnvInit(const std::string& env, const std::string& owner,
                         const Requirements& prg_true, const Requirements& prg_false) {
    const Action begin = [=, this] { SoundEnv(env, Env::add, prg_true, prg_false); };
    const Action end = [=, this] { SoundEnv(env, Env::remove); };
    // After the room's own PreOpen, in which it makes its own ambience the only one.
    hooks.ZRMeventAdd("PreOpenAfter", owner, begin);
    hooks.ZRMeventAdd("PreCloseAfter", owner, end);
    hooks.ZRMeventAdd("ZonePreOpen", owner, end);
    hooks.ZRMeventAdd("ZonePreClose", owner, begin);
}

// -- music

void Sound::SoundTheme(const std::string& theme, bool loop) {
    timers.StopTimer(NEXT);
    if (theme == theme_) return;
    stop(std::exchange(theme_, theme), 1);
    if (theme.empty()) return;
    engine.sounds.lengths.try_emplace(path(theme), 120);
    play(theme, Channel::soundtrack, loop, 1, [this] {
        SoundTheme("");
        SoundBackTheme();
    });
}

void Sound::set_place_theme(const std::string& theme, bool play) {
    if (play) {
        if (place_themes_.insert(theme).second) SoundTheme(theme);
        return;
    }
    place_themes_.erase(theme);
    SoundTheme("");
    SoundBackTheme();
}

void Sound::SoundBackTheme() {
    if (!theme_.empty() || !place_themes_.empty() || timers.IsRunning(NEXT)) return;
    // While the player has to wait, a film or a place with music of its own may be about to begin.
    const auto waits = [this] { return engine.sounds.playing(path(film_)) || locks.IsAnyOn(); };
    timers.StartTimer(NEXT, waits() ? 0.1 : 0, [this, waits] {
        if (waits()) return SoundBackTheme();
        last_track_ = engine.random.another(last_track_, TRACKS.size());
        const std::string track = "aud_track" + std::to_string(last_track_) + "_mus_env";
        engine.sounds.lengths[path(track)] = TRACKS[static_cast<std::size_t>(last_track_ - 1)];
        SoundTheme(track, false);
    });
}

} // namespace game
