// Saves pictures and tunes of the game for the player, as files that other programs can open.
#pragma once

#include "window/media.h"

#include "engine/engine.h"

#include <filesystem>
#include <optional>
#include <string>

namespace window {

/// The content of a PNG file; "" if that fails.
std::string png_of(SDL_Surface& picture);

/// Writes a picture or a sound into the player's output folder and returns the new file. It has
/// that name, a number if the name is taken, and the extension of its kind. Nothing if there is no
/// such asset, or it cannot be written.
std::optional<std::filesystem::path>
export_asset(const engine::Engine& engine, const std::string& asset, const std::string& name);

} // namespace window
