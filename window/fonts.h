// The letters of the game's texts: from assets/fonts/<name>.ttf, else from default.ttf there, else
// from a font of the system. Without any font texts have a width all the same, and are not seen.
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

    /// The same on every screen, however many pixels a letter gets there.
    double width(const std::string& font, double size, const std::string& line);

    /// White letters; an outline grows them on all sides.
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
