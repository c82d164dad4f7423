#include "game/places/changes.h"

#include "game/core/hooks.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/places/hover.h"
#include "game/presentation/port.h"
#include "game/presentation/remarks.h"

namespace game {

void make(const Changes& changes, const Services& services) {
    for (const Change& change : changes) change.make(services);
}

void prepare(const Changes& changes, const Services& services) {
    for (const Change& change : changes) change.prepare(services);
}

namespace {

using Values = std::vector<std::pair<engine::Property, double>>;

Change::Work write(const Objects& objects, Values values) {
    return [=](const Services& s) {
        for (const std::string& object : objects)
            for (const auto& [property, value] : values) s.scene.set(object, property, value);
    };
}

} // namespace

Objects numbered(const std::string& stem, int count) {
    Objects objects;
    for (int number = 1; number <= count; ++number)
        objects.push_back(stem + std::to_string(number));
    return objects;
}

Change show(Objects objects) {
    return {write(objects, {{visible, 1}, {input, 1}, {active, 1}}),
            write(objects, {{visible, 0}, {input, 0}})};
}

Change hide(Objects objects) {
    return write(objects, {{visible, 0}, {input, 0}});
}

Change reveal(Objects objects) {
    return {write(objects, {{visible, 1}}), write(objects, {{visible, 0}})};
}

Change enable(Objects objects) {
    return {write(objects, {{input, 1}, {active, 1}}), write(objects, {{input, 0}})};
}

Change open_ways(Objects gates, std::string not_yet) {
    const Change shown = show(gates);
    return {[=](const Services& s) {
                shown.make(s);
                for (const std::string& gate : gates) s.scene.remove(EARLY + gate);
            },
            [=](const Services& s) {
                shown.prepare(s);
                for (const std::string& gate : gates)
                    add_early(s, gate, [&s, not_yet] { s.remarks.ShowBbt(not_yet); });
            }};
}

Change bring_to_light(Objects things) {
    const Change shown = show(things);
    return {[=](const Services& s) {
                shown.make(s);
                if (s.progress.unseen()) return;
                for (const std::string& thing : things)
                    s.motion.animate(thing, alp, {{0, linear, 0}, {0.3, linear, 1}});
            },
            [shown](const Services& s) { shown.prepare(s); }};
}

Change reveal_again(Objects objects) {
    return write(objects, {{visible, 1}});
}

Change remove(Objects objects) {
    return [=](const Services& s) {
        for (const std::string& object : objects) s.scene.remove(object);
    };
}

Change swap(std::string before, std::string after) {
    return {[=](const Services& s) {
                s.scene.remove(before);
                s.scene.set(after, visible, 1);
            },
            write({after}, {{visible, 0}})};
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
    return [=](const Services& s) {
        if (s.scene.exists(sprite)) s.motion.play(sprite, function); // it may have been taken
    };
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

Change enter(std::string gate) {
    return [=](const Services& s) { s.whereabouts.Gate_MDown(gate, s.scene.place(gate)); };
}

Change cut_to(std::string room) {
    return [=](const Services& s) {
        const std::string left = s.room.GetCurrent();
        const auto light = [&s, left](double on) { s.scene.set_color(left, {on, on, on}); };
        light(0);
        s.hooks.ZRMeventAdd("CloseAfter", left, [light] { light(1); });
        s.whereabouts.GotoRoom(room);
    };
}

Change say(std::string remark) {
    return [=](const Services& s) { s.remarks.ShowBbt(remark); };
}

Change tip(std::string topic) {
    return [=](const Services& s) { s.engine.calls.call_if_offered("level", "tutorial_" + topic); };
}

Change when(Requirements steps, Changes changes, Changes otherwise) {
    return {[=](const Services& s) {
                make(s.progress.CheckRequirements(steps) ? changes : otherwise, s);
            },
            [=](const Services& s) {
                prepare(changes, s);
                prepare(otherwise, s);
            }};
}

} // namespace game
