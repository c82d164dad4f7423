// What the player sets for the game as a whole, whoever plays. A write acts at once.
#pragma once

#include "engine/bus.h"
#include "engine/sounds.h"

#include <array>
#include <filesystem>
#include <functional>
#include <future>
#include <optional>

namespace engine {

enum class Setting : std::uint8_t {
    sfx,
    voice,
    env,
    soundtrack, // volumes, 0 to 1, in the order of the channels
    gamma,
    fullscreen,
    widescreen,
    system_cursor,
    performance,
    count
};

/// What the player can choose: what a file holds beyond that would leave him in the dark.
struct Range {
    double least, most;
};
constexpr Range range_of(Setting setting) {
    return setting == Setting::gamma ? Range{0.5, 1.5} : Range{0, 1};
}

class Settings {
  public:
    Settings(std::filesystem::path file, Sounds& sounds, Bus& bus, Journal& journal);

    double operator[](Setting setting) const { return values_[static_cast<std::size_t>(setting)]; }
    bool is(Setting setting) const { return (*this)[setting] != 0; }
    /// What the screen refuses is told within the call, and reads back as it was.
    void set(Setting setting, double value);
    /// Off in this run; the next may have another screen.
    void refuse(Setting mode) { values_[static_cast<std::size_t>(mode)] = 0; }
    /// Writes what has changed; false where the disk refuses it.
    bool save();
    /// Begins to write it, and leaves a busy disk its time.
    void save_changes();

    /// Puts a screen mode or another look into force; false where the screen cannot do it.
    std::function<bool(Setting, double)> apply;

  private:
    void write_changes();
    bool finish_writing();

    std::filesystem::path file_;
    bool unread_; // the file may be whole, and is not replaced
    Sounds& sounds_;
    Bus& bus_;
    Journal& journal_;
    std::array<double, static_cast<std::size_t>(Setting::count)> values_{1, 1, 1, 1, 1, 0, 1, 0, 0};
    decltype(values_) chosen_;               // by the player
    std::optional<decltype(values_)> saved_; // what the file holds of it, as far as that is known
    std::future<bool> writing_;
};

} // namespace engine
