#include "window/samples.h"

#include <algorithm>
#include <cstring>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

namespace window {

Samples::Samples(const std::filesystem::path& file) {
    const int opened = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (opened < 0) return;
    const auto size = static_cast<std::size_t>(lseek(opened, 0, SEEK_END));
    void* const bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, opened, 0);
    close(opened);
    if (bytes != MAP_FAILED) file_ = {static_cast<Uint8*>(bytes), size};
}

Samples::~Samples() {
    if (!file_.empty()) munmap(file_.data(), file_.size());
}

Owned<Mix_Chunk> Samples::chunk(double heard) const {
    constexpr std::size_t DATA_MARK = 36, HEADER = 44;
    if (file_.size() <= HEADER || std::memcmp(&file_[DATA_MARK], "data", 4) != 0) return {};
    constexpr std::size_t FRAME = CHANNELS * sizeof(Sint16);
    const std::size_t begin = HEADER + FRAME * static_cast<std::size_t>(heard * RATE);
    const auto samples = file_.subspan(std::min(begin, file_.size()));
    return Owned<Mix_Chunk>(Mix_QuickLoad_RAW(samples.data(), static_cast<Uint32>(samples.size())));
}

} // namespace window
