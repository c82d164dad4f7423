#include "engine/transporter.h"

#include <algorithm>
#include <utility>

namespace engine {

using enum Property;

void Transporter::scene_to_inventory(std::string_view object, std::string_view target, Action end) {
    fly(std::string(object), Goal::inventory, 0.5, std::move(end), target);
}

void Transporter::inventory_to_cursor(std::string_view object, Action end) {
    fly(std::string(object), Goal::pointer, 0.1, std::move(end));
}

void Transporter::cursor_to_inventory(std::string_view object, std::string_view home,
                                      double end_scale, Action end) {
    fly(std::string(object), Goal::home, 0.2, std::move(end), home, end_scale);
}

void Transporter::fly(std::string name, Goal goal, double seconds, Action end,
                      std::string_view target, double end_scale) {
    const std::uint64_t id = ++last_id_;
    Flight flight{.name = name,
                  .goal = goal,
                  .target = std::string(target),
                  .end_scale = end_scale,
                  .from = scene_.place(name),
                  .start = motion_.moment(),
                  .length = moments(seconds),
                  .id = id};
    if (pointer_.dragged() == name) pointer_.end_drag();
    if (Object* object = scene_.expect(name)) {
        let_go(*object);
        scene_.attach(name, hub::FLIGHT);
        flight.object = object;
        flight.from_scale = {(*object)[scale_x], (*object)[scale_y]};
        place(flight, flight.from);
    }
    flights_.push_back(std::move(flight));
    motion_.wait(std::move(name), seconds, [this, id, end = std::move(end)] {
        const auto found = std::ranges::find(flights_, id, &Flight::id);
        if (found == flights_.end()) return; // stopped
        if (found->goal == Goal::pointer && in_flight_layer(*found)) {
            found->arrived = true;
        } else {
            const Flight landing = std::move(*found);
            flights_.erase(found);
            if (in_flight_layer(landing)) land(landing);
        }
        if (end) end();
    });
}

void Transporter::land(const Flight& flight) {
    if (flight.goal == Goal::home && scene_.exists(flight.target)) {
        scene_.attach(flight.name, flight.target);
        scene_.set(flight.name, pos_xy, {0, 0});
        scene_.set(flight.name, scale_xy, {flight.end_scale, flight.end_scale});
    } else {
        scene_.detach(flight.name);
    }
}

void Transporter::stop_to_cursor(std::string_view object) {
    std::erase_if(flights_, [&](const Flight& flight) {
        if (flight.goal != Goal::pointer || flight.name != object) return false;
        if (flight.arrived && in_flight_layer(flight)) place(flight, pointer_.place());
        return true;
    });
}

std::vector<std::string> Transporter::flying() const {
    std::vector<std::string> names;
    for (const Flight& flight : flights_)
        if (in_flight_layer(flight)) names.push_back(flight.name);
    const std::string dragged = pointer_.dragged();
    if (!dragged.empty() && !scene_.is_below(dragged, hub::FLIGHT)) names.push_back(dragged);
    return names;
}

void Transporter::update() {
    std::erase_if(flights_, [](const Flight& one) { return one.arrived && !in_flight_layer(one); });
    for (const Flight& flight : flights_) {
        if (!in_flight_layer(flight)) continue;
        Vec to = flight.from;
        if (flight.goal == Goal::pointer)
            to = pointer_.place();
        else if (scene_.exists(flight.target))
            to = scene_.place(flight.target);
        const double part =
            std::min(1.0, in_seconds(motion_.moment() - flight.start) / in_seconds(flight.length));
        place(flight, flight.from + (to - flight.from) * part);
        if (flight.goal != Goal::home) continue;
        const Vec scale{flight.end_scale, flight.end_scale};
        scene_.set(flight.name, scale_xy, flight.from_scale + (scale - flight.from_scale) * part);
    }
}

bool Transporter::in_flight_layer(const Flight& flight) {
    return flight.object && flight.object->parent && flight.object->parent->name == hub::FLIGHT;
}

void Transporter::place(const Flight& flight, Vec in_field) {
    scene_.set(flight.name, pos_xy, scene_.to_object(in_field, hub::FLIGHT));
}

void Transporter::let_go(const Object& object) {
    for (Flight& flight : flights_)
        if (flight.object == &object) flight.object = nullptr;
}

} // namespace engine
