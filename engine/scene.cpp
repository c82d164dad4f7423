#include "engine/scene.h"

#include <algorithm>

namespace engine {

using enum Property;

namespace {

/// Call this when the depth of a child has changed: the children are then sorted again.
void forget_order(Object& parent) {
    parent.sorted.clear();
    parent.in_order =
        std::ranges::is_sorted(parent.children, {}, [](const Object* o) { return (*o)[pos_z]; });
}

void leave_parent(Object& object) {
    // Search from the end: most often the last child leaves.
    auto& children = object.parent->children;
    children.erase(std::find(children.rbegin(), children.rend(), &object).base() - 1);
    object.parent->sorted.clear();
    object.parent = nullptr;
}

/// True for objects that are as large as the text that they show.
bool is_text(const Object& object) {
    return object.kind == Kind::text || object.kind == Kind::text_edit;
}

bool changes_text(Property property) {
    return property == font_size || property == wrap || property == disprawtext;
}

} // namespace

Scene::Scene(const Journal& journal) : journal_(journal) {
    reset();
}

Scene::~Scene() = default;

void Scene::reset() {
    players_.clear();
    objects_.clear();
    gone_.clear();
    top_ = nullptr;
    top_ = &create(hub::TOP, Kind::group);
    create(hub::APPLICATION, Kind::group, hub::TOP);
    create(hub::LEVEL, Kind::group, hub::APPLICATION);
    create(hub::OUTER_INTERFACE, Kind::group, hub::APPLICATION);
    create(hub::INTERFACE, Kind::group, hub::OUTER_INTERFACE);
    create(hub::FLIGHT, Kind::group, hub::INTERFACE);
    // Just above the top layer of the interface. Flying things do not block clicks.
    set(hub::FLIGHT, {{pos_z, 666}, {input, 0}});
    for (const auto parking : {hub::ROOM, hub::ROOMS, hub::PARKED_INTERFACE})
        create(parking, Kind::group);
}

// -- the tree

Object& Scene::create(std::string_view name, Kind kind, std::string_view parent) {
    auto owned = std::make_unique<Object>(std::string(name), kind);
    Object& object = *owned;
    if (find(object.name)) remove(object.name);
    if (kind == Kind::text) object.properties.write(input, 0);
    if (kind == Kind::text_edit) object.properties.write(disprawtext, 1); // typed text, not a key
    if (kind == Kind::particles) object.properties.write(playing, 1);
    if (kind == Kind::sprite || kind == Kind::video || kind == Kind::timer)
        players_.push_back(&object);
    objects_.emplace(object.name, std::move(owned));
    if (!parent.empty()) attach(object, expect(parent));
    return object;
}

void Scene::copy(std::string_view from, std::string_view name, std::string_view parent) {
    const Object* original = expect(from);
    if (!original || from == name) return;
    auto [properties, media, corners, playback] =
        std::tuple(original->properties, original->media, original->corners, original->playback);
    // This deletes an older object of that name, which may contain the original.
    Object& object = create(name, original->kind, parent);
    object.properties = std::move(properties);
    object.media = std::move(media);
    object.corners = std::move(corners);
    object.playback = std::move(playback);
    object.playback.end = nullptr;
    if (object.parent) forget_order(*object.parent);
}

void Scene::remove(std::string_view name) {
    Object* object = expect(name);
    if (object && before_remove) {
        const std::string same(name); // `name` may belong to an object that a handler deletes
        before_remove(*object);
        object = find(same);
    }
    if (object) remove(*object);
}

void Scene::remove(Object& object) {
    while (!object.children.empty()) remove(*object.children.back());
    if (on_remove) on_remove(object);
    if (object.parent) leave_parent(object);
    if (object.kind == Kind::sprite || object.kind == Kind::video || object.kind == Kind::timer)
        std::erase(players_, &object);
    if (journal_.on_unknown) gone_.insert(object.name);
    objects_.erase(objects_.find(object.name));
}

void Scene::attach(Object& child, Object* parent) {
    if (!parent) return;
    for (const Object* above = parent; above; above = above->parent)
        if (above == &child) return;
    if (child.parent) leave_parent(child);
    child.parent = parent;
    if (child.dropped) child.carried.reset();
    child.follow = Object::Follow::all;
    const bool stays_in_order =
        parent->in_order &&
        (parent->children.empty() || (*parent->children.back())[pos_z] <= child[pos_z]);
    parent->children.push_back(&child);
    parent->in_order = stays_in_order;
    parent->sorted.clear();
}

void Scene::attach(std::string_view child, std::string_view parent) {
    if (Object* object = expect(child)) attach(*object, expect(parent));
}

void Scene::attach_place(std::string_view child, std::string_view parent) {
    attach(child, parent);
    if (Object* object = find(child); object && object->parent && object->parent->name == parent)
        object->follow = Object::Follow::place_only;
}

void Scene::attach_to_tag(std::string_view child, std::string_view sprite, std::string_view tag) {
    attach(child, sprite);
    if (Object* object = find(child); object && object->parent && object->parent->name == sprite)
        object->follow = Object::Follow::tag_point, object->tag = tag;
}

void Scene::detach(std::string_view name) {
    Object* object = expect(name);
    if (object && before_detach) {
        const std::string same(name);
        before_detach(*object);
        object = find(same);
    }
    if (object && object->parent) leave_parent(*object);
}

void Scene::put_down(Object& object) {
    if (!object.carried) return;
    const Transform around = surroundings(object);
    const Vec at = *std::exchange(object.carried, std::nullopt);
    const Vec place = around.area() == 0 ? at - around.at : around.inverse(at);
    object.properties.write(pos_x, place.x);
    object.properties.write(pos_y, place.y);
}

Object* Scene::find(std::string_view name) const {
    const auto found = objects_.find(name);
    return found == objects_.end() ? nullptr : found->second.get();
}

Object* Scene::expect(std::string_view name) const {
    Object* object = find(name);
    if (!object && !name.empty() && !gone_.contains(name)) journal_.unknown("object", name);
    return object;
}

std::string Scene::parent(std::string_view name) const {
    const Object* object = find(name);
    return object && object->parent ? object->parent->name : std::string();
}

std::vector<std::string> Scene::children(std::string_view name) const {
    std::vector<std::string> names;
    if (const Object* object = find(name))
        for (const Object* child : object->children) names.push_back(child->name);
    return names;
}

bool Scene::is_below(std::string_view name, std::string_view ancestor) const {
    for (const Object* object = find(name); object; object = object->parent)
        if (object->parent && object->parent->name == ancestor) return true;
    return false;
}

bool Scene::attached(const Object& object) const {
    const Object* above = &object;
    while (above->parent) above = above->parent;
    return above == top_;
}

// -- properties

double Scene::get(std::string_view name, Property property) const {
    const Object* object = expect(name);
    return object ? (*object)[property] : 0;
}

std::string Scene::get(std::string_view name, Words which) const {
    const Object* object = expect(name);
    return object ? object->properties[which] : std::string();
}

Handler Scene::get(std::string_view name, On event) const {
    const Object* object = expect(name);
    return object ? object->properties[event] : Handler();
}

void Scene::write(Object& object, Property property, double value) {
    if (property == frame && object.kind == Kind::sprite) {
        object.properties.write(frame, std::min(value, object.clip().frames - 1));
    } else if (property == frame && object.kind == Kind::video) {
        object.properties.write(frame, value);
        // The rest of the film takes as long as its remaining frames.
        object.playback.length =
            object.playback.elapsed + moments((object.clip().frames - std::max(0.0, value)) / 60);
    } else if (property == pos_z && object.parent && object[pos_z] != value) {
        object.properties.write(pos_z, value);
        forget_order(*object.parent);
    } else {
        object.properties.write(property, value);
    }
}

void Scene::set(std::string_view name, Property property, double value) {
    Object* object = expect(name);
    if (!object) return;
    if (property == playing && on_switch) on_switch(*object, value != 0);
    write(*object, property, value);
    if (object->dropped && (property == pos_x || property == pos_y)) object->carried.reset();
    if (is_text(*object) && changes_text(property)) measure_text(*object);
}

void Scene::set(std::string_view name, Property property, Vec value) {
    const bool place = property == pos_xy;
    set(name, {{place ? pos_x : scale_x, value.x}, {place ? pos_y : scale_y, value.y}});
}

void Scene::set(std::string_view name, std::initializer_list<std::pair<Property, double>> values) {
    for (const auto& [property, value] : values) set(name, property, value);
}

void Scene::set(std::string_view name, Words which, std::string value) {
    Object* object = expect(name);
    if (!object) return;
    if (which == Words::function)
        choose(*object, value);
    else
        object->properties.write(which, std::move(value));
    changed(*object, which);
}

bool Scene::choose(Object& sprite, std::string_view function) {
    sprite.properties.write(Words::function, std::string(function));
    const bool known = sprite.clip().name == function;
    if (!known) journal_.unknown("function", sprite.name + " " + std::string(function));
    return known;
}

void Scene::set(std::string_view name, On event, Handler handler) {
    if (Object* object = expect(name)) object->properties.write(event, std::move(handler));
}

void Scene::set_color(std::string_view name, Color color) {
    set(name, {{color_r, color.r}, {color_g, color.g}, {color_b, color.b}});
}

void Scene::set_text_color(std::string_view name, Color color) {
    set(name, {{text_r, color.r}, {text_g, color.g}, {text_b, color.b}});
}

void Scene::set_corner(std::string_view grid, std::size_t corner, Vec place) {
    Object* object = expect(grid);
    if (!object) return;
    if (object->corners.size() <= corner) object->corners.resize(corner + 1);
    object->corners[corner] = place;
}

const Properties* Scene::properties(std::string_view name) const {
    const Object* object = expect(name);
    return object ? &object->properties : nullptr;
}

void Scene::write(std::string_view name, const Properties& properties) {
    Object* object = expect(name);
    if (!object) return;
    object->properties = properties;
    if (object->parent) forget_order(*object->parent);
    if (is_text(*object)) measure_text(*object);
}

void Scene::changed(Object& object, Words which) {
    if (is_text(object)) {
        measure_text(object);
    } else if (which == Words::res && object.kind != Kind::group &&
               object.kind != Kind::particles) {
        const auto known = picture_sizes.find(object.properties[Words::res]);
        if (known == picture_sizes.end() && object[width] != 0)
            return; // another picture, but the object keeps its size
        const Vec size = known == picture_sizes.end() ? Vec{64, 64} : known->second;
        object.properties.write(width, size.x);
        object.properties.write(height, size.y);
    } else if (which == Words::function) {
        write(object, frame, object[frame]); // the new function may be shorter
    }
}

void Scene::measure_text(Object& object) {
    if (!measure) return;
    const Vec size = measure(object);
    object.properties.write(width, size.x);
    object.properties.write(height, size.y);
}

// -- places

Transform Scene::transform_in_parent(const Object& object) {
    Vec at{object[pos_x], object[pos_y]};
    if (object.follow == Object::Follow::tag_point && object.parent && object.parent->media.get())
        for (const TagPoint& point : object.parent->media.get()->tags)
            if (point.name == object.tag) at = at + point.at((*object.parent)[frame]);
    return Transform::placed(at, {object[scale_x], object[scale_y]}, object[ang]);
}

/// The coordinate system of the object's own position, as seen from the field.
Transform Scene::surroundings(const Object& object) {
    if (!object.parent) return {};
    const Transform parent = transform(*object.parent);
    if (object.follow != Object::Follow::place_only) return parent;
    Transform unscaled = surroundings(*object.parent);
    unscaled.at = parent.at;
    return unscaled;
}

Transform Scene::transform(const Object& object) {
    Transform result = surroundings(object) * transform_in_parent(object);
    if (object.carried) result.at = *object.carried;
    return result;
}

Rect Scene::drawn_area(const Object& object) {
    const double w = object[width], h = object[height];
    const double left = is_text(object) ? -(1 + object[align]) / 2 * w : -w / 2;
    return {left + object[drawoff_x], -h / 2 + object[drawoff_y], w, h};
}

Rect Scene::input_area(const Object& object) {
    if (object[inputrect_init] == 0) return drawn_area(object);
    return {object[inputrect_x], object[inputrect_y], object[inputrect_w], object[inputrect_h]};
}

Vec Scene::place(std::string_view name) const {
    const Object* object = expect(name);
    return object ? transform(*object).at : Vec{};
}

Vec Scene::place_in(std::string_view name, std::string_view frame) const {
    return to_object(place(name), frame);
}

Vec Scene::to_object(Vec field, std::string_view frame) const {
    const Object* object = expect(frame);
    if (!object) return field;
    const Transform transform = Scene::transform(*object);
    return transform.area() == 0 ? field - transform.at : transform.inverse(field);
}

} // namespace engine
