#include "window/exports.h"

#include "window/media.h"
#include "window/studio.h"

namespace window {

namespace fs = std::filesystem;

namespace {

/// The short forms of our pictures mean nothing to other programs, so it is drawn.
std::optional<fs::path> export_picture(const engine::Engine& engine, const std::string& picture,
                                       fs::path file) {
    constexpr int WIDTH = 2560;
    const auto drawn = draw({picture, WIDTH, WIDTH}, engine.folders.assets);
    file += ".png";
    if (!drawn || IMG_SavePNG(drawn.get(), file.c_str()) != 0) return {};
    return file;
}

std::optional<fs::path> export_sound(const fs::path& sound, fs::path file) {
    file += sound.extension();
    std::error_code error;
    if (!fs::copy_file(sound, file, fs::copy_options::overwrite_existing, error)) return {};
    return file;
}

} // namespace

std::optional<fs::path> export_asset(const engine::Engine& engine, const std::string& asset,
                                     const std::string& name) {
    std::error_code error; // the writing tells
    fs::create_directories(engine.folders.output, error);
    const fs::path file = engine.folders.output / name;
    if (const std::string picture = find_picture(engine, asset); !picture.empty())
        return export_picture(engine, picture, file);
    if (!engine.sound_names.provides_for(asset)) return {}; // a picture that is missing
    return export_sound(find_sound(engine, asset), file);
}

} // namespace window
