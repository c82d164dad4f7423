// The renderer draws the last dash of a curved line from whatever lies in its memory: it throws
// stray lines, or floods the picture. So it is never asked to dash anything.
#pragma once

#include <pugixml.hpp>

namespace window {

/// Each dashed outline below that element becomes a path of its single dashes.
void cut_dashes(pugi::xml_node picture);

} // namespace window
