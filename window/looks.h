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

struct Look {
    std::string file;
    double opacity = 1;

    friend bool operator==(const Look&, const Look&) = default;
};

/// From the back to the front; none where it is not painted yet. While a function plays, the look
/// before it goes over into the one after it; the pictures of a film follow each other.
std::vector<Look> looks_of(const engine::Object& object, const FindPicture& find);

} // namespace window
