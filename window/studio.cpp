#include "window/studio.h"

#include "window/svg.h"

#include <algorithm>
#include <cmath>
#include <exception>
#include <utility>

namespace window {

namespace {

Owned<SDL_Surface> draw_svg(const std::string& svg) {
    SDL_RWops* text = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
    Owned<SDL_Surface> picture(IMG_LoadSVG_RW(text));
    SDL_RWclose(text);
    return picture;
}

/// Makes the picture transparent outside the shape. Both have the same size, with four bytes a
/// pixel, the last of which is alpha.
void cut_out(SDL_Surface& picture, const SDL_Surface& shape) {
    auto* pixels = static_cast<Uint8*>(picture.pixels);
    const auto* kept = static_cast<const Uint8*>(shape.pixels);
    for (int i = 3; i < picture.pitch * picture.h; i += 4) pixels[i] = std::min(pixels[i], kept[i]);
}

/// The shape in white, with an edge that fades out evenly.
Owned<SDL_Surface> halo_of(const SDL_Surface& picture) {
    const int w = picture.w + 2 * HALO, h = picture.h + 2 * HALO;
    Owned<SDL_Surface> halo(SDL_CreateRGBSurfaceWithFormat(0, w, h, 32, SDL_PIXELFORMAT_RGBA32));
    SDL_FillRect(halo.get(), nullptr, SDL_MapRGBA(halo->format, 255, 255, 255, 0));
    const auto opacity = [](const SDL_Surface& surface, int x, int y) -> Uint8& {
        return static_cast<Uint8*>(surface.pixels)[y * surface.pitch + 4 * x + 3];
    };
    for (int y = 0; y < picture.h; ++y)
        for (int x = 0; x < picture.w; ++x)
            for (int down = -HALO; down <= HALO; ++down)
                for (int right = -HALO; right <= HALO; ++right) {
                    const double near = std::max(0.0, 1 - std::hypot(right, down) / HALO);
                    Uint8& light = opacity(*halo, x + HALO + right, y + HALO + down);
                    light = std::max(light, static_cast<Uint8>(near * opacity(picture, x, y)));
                }
    return halo;
}

/// The thing in front of its shadow. As one picture they need half the time in each frame.
Owned<SDL_Surface> with_shadow(SDL_Surface& thing) {
    SDL_Rect cast{static_cast<int>(std::lround(SHADOW.x * thing.w)),
                  static_cast<int>(std::lround(SHADOW.y * thing.w)), thing.w, thing.h};
    Owned<SDL_Surface> both(SDL_CreateRGBSurfaceWithFormat(0, thing.w + cast.x, thing.h + cast.y,
                                                           32, thing.format->format));
    SDL_SetSurfaceBlendMode(&thing, SDL_BLENDMODE_NONE);
    SDL_SetSurfaceColorMod(&thing, 25, 20, 51);
    SDL_SetSurfaceAlphaMod(&thing, 94);
    SDL_BlitSurface(&thing, nullptr, both.get(), &cast);
    for (int y = 0; y < thing.h; ++y)
        for (int x = 0; x < thing.w; ++x) {
            const auto* front = static_cast<const Uint8*>(thing.pixels) + y * thing.pitch + 4 * x;
            auto* mixed = static_cast<Uint8*>(both->pixels) + y * both->pitch + 4 * x;
            const int near = 255 * front[3], far = (255 - front[3]) * mixed[3], all = near + far;
            if (all == 0) continue;
            for (int i = 0; i < 3; ++i)
                mixed[i] = static_cast<Uint8>((near * front[i] + far * mixed[i]) / all);
            mixed[3] = static_cast<Uint8>(all / 255);
        }
    return both;
}

/// Drops the alpha channel of an opaque picture, so that it need not be blended, and orders its
/// colours as screens do. The last row and column are ignored: the renderer may leave them slightly
/// transparent.
Owned<SDL_Surface> without_unused_alpha(Owned<SDL_Surface> picture) {
    const auto* pixels = static_cast<const Uint8*>(picture->pixels);
    for (int y = 0; y < picture->h - 1; ++y)
        for (int x = 0; x < picture->w - 1; ++x)
            if (pixels[y * picture->pitch + 4 * x + 3] != 255) return picture;
    return Owned<SDL_Surface>(SDL_ConvertSurfaceFormat(picture.get(), SDL_PIXELFORMAT_RGB888, 0));
}

} // namespace

Owned<SDL_Surface> draw(const Sketch& sketch, const std::filesystem::path& assets) {
    if (!sketch.file.ends_with(".svg"))
        return Owned<SDL_Surface>(sketch.halo ? nullptr : IMG_Load(sketch.file.c_str()));
    const engine::Vec pixels{1.0 * sketch.width, 1.0 * sketch.height};
    Owned<SDL_Surface> picture = draw_svg(written_out(sketch.file, assets, pixels, sketch.part));
    if (const std::string cut = cut_of(sketch.file, pixels); picture && !cut.empty())
        if (const auto shape = draw_svg(cut)) cut_out(*picture, *shape);
    if (!picture) return picture;
    if (sketch.halo) return halo_of(*picture);
    const bool thing = sketch.file.starts_with((assets / "things/").string());
    return thing ? with_shadow(*picture) : without_unused_alpha(std::move(picture));
}

Studio::Studio(std::filesystem::path assets) : assets_(std::move(assets)) {
    const unsigned painters = std::clamp(std::thread::hardware_concurrency() / 2, 1U, 4U);
    for (unsigned i = 0; i < painters; ++i)
        painters_.emplace_back([this](const std::stop_token& stop) { work(stop); });
}

void Studio::order(Sketch sketch) {
    {
        const std::lock_guard lock(mutex_);
        orders_.push_back(std::move(sketch));
    }
    ordered_.notify_one();
}

void Studio::hurry(const Sketch& sketch) {
    const std::lock_guard lock(mutex_);
    const auto waits = std::ranges::find(orders_, sketch);
    if (waits != orders_.end()) std::rotate(orders_.begin(), waits, std::next(waits));
}

std::optional<Studio::Drawn> Studio::deliver() {
    const std::lock_guard lock(mutex_);
    if (drawn_.empty()) return {};
    std::optional<Drawn> next = std::move(drawn_.front());
    drawn_.pop_front();
    return next;
}

void Studio::work(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    while (ordered_.wait(lock, stop, [this] { return !orders_.empty(); })) {
        Drawn next{std::move(orders_.front()), nullptr, ""};
        orders_.pop_front();
        lock.unlock();
        try {
            next.picture = draw(next.sketch, assets_);
        } catch (const std::exception& fault) {
            next.fault = fault.what();
        }
        lock.lock();
        drawn_.push_back(std::move(next));
    }
}

} // namespace window
