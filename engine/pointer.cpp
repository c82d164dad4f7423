#include "engine/pointer.h"

#include <algorithm>
#include <utility>

namespace engine {

using enum Property;

void Pointer::reset() {
    over_ = nullptr;
    pressed_.clear();
    carry_.reset();
}

void Pointer::send(const Object& object, On event) const {
    const Handler handler = object.properties[event];
    bus_.guard([&] { handler({object.name}); });
}

// -- what lies under the pointer

Object* Pointer::hit(const Object& object, Vec in_parent, Vec field) const {
    if (!object.is(input) || !object.is(active) || (carry_ && carry_->object == &object))
        return nullptr;
    Vec own;
    if (object[ang] == 0 && object.follow == Object::Follow::all) {
        const double sx = object[scale_x], sy = object[scale_y];
        if (sx == 0 || sy == 0) return nullptr;
        own = in_parent - Vec{object[pos_x], object[pos_y]};
        if (sx != 1 || sy != 1)
            own = {own.x / sx, own.y / sy}; // most are not scaled, and divisions are slow
    } else {
        const Transform transform = Scene::transform(object);
        if (transform.area() == 0) return nullptr;
        own = transform.inverse(field);
    }
    if (object.is(visible) && !object.children.empty())
        for (auto child = object.drawn().rbegin(); child != object.drawn().rend(); ++child)
            if (Object* found = hit(**child, own, field)) return found;
    return Scene::input_area(object).holds(own) ? const_cast<Object*>(&object) : nullptr;
}

Object* Pointer::hit(Vec at) const {
    return hit(scene_.top(), at, at);
}

std::optional<Vec> Pointer::reach(std::string_view name, int tries) const {
    const Object* object = scene_.find(name);
    if (!object) return {};
    const Rect area = Scene::input_area(*object);
    const Transform to_field = Scene::transform(*object);
    const Rect screen = Scene::input_area(scene_.top());
    const auto part = [tries](int number) { // 0, -1, 1, -2, 2 steps from the middle
        const int steps = number % 2 ? -(number + 1) / 2 : number / 2;
        return 0.5 + steps / (2 * tries + 1.0);
    };
    for (int down = 0; down <= 2 * tries; ++down)
        for (int across = 0; across <= 2 * tries; ++across) {
            const Vec at = to_field({area.x + part(across) * area.w, area.y + part(down) * area.h});
            if (screen.holds(at) && hit(at) == object) return at;
        }
    return {};
}

const Object* Pointer::text_edit(const Object& below) const {
    if (!below.is(input) || !below.is(active)) return nullptr;
    if (below.kind == Kind::text_edit) return &below;
    if (below.is(visible))
        for (auto child = below.drawn().rbegin(); child != below.drawn().rend(); ++child)
            if (const Object* found = text_edit(**child)) return found;
    return nullptr;
}

void Pointer::refresh() {
    Object* under = inside_ ? hit(at_) : nullptr;
    if (under == over_) return;
    if (const Object* left = std::exchange(over_, nullptr)) {
        send(*left, On::mouse_leave);
        return refresh(); // the handler may have changed the scene
    }
    over_ = under;
    send(*under, On::mouse_enter);
}

/// Over the black bars beside the picture, the pointer stays at the edge of the picture.
void Pointer::move(Vec to) {
    const Rect screen = Scene::input_area(scene_.top());
    to = {std::clamp(to.x, screen.x, screen.x + screen.w - 1),
          std::clamp(to.y, screen.y, screen.y + screen.h - 1)};
    const bool moved = to != at_ || !inside_;
    at_ = to;
    inside_ = true;
    moved_ |= distance(pressed_at_, to) > STRAY;
    if (moved && carry_) {
        carry_->object->carried = to;
        send(*carry_->object, On::drag_move);
    }
    refresh();
}

void Pointer::leave() {
    inside_ = false;
    refresh();
}

// -- pressing and dragging

bool Pointer::press_is_taken(Vec at) const {
    for (const Object* object = hit(at); object; object = object->parent)
        if (above_drags.contains(object->name)) return true;
    return false;
}

void Pointer::press(Vec at) {
    move(at);
    if (!Scene::input_area(scene_.top()).holds(at)) return;
    down_ = true;
    pressed_at_ = at;
    moved_ = false;
    pressed_.clear();
    if (carry_ && (carry_->object->is(realdrag) || !press_is_taken(at))) return drop();
    const Object* under = hit(at);
    if (!under) return;
    const std::string name = pressed_ = under->name;
    const Vec seen_at = Scene::transform(*under).at; // the handler may move it
    send(*under, On::mouse_down);
    Object* object = scene_.find(name);
    if (object && object->is(drag) && !carry_) pick_up(*object, seen_at);
}

void Pointer::hold(Vec at) {
    pressed_at_ = at;
    moved_ = false;
    if (carry_) carry_->with_button = true;
}

void Pointer::release(Vec at) {
    move(at);
    down_ = false;
    if (const Object* object = scene_.find(std::exchange(pressed_, {})))
        send(*object, On::mouse_up);
    if (!carry_ || !std::exchange(carry_->with_button, false)) return;
    if (carry_->object->is(realdrag) || (moved_ && !press_is_taken(at))) drop();
}

void Pointer::start_drag(std::string_view name) {
    if (!drags_allowed) return;
    const std::string same(name);
    end_drag();
    if (Object* object = scene_.expect(same))
        pick_up(*object, down_ && !moved_ ? Scene::transform(*object).at : at_);
}

void Pointer::pick_up(Object& object, Vec seen_at) {
    object.carried = seen_at;
    const bool entered = over_ == &object;
    if (entered) over_ = nullptr; // the object below it gets its mouse_enter in the next refresh()
    carry_ = Carry{&object, down_, entered};
    send(object, On::drag_start);
}

void Pointer::drop() {
    Object& object = *carry_->object;
    object.dropped = true;
    send(object, On::drop);
    if (!carry_ || !carry_->object->dropped) return; // deleted, or replaced by another
    if (object.is(stays)) scene_.put_down(object);
    end_drag();
}

void Pointer::end_drag() {
    if (!carry_) return;
    const auto [object, with_button, entered] = *std::exchange(carry_, std::nullopt);
    object->carried.reset();
    object->dropped = false;
    const std::string name = object->name;
    if (entered) {
        // The object gets its mouse_leave now. If it still lies under the pointer, the object below
        // it gets one instead.
        const Object* left = object;
        if (inside_ && hit(at_) == object) left = std::exchange(over_, object);
        if (left) send(*left, On::mouse_leave);
    }
    if (const Object* back = scene_.find(name)) send(*back, On::drag_end);
}

void Pointer::let_go(const Object& object) {
    const auto lies_below = [&](const Object* one) {
        while (one && one != &object) one = one->parent;
        return one != nullptr;
    };
    if (carry_ && lies_below(carry_->object)) end_drag();
    if (lies_below(over_)) send(*std::exchange(over_, nullptr), On::mouse_leave);
}

void Pointer::removed(const Object& object) {
    if (carry_ && carry_->object == &object) carry_.reset();
    if (over_ == &object) over_ = nullptr;
}

// -- one object on another

bool Pointer::dropped_on(std::string_view object, std::string_view target) const {
    const Object* x = scene_.expect(object);
    const Object* y = scene_.expect(target);
    if (!x || !y || !scene_.attached(*y)) return false;
    const Transform to_field = Scene::transform(*y);
    if (to_field.area() == 0) return false;
    const Rect area = Scene::input_area(*y);
    if (!x->is(inputrect_init)) return area.holds(to_field.inverse(Scene::transform(*x).at));
    return Scene::transform(*x).bounds(Scene::input_area(*x)).meets(to_field.bounds(area));
}

bool Pointer::overlap(std::string_view a, std::string_view b) const {
    const Object* x = scene_.expect(a);
    const Object* y = scene_.expect(b);
    return x && y &&
           Scene::transform(*x)
               .bounds(Scene::input_area(*x))
               .meets(Scene::transform(*y).bounds(Scene::input_area(*y)));
}

} // namespace engine
