// The SVG renderer has a fault: it draws the last dash of a curved line from uninitialised memory,
// as stray lines or large areas. So dashed lines are cut into single lines before it sees them.
#pragma once

#include <pugixml.hpp>

namespace window {

/// Replaces each dashed outline below that element by a path of its dashes.
void cut_dashes(pugi::xml_node picture);

} // namespace window
