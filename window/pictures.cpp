#include "window/pictures.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <exception>
#include <filesystem>
#include <iostream>
#include <thread>

namespace window {

namespace {
Sketch sketch(const std::string& file, engine::Vec pixels) {
    return {file, static_cast<int>(std::lround(pixels.x)), static_cast<int>(std::lround(pixels.y))};
}
} // namespace

Pictures::Pictures(SDL_Renderer& renderer, const engine::Engine& engine)
    : engine_(engine), drawn_(renderer), studio_(engine.folders.assets) {
    // List all files once: asking the disk for every possible name would delay frames.
    std::error_code none;
    for (const auto& entry :
         std::filesystem::recursive_directory_iterator(engine.folders.assets, none)) {
        const std::filesystem::path& file = entry.path();
        if (file.extension() == ".svg" || file.extension() == ".png" || file.extension() == ".jpg")
            painted_.emplace(file.parent_path() / file.stem(), file);
    }
}

std::vector<Look> Pictures::looks_of(const engine::Object& object) {
    // A button of a dialog must not get the picture of a button for clothes.
    const std::string& res = object.properties[engine::Words::res];
    const bool thing =
        object.kind == engine::Kind::picture && res.find("assets/levels/level") != res.npos;
    return window::looks_of(object, [&](const std::string& name) { return find(name, thing); });
}

std::string Pictures::find(const std::string& name, bool may_be_thing) {
    const auto [place, is_new] = files_.try_emplace(name);
    if (is_new)
        for (const std::string& near : places_of_picture(name, may_be_thing)) {
            const auto painted = painted_.find(engine_.asset(near));
            if (painted == painted_.end()) continue;
            place->second = painted->second;
            break;
        }
    return place->second;
}

SDL_Texture* Pictures::get(const std::string& file, engine::Vec pixels, const Part& part,
                           When when) {
    Sketch wanted = sketch(file, pixels);
    wanted.part = part;
    if (SDL_Texture* picture = get(wanted)) return picture;
    if (when == When::now) studio_.hurry(wanted);
    const auto other = latest_.find({file, part});
    return other == latest_.end() ? nullptr : drawn_.find(other->second);
}

SDL_Texture* Pictures::halo(const std::string& file, engine::Vec pixels) {
    Sketch wanted = sketch(file, pixels);
    wanted.halo = true;
    return get(wanted);
}

SDL_Texture* Pictures::get(const Sketch& wanted) {
    if (wanted.file.empty()) return nullptr;
    return drawn_.get(wanted, [&] {
        if (ordered_.insert(wanted).second) studio_.order(wanted);
        return nullptr; // delivered later
    });
}

const Backdrop* Pictures::backdrop(const std::string& file) {
    const auto [place, is_new] = backdrops_.try_emplace(file);
    if (is_new && file.ends_with(".svg")) {
        try {
            place->second = backdrop_of(file);
        } catch (const std::exception& fault) {
            report(file, fault.what());
        }
    }
    return place->second ? &*place->second : nullptr;
}

void Pictures::report(const std::string& file, const std::string& fault) {
    const std::string line = "cannot draw " + file + ": " + fault + '\n';
    if (reported_.insert(line).second) std::cerr << line;
}

/// Takes over a few small pictures or one large one: a frame has no time to upload more.
void Pictures::next_frame() {
    constexpr int PIXELS = 400'000;
    for (int pixels = 0; pixels < PIXELS;) {
        const int next = take_next();
        if (next == 0) break;
        pixels += next;
    }
    drawn_.next_frame();
}

bool Pictures::is_coming(const std::string& file) const {
    return std::ranges::find(ordered_, file, &Sketch::file) != ordered_.end();
}

void Pictures::wait_for(const std::vector<std::string>& files) {
    using namespace std::chrono;
    const auto end = steady_clock::now() + 500ms;
    while (std::ranges::any_of(files, [this](const auto& file) { return is_coming(file); }) &&
           steady_clock::now() < end)
        if (take_next() == 0) std::this_thread::sleep_for(1ms);
}

/// Takes over a finished picture and returns its pixels; 0 if there is none or it has an error.
int Pictures::take_next() {
    const auto next = studio_.deliver();
    if (!next) return 0;
    ordered_.erase(next->sketch);
    if (!next->fault.empty()) report(next->sketch.file, next->fault);
    if (!next->picture) return 0;
    drawn_.put(next->sketch, *next->picture);
    if (!next->sketch.halo) latest_[{next->sketch.file, next->sketch.part}] = next->sketch;
    return next->picture->w * next->picture->h;
}

} // namespace window
