#include "window/canvas.h"

#include "window/looks.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace window {

using namespace engine;

namespace {

Owned<SDL_Surface> draw_soft_dot() {
    constexpr int SIZE = 32;
    Owned<SDL_Surface> dot(
        SDL_CreateRGBSurfaceWithFormat(0, SIZE, SIZE, 32, SDL_PIXELFORMAT_RGBA32));
    for (int y = 0; y < SIZE; ++y)
        for (int x = 0; x < SIZE; ++x) {
            const double from_middle =
                2 * std::hypot(x + 0.5 - SIZE / 2, y + 0.5 - SIZE / 2) / SIZE;
            const double light = std::pow(std::max(0.0, 1 - from_middle), 2);
            auto* pixel = static_cast<Uint8*>(dot->pixels) + y * dot->pitch + 4 * x;
            std::fill_n(pixel, 3, Uint8{255});
            pixel[3] = static_cast<Uint8>(255 * light);
        }
    return dot;
}

} // namespace

Tint::operator SDL_Color() const {
    const auto byte = [](double part) {
        return static_cast<Uint8>(std::lround(255 * std::clamp(part, 0.0, 1.0)));
    };
    return {byte(r), byte(g), byte(b), byte(a)};
}

bool is_solid(SDL_Texture* picture) {
    Uint32 format = 0;
    return SDL_QueryTexture(picture, &format, nullptr, nullptr, nullptr) == 0 &&
           !SDL_ISPIXELFORMAT_ALPHA(format);
}

Canvas::Canvas(SDL_Renderer& renderer, const Engine& engine)
    : renderer_(renderer),
      engine_(engine),
      fonts_(engine.asset("assets/fonts")),
      soft_dot_(SDL_CreateTextureFromSurface(&renderer, draw_soft_dot().get())),
      texts_(renderer) {}

void Canvas::next_frame() {
    update_sharpness();
    clip(EVERYWHERE);
    draw_calls_ = 0;
    texts_.next_frame();
}

/// While the window is being resized, old textures are stretched. They are drawn again only when
/// the size has settled.
void Canvas::update_sharpness() {
    constexpr int SETTLED = 15; // frames
    const float before = std::exchange(scale_, 1);
    SDL_RenderGetScale(&renderer_, &scale_, nullptr);
    still_ = scale_ == before ? still_ + 1 : 0;
    if (sharpness_ == 0 || still_ == SETTLED) sharpness_ = scale_;
}

Rect Canvas::screen() const {
    const double width = engine_.platform.application_width;
    return {(1024 - width) / 2, 0, width, 768};
}

void Canvas::clip(const Rect& area) {
    clipped_ = area;
    const int left = static_cast<int>(std::floor(area.x - screen().x));
    const int top = static_cast<int>(std::floor(area.y));
    const SDL_Rect pixels{left, top,
                          static_cast<int>(std::ceil(area.x - screen().x + area.w)) - left,
                          static_cast<int>(std::ceil(area.y + area.h)) - top};
    SDL_RenderSetClipRect(&renderer_, &pixels);
}

/// Uses triangles only for turned areas: without a graphics card SDL needs far longer for them.
void Canvas::fill(const Transform& place, const Rect& area, Tint tint) {
    if (place.xy != 0 || place.yx != 0) return fill(place.corners(area), tint);
    const Rect seen = place.bounds(area);
    const SDL_FPoint corner = on_screen({seen.x, seen.y});
    const SDL_FRect there =
        on_pixels({corner.x, corner.y, static_cast<float>(seen.w), static_cast<float>(seen.h)});
    const SDL_Color color = tint;
    SDL_SetRenderDrawBlendMode(&renderer_, blend);
    SDL_SetRenderDrawColor(&renderer_, color.r, color.g, color.b, color.a);
    ++draw_calls_;
    SDL_RenderFillRectF(&renderer_, &there);
}

void Canvas::fill(const std::array<Vec, 4>& corners, Tint tint) {
    std::array<SDL_Vertex, 4> vertices;
    std::ranges::transform(corners, vertices.begin(),
                           [&](Vec at) { return SDL_Vertex{on_screen(at), tint, {}}; });
    constexpr std::array TRIANGLES = {0, 1, 2, 2, 1, 3};
    SDL_SetRenderDrawBlendMode(&renderer_, blend);
    ++draw_calls_;
    SDL_RenderGeometry(&renderer_, nullptr, vertices.data(), static_cast<int>(vertices.size()),
                       TRIANGLES.data(), static_cast<int>(TRIANGLES.size()));
}

void Canvas::box(const Transform& place, const Rect& area, Tint fill, Tint border) {
    const std::array<Vec, 4> corners = place.corners(area);
    if (fill.a > 0) this->fill(place, area, fill);
    std::array<SDL_FPoint, 5> edges;
    std::ranges::transform(std::array{0, 1, 3, 2, 0}, edges.begin(),
                           [&](std::size_t corner) { return on_screen(corners[corner]); });
    const SDL_Color color = border;
    SDL_SetRenderDrawBlendMode(&renderer_, blend);
    SDL_SetRenderDrawColor(&renderer_, color.r, color.g, color.b, color.a);
    ++draw_calls_;
    SDL_RenderDrawLinesF(&renderer_, edges.data(), static_cast<int>(edges.size()));
}

void Canvas::spot(const Transform& place, const Rect& area, Tint tint) {
    stamp(soft_dot_.get(), place, area, tint);
}

