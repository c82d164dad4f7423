#include "engine/motion.h"

#include <algorithm>
#include <utility>

namespace engine {

using enum Easing;
using enum Property;

/// One property, or up to three adjacent ones, on their way through the keys.
struct Motion::Animation {
    // The current stretch between two keys: all that an update needs.
    Object* object;
    Moment elapsed, until;
    double from_time, pace; // the share of the stretch that passes in one Moment
    double value[3], change[3];
    Property first;
    std::uint8_t parts;
    Easing easing;

    bool loops;
    Property property;
    std::size_t next = 0; // key at the end of the stretch
    Keys keys;
    std::uint64_t serial;
    Action end;

    Moment length() const {
        return keys.empty() ? 0 : std::max<Moment>(0, moments(keys.back().time));
    }

    void write(const double* values) const {
        for (int i = 0; i < parts; ++i)
            Scene::write(*object, static_cast<Property>(static_cast<int>(first) + i), values[i]);
    }

    /// Starts the stretch that the elapsed time falls into, and writes the values of the keys
    /// passed.
    void enter_stretch() {
        double values[3];
        while (next < keys.size() && moments(keys[next].time) <= elapsed) {
            const Key& key = keys[next++];
            values[0] = key.value, values[1] = key.second, values[2] = key.third;
            write(values);
        }
        if (next == keys.size()) return;
        const Key& key = keys[next];
        const Moment from = next == 0 ? 0 : std::max<Moment>(0, moments(keys[next - 1].time));
        until = moments(key.time);
        from_time = static_cast<double>(from);
        pace = 1 / static_cast<double>(until - from);
        easing = key.easing;
        const double target[3] = {key.value, key.second, key.third};
        for (int i = 0; i < parts; ++i) {
            value[i] = (*object)[static_cast<Property>(static_cast<int>(first) + i)];
            change[i] = target[i] - value[i];
        }
    }

    void start_over() {
        next = 0;
        enter_stretch();
    }

