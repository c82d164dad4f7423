// The game's pictures are SVG files written by hand, with some extensions that keep them short:
// docs/drawing.md explains them. This turns them into plain SVG.
#pragma once

#include "engine/geometry.h"

#include <array>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace window {

/// Left, top, width and height, each as a fraction of the whole picture.
using Part = std::array<double, 4>;
inline constexpr Part WHOLE{0, 0, 1, 1};

/// The picture or a part of it as plain SVG, as large as fits into that many pixels. Throws
/// engine::DataFault.
std::string written_out(const std::filesystem::path& picture, const std::filesystem::path& assets,
                        engine::Vec pixels, const Part& part = WHOLE);

/// The shape that the picture is cut to, as an SVG of the same size; "" if it is not cut.
std::string cut_of(const std::filesystem::path& picture, engine::Vec pixels);

/// A room that is shown behind a picture, in its present state.
struct Backdrop {
    std::string room;
    std::vector<std::string> without; // its objects that are left out
    engine::Rect seen;                // the part of the room that fills the picture
};
/// Nothing if the picture has a background of its own.
std::optional<Backdrop> backdrop_of(const std::filesystem::path& picture);

} // namespace window
