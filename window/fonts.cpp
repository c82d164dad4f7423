#include "window/fonts.h"

#include "engine/texts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <utility>

namespace window {
namespace {

/// Points per inch. Fonts are opened at one pixel per inch, so that a point is a small part of a
/// pixel, and letters can have almost any size.
constexpr int POINTS = 72;

constexpr char SYSTEM_FONT[] = "/usr/share/fonts/truetype/dejavu/DejaVuSans";

bool has_letters(TTF_Font* font, const std::string& line) {
    if (std::ranges::all_of(line, [](char letter) { return letter > 0; })) return true;
    const std::unique_ptr<char, decltype(&SDL_free)> letters(
        SDL_iconv_string("UTF-32LE", "UTF-8", line.c_str(), line.size() + 1), &SDL_free);
    for (const auto* letter = reinterpret_cast<Uint32*>(letters.get()); letter && *letter; ++letter)
        if (!TTF_GlyphIsProvided32(font, *letter)) return false;
    return true;
}

} // namespace

Fonts::Fonts(std::filesystem::path fonts) : fonts_(std::move(fonts)) {
    TTF_Init();
}

Fonts::~Fonts() {
    open_.clear();
    TTF_Quit();
}

TTF_Font* Fonts::font(const std::string& name, double pixels, int outline) {
    constexpr std::size_t MOST = 100; // each size of the window needs others
    if (open_.size() > MOST) open_.clear();
    const auto [place, missing] = open_.try_emplace({name, pixels, outline});
    Owned<TTF_Font>& font = place->second;
    if (!missing) return font.get();
    const std::array<std::filesystem::path, 3> files = {
        fonts_ / (name + ".ttf"), fonts_ / "default.ttf", std::string(SYSTEM_FONT) + ".ttf"};
    const int points = static_cast<int>(std::lround(POINTS * pixels));
    for (const auto& file : files)
        if (!font) font.reset(TTF_OpenFontDPI(file.c_str(), points, 1, 1));
    if (!font) return nullptr;
    TTF_SetFontHinting(font.get(), TTF_HINTING_LIGHT_SUBPIXEL);
    TTF_SetFontOutline(font.get(), outline);
    return font.get();
}

/// Players' names may have letters that the game's own fonts lack.
TTF_Font* Fonts::font_for(const std::string& line, const std::string& name, double pixels,
                          int outline) {
    TTF_Font* own = font(name, pixels, outline);
    return own && !has_letters(own, line) ? font(SYSTEM_FONT, pixels, outline) : own;
}

double Fonts::width(const std::string& name, double size, const std::string& line) {
    constexpr int RULER = 64;
    int width = 0;
    TTF_Font* ruler = font_for(line, name, RULER, 0);
    if (!ruler || TTF_SizeUTF8(ruler, line.c_str(), &width, nullptr) != 0)
        return 0.5 * size * static_cast<double>(engine::characters(line));
    return width * size / RULER;
}

Owned<SDL_Surface> Fonts::picture(const std::string& name, double pixels, int outline,
                                  const std::string& line) {
    TTF_Font* pen = font_for(line, name, pixels, outline);
    return Owned<SDL_Surface>(pen ? TTF_RenderUTF8_Blended(pen, line.c_str(), {255, 255, 255, 255})
                                  : nullptr);
}

} // namespace window
