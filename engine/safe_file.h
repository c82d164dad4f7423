// Reads and writes the player's files, which must never be lost: a write either replaces the whole
// content or leaves the old one.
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

/// The text that is written for a state.
std::string text_of(const Value& content);

/// False if the disk is full or the folder cannot be written; the old file is then unchanged.
bool write_safely(const std::filesystem::path& file, const Value& content);

/// Does the work in a thread of its own or, if none can be started, as soon as its result is asked
/// for. The work is copied: if it were moved, it would be lost when the thread fails to start.
template<class Work>
auto run_in_background(const Work& work) {
    return std::async(work);
}

/// True while such work is still running.
template<class Result>
bool is_busy(const std::future<Result>& writing) {
    return writing.valid() &&
           writing.wait_for(std::chrono::seconds(0)) == std::future_status::timeout;
}

/// Writes a new file; overwrites nothing and follows no links. If that fails, it returns false and
/// leaves no file behind.
bool write_new(const std::filesystem::path& file, std::string_view content);

/// The first of these names, numbered from 1, that is not taken.
std::filesystem::path first_free(const std::function<std::filesystem::path(int number)>& name);

/// True only if the file certainly does not exist: an unreadable folder may hold anything.
bool is_missing(const std::filesystem::path& file);

/// Nothing if the file is missing, damaged or cannot be read.
std::optional<Value> read_file(const std::filesystem::path& file);

/// Renames a damaged file, so that it can still be repaired, and returns its path from then on (the
/// old one if the folder cannot be written). A file that cannot be read at all may be whole: it is
/// left alone, and the answer is empty.
std::filesystem::path keep_aside(const std::filesystem::path& file);

/// Reserves the folder for this running game, since two would overwrite each other's saves; false
/// if another one has it. The folder is released when the process ends.
bool claim(const std::filesystem::path& folder);

} // namespace engine
