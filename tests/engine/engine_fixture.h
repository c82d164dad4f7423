// A fixture with an engine, a temporary folder, and a log of events and actions.
#pragma once

#include "engine/engine.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

using namespace engine;
using enum engine::Easing;
using enum engine::Property;

using Names = std::vector<std::string>;

class FreshFolder {
  public:
    FreshFolder() {
        std::string name = std::filesystem::temp_directory_path() / "lanternfall-XXXXXX";
        path = mkdtemp(name.data());
    }
    FreshFolder(const FreshFolder&) = delete;
    ~FreshFolder() { std::filesystem::remove_all(path); }

    std::filesystem::path write(const std::string& name, const std::string& content) const {
        std::filesystem::create_directories((path / name).parent_path());
        std::ofstream(path / name) << content;
        return path / name;
    }

    std::filesystem::path path;
};

class EngineTest : public testing::Test {
  protected:
    const FreshFolder folder;
    Engine engine{{folder.path / "assets", folder.path / "player", folder.path / "output"}};
    Scene& scene = engine.scene;
    Motion& motion = engine.motion;
    Pointer& pointer = engine.pointer;

    Names log;
    Action note(const std::string& what) {
        return [this, what] { log.push_back(what); };
    }

    void updates(int count) { engine.advance(count / 60.0); }

    /// A square with sides of 20, centred on its place, that can be clicked and dragged.
    void square(const std::string& name, Vec at, std::string_view parent = hub::LEVEL) {
        scene.create(name, Kind::group, parent);
        scene.set(name, pos_xy, at);
        scene.set(name, {{inputrect_init, 1},
                         {inputrect_x, -10},
                         {inputrect_y, -10},
                         {inputrect_w, 20},
                         {inputrect_h, 20}});
    }

    /// Logs every event that the object gets.
    void watch(const std::string& name) {
        constexpr std::pair<On, const char*> EVENTS[] = {
            {On::mouse_down, "down"},   {On::mouse_up, "up"},           {On::mouse_enter, "enter"},
            {On::mouse_leave, "leave"}, {On::drag_start, "drag start"}, {On::drag_move, "drag"},
            {On::drop, "drop"}};
        for (const auto& [event, word] : EVENTS) scene.set(name, event, note(name + " " + word));
    }
};
