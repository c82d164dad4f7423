#include "engine/profiles.h"

#include "engine/safe_file.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr char LIST[] = "profiles.json";

/// A file name out of a list that somebody may have changed leads to no other place.
bool is_profile_file(const std::string& file) {
    return file.starts_with("profile-") && file.ends_with(".json") &&
           file.find('/') == std::string::npos;
}

} // namespace

Profiles::Profiles(fs::path folder, Bus& bus, Journal& journal)
    : folder_(std::move(folder)), bus_(bus), journal_(journal) {
    std::error_code error;
    if (!fs::exists(folder_ / LIST, error) && files().empty()) return; // nobody has played yet
    const auto list = read_file(folder_ / LIST);
    try {
        for (const Value& profile : list.value().at("profiles")) {
            list_.push_back({profile.at("name"), profile.at("file")});
            if (!is_profile_file(list_.back().file)) throw std::runtime_error("no profile file");
        }
        current_ = list->at("current");
    } catch (const std::exception&) {
        list_.clear();
        current_.clear();
        damaged_ = true;
    }
    if (!find(current_)) current_ = list_.empty() ? "" : list_.front().name;
}

const Profiles::Profile* Profiles::find(const std::string& name) const {
    const auto found = std::ranges::find(list_, name, &Profile::name);
    return found == list_.end() ? nullptr : &*found;
}

Profiles::Status Profiles::status() const {
    return damaged_ ? Status::damaged : current_.empty() ? Status::none : Status::chosen;
}

std::vector<std::string> Profiles::names() const {
    std::vector<std::string> names;
    for (const Profile& profile : list_) names.push_back(profile.name);
    return names;
}

void Profiles::make_current(const std::string& name) {
    if (!find(name)) return;
    if (name != current_) carried_.reset();
    current_ = name;
}

/// The profiles' own, whatever the list says.
std::vector<std::string> Profiles::files() const {
    std::vector<std::string> files;
    std::error_code error;
    for (fs::directory_iterator at(folder_, error), end; at != end; at.increment(error))
        if (const std::string file = at->path().filename(); is_profile_file(file))
            files.push_back(file);
    return files;
}

std::string Profiles::free_file() const {
    std::error_code error;
    for (int number = 1;; ++number) {
        const std::string file = "profile-" + std::to_string(number) + ".json";
        if (!fs::exists(folder_ / file, error) &&
            std::ranges::find(list_, file, &Profile::file) == list_.end())
            return file;
    }
}

bool Profiles::add(const std::string& name) {
    mend_list();
    if (name.empty() || find(name)) return false;
    list_.push_back({name, free_file()});
    return true;
}

void Profiles::remove(const std::string& name) {
    const Profile* found = find(name);
    if (!found) return;
    const std::string file = found->file;
    std::erase_if(list_, [&](const Profile& profile) { return profile.name == name; });
    if (current_ == name) {
        current_.clear();
        carried_.reset();
    }
    // The list first: killed between the two, the player has one file too many, not one too few.
    std::error_code error;
    if (told(write_list(), "the list of profiles")) fs::remove(folder_ / file, error);
}

void Profiles::mend_list() {
    if (!std::exchange(damaged_, false)) return;
    keep_aside(folder_ / LIST);
    for (const std::string& file : files()) {
        const auto content = read_file(folder_ / file);
        if (!content || !content->is_object() || !content->value("name", Value()).is_string())
            continue;
        if (const std::string name = content->at("name"); !name.empty() && !find(name))
            list_.push_back({name, file});
    }
    std::ranges::sort(list_, {}, &Profile::name);
    current_ = list_.empty() ? "" : list_.front().name;
    told(write_list(), "the list of profiles");
}

bool Profiles::load() {
    if (carried_) {
        state = *std::exchange(carried_, std::nullopt);
        return true;
    }
    const Profile* profile = find(current_);
    if (!profile) return false;
    known_.erase(profile->file);
    const auto content = read_file(folder_ / profile->file);
    if (!content || !content->is_object() || !content->contains("state") ||
        !content->at("state").is_object() || !is_whole(content->at("state")))
        return false;
    known_.insert(profile->file);
    state = content->at("state");
    return true;
}

bool Profiles::write_list() {
    Value list{{"current", current_}, {"profiles", Value::array()}};
    for (const Profile& profile : list_)
        list["profiles"].push_back({{"name", profile.name}, {"file", profile.file}});
    return write_safely(folder_ / LIST, list);
}

bool Profiles::told(bool saved, const std::string& what) {
    if (!saved) {
        journal_.trace("cannot save " + what + ": is the disk full, or the folder closed?");
        bus_.send(message::SAVE_FAILED);
    }
    return saved;
}

bool Profiles::save() {
    const Profile* profile = find(current_);
    if (!profile || damaged_ || !is_whole(state)) return false;
    journal_.write("save", current_);
    const Old old = known_.contains(profile->file) ? Old::replaced : Old::kept_aside;
    const Value content = {{"name", profile->name}, {"state", state}};
    if (!told(write_safely(folder_ / profile->file, content, old), "the profile of " + current_))
        return false;
    known_.insert(profile->file);
    if (!told(write_list(), "the list of profiles")) return false;
    saved_ = state;
    failure_is_told = false;
    return true;
}

void Profiles::save_changes() {
    if (state != saved_) save();
}

void Profiles::carry_over() {
    if (!find(current_)) return;
    carried_ = state;
    save();
}

} // namespace engine
