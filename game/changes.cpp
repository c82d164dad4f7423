#include "game/changes.h"

#include "game/interface/interface.h"
#include "game/levels/common/port.h"

namespace game {

void make(const Changes& changes, const Services& services) {
    for (const Change& change : changes) change(services);
}

namespace {

Change for_each(Objects objects,
                std::initializer_list<std::pair<engine::Property, double>> values) {
    return [objects = std::move(objects), list = std::vector(values)](const Services& s) {
        for (const std::string& object : objects)
            for (const auto& [property, value] : list) s.scene.set(object, property, value);
    };
}

} // namespace

Change show(Objects objects) {
    return for_each(std::move(objects), {{visible, 1}, {input, 1}, {active, 1}});
}

Change hide(Objects objects) {
    return for_each(std::move(objects), {{visible, 0}, {input, 0}});
}

Change reveal(Objects objects) {
    return for_each(std::move(objects), {{visible, 1}});
}

Change enable(Objects objects) {
    return for_each(std::move(objects), {{input, 1}, {active, 1}});
}

Change remove(Objects objects) {
    return [=](const Services& s) {
        for (const std::string& object : objects) s.scene.remove(object);
    };
}

Change attach(std::string object, std::string parent) {
    return [=](const Services& s) { s.scene.attach(object, parent); };
}

Change set(std::string object, engine::Property property, double value) {
    return [=](const Services& s) { s.scene.set(object, property, value); };
}

Change pose(std::string sprite, std::string function, double frame) {
    return [=](const Services& s) { s.motion.pose(sprite, function, frame); };
}

Change loop(std::string sprite, std::string function) {
    return [=](const Services& s) { s.motion.play(sprite, function); };
}

Change give(std::string item) {
    return [=](const Services& s) { s.interface.InventoryItemAdd(item); };
}

Change take(std::string item) {
    return [=](const Services& s) { s.interface.InventoryItemRemove(item); };
}

Change glow(std::string gate) {
    return [=](const Services& s) { s.port.GrmEventLightOn(gate + "_focus"); };
}

Change when(Requirements steps, Changes changes, Changes otherwise) {
    return [=](const Services& s) {
        make(s.progress.CheckRequirements(steps) ? changes : otherwise, s);
    };
}

} // namespace game
