// The game's pictures are written by hand, as small SVG files with three short forms, an ink line
// for the whole picture and the colours of assets/palette.svg. docs/drawing.md tells how.
#pragma once

#include <filesystem>
#include <string>

namespace window {

/// The picture with all of that written out. Throws engine::DataFault.
std::string written_out(const std::filesystem::path& picture, const std::filesystem::path& assets);

/// The shape to which the picture is cut out, as a picture of the same size; "" for a whole one.
std::string cut_of(const std::filesystem::path& picture);

} // namespace window
