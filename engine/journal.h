// A log of what has happened, with the game time: sounds, messages, saves, trace lines. Tests read
// it, and the window prints the trace lines.
#pragma once

#include "engine/clock.h"

#include <deque>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Journal {
  public:
    struct Entry {
        Moment at;
        std::string kind; // "trace", "sound", "mobile", "browser", "bus", "save", "level"
        std::string text;
    };

    explicit Journal(const Moment& now) : now_(now) {}

    void write(std::string_view kind, std::string text) {
        if (on_entry) on_entry({now_, std::string(kind), text});
        entries_.push_back({now_, std::string(kind), std::move(text)});
        if (entries_.size() > MOST) entries_.pop_front();
    }

    void trace(std::string line) { write("trace", std::move(line)); }

    /// Writes each line only once, for those that would otherwise come in every update.
    void trace_once(const std::string& line) {
        if (traced_.insert(line).second) trace(line);
    }

    const std::deque<Entry>& entries() const { return entries_; }

    std::vector<std::string> texts(std::string_view kind) const {
        std::vector<std::string> found;
        for (const Entry& entry : entries_)
            if (entry.kind == kind) found.push_back(entry.text);
        return found;
    }

    void clear() { entries_.clear(); }

    std::function<void(const Entry&)> on_entry;

    /// Called for each name that was asked for and never existed: of an object, a sprite's
    /// function, a text, a sound's length or an operation. Objects that have been deleted since
    /// this was set do not count.
    std::function<void(std::string_view kind, std::string_view name)> on_unknown;
    void unknown(std::string_view kind, std::string_view name) const {
        if (on_unknown) on_unknown(kind, name);
    }

  private:
    static constexpr std::size_t MOST = 100'000; // so that hours of play do not fill the memory

    const Moment& now_;
    std::deque<Entry> entries_;
    std::set<std::string> traced_;
};

} // namespace engine
