#include "game/core/profile_state.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/dialogs/system_dialogs.h"
#include "game/rules/achievement_record.h"

#include <algorithm>
#include <utility>

namespace game {

const std::vector<std::string> ProfileState::types = {"std", "ext", "scr"};

namespace {

const Value CUSTOM_MODE = {{"skip", true},     {"hint", true},         {"cursor", true},
                           {"plus_inv", true}, {"sparkle_area", true}, {"tutorial", true},
                           {"tasks", true},    {"text", true},         {"hint_value", 60},
                           {"skip_value", 60}};

} // namespace

// -- reading

Value* ProfileState::track(const std::string& track) const {
    Value& root = state();
    if (!root.contains("progress") || !root["progress"].contains(track)) return nullptr;
    return &root["progress"][track];
}

std::string ProfileState::current_track() const {
    return as_text(state().value("currentprogress", Value("std")));
}

Value& ProfileState::track_common() const {
    return state()["progress"][current_track()]["common"];
}

bool ProfileState::has_puzzle_piece(long long number) const {
    const Value pieces = state().value("/achievements/puzzle"_json_pointer, Value::array());
    return number >= 1 && number <= std::ssize(pieces) &&
           as_flag(pieces[static_cast<std::size_t>(number - 1)]);
}

std::string ProfileState::Miniature(const std::string& room_name,
                                    const std::string& track_name) const {
    const Value* records = track(track_name);
    if (!records) return "";
    const std::string level = records->value("common", Value::object()).value("chapter", "");
    const std::string path = Modules::room_path(level, room_name);
    if (!Modules::known(path)) return "";
    return path.substr(0, path.rfind('/')) + "/miniback" +
           GetMinibackPostfixForRoom(room_name, track_name);
}

std::string ProfileState::GetMinibackPostfixForRoom(const std::string& room_name,
                                                    const std::string& track) const {
    const auto key = Value::json_pointer("/minibackpostfix") / track / room_name;
    const std::string postfix = state().contains(key) ? as_text(state().at(key)) : "";
    return postfix.find('/') == postfix.npos ? postfix : ""; // it must not lead into another folder
}

void ProfileState::SetMinibackPostfixForRoom(const std::string& room_name,
                                             const std::string& postfix, const std::string& track) {
    state()["minibackpostfix"][track][room_name] = postfix;
}

std::string ProfileState::replay() const {
    const Value target = state().value("MOD_MASTERSCR_GOTO_ROOM", Value());
    return current_track() == "scr" && target.is_string() ? as_text(target) : "";
}

bool ProfileState::flag(const std::string& track_name, const std::string& name) const {
    const Value* records = track(track_name);
    return records && as_flag(records->value("common", Value::object()).value(name, Value()));
}

int ProfileState::GetGameMode() const {
    return static_cast<int>(as_number(state().value("gamemode", Value(0))));
}

bool ProfileState::custom_allows(const std::string& what) const {
    return GetGameMode() != Mode::custom ||
           as_flag(state().value("gamemode_custom", CUSTOM_MODE).value(what, Value(true)));
}

bool ProfileState::wants_tips() const {
    const int mode = GetGameMode();
    return mode != Mode::advanced && mode != Mode::hardcore && custom_allows("tutorial");
}

// -- loading and repairing

namespace {

/// Adds whatever a saved value lacks, and resets whatever has another type than the game reads.
void mend(Value& saved, const Value& fresh) {
    if (fresh.is_null()) return;
    const auto plain = [](const Value& value) { return value.is_number() || value.is_boolean(); };
    const bool fits = saved.type() == fresh.type() || (plain(saved) && plain(fresh));
    if (!fits || (fresh.is_array() && saved.size() < fresh.size()))
        saved = fresh;
    else if (fresh.is_object())
        for (const auto& [key, value] : fresh.items()) mend(saved[key], value);
}

/// Removes the optional fields of a step (all but `done` and `start`) that have the wrong type.
void drop_misshapen(Value& step) {
    const auto is_find = [](const Value& entry) {
        return entry.is_object() && std::ranges::all_of(entry, &Value::is_string);
    };
    const auto keep_if = [&](const char* field, bool fits) {
        if (!fits) step.erase(field);
    };
    keep_if("found", step["found"].is_array() && std::ranges::all_of(step["found"], is_find));
    keep_if("unmark",
            step["unmark"].is_object() && std::ranges::all_of(step["unmark"], &Value::is_object));
    keep_if("skiptimer", step["skiptimer"].is_number());
}

/// A state without the main chapter counts as damaged: nothing can mend that loss, so the player
/// must be told.
bool has_its_progress(const Value& saved) {
    const auto chapter = "/progress/std"_json_pointer;
    return saved.contains(chapter) && saved.at(chapter).is_object() && !saved.at(chapter).empty();
}

void keep_between(Value& number, int least, int most) {
    if (as_number(number) < least) number = least;
    if (as_number(number) > most) number = most;
}

} // namespace

ProfileState::ProfileState(const Services& services) : Module(services, "profile") {
    engine.profiles.is_whole = has_its_progress;
}

bool ProfileState::Load() {
    Value before = std::exchange(state(), Value());
    ProfileInit();
    const Value fresh = std::exchange(state(), std::move(before));
    if (!engine.profiles.load()) return false;

    Value& saved = state();
    mend(saved, fresh);
    keep_between(saved["gamemode"], Mode::casual, Mode::custom);
    for (const char* seconds : {"hint_value", "skip_value"})
        keep_between(custom_mode()[seconds], 15, 90);
    for (const char* record : {"bbt", "wrongapply", "minibackpostfix"})
        if (!saved[record].is_object()) saved.erase(record);
    if (std::ranges::find(types, current_track()) == types.end()) saved["currentprogress"] = "std";
    for (const std::string& track : types) {
        Value& records = saved["progress"][track];
        records["common"]["chapter"] = fresh["progress"][track]["common"]["chapter"];
        for (auto& [step, record] : records.items()) {
            if (step == "common") continue;
            mend(record, {{"done", 0}, {"start", 0}});
            drop_misshapen(record);
        }
    }
    return true;
}

// -- starting again

void ProfileState::ProfileInit() {
    state() = {{"project", common.project()},    {"gamemode", Mode::casual},
               {"gamemode_custom", CUSTOM_MODE}, {"inventory_autohide", false},
               {"currentprogress", "std"},       {"progress", Value::object()}};
    for (const std::string& track : types) ProgressReset(track);
    achievements.ProfileInit();
}

void ProfileState::ProgressReset(const std::string& track, const Value& kept) {
    Value record = {{"gamestart", false}, {"hinttimer", 0}};
    record["chapter"] = track == "ext" ? "levelext" : track == "scr" ? "levelscr" : "level";
    if (kept.is_null())
        record["gamewin"] = false;
    else if (kept.contains("gamewin"))
        record["gamewin"] = kept["gamewin"];
    state()["progress"][track] = {{"common", record}};
    state()["inventory_autohide"] = false;
    if (state().contains("minibackpostfix")) state()["minibackpostfix"][track] = Value::object();
    achievements.ProgressReset(track);
}

void ProfileState::RenewReplay(const std::string& copy) {
    Value& records = state()["progress"]["scr"];
    records["win_" + copy] = {{"done", 0}, {"start", 0}};
    if (records.contains("opn_" + copy)) records["opn_" + copy]["done"] = 0;
}

// -- the current player

void ProfileState::ProfileSet(const std::string& profile_name, bool created) {
    engine.profiles.make_current(profile_name);
    engine.calls.call_if_offered("rm_menu", "SetProfileText", {engine.profiles.current()});
    ProfileInit();
    if (!created) ProfileCheck();
    engine.profiles.begin_save();
}

void ProfileState::ProfileCheck() {
    if (engine.profiles.current().empty()) {
        engine.calls.call_if_offered("rm_menu", "SetProfileText", {""});
        if (engine.profiles.closed())
            dialog.TellOfFolder("closed");
        else
            dialog.DialogWindowShow("addprofile", "new");
    } else if (Load()) {
        dialog.UpdateGameMode(GetGameMode());
    } else {
        dialog.DialogWindowShow("common", "corrupt");
    }
}

std::string ProfileState::ProfileNameTrim(std::string text) {
    text.erase(0, std::min(text.find_first_not_of(' '), text.size()));
    text.erase(text.find_last_not_of(' ') + 1);
    return text;
}

} // namespace game
