// Makes the game's sounds heard, as far as there are a sound device and files.
#pragma once

#include "window/media.h"
#include "window/samples.h"

#include "engine/engine.h"

#include <array>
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

    void play(const std::string& path, engine::Channel channel, bool loop, double fade_in) override;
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
    bool has_just_begun(const std::filesystem::path& file) const;

    engine::Engine& engine_;
    std::map<std::filesystem::path, Samples> samples_;
    std::vector<Voice> voices_;
    std::array<int, engine::CHANNELS.size()> volumes_{};
};

} // namespace window
