// The painted pictures: finds them by the names in the scene, and has them drawn by other threads.
#pragma once

#include "window/looks.h"
#include "window/studio.h"
#include "window/svg.h"
#include "window/textures.h"

#include "engine/engine.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

namespace window {

class Pictures {
  public:
    Pictures(SDL_Renderer& renderer, const engine::Engine& engine);

    /// Empty if the object is not painted yet.
    std::vector<Look> looks_of(const engine::Object& object);

    enum class When { now, soon };
    /// Null until the picture has been drawn for the first time. Until it has been drawn at this
    /// size, one of another size takes its place.
    SDL_Texture* get(const std::string& file, engine::Vec pixels, const Part& part, When when);
    /// The shape of the picture in white, with a soft edge; null until it has been drawn.
    SDL_Texture* halo(const std::string& file, engine::Vec pixels);

    /// The room behind the picture; null if the picture has a background of its own.
    const Backdrop* backdrop(const std::string& file);

    /// Reports an error in a picture, once.
    void report(const std::string& file, const std::string& fault);

    void next_frame();
    /// True if every picture that was asked for has been drawn.
    bool complete() const { return ordered_.empty(); }
    /// True while the picture is still being drawn.
    bool is_coming(const std::string& file) const;
    /// Waits until these have been drawn, but half a second at most.
    void wait_for(const std::vector<std::string>& files);

    /// The file of a picture; "" if it is not painted yet.
    std::string find(const std::string& name, bool may_be_thing = false);

  private:
    SDL_Texture* get(const Sketch& wanted);
    int take_next();

    const engine::Engine& engine_;
    std::unordered_map<std::string, std::string> painted_;  // by their paths without extension
    std::unordered_map<std::string, std::string> files_;    // by the name of the picture
    std::map<std::pair<std::string, Part>, Sketch> latest_; // by file and part
    std::unordered_map<std::string, std::optional<Backdrop>> backdrops_; // by file
    Textures<Sketch> drawn_;
    std::set<Sketch> ordered_; // but not delivered yet
    std::set<std::string> reported_;
    Studio studio_;
};

} // namespace window
