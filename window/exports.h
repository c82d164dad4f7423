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

/// Writes a picture or a sound into the player's output folder under `name`, with a number if that
/// is taken, and returns the new file. Nothing if there is no such asset, or writing fails.
std::optional<std::filesystem::path>
export_asset(const engine::Engine& engine, const std::string& asset, const std::string& name);

} // namespace window
