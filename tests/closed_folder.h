// Makes a folder unreadable while the object exists. A link to itself takes the folder's place,
// since `chmod 0` would not stop root.
#pragma once

#include <filesystem>
#include <utility>

class ClosedFolder {
  public:
    explicit ClosedFolder(std::filesystem::path folder) : folder_(std::move(folder)) {
        std::filesystem::rename(folder_, inside_);
        std::filesystem::create_symlink(folder_, folder_);
    }
    ClosedFolder(const ClosedFolder&) = delete;
    ~ClosedFolder() {
        std::filesystem::remove(folder_);
        std::filesystem::rename(inside_, folder_);
    }

  private:
    const std::filesystem::path folder_, inside_ = folder_.string() + "-inside";
};
