#include "game/module.h"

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

} // namespace game
