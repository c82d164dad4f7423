// Sounds on their channels. Their lengths come from a table, not from the sound files, so the game
// runs the same with and without a sound device. A sound may be heard for longer than its length.
#pragma once

#include "engine/journal.h"
#include "engine/motion.h"

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class Channel : std::uint8_t { sfx, voice, env, soundtrack };
inline constexpr std::array<std::string_view, 4> CHANNELS = {"sfx", "voice", "env", "soundtrack"};

/// Plays the sounds on a device. The game also runs without one.
class SoundOutput {
  public:
    virtual ~SoundOutput() = default;
    /// Skips the first `heard` seconds, except in a loop, which begins at its start.
    virtual void play(const std::string& path, Channel channel, bool loop, double fade_in,
                      double heard) = 0;
    /// Stops all copies of it that are still heard.
    virtual void stop(const std::string& path, double fade_out) = 0;
    virtual void stop_all() = 0;
    virtual void volume(Channel channel, double volume) = 0;
    /// Pauses the sounds that are playing now. Later ones are heard: the buttons of the dialog that
    /// has paused the game, for example.
    virtual void pause(bool paused) = 0;
};

class Sounds {
  public:
    Sounds(Motion& motion, Journal& journal) : motion_(motion), journal_(journal) {}

    /// Paths have no file extension. Music is repeated until it is stopped.
    void play(const std::string& path, Channel channel, bool loop = false, double fade_in = 0,
              Action end = {});
    /// Stops all copies of it; their `end` actions are not called.
    void stop(const std::string& path, double fade_out = 0);
    void stop_all();
    bool playing(std::string_view path) const;

    double volume(Channel channel) const { return volumes_[static_cast<std::size_t>(channel)]; }
    void set_volume(Channel channel, double volume);

    void pause();
    void resume();
    /// Silences everything while the game is in the background, without changing what is paused.
    void hush(bool quiet);

    /// In seconds. A sound that is not listed lasts 1.
    std::map<std::string, double, std::less<>> lengths;

    /// Sounds that are playing continue on the new device.
    void connect(SoundOutput* speaker);

  private:
    struct Playing {
        std::uint64_t id;
        std::string path;
        Channel channel;
        bool loop;
        Moment length;
        Moment heard; // how much of it had been played when it last started or resumed
        Moment since; // when it last started or resumed
        Action end;
    };
    void make_heard(const Playing& sound, double fade_in);
    void wait_for_end(Playing& sound);

    Motion& motion_;
    Journal& journal_;
    SoundOutput* speaker_ = nullptr;
    std::vector<Playing> playing_;
    std::array<double, 4> volumes_{1, 1, 1, 1};
    std::uint64_t last_ = 0;
    bool paused_ = false, hushed_ = false;
};

} // namespace engine
