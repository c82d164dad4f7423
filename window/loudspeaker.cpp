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
    constexpr double SHORTEST = 0.08;                    // seconds; a hard cut would click
    if (Mix_Paused(mixer) || Mix_Volume(mixer, -1) == 0) // SDL would never finish the fade
        Mix_HaltChannel(mixer);
    else
        Mix_FadeOutChannel(mixer, milliseconds(std::max(seconds, SHORTEST)));
}

/// May be called from the audio thread.
int note_loss(void* lost, SDL_Event* event) {
    if (event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0) // the one in use
        *static_cast<std::atomic<bool>*>(lost) = true;
    return 0;
}

} // namespace

Loudspeaker::Loudspeaker(engine::Engine& engine) : engine_(engine) {
    engine_.platform.sound_device = open();
    if (!engine_.platform.sound_device) return;
    // Stay with this driver: while a sound server restarts, another one could take its device.
    // Older versions of SDL know no hint for it, only the variable.
    SDL_setenv("SDL_AUDIODRIVER", SDL_GetCurrentAudioDriver(), 1);
    SDL_AddEventWatch(note_loss, &lost_);
    engine_.sounds.connect(this);
}

Loudspeaker::~Loudspeaker() {
    if (!engine_.platform.sound_device) return;
    engine_.sounds.connect(nullptr);
    SDL_DelEventWatch(note_loss, &lost_);
    close();
}

bool Loudspeaker::open() {
    constexpr int AS_ASKED = 0; // SDL converts for a device that wants something else
    constexpr int AT_ONCE = 64;
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(Samples::RATE, Samples::FORMAT, Samples::CHANNELS, 1024, nullptr,
                               AS_ASKED) == 0 &&
           Mix_AllocateChannels(AT_ONCE) == AT_ONCE;
}

void Loudspeaker::close() {
    voices_.clear();
    Mix_CloseAudio();
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Loudspeaker::stay_connected() {
    if (!lost_ || SDL_GetTicks64() < next_try_) return;
    constexpr Uint64 PAUSE = 1000; // milliseconds
    next_try_ = SDL_GetTicks64() + PAUSE;
    close();
    lost_ = false; // before opening: the new device may be lost at once
    if (!open()) lost_ = true;
    engine_.sounds.connect(lost_ ? nullptr : this);
}

void Loudspeaker::play(const std::string& path, engine::Channel channel, bool loop, double fade_in,
                       double heard) {
    // Chosen before the ended sounds are dropped: one that ends in between would keep this channel.
    const int mixer = Mix_GroupAvailable(-1);
    std::erase_if(voices_, [](const Voice& voice) { return !Mix_Playing(voice.mixer); });
    const std::filesystem::path file = find_sound(engine_, path);
    const double began = engine_.clock() - heard;
    if (file.empty() || mixer < 0 || (!loop && has_copy(file, began))) return;
    Owned<Mix_Chunk> sound = samples_.try_emplace(file, file).first->second.chunk(loop ? 0 : heard);
    if (!sound) return engine_.journal.trace_once("cannot play " + file.string());
    Mix_VolumeChunk(sound.get(), volumes_[static_cast<std::size_t>(channel)]);
    Mix_Volume(mixer, MIX_MAX_VOLUME); // the volume at the end of the fade
    Mix_FadeInChannel(mixer, sound.get(), loop ? -1 : 0, milliseconds(fade_in));
    voices_.push_back({path, channel, mixer, std::move(sound), file, began});
}

/// Copies that start at the same time would add up to one sound that is too loud.
bool Loudspeaker::has_copy(const std::filesystem::path& file, double began) const {
    constexpr double TOGETHER = 0.04; // seconds
    return std::ranges::any_of(voices_, [&](const Voice& voice) {
        return voice.file == file && std::abs(began - voice.began) < TOGETHER;
    });
}

void Loudspeaker::stop(const std::string& path, double fade_out) {
    for (const Voice& voice : voices_)
        if (voice.path == path) fade_away(voice.mixer, fade_out);
}

void Loudspeaker::stop_all() {
    constexpr double LEAVING = 0.5; // seconds; music that breaks off would startle
    for (const Voice& voice : voices_) fade_away(voice.mixer, LEAVING);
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
