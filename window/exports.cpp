#include "window/exports.h"

#include "window/studio.h"

#include "engine/safe_file.h"

#include <fstream>
#include <sstream>
#include <utility>

namespace window {

namespace fs = std::filesystem;

namespace {

/// As a PNG: other programs do not know the extensions of our SVG files.
std::string content_of_picture(const std::string& picture, const fs::path& assets) {
    constexpr int WIDTH = 2560, HEIGHT = 1440;
    const auto drawn = draw({picture, WIDTH, HEIGHT}, assets);
    return drawn ? png_of(*drawn) : "";
}

std::string content_of_sound(const fs::path& sound) {
    std::ostringstream content;
    content << std::ifstream(sound, std::ios::binary).rdbuf();
    return content ? std::move(content).str() : "";
}

} // namespace

std::string png_of(SDL_Surface& picture) {
    constexpr std::size_t HEADER = 100'000; // and no picture grows when compressed
    std::string content(HEADER + std::size_t(picture.w + 1) * std::size_t(picture.h) * 4, '\0');
    SDL_RWops* const memory = SDL_RWFromMem(content.data(), static_cast<int>(content.size()));
    const bool whole = IMG_SavePNG_RW(&picture, memory, 0) == 0;
    content.resize(whole ? static_cast<std::size_t>(SDL_RWtell(memory)) : 0);
    SDL_RWclose(memory);
    return content;
}

std::optional<fs::path> export_asset(const engine::Engine& engine, const std::string& asset,
                                     const std::string& name) {
    std::string content, ending = ".png";
    if (const std::string picture = find_picture(engine, asset); !picture.empty()) {
        content = content_of_picture(picture, engine.folders.assets);
    } else if (engine.sound_names.provides_for(asset)) { // otherwise a picture is missing
        const fs::path sound = find_sound(engine, asset);
        content = content_of_sound(sound);
        ending = sound.extension();
    }
    const fs::path file = engine::first_free([&](int number) {
        const std::string another = number > 1 ? "_" + std::to_string(number) : "";
        return engine.folders.output / (name + another + ending);
    });
    if (content.empty() || !engine::write_new(file, content)) return {};
    return file;
}

} // namespace window
