// Loads the modules of a level by their paths, with the scene data that lies there. Each module
// says in its own file at which path it is loaded.
#pragma once

#include "engine/scene_data.h"
#include "game/core/services.h"

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace game {

class Module;

/// The data files of a folder of assets, sorted by name.
std::vector<std::filesystem::path> data_files(const engine::Engine& engine,
                                              const std::string& folder);
/// Reads all scene data of a folder.
void load_scenes(engine::Engine& engine, const std::string& folder);

class Modules {
  public:
    Modules(const Services& services);
    ~Modules();

    /// Creates the module of that path, and replaces the one that was loaded before. Its scene data
    /// is read once per level; faults in it are reported. Null for an unknown path.
    Module* load(const std::string& path);

    /// Registers a module, in its own file: `const bool known = Modules::at<RmHall>("assets/...")`.
    template<class M>
    static bool at(const std::string& path) {
        return add(path, maker<M>());
    }
    /// For a class that several places share: its constructor is given the place's name, too.
    template<class M>
    static bool named(const std::string& path) {
        return add(path, maker<M>(folder_of(path)));
    }
    /// The same for a place that can be replayed: it has a copy in the replay level, of the same
    /// class and with the same scene data, but under other names.
    template<class M>
    static bool with_replay(const std::string& path) {
        const std::string place = folder_of(path), copy = place + "scr";
        return add(path, maker<M>(place)) && add(replay_path(copy), maker<M>(copy), path);
    }
    /// The places of that kind in a level: "ho" for its hidden-object scenes.
    static std::vector<std::string> places(const std::string& level, const std::string& kind);
    static bool known(const std::string& path) { return makers().contains(path); }
    static std::string room_path(const std::string& level, const std::string& room);

  private:
    using Make = std::function<std::unique_ptr<Module>(const Services&)>;
    template<class M, class... Name>
    static Make maker(const Name&... name) {
        return [=](const Services& services) { return std::make_unique<M>(services, name...); };
    }
    struct Known {
        Make make;
        std::string scene; // the path of its scene data
    };
    static std::map<std::string, Known>& makers();
    static bool add(const std::string& path, Make make, const std::string& scene = "");
    static std::string folder_of(const std::string& path);
    static std::string replay_path(const std::string& copy);
    void load_scene_of(const std::string& path, const std::string& scene);

    const Services& services_;
    std::vector<std::pair<std::string, std::unique_ptr<Module>>>
        loaded_; // by path, in loading order
    /// The data files read. Those of a replay copy are listed under the copy's own folder, since
    /// they are read once for the original, and once for the copy.
    std::set<std::filesystem::path> scenes_;
};

} // namespace game
