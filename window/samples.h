// The samples of a rendered sound. Its file is mapped into memory, since reading a whole piece of
// music at once would delay several frames.
#pragma once

#include "window/media.h"

#include <filesystem>
#include <span>

namespace window {

class Samples {
  public:
    // As tools/render writes them.
    static constexpr int RATE = 44'100, CHANNELS = 2;
    static constexpr SDL_AudioFormat FORMAT = AUDIO_S16LSB;

    explicit Samples(const std::filesystem::path& file);
    ~Samples();
    Samples(const Samples&) = delete;

    /// The rest of the sound after that many seconds, to be played once, with its own volume. It
    /// must not outlive this object. Null if the file is missing or has another format.
    Owned<Mix_Chunk> chunk(double heard) const;

  private:
    std::span<Uint8> file_;
};

} // namespace window
