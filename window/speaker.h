// Makes the game's sounds heard, as far as there are a sound device and files.
#pragma once

#include "window/media.h"

#include "engine/engine.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace window {

class Speaker : public engine::Speaker {
  public:
    explicit Speaker(engine::Engine& engine);
    ~Speaker() override;
    Speaker(const Speaker&) = delete;

    void play(std::uint64_t id, const std::string& path, engine::Channel channel, bool loop,
              double fade_in) override;
    void stop(std::uint64_t id, double fade_out) override;
    void volume(engine::Channel channel, double volume) override;
    void pause(bool paused) override;

  private:
    struct Voice {
        std::uint64_t id;
        engine::Channel channel;
        int mixer; // SDL's own channel
        Owned<Mix_Chunk> sound;
    };

    engine::Engine& engine_;
    std::vector<Voice> voices_;
    std::array<int, engine::CHANNELS.size()> volumes_{};
    bool paused_ = false;
};

} // namespace window
