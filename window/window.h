// A window that shows what an engine's scene holds. The engine knows nothing of it.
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

    /// Draws the scene as it is now and waits for the next sixtieth of a second. Gives the seconds
    /// that have passed since the last time, for a game that keeps pace with the clock.
    double show();

    /// Writes the scene as it is now into a PNG file; false where that fails.
    bool save(const std::filesystem::path& file);

    double frame_rate() const { return 1 / frame_seconds_; }
    int draw_calls() const { return painter_.draw_calls(); }

    /// A person sees their own mouse; that of a test is drawn.
    bool draws_mouse = true;

    /// Where the mouse is now. Of a window that moves under a still mouse SDL's events know
    /// nothing.
    engine::Vec mouse() const;

    /// False where the screen cannot do it.
    bool set_fullscreen(bool full);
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
        bool outgrown = false;                        // it is larger than all monitors together
        friend bool operator==(const Fit&, const Fit&) = default;
    } fitted_;
    double frame_seconds_ = 1.0 / 60; // a mean, in which the latest frames count most
    std::chrono::steady_clock::time_point next_frame_ = std::chrono::steady_clock::now();
};

} // namespace window
