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

    /// When headphones are pulled out or the sound server begins anew, what loops goes on.
    void stay_connected();

    void play(const std::string& path, engine::Channel channel, bool loop, double fade_in) override;
    void stop(const std::string& path, double fade_out) override;
    void stop_all() override;
    void volume(engine::Channel channel, double volume) override;
    void pause(bool paused) override;

  private:
    struct Voice {
        std::string path;
        engine::Channel channel;
        bool loop;
        int mixer;              // SDL's own channel, whose volume is left to the fades
        Owned<Mix_Chunk> sound; // has the volume that the player has set
        std::filesystem::path file;
        double began;
    };
    bool has_just_begun(const std::filesystem::path& file) const;
    static bool open(const std::string& driver);
    static void close();
    static int note_loss(void* speaker, SDL_Event* event); // called by other threads, too

    engine::Engine& engine_;
    std::map<std::filesystem::path, Samples> samples_;
    std::vector<Voice> voices_;
    std::array<int, engine::CHANNELS.size()> volumes_{};
    std::string driver_; // of the device
    std::atomic<bool> lost_ = false;
    static constexpr Uint64 SHORTEST_PAUSE = 1000; // milliseconds between two tries
    Uint64 next_try_ = 0, pause_ = SHORTEST_PAUSE;
};

} // namespace window
