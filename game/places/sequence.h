// Things that happen one after the other, read from top to bottom. The end comes once: when all has
// happened, or when the player skips it.
//
//     run(services, {lock(), play("anm_hall_door", "open", "aud_door"), wait(0.5), unlock()},
//     [this] { ... });
#pragma once

#include "game/places/changes.h"

#include <memory>

namespace game {

struct Conversation;
struct Memory;

/// Something that takes its time and then lets the next one begin.
using Act = std::function<void(const Services&, Action next)>;
using Acts = std::vector<Act>;

// A sound named with an act starts together with it.

/// What it takes out lies there before its last picture, which no longer shows it.
Act play(std::string sprite, std::string function, std::string sound = "", Objects takes_out = {});
Act fade(std::string object, double from, double to, double seconds, std::string sound = "");
Act animate(std::string object, engine::Property property, Keys keys);
/// How a film comes and goes, where it does not do so at once.
struct Fading {
    double in = 0,
           out = 0;     // seconds. It plays while it comes; the next act waits until it has gone
    bool stays = false; // with its last picture, until somebody removes it
};
/// A film that is part of the picture. The music makes way for its sound.
Act film(std::string under, std::string video, std::string sound = "", Fading fading = {});
Act fly(std::string object, std::string to); // above everything, and off the scene
inline constexpr char COMPANIONS_PLACE[] = "obj_int_button_map_point_for_cube"; // to fly to
Act glide(std::string object, Vec to, double seconds); // evenly, from where it is
Act companion_jumps(); // unasked; he is gone until he is called back
Act wait(double seconds);
/// The object stays as it is for that long; a click on it ends the wait.
Act until_click(std::string object, double seconds);
Act hear(std::string sound);
Act meanwhile(Acts acts); // the next one does not wait for them
Act together(Acts acts);  // all at once; the next one waits for the longest
/// They go a moment later: the next act shows them too, and its first picture has to be drawn.
Act hand_over(Objects things);
/// They lie there until the next act has come to its next picture, which no longer shows them.
Act take_along(Objects things);

/// The story goes on in a film over everything, or in the picture of a room; the player may skip
/// it.
struct StoryFilm {
    struct Subtitle {
        std::string text;
        double from, seconds;
    };
    std::string video, sound = {}, voice = {};
    double skip_after = 0;  // the button comes that late
    std::string under = {}; // the room that it happens in
    std::vector<Subtitle> subtitles = {};
    double begins_after = 0; // its first picture stands that long
};
Act tell(StoryFilm film);
Act talk(Conversation conversation);
Act remember(Memory memory);

Act change(Change change);
Act call(Action action);
Act announce(std::string event); // shows what a step shows, and leaves it open
Act mark(Requirements steps);    // done with this step; the gate of a place that they finish goes
Act lock();                      // the player's clicks
Act unlock();
Act close_zone();

Act if_done(Requirements steps, Acts acts, Acts otherwise = {});
/// Only when all but one of these steps are done: the last of a set ends it with more.
Act if_last(Requirements steps, Acts acts);
/// Only while none of them is done.
Act if_untouched(Requirements steps, Acts acts);

class Sequence {
  public:
    /// The rest does not happen; the end comes now, unless it has been.
    void skip();

  private:
    friend std::shared_ptr<Sequence> run(const Services&, Acts, Action);
    Action end_;
};

std::shared_ptr<Sequence> run(const Services& services, Acts acts, Action end = {});

} // namespace game
