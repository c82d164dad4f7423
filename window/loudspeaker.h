// Plays the game's sounds through SDL, if there is a sound device.
#pragma once

#include "window/media.h"
#include "window/samples.h"

#include "engine/engine.h"

#include <array>
#include <atomic>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace window {

class Loudspeaker : public engine::SoundOutput {
  public:
    explicit Loudspeaker(engine::Engine& engine);
    ~Loudspeaker() override;
    Loudspeaker(const Loudspeaker&) = delete;

    /// Connects again after the device was lost: headphones unplugged, or the sound server
    /// restarted.
    void stay_connected();

    void play(const std::string& path, engine::Channel channel, bool loop, double fade_in,
              double heard) override;
    void stop(const std::string& path, double fade_out) override;
    void stop_all() override;
    void volume(engine::Channel channel, double volume) override;
    void pause(bool paused) override;

  private:
    struct Voice {
        std::string path;
        engine::Channel channel;
        int mixer;              // the SDL channel; its volume is used for fades only
        Owned<Mix_Chunk> sound; // its volume is the one that the player has set
        std::filesystem::path file;
        double began;
    };
    bool has_copy(const std::filesystem::path& file, double began) const;
    static bool open();
    void close();

    engine::Engine& engine_;
    std::map<std::filesystem::path, Samples> samples_;
    std::vector<Voice> voices_;
    std::array<int, engine::CHANNELS.size()> volumes_{};
    std::atomic<bool> lost_ = false; // the device
    Uint64 next_try_ = 0;
};

} // namespace window
