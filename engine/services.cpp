#include "engine/services.h"

#include "engine/safe_file.h"

namespace engine {

bool export_file(const std::filesystem::path& from, const std::filesystem::path& folder) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    return std::filesystem::copy_file(from, folder / from.filename(),
                                      std::filesystem::copy_options::overwrite_existing, error);
}

Value read_guide_book(const std::filesystem::path& file) {
    const auto book = read_file(file);
    return book && book->is_object() ? *book
                                     : Value{{"toc", Value::array()}, {"chapters", Value::array()}};
}

} // namespace engine
