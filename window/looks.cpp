#include "window/looks.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <sstream>

namespace window {

using engine::Clip;
using engine::Kind;
using engine::Object;
using engine::Property;
using engine::Words;
using Files = std::vector<std::string>;

namespace {

/// All pictures of that name numbered from 1, or else the single one.
Files series(const std::string& name, const FindPicture& find) {
    Files files;
    for (int number = 1;; ++number) {
        std::string next = find(name + "." + std::to_string(number));
        if (next.empty()) break;
        files.push_back(std::move(next));
    }
    if (!files.empty()) return files;
    const std::string one = find(name);
    return one.empty() ? Files() : Files{one};
}

/// True if the function shows a thing that the player has just dropped, or that lay there before
/// the player clicked it.
bool shows_what_is_used(const Object& sprite) {
    const std::string& function = sprite.properties[Words::function];
    return sprite.playback.shows_dropped || ("_" + function).find("_use_") != std::string::npos;
}

/// How one picture changes into the next.
enum class Change {
    slow,
    at_once, // slow, but from the first frame on: what the player puts there must not vanish
    quick,   // while two pictures are mixed, anybody who moves is seen twice
};

/// The pictures that an object shows one after the other while it plays.
struct Course {
    Files pictures;
    Change change = Change::slow;
};

/// If a function has a single picture, the look that earlier functions have left comes before it
/// and, if the function loops, also after it. A sprite that has pictures only for its functions is
/// not seen before the first of these.
Course course_of(const Object& object, const FindPicture& find) {
    const std::string& name = object.properties[Words::res];
    const engine::Media* media = object.media.get();
    if (object.kind != Kind::sprite || !media) return {series(name, find), Change::quick};
    const auto pictures_of = [&](const Clip& clip) { return series(name + "." + clip.name, find); };
    std::string look = find(name);
    if (look.empty() && std::ranges::all_of(media->clips, &Files::empty, pictures_of)) return {};

    const Clip& function = object.clip();
    for (const Clip& earlier : media->clips) {
        if (&earlier == &function) break;
        if (const Files left = pictures_of(earlier); !left.empty()) look = left.back();
    }
    const Files own = pictures_of(function);
    if (own.empty()) return {{look}};
    if (own.size() > 1) return {own, function.loops ? Change::slow : Change::quick};
    if (function.loops) return {{look, own.front(), look}};
    const bool at_once = look.empty() || shows_what_is_used(object);
    return {{look, own.front()}, at_once ? Change::at_once : Change::slow};
}

/// Which picture is shown when that part of the time is over: 0 for the first one, 0.5 in the
/// middle of its change into the second, and so on.
double stage_of(const Object& object, const Course& course, double part) {
    const double last = static_cast<double>(course.pictures.size() - 1);
    // The first and the last picture of a film are shown for as long as the others.
    const bool film = object.kind == Kind::video;
    const double parts = film ? last + 1 : last;
    const double at = std::clamp(part * parts - (film ? 0.5 : 0), 0.0, last), now = std::floor(at);
    const double frames = object.clip().frames / parts; // from one picture to the next
    const bool fills_screen = object[Property::width] >= FULL_SCREEN;
    double length = 0.4 * frames; // of the change
    if (course.change == Change::quick) length = std::min(length, fills_screen ? 40.0 : 12.0);
    const double begin = course.change == Change::at_once ? 0 : (frames - length) / 2;
    return now + std::clamp(((at - now) * frames - begin) / length, 0.0, 1.0);
}

/// How many pixels a sprite without further pictures leans. A function that loops rocks it slowly;
/// any other gives it a shake. It begins and ends upright.
double sway(const Clip& clip, double part) {
    constexpr double ROCKS = 2, SHAKES = 6, FRAMES_OF_A_SHAKE = 24;
    const double times = clip.loops ? 1 : std::round(clip.frames / FRAMES_OF_A_SHAKE);
    return (clip.loops ? ROCKS : SHAKES) * std::sin(2 * std::numbers::pi * times * part);
}

/// How many pixels a sprite is stretched as it breathes. It begins and ends as it is painted.
double breath(const Clip& clip, double part) {
    constexpr double DEPTH = 4, FRAMES_OF_A_BREATH = 130;
    const double times = std::max(1.0, std::round(clip.frames / FRAMES_OF_A_BREATH));
    return DEPTH * std::pow(std::sin(std::numbers::pi * times * part), 2);
}

} // namespace

std::vector<std::string> things_in(const std::string& name) {
    std::vector<std::string> things;
    for (std::size_t start = 0;; start = name.find('_', start) + 1) {
        std::string thing = name.substr(start);
        things.push_back(thing);
        const std::size_t look = std::min(thing.find('.'), thing.size());
        const std::size_t digits = thing.find_last_not_of("0123456789", look - 1) + 1;
        things.push_back(thing.erase(digits, look - digits));
        if (name.find('_', start) == std::string::npos) return things;
    }
}

std::vector<std::string> places_of_picture(const std::string& name, bool may_be_thing) {
    std::vector<std::string> places = {name};
    const std::size_t folder = name.rfind('/') + 1;
    const std::string own = name.substr(folder);
    if (own.ends_with("_zone")) return places; // an outline is never shared
    if (may_be_thing)
        for (const std::string& thing : things_in(own)) places.push_back("assets/things/" + thing);

    const std::string unnumbered = own.substr(0, own.find_last_not_of("0123456789_") + 1);
    for (const std::string& alike : {unnumbered, unnumbered.substr(unnumbered.rfind('_') + 1)})
        places.push_back(name.substr(0, folder) + alike);

    const std::size_t dot = std::min(own.find('.'), own.size());
    const std::string look = own.substr(dot); // ".open" for a function, or ".2" in a film
    std::istringstream words(own.substr(0, dot));
    for (std::string word; std::getline(words, word, '_');)
        places.push_back("assets/figures/" +
                         word.substr(0, word.find_last_not_of("0123456789") + 1) + look);
    return places;
}

std::vector<Look> looks_of(const Object& object, const FindPicture& find) {
    const Course course = course_of(object, find);
    const Files& pictures = course.pictures;
    if (pictures.empty()) return {};
    const Clip& clip = object.clip();
    const bool film = object.kind == Kind::video;
    const double last = clip.frames - 1;
    const double part = last > 0 ? std::clamp(object[Property::frame] / last, 0.0, 1.0) : 1;
    if (pictures.size() == 1 && !object.is(Property::playing)) return {{pictures.front()}};
    if (pictures.size() == 1)
        return {{pictures.front(), 1, film ? 0 : sway(clip, part),
                 film || clip.loops ? breath(clip, part) : 0}};
    const double stage = stage_of(object, course, part), change = stage - std::floor(stage);
    const auto now = static_cast<std::size_t>(stage);
    // First the next picture fades in over the present one. Then that fades out, if still seen.
    const bool covered = film && object[Property::width] >= FULL_SCREEN && change >= 0.5;
    std::vector<Look> looks;
    if (!covered) looks.push_back({pictures[now], std::min(1.0, 2 - 2 * change)});
    const bool prepares_next = film || object.playback.shows_dropped;
    if (change > 0 || (prepares_next && now + 1 < pictures.size()))
        looks.push_back({pictures[now + 1], std::min(1.0, 2 * change)});
    return looks;
}

} // namespace window
