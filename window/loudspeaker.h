// Makes the game's sounds heard, as far as there are a sound device and files.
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

    /// When headphones are pulled out or the sound server begins anew, the game is heard again.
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
        int mixer;              // SDL's own channel, whose volume is left to the fades
        Owned<Mix_Chunk> sound; // has the volume that the player has set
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
