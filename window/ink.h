// The game's pictures are written by hand, as small SVG files with three short forms, an ink line
// for the whole picture and the colours of assets/palette.svg. docs/drawing.md tells how.
#pragma once

#include <filesystem>
#include <string>

namespace window {

/// The picture with all of that written out. Throws engine::DataFault.
std::string written_out(const std::filesystem::path& picture, const std::filesystem::path& assets);

} // namespace window
