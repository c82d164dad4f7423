#include "engine/safe_file.h"

#include <cerrno>
#include <fcntl.h>
#include <fstream>
#include <sys/file.h>
#include <unistd.h>

namespace engine {

namespace fs = std::filesystem;

namespace {

/// Fails for anything but a regular file: reading a pipe would block the game.
std::ifstream reader(const fs::path& file) {
    std::error_code error;
    return std::ifstream(fs::is_regular_file(file, error) ? file : fs::path(), std::ios::binary);
}

} // namespace

std::string text_of(const Value& content) {
    return content.dump(1, ' ', false, Value::error_handler_t::replace);
}

bool write_new(const fs::path& file, std::string_view content) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    const int out = ::open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0644);
    if (out < 0) return false;
    while (!content.empty()) {
        const ssize_t count = ::write(out, content.data(), content.size());
        if (count <= 0) break;
        content.remove_prefix(static_cast<std::size_t>(count));
    }
    const bool whole = content.empty() && ::fsync(out) == 0;
    if (::close(out) == 0 && whole) return true;
    fs::remove(file, error);
    return false;
}

bool write_safely(const fs::path& file, const Value& content) {
    const fs::path fresh = file.string() + ".new";
    // An existing file of this name is left over from an interrupted write. If the folder comes
    // from somebody else, it may also be a link to any other file of the player's.
    ::unlink(fresh.c_str());
    if (!write_new(fresh, text_of(content))) return false;
    std::error_code error;
    fs::rename(fresh, file, error);
    if (!error) return true;
    fs::remove(fresh, error);
    return false;
}

fs::path first_free(const std::function<fs::path(int number)>& name) {
    std::error_code error; // ignored here: a write would then fail
    for (int number = 1;; ++number)
        if (!fs::exists(fs::symlink_status(name(number), error))) return name(number);
}

bool is_missing(const fs::path& file) {
    std::error_code error;
    return fs::symlink_status(file, error).type() == fs::file_type::not_found;
}

std::optional<Value> read_file(const fs::path& file) try {
    std::ifstream in = reader(file);
    constexpr std::uintmax_t LARGEST = 1'000'000; // bytes; a finished game takes a sixth of that
    if (!in || fs::file_size(file) > LARGEST) return {};
    constexpr int DEEPEST = 64; // levels; copying a deeply nested value could overflow the stack
    constexpr std::size_t LONGEST = 1000; // bytes; drawing an enormous text could use up the memory
    bool too_large = false;
    const auto keeps = [&](int depth, Value::parse_event_t, const Value& part) {
        too_large |= depth > DEEPEST ||
                     (part.is_string() && part.get_ref<const std::string&>().size() > LONGEST);
        return !too_large;
    };
    Value content = Value::parse(in, keeps, false);
    if (content.is_discarded() || too_large) return {};
    return content;
} catch (const std::exception&) { // thrown by the stream when the disk fails
    return {};
}

fs::path keep_aside(const fs::path& file) {
    std::ifstream in = reader(file);
    in.peek();
    if (in.fail()) return {}; // unreadable; in an empty file, peek() only reaches the end
    const fs::path aside = first_free(
        [&](int number) { return file.string() + ".damaged-" + std::to_string(number); });
    std::error_code error;
    fs::rename(file, aside, error);
    return error ? file : aside;
}

bool claim(const fs::path& folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    const std::string file = folder / "lock";
    if (fs::is_symlink(file, error)) fs::remove(file, error); // as in write_safely
    int lock = ::open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    // The file may belong to somebody else, or be a pipe, which would block the game.
    if (lock < 0) lock = ::open(file.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    // If no lock is possible there, the game can be played all the same.
    return lock < 0 || ::flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

} // namespace engine
