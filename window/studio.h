// Draws pictures beside the game, so that a frame waits only for what it could not show at all.
#pragma once

#include "window/media.h"
#include "window/svg.h"

#include <compare>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <mutex>
#include <optional>
#include <stop_token>
#include <string>
#include <thread>
#include <vector>

namespace window {

/// So many pixels a halo reaches beyond the shape.
inline constexpr int HALO = 3;

/// A picture at the size at which it is wanted: as large as fits in.
struct Sketch {
    std::string file;
    int width = 0, height = 0;
    bool halo = false; // its shape alone, in white, and a soft edge around it
    Part part = WHOLE;

    friend auto operator<=>(const Sketch&, const Sketch&) = default;
};

/// Throws engine::DataFault.
Owned<SDL_Surface> draw(const Sketch& sketch, const std::filesystem::path& assets);

class Studio {
  public:
    explicit Studio(std::filesystem::path assets);

    void order(Sketch sketch);
    /// It is the next to be drawn, if it still waits.
    void hurry(const Sketch& sketch);

    struct Drawn {
        Sketch sketch;
        Owned<SDL_Surface> picture; // null where it could not be drawn
        std::string fault;
    };
    /// The next that is finished.
    std::optional<Drawn> deliver();

  private:
    void work(const std::stop_token& stop);

    const std::filesystem::path assets_;
    std::mutex mutex_;
    std::condition_variable_any ordered_;
    std::deque<Sketch> orders_;
    std::deque<Drawn> drawn_;
    std::vector<std::jthread>
        painters_; // stop before what they draw with is gone, so declared last
};

} // namespace window
