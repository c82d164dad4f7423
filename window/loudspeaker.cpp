#include "window/loudspeaker.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace window {
namespace {

int milliseconds(double seconds) {
    return static_cast<int>(std::lround(1000 * seconds));
}

void fade_away(int mixer, double seconds) {
    constexpr double SHORTEST = 0.08;                    // a sound that is cut off clicks
    if (Mix_Paused(mixer) || Mix_Volume(mixer, -1) == 0) // SDL would never end its fade
        Mix_HaltChannel(mixer);
    else
        Mix_FadeOutChannel(mixer, milliseconds(std::max(seconds, SHORTEST)));
}

} // namespace

Loudspeaker::Loudspeaker(engine::Engine& engine) : engine_(engine) {
    engine_.platform.sound_device = open("");
    if (!engine_.platform.sound_device) return;
    driver_ = SDL_GetCurrentAudioDriver();
    SDL_AddEventWatch(note_loss, this);
    engine_.sounds.connect(this);
}

Loudspeaker::~Loudspeaker() {
    if (!engine_.platform.sound_device) return;
    engine_.sounds.connect(nullptr);
    SDL_DelEventWatch(note_loss, this);
    voices_.clear();
    close();
}

/// Any driver that works, if none is named.
bool Loudspeaker::open(const std::string& driver) {
    if (!driver.empty())
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver.c_str(), SDL_HINT_OVERRIDE);
    constexpr int AS_ASKED = 0; // SDL converts for a device that wants something else
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudioDevice(Samples::RATE, Samples::FORMAT, Samples::CHANNELS, 1024, nullptr,
                            AS_ASKED) != 0) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    constexpr int AT_ONCE = 64;
    Mix_AllocateChannels(AT_ONCE);
    return true;
}

void Loudspeaker::close() {
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

int Loudspeaker::note_loss(void* speaker, SDL_Event* event) {
    if (event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0)
        static_cast<Loudspeaker*>(speaker)->lost_ = true;
    return 0;
}

void Loudspeaker::stay_connected() {
    if (!lost_ || SDL_GetTicks64() < next_try_) return;
    std::erase_if(voices_, [](const Voice& voice) {
        return !voice.loop || !Mix_Playing(voice.mixer) ||
               Mix_FadingChannel(voice.mixer) == MIX_FADING_OUT;
    });
    std::vector<bool> paused;
    for (const Voice& voice : voices_) paused.push_back(Mix_Paused(voice.mixer) != 0);
    close();
    lost_ = false; // before the next one is open: it may be lost at once
    // Another driver could take the device away from a server that is just coming back.
    if (!open(driver_)) {
        lost_ = true;
        open("dummy");
    }
    pause_ = lost_ ? 2 * pause_ : SHORTEST_PAUSE; // each try holds up the picture for a moment
    next_try_ = SDL_GetTicks64() + pause_;
    for (std::size_t i = 0; i < voices_.size(); ++i) {
        Voice& voice = voices_[i];
        voice.mixer = Mix_PlayChannel(-1, voice.sound.get(), -1);
        if (paused[i]) Mix_Pause(voice.mixer);
    }
}

void Loudspeaker::play(const std::string& path, engine::Channel channel, bool loop,
                       double fade_in) {
    std::erase_if(voices_, [](const Voice& voice) { return !Mix_Playing(voice.mixer); });
    const std::filesystem::path file = find_sound(engine_, path);
    const int mixer = Mix_GroupAvailable(-1);
    if (file.empty() || mixer < 0 || (!loop && has_just_begun(file))) return;
    Owned<Mix_Chunk> sound = samples_.try_emplace(file, file).first->second.chunk();
    if (!sound) return engine_.journal.trace_once("cannot play " + file.string());
    Mix_VolumeChunk(sound.get(), volumes_[static_cast<std::size_t>(channel)]);
    Mix_Volume(mixer, MIX_MAX_VOLUME); // a fade ends at it
    Mix_FadeInChannel(mixer, sound.get(), loop ? -1 : 0, milliseconds(fade_in));
    voices_.push_back({path, channel, loop, mixer, std::move(sound), file, engine_.clock()});
}

/// Copies that begin together would be heard as one, and too loud.
bool Loudspeaker::has_just_begun(const std::filesystem::path& file) const {
    constexpr double TOGETHER = 0.04;
    return std::ranges::any_of(voices_, [&](const Voice& voice) {
        return voice.file == file && engine_.clock() - voice.began < TOGETHER;
    });
}

void Loudspeaker::stop(const std::string& path, double fade_out) {
    for (const Voice& voice : voices_)
        if (voice.path == path) fade_away(voice.mixer, fade_out);
}

void Loudspeaker::stop_all() {
    for (const Voice& voice : voices_) fade_away(voice.mixer, 0);
}

void Loudspeaker::volume(engine::Channel channel, double volume) {
    const int loudness = static_cast<int>(std::lround(volume * MIX_MAX_VOLUME));
    volumes_[static_cast<std::size_t>(channel)] = loudness;
    for (const Voice& voice : voices_)
        if (voice.channel == channel) Mix_VolumeChunk(voice.sound.get(), loudness);
}

void Loudspeaker::pause(bool paused) {
    if (paused)
        Mix_Pause(-1);
    else
        Mix_Resume(-1);
}

} // namespace window
