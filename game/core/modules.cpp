#include "game/core/modules.h"

#include "game/core/module.h"
#include "game/core/names.h"

#include <algorithm>
#include <dirent.h>

namespace game {

namespace {

/// Gives an object the handlers of its kind: gates lead away, things of the inventory can be
/// dropped on the scene, and "obj_window_bbt_pane" answers a click with the remark
/// "bbt_window_pane".
void bind_by_kind(engine::Object& object, const engine::Calls& calls) {
    const std::string kind = prefix(object.name);
    constexpr std::string_view REMARK = "_bbt_";
    if (kind == "grm" || kind == "gzz" || kind == "gmg" || kind == "gho") {
        object.properties.write(On::mouse_down, calls.binding("common_impl.Gate_MDown($name)"));
        object.properties.write(On::mouse_enter, calls.binding("common_impl.Gate_MEnter($name)"));
        object.properties.write(On::mouse_leave, calls.binding("common_impl.Gate_MLeave($name)"));
    } else if (object.parent && object.parent->name == "level_inv_hub") {
        object.properties.write(On::drop, calls.binding("common_impl.UseItem($name)"));
        object.properties.write(input, 1);
        object.properties.write(width, 80);
        object.properties.write(height, 80);
    } else if (const auto remark = object.name.find(REMARK);
               kind == "obj" && remark != std::string::npos) {
        const std::string place = short_name(object.name.substr(0, remark));
        const std::string text = place + "_" + object.name.substr(remark + REMARK.size());
        object.properties.write(On::mouse_down, calls.binding("common_impl.ShowBbt(" + text + ")"));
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

std::vector<std::string> Modules::places(const std::string& level, const std::string& kind) {
    const std::string start = "assets/levels/" + level + "/" + kind + "_";
    std::vector<std::string> found;
    for (const auto& [path, known] : makers())
        if (path.starts_with(start)) found.push_back(folder_of(path));
    return found;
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

std::string Modules::room_path(const std::string& level, const std::string& room) {
    return "assets/levels/" + level + "/" + room + "/mod_" + short_name(room);
}

/// Reads the scene data of a module that is not read yet: for "mod_<name>" all data files of its
/// folder, for any other module the one file named like it.
void Modules::load_scene_of(const std::string& path, const std::string& scene) {
    engine::Engine& engine = services_.engine;
    engine::Renamed renamed;
    if (scene != path)
        renamed = [place = short_name(folder_of(scene))](std::string_view name) {
            return in_replay(name, place);
        };
    const std::filesystem::path module = path, data = scene;
    const bool has_folder = data.filename().string().starts_with("mod_");
    for (const auto& file : has_folder ? data_files(engine, data.parent_path())
                                       : std::vector{engine.asset(scene + ".xml")})
        if (std::filesystem::exists(file) &&
            scenes_.insert(module.parent_path() / file.filename()).second)
            engine.bus.guard([&] { load_scene(engine, file, renamed); });
}

std::vector<std::filesystem::path> data_files(const engine::Engine& engine,
                                              const std::string& folder) {
    std::vector<std::filesystem::path> files;
    const std::filesystem::path where = engine.asset(folder);
    // Not a directory_iterator, which makes a path of each of the thousands of pictures.
    const std::unique_ptr<DIR, int (*)(DIR*)> listing(opendir(where.c_str()), closedir);
    while (const dirent* entry = listing ? readdir(listing.get()) : nullptr)
        if (std::string_view(entry->d_name).ends_with(".xml"))
            files.push_back(where / entry->d_name);
    std::ranges::sort(files);
    return files;
}

void load_scenes(engine::Engine& engine, const std::string& folder) {
    for (const auto& file : data_files(engine, folder)) load_scene(engine, file);
}

} // namespace game