    void move() const {
        double part = (static_cast<double>(elapsed) - from_time) * pace;
        if (easing == ease_in)
            part = part * part;
        else if (easing == ease_out)
            part = part * (2 - part);
        else if (easing == ease_in_out)
            part = part * part * (3 - 2 * part);
        double values[3];
        for (int i = 0; i < parts; ++i) values[i] = value[i] + change[i] * part;
        write(values);
    }
};

Motion::Motion(Scene& scene, Journal& journal, Bus& bus, Moment& now)
    : scene_(scene), journal_(journal), bus_(bus), now_(now), from_(now) {}

Motion::~Motion() = default;

void Motion::reset() {
    animations_.clear();
    waiting_.clear();
    due_.clear();
    level_paused = false;
}

// -- properties

void Motion::animate(std::string_view name, Property property, Keys keys, Action end) {
    start(name, property, std::move(keys), false, std::move(end));
}

void Motion::fade(std::string_view name, double to, double seconds, Easing easing, Action end) {
    const double from = scene_.get(name, alp);
    animate(name, alp, {{0, easing, from}, {std::abs(to - from) * seconds, easing, to}},
            std::move(end));
}

void Motion::loop(std::string_view name, Property property, Keys keys) {
    start(name, property, std::move(keys), true, {});
}

void Motion::start(std::string_view name, Property property, Keys keys, bool loop, Action end) {
    Object* object = scene_.expect(name);
    if (!object) {
        journal_.trace_once("no object to animate: " + std::string(name));
        if (end) wait(std::string(name), keys.empty() ? 0 : keys.back().time, std::move(end));
        return;
    }
    stop(name, property);
    Animation animation{};
    animation.object = object;
    animation.first = property == pos_xy     ? pos_x
                      : property == scale_xy ? scale_x
                      : property == color    ? color_r
                                             : property;
    animation.parts = property == color ? 3 : property == pos_xy || property == scale_xy ? 2 : 1;
    animation.property = property;
    animation.keys = std::move(keys);
    animation.loops = loop && animation.length() > 0;
    animation.serial = ++serial_;
    animation.end = std::move(end);
    if (object->dropped && (animation.first == pos_x || animation.first == pos_y))
        scene_.put_down(*object); // it starts from where the player has dropped it
    animation.start_over();
    animation.elapsed = now_ - from_;
    ++object->animations;
    animations_.push_back(std::move(animation));
}

void Motion::stop(std::string_view name, Property property) {
    Object* object = scene_.expect(name);
    if (!object) return;
    cancel(*object, property);
    if (object->animations == 0) return;
    object->animations -= static_cast<int>(std::erase_if(animations_, [&](const Animation& a) {
        return a.object == object && a.property == property;
    }));
}

bool Motion::animating(std::string_view name, Property property) const {
    const Object* object = scene_.find(name);
    return object && object->animations > 0 &&
           std::ranges::any_of(animations_, [&](const Animation& a) {
               return a.object == object && a.property == property;
           });
}

/// Drops an `end` that has already fallen due in this update; false if there is none.
bool Motion::cancel(const Object& object, Property property) {
    bool cancelled = false;
    for (Due& due : due_)
        if (due.object == &object && due.property == property)
            cancelled |= std::exchange(due.end, nullptr) != nullptr;
    return cancelled;
}

// -- sprites, films, timers: what plays

namespace {

/// The time from the present frame to the end. A film that has ended starts over.
Moment time_to_run(Object& player) {
    const double frames = player.clip().frames;
    const bool film = player.kind == Kind::video;
    if (player[frame] < 0 || (film && (player.playback.at_end || player[frame] >= frames)))
        player.properties.write(frame, 0);
    return moments((frames - player[frame]) / 60);
}

bool counts_up(const Object& timer) {
    return timer.media.get() && timer.media.get()->counts_up;
}

/// True for a hidden film that runs by itself. It starts when it is first seen: often it follows
/// another film, whose last picture is the same as its first.
bool waits_to_be_seen(const Object& player) {
    if (!player.media.get() || !player.media.get()->autoplay) return false;
    for (const Object* above = &player; above; above = above->parent)
        if (!above->is(visible)) return true;
    return false;
}

} // namespace

void Motion::begin(Object& player, Moment length, Action end) {
    cancel(player, playing);
    player.playback = {now_ - from_, length, ++serial_, true, false, std::move(end)};
    player.playback.shows_dropped = from_ == dropped_at;
    player.properties.write(playing, 1);
}

void Motion::play(std::string_view name, std::string_view function, Action end) {
    Object* object = scene_.expect(name);
    if (!object || object->kind != Kind::sprite) {
        if (object) journal_.unknown("sprite", name);
        journal_.trace_once("no sprite to play: " + std::string(name));
        if (end) wait(std::string(name), 1, std::move(end));
        return;
    }
    if (!scene_.choose(*object, function))
        journal_.trace_once("no function " + std::string(function) + " of " + std::string(name));
    object->properties.write(frame, 0);
    begin(*object, moments(object->clip().frames / 60), std::move(end));
}

void Motion::pose(std::string_view name, std::string_view function, double frame) {
    Object* object = scene_.expect(name);
    if (!object) return;
    cancel(*object, playing);
    object->playback = {};
    object->properties.write(playing, 0);
    scene_.choose(*object, function);
    Scene::write(*object, Property::frame, frame);
}

void Motion::play_video(std::string_view name, Action end) {
    Object* object = scene_.expect(name);
    if (!object || object->kind != Kind::video) {
        if (object) journal_.unknown("video", name);
        journal_.trace_once("no video to play: " + std::string(name));
        if (end) wait(std::string(name), 1, std::move(end));
        return;
    }
    begin(*object, time_to_run(*object), std::move(end));
}

void Motion::resume_video(std::string_view name) {
    const Object* object = scene_.expect(name);
    if (object && object->playback.begun) scene_.set(name, playing, 1);
}

void Motion::stop_video(std::string_view name) {
    Object* object = scene_.expect(name);
    if (!object) return;
    cancel(*object, playing);
    object->playback = {};
    object->playback.at_end = true;
    object->properties.write(playing, 0);
}

void Motion::start_timer(std::string_view name, double seconds, Action end) {
    if (Object* timer = scene_.expect(name)) begin(*timer, moments(seconds), std::move(end));
}

void Motion::set_time(std::string_view name, double seconds) {
    Object* timer = scene_.expect(name);
    if (!timer) return;
    // A timer that has just run out, but whose `end` has not been called yet, runs on.
    if (cancel(*timer, playing)) timer->properties.write(playing, 1);
    timer->playback.elapsed = timer->is(playing) ? now_ - from_ : 0;
    timer->playback.length = moments(seconds);
    timer->playback.serial = ++serial_;
}

void Motion::set_timer_end(std::string_view name, Action end) {
    if (Object* timer = scene_.expect(name)) timer->playback.end = std::move(end);
}

double Motion::time_left(std::string_view name) const {
    const Object* timer = scene_.expect(name);
    if (!timer) return 0;
    const Playback& time = timer->playback;
    const Moment elapsed = time.elapsed - (timer->is(playing) ? now_ - from_ : 0);
    return in_seconds(counts_up(*timer) ? time.length + elapsed
                                        : std::max<Moment>(0, time.length - elapsed));
}

void Motion::switched(Object& player, bool plays) {
    if (player.kind != Kind::timer) return;
    cancel(player, playing);
    if (plays != player.is(playing)) player.playback.elapsed += (plays ? 1 : -1) * (now_ - from_);
}

void Motion::wait(std::string what, double seconds, Action end) {
    waiting_.push_back({std::move(what), now_ - from_, std::max<Moment>(0, moments(seconds)),
                        ++serial_, std::move(end), false});
}

void Motion::switch_particles(std::string_view name, double on) {
    stop(name, playing);
    scene_.set(name, playing, on);
}

// -- one update

/// True for objects of the level and for those that are not shown, but not for the interface.
bool Motion::pauses_with_level(const Object& object) const {
    const Object* above = &object;
    for (; above->parent; above = above->parent)
        if (above->name == hub::LEVEL) return true;
    return above != &scene_.top();
}

/// True if the object pauses in this update. During a pause of the level, inactive parts of the
/// interface do, too.
bool Motion::held(const Object& object) const {
    if (pauses_with_level(object)) return true;
    for (const Object* above = &object; level_paused && above; above = above->parent)
        if (!above->is(active)) return true;
    return false;
}

void Motion::fell_due(Moment late, std::uint64_t serial, const Object* object, Property property,
                      Action end) {
    if (end) due_.push_back({now_ - late, serial, object, property, std::move(end)});
}

void Motion::move_properties() {
    bool ended = false;
    for (Animation& animation : animations_) {
        if (holding_ && held(*animation.object)) continue;
        animation.elapsed += STEP;
        if (animation.elapsed < animation.until) {
            animation.move();
            continue;
        }
        animation.enter_stretch();
        if (animation.next == animation.keys.size() && animation.loops) {
            animation.elapsed %= animation.length();
            animation.start_over();
        }
        if (animation.next < animation.keys.size()) {
            animation.move();
        } else {
            fell_due(animation.elapsed - animation.length(), animation.serial, animation.object,
                     animation.property, std::move(animation.end));
            --animation.object->animations;
            animation.object = nullptr;
            ended = true;
        }
    }
    if (ended) std::erase_if(animations_, [](const Animation& a) { return !a.object; });
}

void Motion::move_players() {
    for (Object* player : scene_.players()) {
        if (!player->is(playing) || (holding_ && held(*player))) continue;
        if (waits_to_be_seen(*player)) continue;
        if (player->kind == Kind::timer)
            move_timer(*player);
        else
            move_clip(*player);
    }
}

void Motion::move_timer(Object& timer) {
    Playback& time = timer.playback;
    time.elapsed += STEP;
    if (counts_up(timer) || time.elapsed < time.length) return;
    const Moment late = time.elapsed - time.length;
    time.elapsed = time.length;
    timer.properties.write(playing, 0);
    fell_due(late, time.serial, &timer, playing, [&timer] {
        if (const Action end = timer.playback.end) end(); // an earlier action may have replaced it
    });
}

void Motion::move_clip(Object& player) {
    Playback& run = player.playback;
    const Clip& clip = player.clip();
    if (!run.begun) // started by writing `playing`
        run = {0, time_to_run(player), ++serial_, true, false, {}};
    run.elapsed += STEP;
    const bool over = run.elapsed >= run.length;
    const double next = std::max(0.0, player[frame]) + 1;
    player.properties.write(frame, next < clip.frames && !over ? next
                                   : clip.loops                ? 0
                                                               : clip.frames - 1);
    if (!over) return;
    const Moment late = run.elapsed - run.length;
    fell_due(late, run.serial, &player, playing, std::exchange(run.end, nullptr));
    if (clip.loops) {
        run.elapsed = late;
        run.length = moments(clip.frames / 60);
    } else {
        run.begun = false;
        run.at_end = true;
        player.properties.write(playing, 0);
        if (on_played && player.kind == Kind::sprite) on_played(player);
    }
}

void Motion::move_waiting() {
    for (Waiting& waiting : waiting_) {
        if (holding_ && waiting.with_level) continue;
        waiting.elapsed += STEP;
        if (waiting.elapsed >= waiting.length)
            fell_due(waiting.elapsed - waiting.length, waiting.serial, nullptr, playing,
                     std::exchange(waiting.end, nullptr));
    }
    std::erase_if(waiting_, [](const Waiting& waiting) { return !waiting.end; });
}

void Motion::update() {
    now_ += STEP;
    from_ = now_;
    holding_ = level_paused || scene_.get(hub::LEVEL, active) == 0;
    move_properties();
    move_players();
    move_waiting();
    if (on_moved) on_moved();
    std::ranges::sort(due_, [](const Due& a, const Due& b) {
        return std::pair(a.at, a.serial) < std::pair(b.at, b.serial);
    });
    // An action may cancel later ones, or end the level and with it all the rest.
    for (std::size_t i = 0; i < due_.size(); ++i) {
        from_ = std::max(due_[i].at, now_ - STEP);
        if (const Action end = std::exchange(due_[i].end, nullptr)) bus_.guard(end);
    }
    due_.clear();
    from_ = now_;
}

void Motion::removed(Object& object) {
    if (object.animations > 0) {
        std::erase_if(animations_, [&](const Animation& a) { return a.object == &object; });
        object.animations = 0;
    }
    const bool sprite = object.kind == Kind::sprite;
    for (Due& due : due_) {
        if (due.object != &object) continue;
        if (!(sprite && due.property == playing)) due.end = nullptr;
        due.object = nullptr;
    }
    Playback& playback = object.playback;
    if (sprite && playback.end && object.is(playing))
        waiting_.push_back({object.name, playback.elapsed, playback.length, playback.serial,
                            std::move(playback.end), pauses_with_level(object)});
}

void Motion::detached(Object& object) {
    if (object.kind != Kind::video || !object.parent) return;
    if (object.media.get() && object.media.get()->autoplay) {
        cancel(object, playing);
        object.playback.end = nullptr;
    } else {
        stop_video(object.name);
    }
}

std::vector<std::string> Motion::pending() const {
    std::vector<std::string> list;
    for (const Animation& animation : animations_)
        if (animation.end)
            list.push_back(animation.object->name + " " +
                           std::string(property_name(animation.property)));
    for (const Object* player : scene_.players())
        if (player->playback.end && player->is(playing)) list.push_back(player->name);
    for (const Waiting& waiting : waiting_)
        if (!waiting.what.empty()) list.push_back(waiting.what);
    return list;
}

} // namespace engine
