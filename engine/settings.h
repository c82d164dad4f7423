// Settings that all players share. A change takes effect at once.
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
    sfx, // the first four are volumes, 0 to 1, in the order of the channels
    voice,
    env,
    soundtrack,
    gamma,
    fullscreen,
    widescreen,
    system_cursor,
    performance,
    count
};

/// The values that the options offer. Any other value in the file is ignored: with a gamma of 0,
/// for example, nothing would be seen.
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
    /// If the screen refuses a mode, the old value stays. SCREEN_MODE_CHANGE is sent within the
    /// call in either case.
    void set(Setting setting, double value);
    /// Sets a volume, or notes that the screen refuses a mode, for this run only: the next one
    /// begins with what the player has chosen.
    void set_for_now(Setting setting, double value);
    /// Writes what has changed; false if that fails.
    bool save();
    /// The same without waiting for the disk.
    void save_changes();

    /// Set by a window: applies a changed setting; false if the screen cannot do that.
    std::function<bool(Setting, double)> apply;

  private:
    void write_changes();
    bool finish_writing();

    std::filesystem::path file_;
    bool unread_; // the file exists but could not be read: it is not overwritten
    Sounds& sounds_;
    Bus& bus_;
    Journal& journal_;
    std::array<double, static_cast<std::size_t>(Setting::count)> values_{1, 1, 1, 1, 1, 0, 1, 0, 0};
    decltype(values_) chosen_;               // by the player
    std::optional<decltype(values_)> saved_; // what the file holds, if that is known
    std::future<bool> writing_;
};

} // namespace engine
