// Which pictures an object shows at this moment. docs/drawing.md tells how they are named.
#pragma once

#include "engine/object.h"

#include <functional>
#include <string>
#include <vector>

namespace window {

/// The file of a picture by its name; "" where nobody has painted it yet.
using FindPicture = std::function<std::string(const std::string& name)>;

/// What an object's name may speak of, without its kind and the nearest first: of "case_cone2" that
/// very thing, a cone2, a cone.
std::vector<std::string> things_in(const std::string& name);

/// The names under which an object's picture may lie, the nearest first: beside the scene data that
/// it stands in, where things that are alike share one, so "tile" is that of "mosaic_tile_12";
/// among the things that appear in many places; or among the people, by any word of the name. The
/// outline of what is missing at "gfx_case_feather_zone" is that place's own.
std::vector<std::string> places_of_picture(const std::string& name, bool may_be_thing);

/// As wide as that, a picture is the background.
inline constexpr double FULL_SCREEN = 1000;

struct Look {
    std::string file; // "" where there is nothing to be seen
    double opacity = 1;
    double lean = 0;    // to the side, in pixels at its top
    double stretch = 0; // upwards, in pixels at its top

    friend bool operator==(const Look&, const Look&) = default;
};

/// From the back to the front; none where it is not painted yet. While a function plays, the look
/// before it goes over into the one after it, or sways where there is no other; the pictures of a
/// film follow each other, the next at opacity 0 until its time has come, so that it is ready then;
/// a film of one picture breathes.
std::vector<Look> looks_of(const engine::Object& object, const FindPicture& find);

} // namespace window
