// The painted pictures: found by the names that the scene gives them, and drawn beside the game.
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

    /// None where the object is not painted yet.
    std::vector<Look> looks_of(const engine::Object& object);

    /// Null until it is drawn for the first time; until it is drawn at this size, another that is
    /// there already.
    enum class When { now, soon };
    SDL_Texture* get(const std::string& file, engine::Vec pixels, const Part& part, When when);
    /// Its shape in white, with a soft edge around it; null until it is drawn.
    SDL_Texture* halo(const std::string& file, engine::Vec pixels);

    /// Null where the picture has its own ground.
    const Backdrop* backdrop(const std::string& file);

    /// Whoever paints it hears once what is wrong with it.
    void tell(const std::string& file, const std::string& fault);

    void next_frame();
    /// All that has been asked for is there.
    bool complete() const { return ordered_.empty(); }
    /// It is being drawn.
    bool comes(const std::string& file) const;
    /// Until none of them comes any more; half a second at most.
    void wait_for(const std::vector<std::string>& files);

    /// The file of a picture; "" where nobody has painted it yet.
    std::string find(const std::string& name, bool may_be_thing = false);

  private:
    SDL_Texture* get(const Sketch& wanted);
    int take_next();

    const engine::Engine& engine_;
    std::unordered_map<std::string, std::string> painted_;  // files, by their paths without ending
    std::unordered_map<std::string, std::string> files_;    // by the name of the picture
    std::map<std::pair<std::string, Part>, Sketch> latest_; // by file and part
    std::unordered_map<std::string, std::optional<Backdrop>> backdrops_; // by file
    Textures<Sketch> drawn_;
    std::set<Sketch> ordered_; // and not delivered yet
    std::set<std::string> told_;
    Studio studio_;
};

} // namespace window
