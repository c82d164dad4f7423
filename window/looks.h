// Decides which pictures an object shows at the moment. docs/drawing.md explains their names.
#pragma once

#include "engine/object.h"

#include <functional>
#include <string>
#include <vector>

namespace window {

/// Finds the file of a picture by its name; "" if it is not painted yet.
using FindPicture = std::function<std::string(const std::string& name)>;

/// The things that an object's name may stand for, the most specific first. For "case_cone2" these
/// are "case_cone2", "case_cone", "cone2" and "cone".
std::vector<std::string> things_in(const std::string& name);

/// The paths at which an object's picture may be found, in the order in which to look: its own
/// beside the scene data, that of a thing that appears in many places, one that similar objects
/// share beside the scene data ("tile" serves "mosaic_tile_12"), and that of a person, by any word
/// of the name. An outline, such as "gfx_case_feather_zone", is found only under its own name.
std::vector<std::string> places_of_picture(const std::string& name, bool may_be_thing);

/// A picture that is at least this wide is a background.
inline constexpr double FULL_SCREEN = 1000;

struct Look {
    std::string file; // "" if nothing is to be seen
    double opacity = 1;
    double lean = 0;    // to the side, in pixels at its top
    double stretch = 0; // upwards, in pixels at its top

    friend bool operator==(const Look&, const Look&) = default;
};

/// In order from back to front; empty if the object is not painted yet. While a function plays, the
/// look from before it fades into its own, or sways if it has none. The pictures of a film follow
/// each other. Its next one is there at opacity 0 before its time, so that it is ready then, and so
/// is that of a function that shows a dropped thing. A film of one picture breathes.
std::vector<Look> looks_of(const engine::Object& object, const FindPicture& find);

} // namespace window
