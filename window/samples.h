// The samples of a rendered sound. Reading a piece of music would hold up the picture for several
// frames, so its file is mapped, and read bit by bit while it is heard.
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

    /// What is left of it after that many seconds. To be played once, with a volume of its own; it
    /// must not outlive this. None where the file is missing or of another kind.
    Owned<Mix_Chunk> chunk(double heard) const;

  private:
    std::span<Uint8> file_;
};

} // namespace window
