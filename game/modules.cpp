#include "game/modules.h"

#include "engine/scene_data.h"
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

void load_scene(engine::Engine& engine, const std::filesystem::path& file) {
    engine::load_scene(file, engine.scene, engine.calls,
                       [&](engine::Object& object) { bind_by_kind(object, engine.calls); });
}

} // namespace

Modules::Modules(const Services& services) : services_(services) {}

Modules::~Modules() {
    while (!loaded_.empty()) loaded_.pop_back();
}

std::map<std::string, Modules::Maker>& Modules::makers() {
    static std::map<std::string, Maker> table;
    return table;
}

Module* Modules::load(const std::string& path) {
    const auto maker = makers().find(path);
    if (maker == makers().end()) {
        services_.engine.journal.trace("no module at " + path);
        return nullptr;
    }
    load_scene_of(path);
    std::erase_if(loaded_, [&](const auto& entry) { return entry.first == path; });
    loaded_.emplace_back(path, maker->second(services_));
    return loaded_.back().second.get();
}

/// A module "mod_<name>" has a folder to itself, and all files in it; any other has one file.
void Modules::load_scene_of(const std::string& path) {
    if (std::ranges::find(scenes_, path) != scenes_.end()) return;
    scenes_.push_back(path);
    engine::Engine& engine = services_.engine;
    const auto split = path.rfind('/');
    if (path.compare(split + 1, 4, "mod_") == 0) return load_scenes(engine, path.substr(0, split));
    const auto file = engine.asset(path + ".xml");
    if (std::filesystem::exists(file)) load_scene(engine, file);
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

void load_scenes(engine::Engine& engine, const std::string& folder) {
    for (const auto& file : data_files(engine, folder)) load_scene(engine, file);
}

} // namespace game
