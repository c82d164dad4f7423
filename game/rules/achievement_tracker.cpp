#include "game/rules/achievement_tracker.h"

#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/timers.h"

#include <algorithm>
#include <utility>

namespace game {

// -- hidden-object scenes

void AchievementTracker::StartHoAchievements(const std::string& ho) {
    if (!is_on()) return;
    visited_ = ho;
    start_minute(ho_less_1min_);
    resume(ho_less_3min_);
    if (!earned(ho_more_10min_.key)) resume(ho_more_10min_, [this] { earn(ho_more_10min_.key); });
    for (FindWindow* window : tracked_windows()) {
        stop(*window);
        window->finds = static_cast<int>(saved(window->key, "counter"));
        if (saved(window->key, "time") > 0) resume(*window);
    }
    searching_ = without_hint_ = true;
    engine.journal.trace("StartHoAchievements " + ho);
}

void AchievementTracker::CountTaskHoAchievement() {
    if (!searching_) return;
    for (FindWindow* window : tracked_windows()) {
        if (window->finds >= window->seconds) continue; // earned in this visit already
        if (window->timer.empty()) {
            window->finds = 1;
            run(*window, window->seconds);
        } else if (++window->finds == window->seconds) {
            stop(*window);
            earn(window->key);
        }
    }
}

void AchievementTracker::CountHintHoAchievement() {
    without_hint_ = false;
}

void AchievementTracker::TaskHoWithoutHintFailed() {
    if (is_on()) record("data")["ho_without_hint_all"] = {{"is_failed", true}};
}

void AchievementTracker::StopHoAchievements() {
    if (!is_on()) return;
    if (stop(ho_less_1min_)) {
        record("flag")[ho_less_1min_.key] = true;
        behind_dialog_.push_back({ho_less_1min_.key});
    }
    if (stop(ho_less_3min_)) {
        const int count = count_success(ho_less_3min_.key);
        // The badge for a single quick scene is only given together with that for three.
        if (count > 1 && reaches_milestone(ho_less_3min_.key, count))
            behind_dialog_.push_back({ho_less_3min_.key, count});
    }
    stop(ho_more_10min_);
    for (FindWindow& window : windows_) stop(window);
    searching_ = false;
    if (std::exchange(without_hint_, false)) count_unaided("ho_without_hint");
    engine.journal.trace("StopHoAchievements");
}

void AchievementTracker::ShowHoAchievements() {
    if (!is_on()) return;
    for (const Notification& news : std::exchange(behind_dialog_, {})) AchShow(news);
    engine.journal.trace("ShowHoAchievements");
}

/// The windows to watch: the shortest one that is not earned yet, and all longer ones, earned or
/// not.
std::vector<AchievementTracker::FindWindow*> AchievementTracker::tracked_windows() {
    std::vector<FindWindow*> tracked;
    for (FindWindow& window : windows_)
        if (!tracked.empty() || !earned(window.key)) tracked.push_back(&window);
    return tracked;
}

// -- minigames

void AchievementTracker::StartMgAchievements(const std::string& minigame) {
    if (!is_on()) return;
    visited_ = minigame;
    without_skip_ = true;
    start_minute(mg_less_1min_);
    engine.journal.trace("public.StartMgAchievements " + minigame);
}

void AchievementTracker::CountSkipMgAchievement() {
    if (!is_on()) return;
    without_skip_ = false;
    stop(mg_less_1min_);
    record("data")["mg_without_skip_all"] = {{"is_failed", true}};
}

void AchievementTracker::ShowMgAchievements() {
    if (!is_on()) return;
    if (std::exchange(without_skip_, false)) count_unaided("mg_without_skip");
    if (stop(mg_less_1min_)) {
        earn(mg_less_1min_.key);
        record("data")[mg_less_1min_.key] = Value::object();
    }
    engine.journal.trace("public.ShowMgAchievements");
}

// -- times

void AchievementTracker::SaveAchievementsTimers(const std::string& place) {
    const std::string kind = prefix(place.empty() ? room.GetCurrent() : place);
    Value& data = record("data");
    if (kind == "mg") data[mg_less_1min_.key] = time_of(mg_less_1min_);
    if (kind != "ho") return;
    const auto save_counted = [&](const Countdown& countdown, double count) {
        data[countdown.key] = time_of(countdown);
        data[countdown.key]["counter"] = static_cast<int>(count);
    };
    data[ho_less_1min_.key] = time_of(ho_less_1min_);
    data[ho_more_10min_.key] = time_of(ho_more_10min_);
    save_counted(ho_less_3min_, saved(ho_less_3min_.key, "counter"));
    for (const FindWindow* window : tracked_windows())
        save_counted(*window, window->timer.empty() ? 0 : window->finds);
}

Value AchievementTracker::time_of(const Countdown& countdown) const {
    if (countdown.timer.empty()) return Value::object();
    return {{"time", motion.time_left(countdown.timer)}};
}

/// `expired` is not called if the player is in another place by then.
void AchievementTracker::run(Countdown& countdown, double seconds, Action expired) {
    stop(countdown);
    countdown.timer = "tmr_" + visited_ + "_" + countdown.key;
    timers.StartTimer(countdown.timer, seconds,
                      [this, &countdown, place = room.GetCurrent(), expired = std::move(expired)] {
                          countdown.timer.clear();
                          if (expired && room.GetCurrent() == place) expired();
                      });
}

void AchievementTracker::resume(Countdown& countdown, Action expired) {
    const double left = saved(countdown.key, "time");
    run(countdown, left > 0 ? left : countdown.seconds, std::move(expired));
}

/// True if it was still running.
bool AchievementTracker::stop(Countdown& countdown) {
    if (countdown.timer.empty()) return false;
    timers.StopTimer(std::exchange(countdown.timer, ""));
    return true;
}

/// Starts the countdown of one minute, but not if it has run out in this place before, unless the
/// chapter has been restarted since.
void AchievementTracker::start_minute(Countdown& minute) {
    stop(minute);
    const std::string misses = minute.key + "_miss";
    Value& missed = record("data")[misses];
    if (!missed.is_object()) missed = Value::object();
    if (earned(minute.key) || missed.contains(visited_)) return;
    resume(minute, [this, misses, place = visited_] { record("data")[misses][place] = true; });
}

// -- running counts

int AchievementTracker::count_success(const std::string& key) {
    const int count = static_cast<int>(saved(key, "counter")) + 1;
    record("data")[key] = {{"counter", count}};
    Value& of_chapter = record("counter_" + profile.current_track())[key];
    of_chapter = static_cast<int>(as_number(of_chapter)) + 1;
    return count;
}

bool AchievementTracker::reaches_milestone(const std::string& key, int count) {
    Value& highest = record("counter")[key];
    if (std::ranges::count(MILESTONES, count) == 0 || count <= as_number(highest)) return false;
    highest = count;
    return true;
}

/// The puzzle box does not count: it is solved bit by bit.
int AchievementTracker::count_of_both_chapters(const std::string& kind) {
    int count = 0;
    for (const char* chapter : {"level", "levelext"})
        for (const std::string& place : Modules::places(chapter, kind)) count += place != BOX_ROOM;
    return count;
}

void AchievementTracker::count_unaided(const std::string& key) {
    const int count = count_success(key);
    if (reaches_milestone(key, count)) AchShow({key, count});
    if (count == count_of_both_chapters(prefix(key))) earn(key + "_all");
}

// -- the record

bool AchievementTracker::is_on() const {
    return engine.configuration.edition.collectors || engine.configuration.edition.survey;
}

Value& AchievementTracker::record(const std::string& field) const {
    return profile.state()["achievements"][field];
}

double AchievementTracker::saved(const std::string& key, const char* field) const {
    const Value entry = record("data").value(key, Value());
    return entry.is_object() ? as_number(entry.value(field, Value())) : 0;
}

void AchievementTracker::GetAchievement(const std::string& key) {
    if (is_on() && !earned(key)) earn(key);
}

void AchievementTracker::earn(const std::string& key) {
    record("flag")[key] = true;
    AchShow({key});
}

void AchievementTracker::AchShow(Notification notification) {
    notification.text.insert(0, "str_achievement_");
    interface.PanelNotificationShow(notification);
}

} // namespace game
