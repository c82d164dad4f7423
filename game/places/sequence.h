// Acts that happen one after the other, in the order in which they are written. The end is called
// once: after the last act, or when the sequence is skipped.
//
//     run(services, {lock(), play("anm_hall_door", "open", "aud_door"), wait(0.5), unlock()},
//     [this] { ... });
#pragma once

#include "game/places/changes.h"

#include <memory>

namespace game {

struct Conversation;
struct Memory;

/// Something that may take time, and calls `next` when it is over.
using Act = std::function<void(const Services&, Action next)>;
using Acts = std::vector<Act>;

// A sound named with an act starts together with it.

/// Plays a function of an animated sprite. `takes_out` are things that it brings out of something:
/// they appear just before its last picture, which no longer shows them.
Act play(std::string sprite, std::string function, std::string sound = "", Objects takes_out = {});
Act fade(std::string object, double from, double to, double seconds, std::string sound = "");
/// Fades from one picture to another. What lies behind them hardly shines through.
Act cross_fade(std::string before, std::string after, double seconds);
Act animate(std::string object, engine::Property property, Keys keys);
/// How a film fades in and out. It plays while it fades in; the next act waits until it has faded
/// out.
struct Fading {
    double in = 0, out = 0; // seconds
    bool stays = false;     // its last picture stays until it is removed
};
/// Plays a film that is part of the picture. The music makes way for its sound.
Act film(std::string under, std::string video, std::string sound = "", Fading fading = {});
Act fly(std::string object, std::string to); // above everything; at the end it is off the scene
inline constexpr char COMPANIONS_PLACE[] = "obj_int_button_map_point_for_cube"; // to fly to
Act glide(std::string object, Vec to, double seconds); // evenly, from where it is
Act companion_jumps(); // off its button, as if sent by the player; back with SimonReturn()
Act wait(double seconds);
/// Waits for that long, or until the player clicks the object.
Act until_click(std::string object, double seconds);
Act hear(std::string sound);
Act meanwhile(Acts acts); // the next act does not wait for them
Act together(Acts acts);  // all at once; the next act waits for the longest
/// Removes things that the next act shows in its own pictures. They go a moment after it begins,
/// since its first picture has yet to be drawn.
Act hand_over(Objects things);
/// Fades out things that the next act uses up or carries off, just as it comes to its second
/// picture, in which they are gone.
Act take_along(Objects things);

/// A film that tells the story, over everything or as part of a room. The player may skip it.
struct StoryFilm {
    struct Subtitle {
        std::string text;
        double from, seconds;
    };
    std::string video, sound = {}, voice = {};
    double skip_after = 0;  // seconds until the skip button appears
    std::string under = {}; // the room that it is part of; "" if it covers everything
    std::vector<Subtitle> subtitles = {};
    double begins_after = 0; // seconds for which its first picture stands still
};
Act tell(StoryFilm film);
Act talk(Conversation conversation);
Act remember(Memory memory);

Act change(Change change);
Act call(Action action);
Act announce(std::string event); // makes the event's changes, without marking a step done
Act mark(Requirements steps);    // marks them done; hides the gate of a place that they finish
Act lock();                      // the player's clicks
Act unlock();
Act close_zone();

Act if_done(Requirements steps, Acts acts, Acts otherwise = {});
/// Only if all other steps of the list are done, so that the current one is the last.
Act if_last(Requirements steps, Acts acts);
/// Only if none of these steps is done.
Act if_untouched(Requirements steps, Acts acts);

class Sequence {
  public:
    /// Drops all acts that are left, and calls the end now if it has not been called yet.
    void skip();

  private:
    friend std::shared_ptr<Sequence> run(const Services&, Acts, Action);
    Action end_;
};

std::shared_ptr<Sequence> run(const Services& services, Acts acts, Action end = {});

} // namespace game
