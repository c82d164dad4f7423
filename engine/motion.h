// Everything that takes time: animations of properties, functions of animated sprites, films and
// timers. An update first writes all values, and then calls the `end` actions of whatever has
// ended, in the order in which they fell due. Whatever an `end` action starts is timed from the
// moment at which that action fell due, so the lengths of consecutive animations add up exactly.
// If the object to be animated or played does not exist, `end` is called all the same, so that the
// story goes on.
#pragma once

#include "engine/bus.h"
#include "engine/clock.h"
#include "engine/journal.h"
#include "engine/scene.h"

#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// How a value changes: steadily, slowly at first, slowly at the end, or both.
enum class Easing : std::uint8_t { linear, ease_in, ease_out, ease_in_out };
inline constexpr std::array EASINGS = {Easing::linear, Easing::ease_in, Easing::ease_out,
                                       Easing::ease_in_out};

/// A value, the time at which it is reached, and how.
struct Key {
    double time;
    Easing easing;
    double value, second = 0, third = 0; // x and y, or red, green and blue
};
using Keys = std::vector<Key>;

class Motion {
  public:
    Motion(Scene& scene, Journal& journal, Bus& bus, Moment& now);
    ~Motion();

    // -- properties

    /// Replaces a running animation of that property, whose `end` is then never called. Without a
    /// key at time 0 the animation starts from the present value.
    void animate(std::string_view name, Property property, Keys keys, Action end = {});
    void loop(std::string_view name, Property property, Keys keys);
    /// Animates the opacity from its present value to `to`. `seconds` is the time from 0 to 1; a
    /// smaller change takes less.
    void fade(std::string_view name, double to, double seconds, Easing easing = Easing::linear,
              Action end = {});
    void stop(std::string_view name, Property property);
    bool animating(std::string_view name, Property property) const;

    // -- animated sprites

    void play(std::string_view name, std::string_view function, Action end = {});
    /// Shows a single frame; beyond the end, the last one.
    void pose(std::string_view name, std::string_view function, double frame);

    // -- films

    void play_video(std::string_view name, Action end = {});
    void pause_video(std::string_view name) { scene_.set(name, Property::playing, 0); }
    void resume_video(std::string_view name);
    void stop_video(std::string_view name);

    // -- timers: they run while `playing` is set

    void start_timer(std::string_view name, double seconds, Action end);
    /// Changes only the time, and set_timer_end() only the action.
    void set_time(std::string_view name, double seconds);
    void set_timer_end(std::string_view name, Action end);
    /// For a timer that counts up, the time that it has reached.
    double time_left(std::string_view name) const;

    // -- particles: they start when they are created

    void restart_particles(std::string_view name) { switch_particles(name, 1); }
    void stop_particles(std::string_view name) { switch_particles(name, 0); } // at once
    /// Lets them fade out in a second, while `playing` falls to 0.
    void stop_emitting(std::string_view name) {
        animate(name, Property::playing, {{BURN_TIME, Easing::linear, 0}});
    }

    /// One burst of particles, which fades.
    void splash(std::string_view name) {
        restart_particles(name);
        stop_emitting(name);
    }

    // -- for the rest of the engine

    /// `what` is its name in pending(); leave it empty if the player does not have to wait for it.
    void wait(std::string what, double seconds, Action end);

    /// An object is being deleted. Its `end` actions are dropped, except for that of a running
    /// sprite function, since the game may be waiting for it.
    void removed(Object& object);
    void detached(Object& object);
    /// The object's `playing` is about to be written.
    void switched(Object& player, bool plays);

    /// Moves everything on by one step, then runs what has ended.
    void update();

    /// Called when an animated sprite has played its function to the end.
    std::function<void(const Object&)> on_played;
    /// Called in each update after all values are written, before the first `end` action.
    Action on_moved;

    /// The moment from which anything that starts now is timed.
    Moment moment() const { return from_; }

    /// The moment at which the player last used a thing. Whatever starts to play at that moment
    /// shows the thing, and has to do so at once, since it has already left the pointer.
    Moment dropped_at = -1;

    bool level_paused = false;
    void reset();

    /// Names of everything whose `end` is still to come, to find out why clicks are still ignored.
    std::vector<std::string> pending() const;

  private:
    struct Animation;
    struct Waiting {
        std::string what;
        Moment elapsed, length;
        std::uint64_t serial;
        Action end;
        bool with_level; // pauses with the level
    };
    struct Due {
        Moment at;
        std::uint64_t serial;
        const Object* object; // null if it can no longer be cancelled
        Property property;
        Action end;
    };

    static constexpr double BURN_TIME = 1;
    void switch_particles(std::string_view name, double on);
    void start(std::string_view name, Property property, Keys keys, bool loop, Action end);
    bool cancel(const Object& object, Property property);
    void begin(Object& player, Moment length, Action end);
    bool pauses_with_level(const Object& object) const;
    bool held(const Object& object) const;
    void move_properties();
    void move_players();
    void move_timer(Object& timer);
    void move_clip(Object& player);
    void move_waiting();
    void fell_due(Moment late, std::uint64_t serial, const Object* object, Property property,
                  Action end);

    Scene& scene_;
    Journal& journal_;
    Bus& bus_;
    Moment& now_;
    Moment from_;          // whatever starts now is timed from here
    bool holding_ = false; // something may be paused in this update
    std::uint64_t serial_ = 0;
    std::vector<Animation> animations_; // in the order of their starts
    std::vector<Waiting> waiting_;
    std::vector<Due> due_;
};

} // namespace engine
