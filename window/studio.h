// Draws pictures in threads of its own, so that the game seldom has to wait for one.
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

/// How many pixels a halo reaches beyond the shape.
inline constexpr int HALO = 3;

/// How far a thing casts its shadow to the right and down, as parts of its width.
inline constexpr engine::Vec SHADOW{0.05, 0.07};

/// An order for a picture, to be drawn as large as fits into that size.
struct Sketch {
    std::string file;
    int width = 0, height = 0;
    bool halo = false; // only its shape, in white, with a soft edge
    Part part = WHOLE;

    friend auto operator<=>(const Sketch&, const Sketch&) = default;
};

/// Draws a thing with its shadow, which makes the picture larger. Throws engine::DataFault.
Owned<SDL_Surface> draw(const Sketch& sketch, const std::filesystem::path& assets);

class Studio {
  public:
    explicit Studio(std::filesystem::path assets);

    void order(Sketch sketch);
    /// Puts an order that still waits at the front.
    void hurry(const Sketch& sketch);

    struct Drawn {
        Sketch sketch;
        Owned<SDL_Surface> picture; // null if it could not be drawn
        std::string fault;
    };
    /// The next finished picture, if there is one.
    std::optional<Drawn> deliver();

  private:
    void work(const std::stop_token& stop);

    const std::filesystem::path assets_;
    std::mutex mutex_;
    std::condition_variable_any ordered_;
    std::deque<Sketch> orders_;
    std::deque<Drawn> drawn_;
    std::vector<std::jthread> painters_; // declared last: they stop before the rest is gone
};

} // namespace window
