#include "game/console/step_executer.h"

#include "game/core/common.h"
#include "game/core/events.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"

#include <algorithm>

namespace game {

namespace {

bool is_tutorial(const std::string& step) {
    return step.starts_with("tutorial_");
}

} // namespace

/// The menu has no story, though the tables may still hold that of the chapter played last.
const std::vector<std::string>& StepExecuter::GetProgressNames() const {
    static const std::vector<std::string> none;
    return common.is_inmenunow() ? none : tables.progress_names;
}

bool StepExecuter::is_open(int position) const {
    return !progress.IsEventDone(GetProgressNames()[position]);
}

/// The position of the first open step; the length of the list if there is none.
int StepExecuter::first_open(bool tutorials) const {
    const int count = static_cast<int>(GetProgressNames().size());
    int position = 0;
    while (position < count &&
           (!is_open(position) || (!tutorials && is_tutorial(GetProgressNames()[position]))))
        ++position;
    return position;
}

int StepExecuter::ProgressFind() const {
    return std::min(first_open(true), static_cast<int>(GetProgressNames().size()) - 1);
}

// -- forwards

void StepExecuter::make(int position) {
    const std::string& step = GetProgressNames()[position];
    progress.SetEventDone(step);
    events.AddSubscribersToQueue(step);
}

void StepExecuter::run_handlers() {
    events.CallRoomEventHandlers(current_room_.empty() ? room.GetCurrent() : current_room_);
}

void StepExecuter::ProgressExecute(int first, int last) {
    progress.is_progress_executing_now = true;
    for (int position = first; position <= last; ++position)
        if (is_open(position)) make(position);
    if (first > last + 1) {
        for (int position = first; position > last; --position)
            if (!is_open(position)) take_back(GetProgressNames()[position]);
        if (profile.current_track() != "scr")
            common.LevelSwitch(as_text(profile.track_common()["chapter"]));
    }
    run_handlers();
    progress.is_progress_executing_now = false;
}

void StepExecuter::ProgressStep() {
    if (const int next = ProgressFind(); next >= 0) ProgressExecute(next, next);
}

void StepExecuter::make_next() {
    const int next = first_open(false);
    if (next < std::ssize(GetProgressNames())) ProgressExecute(next, next);
}

void StepExecuter::catch_up() {
    const auto& steps = GetProgressNames();
    const auto is_here = [&](int position) {
        const HintRecord* record = hint.find(steps[position]);
        return record && record->room == room.GetCurrent() && is_open(position);
    };
    for (int last = 0; last + 1 < std::ssize(steps); ++last) {
        if (is_tutorial(steps[last]) || !is_here(last + 1)) continue;
        for (int position = 0; position <= last; ++position)
            if (!is_tutorial(steps[position])) ProgressExecute(position, position);
        return;
    }
}

void StepExecuter::InsertFastExecuterFunc(const std::string& step) {
    InsertFastExecuter = false;
    const auto& steps = GetProgressNames();
    const auto found = std::ranges::find(steps, step);
    const int first = first_open(true);
    if (found != steps.end() && first < std::ssize(steps))
        ProgressExecute(first, static_cast<int>(found - steps.begin()) - 1);
}

// -- backwards

void StepExecuter::take_back(const std::string& step) {
    Value& record = (*profile.track(profile.current_track()))[step];
    record["done"] = record["start"] = 0;
    record.erase("state");
}

void StepExecuter::take_back_last() {
    const auto can_be = [this](const std::string& step) {
        return !is_tutorial(step) && progress.IsEventDone(step);
    };
    while (!InGameDoneOrder_.empty() && !can_be(InGameDoneOrder_.back()))
        InGameDoneOrder_.pop_back();
    const auto& done = InGameDoneOrder_.empty() ? GetProgressNames() : InGameDoneOrder_;
    const auto last = std::find_if(done.rbegin(), done.rend(), can_be);
    if (last == done.rend()) return;
    for (const char* mark : {"done", "start"}) progress.set(*last, mark, 0);
    engine.journal.trace("set progress " + *last + " done = 0");
}

} // namespace game
