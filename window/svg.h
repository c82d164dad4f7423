// The game's pictures are written by hand, as small SVG files with three short forms, an ink line
// for the whole picture and the colours of assets/palette.svg. docs/drawing.md tells how.
#pragma once

#include "engine/geometry.h"

#include <array>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace window {

/// Left, top, width and height, as shares of the whole picture.
using Part = std::array<double, 4>;
inline constexpr Part WHOLE{0, 0, 1, 1};

/// The picture, or a part of it, with all of that written out, as large as fits into so many
/// pixels. Throws engine::DataFault.
std::string written_out(const std::filesystem::path& picture, const std::filesystem::path& assets,
                        engine::Vec pixels, const Part& part = WHOLE);

/// The shape to which the picture is cut out, as a picture of the same size; "" for a whole one.
std::string cut_of(const std::filesystem::path& picture, engine::Vec pixels);

/// The room that is seen behind a picture, as the player has left it.
struct Backdrop {
    std::string room;
    std::vector<std::string> without; // what of its things is not there, or is in the picture
    engine::Rect seen;                // the part of the room that fills the picture
};
/// None where the picture has its own ground.
std::optional<Backdrop> backdrop_of(const std::filesystem::path& picture);

} // namespace window
