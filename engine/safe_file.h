// Files of the player's that must never be lost: a write puts the new content in place whole, or
// leaves the old one.
#pragma once

#include "engine/value.h"

#include <filesystem>
#include <optional>

namespace engine {

/// False where the disk is full or the folder cannot be written; the old file then stands.
bool write_safely(const std::filesystem::path& file, const Value& content);

/// Nothing for a file that is missing or damaged.
std::optional<Value> read_file(const std::filesystem::path& file);

/// Moves a damaged file out of the way under a free name; somebody may still mend it.
void keep_aside(const std::filesystem::path& file);

} // namespace engine
