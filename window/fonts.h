// The fonts of the game's texts: assets/fonts/<name>.ttf, or else default.ttf there, or else a font
// of the system. Without any font, texts still have an estimated width but are not drawn.
#pragma once

#include "window/media.h"

#include <filesystem>
#include <map>
#include <string>
#include <tuple>

namespace window {

class Fonts {
  public:
    explicit Fonts(std::filesystem::path fonts);
    ~Fonts();
    Fonts(const Fonts&) = delete;

    /// The width in the field, which is the same on every screen.
    double width(const std::string& font, double size, const std::string& line);

    /// Draws the line in white. The letters grow by `outline` pixels on all sides.
    Owned<SDL_Surface> picture(const std::string& font, double pixels, int outline,
                               const std::string& line);

  private:
    TTF_Font* font(const std::string& name, double pixels, int outline);
    TTF_Font* font_for(const std::string& line, const std::string& name, double pixels,
                       int outline);

    std::filesystem::path fonts_;
    std::map<std::tuple<std::string, double, int>, Owned<TTF_Font>> open_;
};

} // namespace window
