#include "game/levels/level/mg_casket/stage.h"

#include "game/core/names.h"

namespace game::casket {

Stage::Stage(const Services& services, Setting setting)
    : Services(services),
      setting_(std::move(setting)),
      place_(short_name(setting_.box) + "_mmg" + std::to_string(setting_.number)),
      root(part("obj", "root")),
      reward(in_box("spr", setting_.reward)) {}

void Stage::set_up(const Value& kept) {
    restore(kept);
    if (!kept.is_null() && kept != state())
        engine.journal.trace(root + " starts over, since no game can reach " + kept.dump());
    build();
    show_board();
    scene.attach(root, setting_.box);
}

Acts Stage::give_way(double seconds) const {
    return {change(show({reward})), meanwhile({fade(reward, 0, 1, seconds)}),
            fade(root, 1, 0, seconds)};
}

// -- its objects

std::string Stage::in_box(const char* kind, const std::string& thing) const {
    return std::string(kind) + "_" + short_name(setting_.box) + "_" + thing;
}

std::string Stage::file(const std::string& name) const {
    return "assets/levels/level/mg_casket/mmg" + std::to_string(setting_.number) + "/" + name;
}

void Stage::add_picture(const std::string& object, const std::string& parent,
                        const std::string& name, Vec size) {
    scene.create(object, Kind::picture, parent);
    set_picture(object, name, size);
}

void Stage::set_picture(const std::string& object, const std::string& name, Vec size) const {
    scene.set(object, {{width, size.x}, {height, size.y}, {input, 0}});
    scene.set(object, Words::res, file(name));
}

} // namespace game::casket
