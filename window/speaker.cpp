#include "window/speaker.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace window {
namespace {

int milliseconds(double seconds) {
    return static_cast<int>(std::lround(1000 * seconds));
}

} // namespace

Speaker::Speaker(engine::Engine& engine) : engine_(engine) {
    engine_.platform.sound_device =
        SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
        Mix_OpenAudio(MIX_DEFAULT_FREQUENCY, MIX_DEFAULT_FORMAT, 2, 1024) == 0;
    if (!engine_.platform.sound_device) return;
    constexpr int AT_ONCE = 64;
    Mix_AllocateChannels(AT_ONCE);
    engine_.sounds.connect(this);
}

Speaker::~Speaker() {
    if (!engine_.platform.sound_device) return;
    engine_.sounds.connect(nullptr);
    voices_.clear();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Speaker::play(std::uint64_t id, const std::string& path, engine::Channel channel, bool loop,
                   double fade_in) {
    std::erase_if(voices_, [](const Voice& voice) { return !Mix_Playing(voice.mixer); });
    const std::string file = find_sound(engine_, path);
    if (file.empty()) return;
    Owned<Mix_Chunk> sound(Mix_LoadWAV(file.c_str()));
    if (!sound) return;
    const int mixer = Mix_GroupAvailable(-1);
    if (mixer < 0) return;
    Mix_Volume(mixer,
               volumes_[static_cast<std::size_t>(channel)]); // before a fade, which ends at it
    Mix_FadeInChannel(mixer, sound.get(), loop ? -1 : 0, milliseconds(fade_in));
    if (paused_) Mix_Pause(mixer);
    voices_.push_back({id, channel, mixer, std::move(sound)});
}

void Speaker::stop(std::uint64_t id, double fade_out) {
    const auto voice = std::ranges::find(voices_, id, &Voice::id);
    if (voice == voices_.end()) return;
    if (fade_out > 0 && Mix_Volume(voice->mixer, -1) > 0)
        Mix_FadeOutChannel(voice->mixer, milliseconds(fade_out));
    else
        Mix_HaltChannel(voice->mixer);
}

void Speaker::volume(engine::Channel channel, double volume) {
    const int loudness = static_cast<int>(std::lround(volume * MIX_MAX_VOLUME));
    volumes_[static_cast<std::size_t>(channel)] = loudness;
    for (const Voice& voice : voices_)
        if (voice.channel == channel) Mix_Volume(voice.mixer, loudness);
}

void Speaker::pause(bool paused) {
    paused_ = paused;
    if (paused)
        Mix_Pause(-1);
    else
        Mix_Resume(-1);
}

} // namespace window
