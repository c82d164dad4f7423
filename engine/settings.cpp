#include "engine/settings.h"

#include "engine/safe_file.h"

#include <utility>

namespace engine {
namespace {

constexpr std::array<const char*, static_cast<std::size_t>(Setting::count)> NAMES = {
    "sfx",        "voice",      "env",           "soundtrack", "gamma",
    "fullscreen", "widescreen", "system_cursor", "performance"};

bool is_volume(Setting setting) {
    return setting <= Setting::soundtrack;
}

} // namespace

Settings::Settings(std::filesystem::path file, Sounds& sounds, Bus& bus, Journal& journal)
    : file_(std::move(file)), sounds_(sounds), bus_(bus), journal_(journal) {
    const auto saved = read_file(file_);
    unread_ = !saved && !is_missing(file_) && keep_aside(file_).empty();
    for (std::size_t i = 0; i < NAMES.size(); ++i) {
        const auto setting = static_cast<Setting>(i);
        const auto [least, most] = range_of(setting);
        const Value kept = saved && saved->is_object() ? saved->value(NAMES[i], Value()) : Value();
        if (kept.is_number() && as_number(kept) >= least && as_number(kept) <= most)
            values_[i] = as_number(kept);
        if (is_volume(setting)) sounds_.set_volume(static_cast<Channel>(i), values_[i]);
    }
    saved_ = chosen_ = values_;
}

void Settings::set(Setting setting, double value) {
    const auto place = static_cast<std::size_t>(setting);
    if (is_volume(setting)) sounds_.set_volume(static_cast<Channel>(setting), value);
    const double before = std::exchange(values_[place], value);
    const bool done = !apply || apply(setting, value);
    if (done)
        chosen_[place] = value;
    else
        values_[place] = before;
    if (setting == Setting::fullscreen || setting == Setting::widescreen)
        bus_.send(message::SCREEN_MODE_CHANGE,
                  {{"fullscreen", done && setting == Setting::fullscreen},
                   {"widescreen", done && setting == Setting::widescreen}});
}

void Settings::set_for_now(Setting setting, double value) {
    values_[static_cast<std::size_t>(setting)] = value;
    if (is_volume(setting)) sounds_.set_volume(static_cast<Channel>(setting), value);
}

bool Settings::save() {
    finish_writing();
    write_changes();
    return finish_writing();
}

void Settings::save_changes() {
    if (is_busy(writing_)) return;
    finish_writing();
    write_changes();
}

void Settings::write_changes() {
    if (chosen_ == saved_) return;
    Value content = Value::object();
    for (std::size_t i = 0; i < NAMES.size(); ++i) content[NAMES[i]] = chosen_[i];
    writing_ = run_in_background([file = file_, content = std::move(content), unread = unread_] {
        return !unread && write_safely(file, content);
    });
    saved_ = chosen_;
}

/// Waits for the running write. If it has failed, it will be repeated.
bool Settings::finish_writing() {
    if (!writing_.valid() || writing_.get()) return true;
    journal_.trace_once("cannot save the settings: is the disk full, or the file write-protected?");
    saved_.reset();
    return false;
}

} // namespace engine