/// Uses no triangles: without a graphics card SDL would read beyond the end of the texture.
void Canvas::stamp(SDL_Texture* picture, const Transform& place, const Rect& area, Tint tint,
                   const SDL_Rect* part, bool rests) {
    if (hidden) return;
    const double w = area.w * std::hypot(place.xx, place.yx);
    const double h = area.h * std::hypot(place.xy, place.yy);
    const SDL_FPoint middle = on_screen(place({area.x + area.w / 2, area.y + area.h / 2}));
    SDL_FRect there{middle.x - static_cast<float>(w / 2), middle.y - static_cast<float>(h / 2),
                    static_cast<float>(w), static_cast<float>(h)};
    const SDL_Color color = tint;
    SDL_Rect all{};
    SDL_QueryTexture(picture, nullptr, nullptr, &all.w, &all.h);
    const SDL_Rect& taken = part ? *part : all;
    const bool solid = is_solid(picture);
    const bool own_size = place.xy == 0 && place.yx == 0 && place.xx == place.yy &&
                          std::lround(there.w * scale_) == taken.w &&
                          std::lround(there.h * scale_) == taken.h;
    const bool on_grid = part || (own_size && ((solid && rests) || w >= FULL_SCREEN));
    if (on_grid) there = on_pixels(there);
    // Without a graphics card, blending and smoothing pixels takes most of the time: avoid both if
    // possible.
    const bool covers = solid && color.a == 255 && blend == SDL_BLENDMODE_BLEND;
    SDL_SetTextureBlendMode(picture, covers ? SDL_BLENDMODE_NONE : blend);
    SDL_SetTextureScaleMode(picture,
                            on_grid && own_size ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
    SDL_SetTextureColorMod(picture, color.r, color.g, color.b);
    SDL_SetTextureAlphaMod(picture, color.a);
    ++draw_calls_;
    SDL_RenderCopyExF(&renderer_, picture, part, &there,
                      std::atan2(place.yx, place.xx) * 180 / std::numbers::pi, nullptr,
                      place.area() < 0 ? SDL_FLIP_VERTICAL : SDL_FLIP_NONE);
}

bool Canvas::misplaces() const {
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(&renderer_, &info);
    SDL_Rect field{};
    SDL_RenderGetViewport(&renderer_, &field);
    return (info.flags & SDL_RENDERER_SOFTWARE) != 0 && (field.x > 0 || field.y > 0);
}

/// If each thing were transparent by itself, they would show through each other. Together they fill
/// the screen, so the layer needs no alpha channel.
void Canvas::as_one(double opacity, const std::function<void()>& draw) {
    const int w = static_cast<int>(std::lround(screen().w * scale_));
    const int h = static_cast<int>(std::lround(screen().h * scale_));
    Owned<SDL_Texture> layer = std::move(layer_); // a layer on this one needs its own
    SDL_Point size{};
    SDL_QueryTexture(layer.get(), nullptr, nullptr, &size.x, &size.y);
    if (size.x != w || size.y != h)
        layer.reset(
            SDL_CreateTexture(&renderer_, SDL_PIXELFORMAT_RGB888, SDL_TEXTUREACCESS_TARGET, w, h));
    SDL_Texture* below = SDL_GetRenderTarget(&renderer_);
    const Rect clipped = clipped_;
    draw_on(layer.get());
    SDL_SetRenderDrawColor(&renderer_, 0, 0, 0, 0);
    SDL_RenderClear(&renderer_);
    draw();
    draw_on(below);
    clip(clipped);
    blend = SDL_BLENDMODE_BLEND;
    stamp(layer.get(), {}, screen(), {1, 1, 1, opacity});
    layer_ = std::move(layer);
}

/// SDL keeps the scale of the window, but not that of a layer. Newer versions also scale the part
/// of a layer that may be drawn on.
void Canvas::draw_on(SDL_Texture* layer) {
    SDL_SetRenderTarget(&renderer_, layer);
    if (!layer) return;
    SDL_RenderSetScale(&renderer_, scale_, scale_);
    SDL_RenderSetViewport(&renderer_, nullptr);
}

void Canvas::write(const Transform& place, Vec at, const std::string& text, const std::string& font,
                   double size, Tint tint, Outline outline) {
    if (text.empty()) return;
    const double pixels = size * sharpness_;
    const int grown = static_cast<int>(std::lround(outline.size * sharpness_));
    const bool upright = place.xx == 1 && place.xy == 0 && place.yx == 0 && place.yy == 1;
    const auto draw = [&](int margin, Tint color) {
        SDL_Texture* letters = texts_.get({text, font, pixels, margin}, [&] {
            return fonts_.picture(font, pixels, margin, text);
        });
        SDL_Rect all{};
        if (!letters || SDL_QueryTexture(letters, nullptr, nullptr, &all.w, &all.h) != 0) return;
        const double scale = size / pixels, w = all.w * scale, h = all.h * scale;
        stamp(letters, place, {at.x - margin * scale, at.y - h / 2, w, h}, color,
              upright ? &all : nullptr); // aligned to whole pixels, or letters would blur
    };
    if (grown > 0) draw(grown, outline.tint);
    draw(0, tint);
}

SDL_FPoint Canvas::on_screen(Vec at) const {
    return {static_cast<float>(at.x - screen().x), static_cast<float>(at.y)};
}

/// Aligns an area to whole pixels, so that adjacent parts share their edges. Without a graphics
/// card SDL cuts off fractions of pixels, and the background would show between them.
SDL_FRect Canvas::on_pixels(const SDL_FRect& part) const {
    constexpr float SPARE = 0.01F;
    const auto edge = [&](float at) { return std::floor(at * scale_ + 0.5F + SPARE); };
    const float left = edge(part.x), top = edge(part.y);
    return {(left + SPARE) / scale_, (top + SPARE) / scale_,
            (edge(part.x + part.w) - left + SPARE) / scale_,
            (edge(part.y + part.h) - top + SPARE) / scale_};
}

} // namespace window
