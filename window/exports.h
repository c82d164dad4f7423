// Pictures and tunes of the game for the player to keep, as files that other programs open.
#pragma once

#include "engine/engine.h"

#include <filesystem>
#include <optional>
#include <string>

namespace window {

/// Writes the picture or the sound of an asset path into the player's folder, under that name with
/// the ending of its kind. Nothing where there is no such asset, or the disk refuses.
std::optional<std::filesystem::path>
export_asset(const engine::Engine& engine, const std::string& asset, const std::string& name);

} // namespace window
