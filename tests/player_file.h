// Finds the files that keep the players' progress. Their names contain the time of their creation.
#pragma once

#include <filesystem>
#include <set>

/// Number 1 is the oldest.
inline std::filesystem::path player_file(const std::filesystem::path& folder, int number = 1) {
    std::set<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (const std::string name = file.path().filename();
            name.starts_with("profile-") && name.ends_with(".json"))
            files.insert(file);
    return *std::next(files.begin(), number - 1);
}
