#include "window/looks.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <sstream>

namespace window {

using engine::Clip;
using engine::Object;
using engine::Words;
using Files = std::vector<std::string>;

namespace {

const std::string NOTHING;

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

/// The pictures that a sprite shows while its function plays. If the function has a single one, the
/// look that earlier functions have left comes before it and, if the function loops, also after it.
/// A sprite that has pictures only for its functions is not seen before the first of these.
Files course(const Object& sprite, const FindPicture& find) {
    const std::string& name = sprite.properties[Words::res];
    Files before = series(name, find);
    if (!sprite.media.get()) return before;
    const auto& clips = sprite.media.get()->clips;
    const auto has_look = [&](const Clip& clip) {
        return !series(name + "." + clip.name, find).empty();
    };
    if (before.empty() && std::ranges::any_of(clips, has_look)) before = {NOTHING};
    for (const Clip& clip : clips) {
        Files own = series(name + "." + clip.name, find);
        if (clip.name != sprite.properties[Words::function]) {
            if (!own.empty()) before = {own.back()};
        } else if (own.size() == 1 && !before.empty()) {
            own.insert(own.begin(), before.back());
            if (clip.loops) own.push_back(before.back());
            return own;
        } else {
            return own.empty() ? before : own;
        }
    }
    return before;
}

/// True if the picture belongs to the function that the sprite plays; false if it is the look that
/// earlier functions have left.
bool is_of_function(const Object& sprite, const std::string& picture) {
    return picture.find("." + sprite.properties[Words::function]) != std::string::npos;
}

/// True if the function shows a thing that the player has just dropped, or that lay there before
/// the player clicked it.
bool shows_what_is_used(const Object& sprite) {
    const std::string& function = sprite.properties[Words::function];
    return sprite.playback.shows_dropped || ("_" + function).find("_use_") != std::string::npos;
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
    const Files shown = object.kind == engine::Kind::sprite
                            ? course(object, find)
                            : series(object.properties[Words::res], find);
    if (shown.empty()) return {};
    const bool film = object.kind == engine::Kind::video;
    const double last = object.clip().frames - 1;
    const double part = last > 0 ? std::clamp(object[engine::Property::frame] / last, 0.0, 1.0) : 1;
    if (shown.size() == 1 && object.is(engine::Property::playing)) {
        return {{shown.front(), 1, film ? 0 : sway(object.clip(), part),
                 film || object.clip().loops ? breath(object.clip(), part) : 0}};
    }
    const double changes = static_cast<double>(shown.size() - 1);
    // The first and the last picture of a film are shown for as long as the others.
    const double parts = film ? changes + 1 : changes;
    const double come = film ? std::clamp(part * parts - 0.5, 0.0, changes) : part * parts;
    const auto now = static_cast<std::size_t>(come);
    // Each picture is shown for a while; then the next fades in over it before it fades out itself.
    // Even in a slow film the change is quick: during it two views are mixed, and anybody who moves
    // is seen twice.
    constexpr double CHANGE = 0.4;                     // share of the time of a picture
    constexpr double OF_A_VIEW = 40, OF_A_FIGURE = 12; // frames that a quick change takes at most
    const bool fills_screen = object[engine::Property::width] >= FULL_SCREEN;
    const double longest = fills_screen ? OF_A_VIEW : OF_A_FIGURE;
    // A dropped thing that its function uses up must not be seen twice, either.
    const bool uses_up = shows_what_is_used(object) && is_of_function(object, shown.front());
    const bool quick = film || (!object.clip().loops && (changes > 1 || uses_up));
    const double change = quick ? std::min(CHANGE, longest * parts / object.clip().frames) : CHANGE;
    // What the player has just dropped must not vanish for a moment.
    const bool put =
        !object.clip().loops &&
        (shown[now].empty() || (shows_what_is_used(object) && !is_of_function(object, shown[now])));
    const double begin = put ? 0 : 0.5 - change / 2;
    const double over = std::clamp((come - std::floor(come) - begin) / change, 0.0, 1.0);
    std::vector<Look> looks;
    const double hidden = film && fills_screen ? 0.5 : 1; // the next picture covers it from then on
    if (over < hidden) looks.push_back({shown[now], std::min(1.0, 2 - 2 * over)});
    if (over > 0 || (film && now < shown.size() - 1))
        looks.push_back({shown[now + 1], std::min(1.0, 2 * over)});
    return looks;
}

} // namespace window
