#include "window/pictures.h"

#include <cmath>
#include <iostream>

namespace window {

Pictures::Pictures(SDL_Renderer& renderer, const engine::Engine& engine)
    : engine_(engine), drawn_(renderer), studio_(engine.asset("assets/")) {}

std::vector<Look> Pictures::looks_of(const engine::Object& object) {
    return window::looks_of(object, [this](const std::string& name) { return find(name); });
}

/// Beside the scene data that the object stands in, or among the things that appear in many places.
/// What is alike beside each other shares a picture: "tile" is that of "mosaic_tile_12".
std::string Pictures::find(const std::string& name) {
    const auto [place, is_new] = files_.try_emplace(name);
    std::string& file = place->second;
    if (!is_new) return file;
    const auto folder = name.rfind('/') + 1;
    std::string own = name.substr(folder);
    file = find_picture(engine_, name);
    for (const std::string& thing : things_in(own))
        if (file.empty()) file = find_picture(engine_, "assets/things/" + thing);
    own.erase(own.find_last_not_of("0123456789_") + 1);
    for (const std::string& alike : {own, own.substr(own.rfind('_') + 1)})
        if (file.empty()) file = find_picture(engine_, name.substr(0, folder) + alike);
    return file;
}

SDL_Texture* Pictures::get(const std::string& file, engine::Vec pixels, When when) {
    const Sketch wanted{file, static_cast<int>(std::lround(pixels.x)),
                        static_cast<int>(std::lround(pixels.y))};
    SDL_Texture* picture = drawn_.get(wanted, [&] {
        studio_.order(wanted);
        return nullptr; // delivered later
    });
    if (picture) return picture;
    if (when == When::now) studio_.hurry(wanted);
    const auto other = latest_.find(file);
    return other == latest_.end() ? nullptr : drawn_.find(other->second);
}

void Pictures::next_frame() {
    for (const Studio::Drawn& next : studio_.deliver()) {
        if (!next.fault.empty()) std::cerr << next.fault << '\n';
        if (!next.picture) continue;
        drawn_.put(next.sketch, *next.picture);
        latest_[next.sketch.file] = next.sketch;
    }
    drawn_.next_frame();
}

} // namespace window
