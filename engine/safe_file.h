// Files of the player's that must never be lost: a write puts the new content in place whole, or
// leaves the old one.
#pragma once

#include "engine/value.h"

#include <chrono>
#include <filesystem>
#include <functional>
#include <future>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A state as it stands in a file.
std::string text_of(const Value& content);

/// False where the disk is full or the folder cannot be written; the old file then stands.
bool write_safely(const std::filesystem::path& file, const Value& content);

/// Where no thread can be had, the work is done when somebody waits for it. It is copied: what
/// std::async moves into a thread that then fails to start would be gone.
template<class Work>
auto beside_the_game(const Work& work) {
    return std::async(work);
}

/// What writes beside the game, since a busy disk takes its time, has not come to its end.
template<class Result>
bool is_busy(const std::future<Result>& writing) {
    return writing.valid() &&
           writing.wait_for(std::chrono::seconds(0)) == std::future_status::timeout;
}

/// Nothing is overwritten, and no link followed; false where not all of it has reached the disk,
/// and leaves nothing behind.
bool write_new(const std::filesystem::path& file, std::string_view content);

/// The first of a row of names, numbered from 1, at which nothing lies.
std::filesystem::path first_free(const std::function<std::filesystem::path(int number)>& name);

/// Only where that is certain: in a closed folder anything may lie.
bool is_missing(const std::filesystem::path& file);

/// Nothing for a file that is missing or damaged, or where the disk fails.
std::optional<Value> read_file(const std::filesystem::path& file);

/// Moves a damaged file out of the way under a free name; somebody may still mend it. Tells where
/// it lies now: there still, if the folder is closed. Where not a byte of it can be read, it may be
/// whole: then it stays, and the answer is empty.
std::filesystem::path keep_aside(const std::filesystem::path& file);

/// Two copies of the game would overwrite what each other has saved: false where another has the
/// folder. It is free again when the process ends, however that may be.
bool claim(const std::filesystem::path& folder);

} // namespace engine
