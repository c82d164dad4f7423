#include "engine/profiles.h"

#include "engine/safe_file.h"

#include <algorithm>
#include <chrono>
#include <set>
#include <utility>

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr char LIST[] = "profiles.json";

/// Null if the file cannot be read or has no such field.
Value read_field(const fs::path& file, const char* field) {
    const auto content = read_file(file);
    return content && content->is_object() ? content->value(field, Value()) : Value();
}

/// A name that is unique everywhere, since the folder may now be on another drive with its own
/// files.
std::string new_file_name() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return "profile-" + std::to_string(now.count()) + ".json";
}

} // namespace

Profiles::Profiles(fs::path folder, Bus& bus, Journal& journal)
    : folder_(std::move(folder)), bus_(bus), journal_(journal) {
    find_players();
}

void Profiles::find_players() {
    const bool nobody_yet = list_.empty();
    std::set<std::string> files;
    std::error_code error;
    for (fs::directory_iterator at(folder_, error), end; at != end; at.increment(error))
        if (const std::string file = at->path().filename();
            file.starts_with("profile-") && file.ends_with(".json"))
            files.insert(file);
    for (const Profile& profile : list_) files.erase(profile.file);
    const bool any_files = !files.empty();
    const auto take = [&](const std::string& file, const std::string& listed_name) {
        if (files.erase(file) == 0) return;
        const std::string own = as_text(read_field(folder_ / file, "name"));
        const std::string name = own.empty() ? listed_name : own;
        std::string free = name;
        for (int number = 2; find(free); ++number) free = name + " " + std::to_string(number);
        if (!name.empty()) list_.push_back({free, file, false});
    };
    try {
        const Value list = read_file(folder_ / LIST).value();
        for (const Value& profile : list.at("profiles"))
            take(profile.at("file"), profile.at("name"));
        if (nobody_yet) current_ = list.at("current");
    } catch (const std::exception&) { // missing or damaged: the files have everything but the order
    }
    while (!files.empty()) take(std::string(*files.begin()), "");
    if (nobody_yet && !find(current_)) current_ = list_.empty() ? "" : list_.front().name;
    closed_ = (any_files && list_.empty()) || (error && !is_missing(folder_));
}

Profiles::Profile* Profiles::find(const std::string& name) {
    const auto found = std::ranges::find(list_, name, &Profile::name);
    return found == list_.end() ? nullptr : &*found;
}

std::vector<std::string> Profiles::names() const {
    std::vector<std::string> names;
    for (const Profile& profile : list_) names.push_back(profile.name);
    return names;
}

void Profiles::make_current(const std::string& name) {
    if (!find(name) || name == current_) return;
    leave_state();
    current_ = name;
}

bool Profiles::add(const std::string& name) {
    if (name.empty() || find(name)) return false;
    list_.push_back({name});
    return true;
}

void Profiles::remove(const std::string& name) {
    const Profile* found = find(name);
    if (!found) return;
    finish_writing();
    std::error_code error;
    if (!found->file.empty()) fs::remove(folder_ / found->file, error);
    if (error) return report_failure();
    std::erase_if(list_, [&](const Profile& profile) { return profile.name == name; });
    if (current_ == name) current_.clear();
}

bool Profiles::load() {
    Profile* profile = find(current_);
    if (!profile) return false;
    if (!profile->left.is_null()) {
        state = std::exchange(profile->left, Value());
        return true;
    }
    if (profile->file.empty()) return false;
    finish_writing();
    const Value kept = read_field(folder_ / profile->file, "state");
    profile->known = kept.is_object() && is_whole(kept);
    if (profile->known) state = kept;
    return profile->known;
}

fs::path Profiles::begin_anew() {
    Profile* profile = find(current_);
    if (!profile) return {};
    const fs::path file = folder_ / profile->file;
    const fs::path aside = keep_aside(file);
    if (aside.empty() && !is_missing(file))
        current_.clear();
    else
        *profile = {profile->name};
    return aside;
}

void Profiles::begin_save() {
    for (Profile& profile : list_) profile.saved = Value(); // the drive may have been replaced
    write_changes();
    if (owner_of_state()) journal_.write("save", current_);
}

bool Profiles::save() {
    finish_writing();
    begin_save();
    return finish_writing() && owner_of_state();
}

bool Profiles::has_unsaved() const {
    return failure_told || std::ranges::any_of(list_, [this](const Profile& profile) {
               return profile.name != current_ && !profile.left.is_null() &&
                      profile.left != profile.saved;
           });
}

void Profiles::save_changes() {
    if (is_busy(writing_)) return;
    finish_writing();
    write_changes();
}

void Profiles::carry_over() {
    leave_state();
    begin_save();
}

/// Null if there is no current player, their file could not be read, or the state is not whole.
Profiles::Profile* Profiles::owner_of_state() {
    Profile* profile = find(current_);
    return profile && profile->known && is_whole(state) ? profile : nullptr;
}

void Profiles::leave_state() {
    if (Profile* profile = owner_of_state()) profile->left = state;
}

void Profiles::write_changes() {
    std::vector<Write> writes;
    const Profile* owner = owner_of_state();
    for (Profile& profile : list_) {
        const Value& now = &profile == owner ? state : profile.left;
        if (now.is_null() || now == profile.saved) continue;
        if (profile.file.empty()) profile.file = new_file_name();
        profile.saved = now;
        writes.push_back({profile.name, profile.file, {{"name", profile.name}, {"state", now}}});
    }
    if (writes.empty()) return;
    if (owner) {
        Value list{{"current", current_}, {"profiles", Value::array()}};
        for (const Profile& profile : list_)
            list["profiles"].push_back({{"name", profile.name}, {"file", profile.file}});
        writes.push_back({current_, LIST, std::move(list)});
    }
    writing_ = run_in_background([this, number = ++newest_write_, writes = std::move(writes),
                                  earlier = writing_.share()]() mutable {
        if (earlier.valid()) earlier.wait();
        if (number == newest_write_) // otherwise a later write has everything
            for (Write& write : writes)
                write.done = write_safely(folder_ / write.file, write.content);
        return writes;
    });
}

/// Waits for the running writes, and notes which have failed, so that they are repeated.
bool Profiles::finish_writing() {
    if (!writing_.valid()) return true;
    bool saved = true;
    for (const Write& write : writing_.get()) {
        if (write.done) continue;
        find(write.player)->saved = Value();
        saved &= write.player != current_;
    }
    if (saved)
        failure_told.reset();
    else
        report_failure();
    return saved;
}

void Profiles::report_failure() {
    journal_.trace_once(
        "cannot save the profiles: is the disk full, or the folder write-protected?");
    bus_.send(message::SAVE_FAILED);
}

} // namespace engine
