#include "game/core/module.h"

#include "game/core/names.h"

namespace game {

Module::Module(const Services& services, std::string name)
    : Services(services), name(std::move(name)) {}

Module::~Module() = default;

Place::Place(const Services& services, std::string name) : Module(services, std::move(name)) {
    offer("Init", [this] { Init(); });
    offer("Load", [this] { Load(); });
    offer("PreOpen", [this] { PreOpen(); });
    offer("Open", [this] { Open(); });
    offer("PreClose", [this] { PreClose(); });
    offer("Close", [this] { Close(); });
}

bool Place::replayed() const {
    return original(name) != name;
}

std::string Place::own(std::string_view thing) const {
    return replayed() ? in_replay(thing, short_name(original(name))) : std::string(thing);
}

} // namespace game
