// Draws a scene. An object without a picture is drawn as a box with its name, so that a place can
// be played before it is painted.
#pragma once

#include "window/canvas.h"
#include "window/pictures.h"

#include "engine/engine.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace window {

/// True if the object has to be painted: without a picture it is only a box with its name. Lights,
/// shadows and buttons need none.
bool needs_picture(const engine::Object& object);

class Painter {
  public:
    Painter(SDL_Renderer& renderer, const engine::Engine& engine);

    void paint();
    /// True if every picture that the scene shows has been drawn.
    bool complete() const { return pictures_.complete(); }
    /// Waits for pictures that were missing in the last paint(); false if none were.
    bool wait_for_pictures();
    /// The number of draw calls in the last paint().
    int draw_calls() const { return canvas_.draw_calls(); }
    /// Draws a mark where the engine has the mouse.
    void mark_mouse();

    double line_width(const engine::Properties& text, std::string_view line);

  private:
    using Object = engine::Object;
    using Transform = engine::Transform;
    using Rect = engine::Rect;
    using Vec = engine::Vec;

    void object(const Object& object, Tint above, const Rect& clip_above);
    const Object* cover(const Object& object);
    bool covers_screen(const Object& object);
    void own_look(const Object& object, const Transform& place, Tint tint);
    void picture(const Object& object, const Transform& place, Tint tint);
    void one_look(const Object& object, const Look& look, const Backdrop* behind,
                  const Transform& place, const Rect& drawn, Tint tint);
    void backdrop(const Backdrop& behind, const Transform& place, const Rect& drawn, Tint tint);
    bool left_out(const Object& object) const;
    void shine(const Object& light, Tint tint);
    void unpainted(const Object& object, const Transform& place, Tint tint);
    void panel(const Object& object, const Transform& place, Tint tint);
    void zone(const Object& object, const Transform& place, Tint tint);
    void sparks(const Object& object, Transform place, Tint tint);
    void text(const Object& object, const Transform& place, Tint tint);

    void plate(const std::string& name, const Transform& place, const Rect& area, double corner,
               Tint tint);
    void button(const Transform& place, const Rect& area, Tint tint);
    void name(const Object& object, const Rect& bounds, double opacity);
    Rect seen_of(const Object& object, const Rect& drawn) const;
    SDL_Texture* texture(const std::string& file, const Rect& drawn, const Rect& seen,
                         const Transform& place, Pictures::When when = Pictures::When::now);
    void miss(const std::string& file);
    void prepare(const Object& object);

    const engine::Engine& engine_;
    Canvas canvas_;
    Pictures pictures_;
    const std::string things_; // the folder of things, which cast a shadow
    struct Shown {
        std::string file;
        Vec at;
    };
    // By object: the pictures in this frame and in the one before. An old picture stays until the
    // next one is ready.
    std::unordered_map<std::string, Shown> shown_, shown_before_;
    std::vector<std::string> missing_; // files of pictures that should be seen but are not ready
    std::vector<std::string> places_;  // the room, and those to which visible gates lead
    std::size_t next_place_ = 0;
    bool on_painted_ground_ = false;
    const Object* hidden_by_ = nullptr; // a picture that covers whatever is being drawn
    engine::Transform eye_;             // places a room behind a picture
    const Backdrop* behind_ = nullptr;  // the room that is being drawn behind a picture
};

} // namespace window
