// Loads the modules of a level by their paths, with the scene data that lies there. Each module
// says in its own file at which path it is loaded, so a new one touches nobody else's files.
#pragma once

#include "game/services.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace game {

class Module;

/// The data files of a folder of assets, by name.
std::vector<std::filesystem::path> data_files(const engine::Engine& engine,
                                              const std::string& folder);
/// Reads all scene data of a folder.
void load_scenes(engine::Engine& engine, const std::string& folder);

class Modules {
  public:
    Modules(const Services& services);
    ~Modules();

    /// Makes the module of that path afresh, in place of one that was loaded before; its scene data
    /// is read once a level. An unknown path loads nothing and answers null.
    Module* load(const std::string& path);

    /// At the start of a module's file: `const bool known = Modules::at<RmHall>("assets/...")`.
    template<class M>
    static bool at(const std::string& path) {
        return makers()
            .emplace(path,
                     [](const Services& services) -> std::unique_ptr<Module> {
                         return std::make_unique<M>(services);
                     })
            .second;
    }
    static bool known(const std::string& path) { return makers().contains(path); }

  private:
    using Maker = std::unique_ptr<Module> (*)(const Services&);
    static std::map<std::string, Maker>& makers();
    void load_scene_of(const std::string& path);

    const Services& services_;
    std::vector<std::pair<std::string, std::unique_ptr<Module>>>
        loaded_; // by path, in loading order
    std::vector<std::string> scenes_;
};

} // namespace game
