// Sounds on their channels. Their lengths are told, never read from a file, so the game runs the
// same with and without a device. What is heard of an effect may ring on beyond its length.
#pragma once

#include "engine/journal.h"
#include "engine/motion.h"

#include <array>
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class Channel : std::uint8_t { sfx, voice, env, soundtrack };
inline constexpr std::array<std::string_view, 4> CHANNELS = {"sfx", "voice", "env", "soundtrack"};

/// What makes the sounds heard. The game runs without one.
class SoundOutput {
  public:
    virtual ~SoundOutput() = default;
    /// What loops begins at its start, all else after the seconds that are `heard` already.
    virtual void play(const std::string& path, Channel channel, bool loop, double fade_in,
                      double heard) = 0;
    /// All copies of it that still sound.
    virtual void stop(const std::string& path, double fade_out) = 0;
    virtual void stop_all() = 0;
    virtual void volume(Channel channel, double volume) = 0;
    /// Holds what sounds now. What begins later is heard: the buttons of the dialog that pauses.
    virtual void pause(bool paused) = 0;
};

class Sounds {
  public:
    Sounds(Motion& motion, Journal& journal) : motion_(motion), journal_(journal) {}

    /// Paths have no file ending. Music is heard until it is stopped, however short its piece is.
    void play(const std::string& path, Channel channel, bool loop = false, double fade_in = 0,
              Action end = {});
    /// All copies of it, without their end actions.
    void stop(const std::string& path, double fade_out = 0);
    void stop_all();
    bool playing(std::string_view path) const;

    double volume(Channel channel) const { return volumes_[static_cast<std::size_t>(channel)]; }
    void set_volume(Channel channel, double volume);

    void pause();
    void resume();
    /// No sound is heard while the game is in the background; paused or not, they stay as they are.
    void hush(bool quiet);

    /// In seconds; 1 where nobody told.
    std::map<std::string, double, std::less<>> lengths;

    /// What sounds now goes on there.
    void connect(SoundOutput* speaker);

  private:
    struct Playing {
        std::uint64_t id;
        std::string path;
        Channel channel;
        bool loop;
        Moment length;
        Moment heard; // when it began or went on
        Moment since; // that moment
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
