#include "engine/services.h"

namespace engine {

bool export_file(const std::filesystem::path& from, const std::filesystem::path& folder) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    return std::filesystem::copy_file(from, folder / from.filename(),
                                      std::filesystem::copy_options::overwrite_existing, error);
}

} // namespace engine
