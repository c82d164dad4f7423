#include "window/letters.h"

#include "engine/texts.h"

#include <array>
#include <utility>

namespace window {

Letters::Letters(std::filesystem::path fonts) : fonts_(std::move(fonts)) {
    TTF_Init();
}

Letters::~Letters() {
    open_.clear();
    TTF_Quit();
}

TTF_Font* Letters::font(const std::string& name, int pixels, int outline) {
    const auto [place, missing] = open_.try_emplace({name, pixels, outline});
    Owned<TTF_Font>& font = place->second;
    if (!missing) return font.get();
    const std::array<std::filesystem::path, 3> files = {
        fonts_ / (name + ".ttf"), fonts_ / "default.ttf",
        "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"};
    for (const auto& file : files)
        if (!font) font.reset(TTF_OpenFont(file.c_str(), pixels));
    if (!font) return nullptr;
    TTF_SetFontHinting(font.get(), TTF_HINTING_LIGHT_SUBPIXEL);
    TTF_SetFontOutline(font.get(), outline);
    return font.get();
}

double Letters::width(const std::string& name, double size, const std::string& line) {
    constexpr int RULER = 64;
    int width = 0;
    TTF_Font* ruler = font(name, RULER, 0);
    if (!ruler || TTF_SizeUTF8(ruler, line.c_str(), &width, nullptr) != 0)
        return 0.5 * size * static_cast<double>(engine::characters(line));
    return width * size / RULER;
}

Owned<SDL_Surface> Letters::picture(const std::string& name, int pixels, int outline,
                                    const std::string& line) {
    TTF_Font* pen = font(name, pixels, outline);
    return Owned<SDL_Surface>(pen ? TTF_RenderUTF8_Blended(pen, line.c_str(), {255, 255, 255, 255})
                                  : nullptr);
}

} // namespace window
