// Owning pointers to SDL's objects, and the files of the game's pictures and sounds.
#pragma once

#include <SDL.h>
#include <SDL_image.h>
#include <SDL_mixer.h>
#include <SDL_ttf.h>

#include "engine/engine.h"

#include <filesystem>
#include <memory>
#include <string>

namespace window {

struct Free {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
    void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
    void operator()(SDL_Cursor* cursor) const { SDL_FreeCursor(cursor); }
    void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
    void operator()(Mix_Chunk* sound) const { Mix_FreeChunk(sound); }
};
template<class T>
using Owned = std::unique_ptr<T, Free>;

/// The file of a picture, which the game names without its extension; empty if there is none.
inline std::string find_picture(const engine::Engine& engine, const std::string& name) {
    for (const char* ending : {".svg", ".png", ".jpg"}) {
        const auto file = engine.asset(name + ending);
        if (std::error_code error; std::filesystem::is_regular_file(file, error))
            return file.string();
    }
    return {};
}

/// The file that the build has rendered for a sound; empty for silence.
inline std::filesystem::path find_sound(const engine::Engine& engine, const std::string& name) {
    const std::string sound = engine.sound_names.sound_of(name);
    return sound.empty() ? "" : engine.folders.sounds / (sound + ".wav");
}

} // namespace window
