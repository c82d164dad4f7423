#include "engine/safe_file.h"

#include <cerrno>
#include <fcntl.h>
#include <fstream>
#include <string>
#include <sys/file.h>
#include <unistd.h>

namespace engine {

namespace fs = std::filesystem;

bool write_safely(const fs::path& file, const Value& content, Old old) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    const fs::path fresh = file.string() + ".new";
    const std::string text = content.dump(1, ' ', false, Value::error_handler_t::replace);
    const int out = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (out < 0) return false;
    std::size_t written = 0;
    while (written < text.size()) {
        const ssize_t count = ::write(out, text.data() + written, text.size() - written);
        if (count <= 0) break;
        written += static_cast<std::size_t>(count);
    }
    const bool whole = written == text.size() && ::fsync(out) == 0;
    if (::close(out) == 0 && whole && (old == Old::replaced || keep_aside(file))) {
        fs::rename(fresh, file, error);
        if (!error) return true;
    }
    fs::remove(fresh, error);
    return false;
}

std::optional<Value> read_file(const fs::path& file) try {
    std::ifstream in(file, std::ios::binary);
    if (!in) return {};
    constexpr int DEEPEST = 64; // to copy what is nested without end would use up the stack
    bool too_deep = false;
    const auto keeps = [&](int depth, Value::parse_event_t, const Value&) {
        return !(too_deep |= depth > DEEPEST);
    };
    Value content = Value::parse(in, keeps, false);
    if (content.is_discarded() || too_deep) return {};
    return content;
} catch (const std::exception&) { // the stream's own, for a disk that fails or a folder
    return {};
}

bool keep_aside(const fs::path& file) {
    std::error_code error;
    for (int number = 1; fs::exists(file, error) && number < 1000; ++number) {
        const fs::path aside = file.string() + ".damaged-" + std::to_string(number);
        if (!fs::exists(aside, error)) fs::rename(file, aside, error);
    }
    return !fs::exists(file, error);
}

bool claim(const fs::path& folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    const int lock = ::open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    // Where there can be no lock, the game is played all the same.
    return lock < 0 || ::flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

} // namespace engine
