// A window that shows the scene of an engine. The engine does not depend on it.
#pragma once

#include "window/media.h"
#include "window/painter.h"

#include "engine/engine.h"

#include <chrono>
#include <filesystem>
#include <string_view>

namespace window {

class Window {
  public:
    explicit Window(const engine::Engine& engine);

    /// Draws the scene and waits for the next 1/60 s. Returns the seconds since the last call, by
    /// which the game is to advance.
    double show();

    /// Writes the scene into a PNG file; false if that fails.
    bool save(const std::filesystem::path& file);

    double frame_rate() const { return 1 / frame_seconds_; }
    int draw_calls() const { return painter_.draw_calls(); }

    /// Draws a mark for the mouse, for tests that are being watched.
    bool draws_mouse = true;

    /// Where the mouse is now. SDL sends no event when the window moves under a still mouse.
    engine::Vec mouse() const;

    /// False if the screen cannot do it.
    bool set_fullscreen(bool full);
    bool is_fullscreen() const {
        return (SDL_GetWindowFlags(window_.get()) & SDL_WINDOW_FULLSCREEN) != 0;
    }
    double line_width(const engine::Properties& text, std::string_view line) {
        return painter_.line_width(text, line);
    }

  private:
    void present();
    void draw();
    void fill_window();
    void fit();
    bool outgrows_monitors() const;
    void apply_gamma();

    struct Screen {
        Screen();
        ~Screen();
    } screen_;
    const engine::Engine& engine_;
    Owned<SDL_Window> window_;
    Owned<SDL_Renderer> renderer_;
    Painter painter_;
    struct Fit {
        double width = 0;                             // of the field
        int top = 0, left = 0, bottom = 0, right = 0; // borders
        bool outgrown = false;                        // larger than all monitors together
        friend bool operator==(const Fit&, const Fit&) = default;
    } fitted_;
    double frame_seconds_ = 1.0 / 60; // a moving average
    std::chrono::steady_clock::time_point next_frame_ = std::chrono::steady_clock::now();
};

} // namespace window
