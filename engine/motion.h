// All that takes time: animations of properties, functions of animated sprites, films and timers.
// What ends in an update calls back once all its values are written, in the order in which it fell
// due; what a callback starts counts from the moment at which that callback fell due, so the
// lengths of a chain add up.
#pragma once

#include "engine/bus.h"
#include "engine/clock.h"
#include "engine/journal.h"
#include "engine/scene.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A value and the time at which it is reached. The kind shapes the way to it: 0 even, 1 speeding
/// up, 2 slowing down, 3 both.
struct Key {
    double time;
    int kind;
    double value, second = 0, third = 0; // x and y, or red, green and blue
};
using Keys = std::vector<Key>;

class Motion {
  public:
    Motion(Scene& scene, Journal& journal, Bus& bus, Moment& now);
    ~Motion();

    // -- properties

    /// Replaces what animates that property of the object now; the old end never comes. Without a
    /// key at time 0 the value starts from where it is.
    void animate(std::string_view name, Property property, Keys keys, Action end = {});
    void loop(std::string_view name, Property property, Keys keys);
    /// To that opacity from where it stands, at the pace of a whole fade in `seconds`.
    void fade(std::string_view name, double to, double seconds, int kind = 0, Action end = {});
    void stop(std::string_view name, Property property);
    bool animating(std::string_view name, Property property) const;

    // -- animated sprites

    void play(std::string_view name, std::string_view function, Action end = {});
    /// Stands still at a frame; one beyond the end is the last.
    void pose(std::string_view name, std::string_view function, double frame);

    // -- films

    void play_video(std::string_view name, Action end = {});
    void pause_video(std::string_view name) { scene_.set(name, Property::playing, 0); }
    void resume_video(std::string_view name);
    void stop_video(std::string_view name);

    // -- timers: they run while `playing` is set

    void start_timer(std::string_view name, double seconds, Action end);
    /// A new time keeps the end action, a new action the time.
    void set_time(std::string_view name, double seconds);
    void set_timer_end(std::string_view name, Action end);
    /// Of a timer that counts up, the time it shows.
    double time_left(std::string_view name) const;

    // -- particles: they run from their creation on

    void restart_particles(std::string_view name) { switch_particles(name, 1); }
    void stop_particles(std::string_view name) { switch_particles(name, 0); } // at once
    /// No new ones come, and those in the air burn out: `playing` falls to 0 with them.
    void stop_emitting(std::string_view name) {
        animate(name, Property::playing, {{BURN_TIME, 0, 0}});
    }

    // -- for the rest of the engine

    /// `what` is for whoever looks why a lock stays on; empty where nobody waits.
    void wait(std::string what, double seconds, Action end);

    /// The object goes: nothing of it comes back but the end of a running sprite animation, since
    /// a lock may hang on that.
    void removed(Object& object);
    void detached(Object& object);
    /// Somebody writes its `playing`.
    void switched(Object& player, bool plays);

    /// Moves everything on by one step, then runs what has ended.
    void update();

    /// An animated sprite has come to the end of its function.
    std::function<void(const Object&)> on_played;
    /// Between the last value written and the first callback.
    Action on_moved;

    /// The moment from which whatever starts now counts.
    Moment moment() const { return from_; }

    bool level_paused = false;
    void reset();

    /// What is still to come back, for whoever looks why a lock stays on.
    std::vector<std::string> pending() const;

  private:
    struct Animation;
    struct Waiting {
        std::string what;
        Moment elapsed, length;
        std::uint64_t serial;
        Action end;
        bool with_level; // held whenever the level is
    };
    struct Due {
        Moment at;
        std::uint64_t serial;
        const Object* object; // null when nothing can cancel it any more
        Property property;
        Action end;
    };

    static constexpr double BURN_TIME = 1;
    void switch_particles(std::string_view name, double on);
    void start(std::string_view name, Property property, Keys keys, bool loop, Action end);
    bool cancel(const Object& object, Property property);
    void begin(Object& player, Moment length, Action end);
    bool on_level_side(const Object& object) const;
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
    Moment from_;          // what starts now counts from here
    bool holding_ = false; // something may be held in this update
    std::uint64_t serial_ = 0;
    std::vector<Animation> animations_; // in the order of their starts
    std::vector<Waiting> waiting_;
    std::vector<Due> due_;
};

} // namespace engine
