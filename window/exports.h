// Pictures and tunes of the game for the player to keep, as files that other programs open.
#pragma once

#include "window/media.h"

#include "engine/engine.h"

#include <filesystem>
#include <optional>
#include <string>

namespace window {

/// The content of a PNG file; "" where that fails.
std::string png_of(SDL_Surface& picture);

/// Writes the picture or the sound of an asset path into the player's folder, under that name with
/// the ending of its kind; another number is added where he has such a file already. Nothing where
/// there is no such asset, or the disk refuses.
std::optional<std::filesystem::path>
export_asset(const engine::Engine& engine, const std::string& asset, const std::string& name);

} // namespace window
