// Connects the game with the desktop: mouse, keyboard, cursor and screen mode.
#pragma once

#include "window/window.h"

#include "engine/engine.h"

namespace window {

class Controls {
  public:
    Controls(engine::Engine& engine, Window& window);
    ~Controls();
    Controls(const Controls&) = delete;

    /// Passes the input since the last call on to the engine.
    void read();
    /// Passes on a single event. Tests need it for events that they cannot push into SDL's queue.
    void handle(const SDL_Event& event);

  private:
    void set_background(bool in_background);
    void click(bool down, engine::Vec at);
    void press(const SDL_KeyboardEvent& key);
    bool apply(engine::Setting setting, double value);
    void show_cursor();

    engine::Engine& engine_;
    Window& window_;
    bool minimized_ = false, focused_ = true, in_background_ = false; // the window
    bool held_ = false;                                               // the mouse button
    bool window_moved_ = false;                                       // since the mouse last moved
    engine::Cursors::Shape shape_{"", 0};
    Owned<SDL_Cursor> cursor_;
};

} // namespace window
