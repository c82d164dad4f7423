// Checks what the screen shows. It notes objects without a picture, which appear as a box with
// their name, and texts that are missing, so that their key appears instead.
#pragma once

#include "window/painter.h"

#include <set>
#include <string>

class Eye {
  public:
    explicit Eye(const engine::Engine& engine) : engine_(engine) {}

    void look() { look_at(engine_.scene.top()); }

    std::set<std::string> unfinished;

  private:
    void look_at(const engine::Object& object) {
        using enum engine::Property;
        if (!object.is(visible) || object[alp] == 0) return;
        if (object.kind == engine::Kind::text) {
            const std::string shown = engine_.texts.line(object.properties).text;
            if (shown.find('_') != shown.npos)
                unfinished.insert(object.name + " shows the key " + shown);
        } else if (!object.name.starts_with("zz_") && // its background is an object of its own
                   seen_.insert(object.name + object.properties[engine::Words::res]).second &&
                   window::needs_picture(object) && pictures_.looks_of(object).empty()) {
            unfinished.insert(object.name + " has no picture");
        }
        if (object.name.find("cheater") != std::string::npos) return; // no player sees the console
        for (const engine::Object* child : object.children) look_at(*child);
    }

    const engine::Engine& engine_;
    window::Owned<SDL_Surface> screen_{SDL_CreateRGBSurface(0, 1, 1, 32, 0, 0, 0, 0)};
    window::Owned<SDL_Renderer> renderer_{SDL_CreateSoftwareRenderer(screen_.get())};
    window::Pictures pictures_{*renderer_, engine_};
    std::set<std::string> seen_;
};
