#include "game/modules.h"

#include "game/module.h"
#include "game/names.h"

#include <algorithm>

namespace game {

namespace {

/// Every gate is a way out, and every thing of the inventory can be dropped on the scene.
void bind_by_kind(engine::Object& object, const engine::Calls& calls) {
    const std::string kind = prefix(object.name);
    if (kind == "grm" || kind == "gzz" || kind == "gmg" || kind == "gho") {
        object.properties.write(On::mouse_down, calls.binding("common_impl.Gate_MDown($name)"));
        object.properties.write(On::mouse_enter, calls.binding("common_impl.Gate_MEnter($name)"));
        object.properties.write(On::mouse_leave, calls.binding("common_impl.Gate_MLeave($name)"));
    } else if (object.parent && object.parent->name == "level_inv_hub") {
        object.properties.write(On::drop, calls.binding("common_impl.UseItem($name)"));
        object.properties.write(input, 1);
        object.properties.write(width, 80);
        object.properties.write(height, 80);
    }
}

void load_scene(engine::Engine& engine, const std::filesystem::path& file,
                const engine::Renamed& renamed = {}) {
    engine::load_scene(
        file, engine.scene, engine.calls,
        [&](engine::Object& object) { bind_by_kind(object, engine.calls); }, renamed);
}

} // namespace

Modules::Modules(const Services& services) : services_(services) {}

Modules::~Modules() {
    while (!loaded_.empty()) loaded_.pop_back();
}

std::map<std::string, Modules::Known>& Modules::makers() {
    static std::map<std::string, Known> table;
    return table;
}

bool Modules::add(const std::string& path, Make make, const std::string& scene) {
    return makers().emplace(path, Known{std::move(make), scene.empty() ? path : scene}).second;
}

/// "mg_citymg" of "assets/levels/level/mg_citymg/mod_citymg".
std::string Modules::folder_of(const std::string& path) {
    return std::filesystem::path(path).parent_path().filename();
}

std::string Modules::replay_path(const std::string& copy) {
    return "assets/levels/levelscr/" + copy + "/mod_" + short_name(copy);
}

Module* Modules::load(const std::string& path) {
    const auto found = makers().find(path);
    if (found == makers().end()) {
        services_.engine.journal.trace("no module at " + path);
        return nullptr;
    }
    load_scene_of(path, found->second.scene);
    std::erase_if(loaded_, [&](const auto& entry) { return entry.first == path; });
    loaded_.emplace_back(path, found->second.make(services_));
    return loaded_.back().second.get();
}

/// A module "mod_<name>" has a folder to itself, and all files in it; any other has one file.
void Modules::load_scene_of(const std::string& path, const std::string& scene) {
    if (std::ranges::find(scenes_, path) != scenes_.end()) return;
    scenes_.push_back(path);
    engine::Engine& engine = services_.engine;
    const auto split = scene.rfind('/');
    if (scene.compare(split + 1, 4, "mod_") != 0) {
        const auto file = engine.asset(scene + ".xml");
        if (std::filesystem::exists(file)) load_scene(engine, file);
        return;
    }
    engine::Renamed renamed;
    if (scene != path)
        renamed = [place = short_name(folder_of(scene))](std::string_view name) {
            return in_replay(name, place);
        };
    load_scenes(engine, scene.substr(0, split), renamed);
}

std::vector<std::filesystem::path> data_files(const engine::Engine& engine,
                                              const std::string& folder) {
    std::vector<std::filesystem::path> files;
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(engine.asset(folder), none))
        if (entry.path().extension() == ".xml") files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

void load_scenes(engine::Engine& engine, const std::string& folder,
                 const engine::Renamed& renamed) {
    for (const auto& file : data_files(engine, folder)) load_scene(engine, file, renamed);
}

} // namespace game
