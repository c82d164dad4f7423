// A cache of textures. Each is made when it is first needed, and freed when it has not been used
// for a while.
#pragma once

#include "window/media.h"

#include <map>

namespace window {

template<class Key>
class Textures {
  public:
    explicit Textures(SDL_Renderer& renderer) : renderer_(renderer) {}

    /// Null if `make` returns no picture.
    template<class Make>
    SDL_Texture* get(const Key& key, Make make) {
        const auto [place, is_new] = textures_.try_emplace(key);
        Drawn& drawn = place->second;
        if (is_new)
            if (const Owned<SDL_Surface> picture = make())
                drawn.texture.reset(SDL_CreateTextureFromSurface(&renderer_, picture.get()));
        drawn.frame = frame_;
        return drawn.texture.get();
    }

    /// Null if there is none.
    SDL_Texture* find(const Key& key) {
        const auto found = textures_.find(key);
        if (found == textures_.end()) return nullptr;
        found->second.frame = frame_;
        return found->second.texture.get();
    }

    void put(const Key& key, SDL_Surface& picture) {
        textures_[key] = {Owned<SDL_Texture>(SDL_CreateTextureFromSurface(&renderer_, &picture)),
                          frame_};
    }

    void next_frame() {
        constexpr int KEPT = 300; // frames
        ++frame_;
        std::erase_if(textures_,
                      [&](const auto& entry) { return entry.second.frame < frame_ - KEPT; });
    }

  private:
    struct Drawn {
        Owned<SDL_Texture> texture;
        int frame = 0;
    };

    SDL_Renderer& renderer_;
    std::map<Key, Drawn> textures_;
    int frame_ = 0;
};

} // namespace window
