// Draws basic shapes, pictures and letters on the screen, at places in the field.
#pragma once

#include "window/fonts.h"
#include "window/textures.h"

#include "engine/engine.h"

#include <array>
#include <functional>
#include <string>
#include <tuple>

namespace window {

/// Colour factors and opacity, multiplied down the tree.
struct Tint {
    double r = 1, g = 1, b = 1, a = 1;

    friend Tint operator*(Tint x, Tint y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
    operator SDL_Color() const;
};

/// The outline of letters; none if its size is 0.
struct Outline {
    double size = 0;
    Tint tint = {};
};

/// No clipping: the window cuts off whatever does not fit, and more exactly than SDL's clipping.
inline constexpr engine::Rect EVERYWHERE{-5000, -5000, 10000, 10000};

/// True if the picture is opaque everywhere; false if there is none.
bool is_solid(SDL_Texture* picture);

class Canvas {
    using Transform = engine::Transform;
    using Rect = engine::Rect;
    using Vec = engine::Vec;

  public:
    Canvas(SDL_Renderer& renderer, const engine::Engine& engine);

    void next_frame();
    /// The number of draw calls in this frame.
    int draw_calls() const { return draw_calls_; }
    /// Screen pixels to one of the field, for which pictures and letters are drawn.
    float sharpness() const { return sharpness_; }
    /// The part of the field that is on the screen.
    Rect screen() const;

    void clip(const Rect& area);
    void fill(const Transform& place, const Rect& area, Tint tint);
    void fill(const std::array<Vec, 4>& corners, Tint tint); // row by row
    void box(const Transform& place, const Rect& area, Tint fill, Tint border);
    /// Draws a round spot with a soft edge.
    void spot(const Transform& place, const Rect& area, Tint tint);
    /// Draws a texture or a part of it. Parts are aligned to whole pixels; so are whole textures at
    /// their own size that fill the screen, or are opaque and do not move.
    void stamp(SDL_Texture* picture, const Transform& place, const Rect& area, Tint tint,
               const SDL_Rect* part = nullptr, bool rests = true);
    /// Draws several things as one transparent picture.
    void as_one(double opacity, const std::function<void()>& draw);
    /// True if SDL would draw turned pictures beside their places: without a graphics card it does
    /// so if there are black bars, but not within `as_one`.
    bool misplaces() const;
    /// Writes a line of text; `at` is its left end, at half its height.
    void write(const Transform& place, Vec at, const std::string& text, const std::string& font,
               double size, Tint tint, Outline outline = {});
    double width(const std::string& font, double size, const std::string& line) {
        return fonts_.width(font, size, line);
    }

    SDL_BlendMode blend = SDL_BLENDMODE_BLEND; // of whatever is drawn next
    bool hidden = false; // true if what is drawn next will be covered: it is only made ready

  private:
    void update_sharpness();
    void draw_on(SDL_Texture* layer); // null: on the window
    SDL_FPoint on_screen(Vec at) const;
    SDL_FRect on_pixels(const SDL_FRect& part) const;

    SDL_Renderer& renderer_;
    const engine::Engine& engine_;
    Fonts fonts_;
    int draw_calls_ = 0;
    float scale_ = 0, sharpness_ = 0; // screen pixels to one of the field: now, and in the textures
    int still_ = 0;                   // frames since the scale last changed
    Rect clipped_;
    Owned<SDL_Texture> soft_dot_, layer_;
    // text, font, size, outline
    using Lettering = std::tuple<std::string, std::string, double, int>;
    Textures<Lettering> texts_;
};

} // namespace window
