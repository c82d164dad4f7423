#include "game/rules/achievement_record.h"

#include "game/core/profile_state.h"

namespace game {

namespace {

const std::vector<std::string> COUNTED = {"ho_without_hint", "mg_without_skip", "ho_less_3min"};

/// The start values of three records: `counter` holds the highest milestones reached, `counter_std`
/// and `counter_ext` what each chapter has added to the running counts.
const Value NO_COUNTS = {{"ho_without_hint", 0}, {"mg_without_skip", 0}, {"ho_less_3min", 0}};

const Value NOT_EARNED = {{"ho_complete_task_3", false},  {"ho_complete_task_5", false},
                          {"ho_complete_task_10", false}, {"ho_less_1min", false},
                          {"ho_more_10min", false},       {"mg_less_1min", false},
                          {"ho_without_hint_all", false}, {"mg_without_skip_all", false},
                          {"morph_all", false},           {"coll_all", false},
                          {"scr_complete_simple", false}, {"scr_complete_less6", false},
                          {"scr_complete_less12", false}, {"scr_complete_nohint", false}};

Value none_of(std::size_t count) {
    return std::vector<bool>(count);
}

} // namespace

void AchievementRecord::ProfileInit() {
    Value& state = profile.state();
    state["bonusunlock"] = false; // whether the player was told that the main chapter is won
    state["extraunlock"] = false;
    state["achievements"] = {
        {"counter", NO_COUNTS},
        {"counter_std", NO_COUNTS},
        {"counter_ext", NO_COUNTS},
        {"flag", NOT_EARNED},
        {"data", Value::object()}, // running counts and times, by name
        {"done", Value::object()}, // what the albums have shown as new
        {"news", Value::array()},  // notifications still to be shown
        {"miniature", none_of(14)},
        {"show_miniature", none_of(14)},
        {"puzzle", none_of(36)},       // pieces found
        {"puzzle_done", none_of(36)},  // and put in place
        {"puzzle_screen", none_of(3)}, // pictures begun
        {"done_puzzle_screen", none_of(3)},
    };
}

void AchievementRecord::ProgressReset(const std::string& track) {
    Value& state = profile.state();
    state["investigation"] = 1;
    state.erase("task_current");
    if (!state.contains("achievements")) return;
    Value& record = state["achievements"];
    const Value before = std::exchange(
        record["data"],
        {{"std", Value::object()}, {"ext", Value::object()}, {"scr", Value::object()}});
    if (track == "scr") return;
    const std::string other = track == "std" ? "counter_ext" : "counter_std";
    for (const std::string& name : COUNTED) {
        if (!before.contains(name)) continue;
        record["data"][name] = {{"counter", record[other][name]}};
        record["counter_" + track][name] = 0;
    }
}

void AchievementRecord::CheaterKeyPress(int key) {
    constexpr int U = 85, I = 73, BACKQUOTE = 192;
    const auto win = [this](const std::string& track) {
        profile.state()["progress"][track]["common"]["gamewin"] = true;
    };
    if (key == U) win(profile.won("std") ? "ext" : "std");
    if (key == I) win("std"), win("ext");
    if (key == BACKQUOTE) {
        const Vec at = engine.pointer.place();
        engine.journal.trace(as_text(at.x) + " " + as_text(at.y));
    }
}

void AchievementRecord::Application_Closing() {
    const auto& edition = engine.configuration.edition;
    if (edition.survey && !edition.editor) engine.browser.open("survey_page");
}

} // namespace game
