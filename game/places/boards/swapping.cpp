#include "game/places/boards/swapping.h"

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <algorithm>

namespace game {

namespace {
constexpr double IN_FLIGHT = 44; // the depth, in front of all pieces that lie still
}

void Swapping::build(Setting setting) {
    setting_ = std::move(setting);
    for (int piece = 1; piece <= std::ssize(order_); ++piece) {
        const std::string &name = object(piece), light = name + "_light";
        places_.push_back({scene.get_place(name), scene.get(name, pos_z)});
        Hover hover{.light = setting_.lit_by_pointer && scene.exists(light) ? light : ""};
        if (setting_.by == By::clicks) {
            on_click(*this, name, [this, piece] { click(piece); }, hover);
            scene.set(name, toggles, 1);
            continue;
        }
        hover.shape = CURSOR_GET;
        hover.also = [this](bool) {
            if (!engine.pointer.dragged().empty()) cursor.ShCur(CURSOR_NULL);
        };
        on_hover(*this, name, hover);
        scene.set(name, {{input, 1}, {drag, 1}, {realdrag, 1}});
        scene.set(name, On::drag_start, [this, piece] { take(piece); });
        scene.set(name, On::drop, [this, piece] { drop(piece); });
        scene.set(name, On::drag_end, [this] { cursor.ShCur(CURSOR_DEFAULT); });
    }
}

const Swapping::Place& Swapping::place_of(int piece) const {
    return places_[std::ranges::find(order_, piece) - order_.begin()];
}

void Swapping::hear(const std::string& name) {
    if (!name.empty()) sound.SoundSfx(name);
}

// -- all of them

void Swapping::show() {
    for (const int piece : order_) {
        motion.stop(object(piece), pos_xy);
        scene.set(object(piece), pos_xy, place_of(piece).at);
        scene.set(object(piece), pos_z, place_of(piece).depth);
    }
}

void Swapping::fly(double seconds, Action end, const std::string& sound_of_flight) {
    choose({});
    bool moves = false;
    for (const int piece : order_)
        if (scene.get_place(object(piece)) != place_of(piece).at) {
            send(piece, seconds);
            moves = true;
        }
    if (moves) hear(sound_of_flight);
    timers.StartTimer(moves ? seconds : 0, [this, end = std::move(end)] {
        show();
        end();
    });
}

// -- two clicks

void Swapping::click(int piece) {
    if (chosen_ && chosen_ != piece) return swap(piece, *chosen_);
    hear(chosen_ ? setting_.sound_leave : setting_.sound_take);
    choose(chosen_ ? std::nullopt : std::optional(piece));
}

void Swapping::choose(std::optional<int> piece) {
    const auto light = [this](std::optional<int> which, double on) {
        if (which && scene.exists(object(*which) + "_choise"))
            motion.fade(object(*which) + "_choise", on, 0.25);
    };
    light(chosen_, 0);
    light(piece, 1);
    chosen_ = piece;
}

// -- a drop

void Swapping::take(int piece) {
    hear(setting_.sound_take);
    cursor.ShCur(CURSOR_NULL);
    motion.stop(object(piece), pos_xy);
    scene.set(object(piece), pos_z, IN_FLIGHT + 1);
}

/// Swaps with the piece under the pointer. If there is none, the dropped one goes back.
void Swapping::drop(int piece) {
    if (const engine::Object* under = engine.pointer.hit(engine.pointer.place())) {
        const auto other = std::ranges::find(setting_.pieces, under->name);
        if (other != setting_.pieces.end())
            return swap(piece, static_cast<int>(other - setting_.pieces.begin()) + 1);
    }
    hear(setting_.sound_put);
    send(piece, setting_.seconds);
}

// -- a swap

void Swapping::swap(int one, int other) {
    if (!locks.Lock(1)) return;
    hear(setting_.sound_put);
    choose({});
    std::iter_swap(std::ranges::find(order_, one), std::ranges::find(order_, other));
    if (setting_.cross) {
        setting_.cross(one, other);
    } else {
        for (const int piece : {one, other}) send(piece, setting_.seconds, setting_.bow);
        // If it comes from the hand, it stays in front of the other.
        scene.set(object(one), pos_z, IN_FLIGHT + 1);
    }
    timers.StartTimer(setting_.seconds, [this] {
        show();
        swapped_();
    });
}

/// Moves a piece to its place, from where it is seen now. Each swerves to its own left, so two that
/// meet pass each other.
void Swapping::send(int piece, double seconds, double bow) {
    const std::string& name = object(piece);
    const Place& place = place_of(piece);
    const Vec from = scene.place_in(name, scene.parent(name)), to = place.at, way = to - from;
    Keys keys = {{0, linear, from.x, from.y}, {seconds, ease_in_out, to.x, to.y}};
    if (bow != 0) {
        const double aside = bow / engine::distance(from, to);
        keys.insert(keys.begin() + 1, {seconds / 2, ease_in, from.x + way.x / 2 + way.y * aside,
                                       from.y + way.y / 2 - way.x * aside});
        keys.back().easing = ease_out;
    } else if (setting_.lift != 0) {
        keys.insert(keys.begin() + 1, {seconds * 0.8, linear, to.x, to.y - setting_.lift});
        keys.back().easing = linear;
    }
    scene.set(name, pos_z, IN_FLIGHT);
    motion.animate(name, pos_xy, std::move(keys),
                   [this, name, depth = place.depth] { scene.set(name, pos_z, depth); });
}

} // namespace game
