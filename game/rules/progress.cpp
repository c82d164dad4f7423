#include "game/rules/progress.h"

#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/gates.h"
#include "game/rules/plus_markers.h"

namespace game {

Value* Progress::record(const std::string& step) const {
    Value* track = profile.track(current);
    return track && track->contains(step) ? &(*track)[step] : nullptr;
}

void Progress::SetEventDone(const std::string& step) {
    set(step, "done", 1);
    // Badges, sparks and the puzzle box are updated after the room's own handlers, which were added
    // to the same events earlier.
    if (marked_.insert(step).second)
        for (const std::string& event : {step, step + "_end"}) {
            events.AddSubscriber(event, [this] { plus_markers.CheckInvPlus(); });
            events.AddSubscriber(event, [this] { gates.Sparkle(); });
            events.AddSubscriber(event, [this] { interface.CubeLoad(); });
        }
    interface.ButtonTaskStepDone(step);
    sound.SoundBackTheme();
    engine.calls.call_if_offered("cheater", "AddInGameDoneOrder", {step});
}

bool Progress::IsEventDone(const std::string& step) const {
    if (const Value* found = record(step)) return found->value("done", 0) == 1;
    // Testers search the log for this text: do not correct it.
    engine.journal.trace("ERROR! You try to check unexist progress " + step + " in " + current);
    return false;
}

void Progress::SetEventStart(const std::string& step) {
    set(step, "start", 1);
}

bool Progress::IsEventStart(const std::string& step) const {
    const Value* found = record(step);
    return found && found->value("start", 0) > 0;
}

std::size_t Progress::CountRequirements(const Requirements& list) const {
    const Value* track = profile.track(profile.current_track());
    std::size_t count = 0;
    for (const std::string& entry : list) {
        if (track && track->contains(entry) && track->at(entry).value("done", 0) == 1)
            ++count;
        else if (entry.starts_with("puzzle"))
            count += profile.has_puzzle_piece(NumberFromString(entry).value_or(0));
    }
    return count;
}

Value Progress::get(const std::string& step, const std::string& field) const {
    const Value* found = record(step);
    return found && found->contains(field) ? found->at(field) : Value();
}

void Progress::set(const std::string& step, const std::string& field, Value value) {
    Value* found = record(step);
    if (!found)
        engine.journal.trace("no progress record " + step + " in " + current);
    else if (value.is_null())
        found->erase(field);
    else
        (*found)[field] = std::move(value);
}

} // namespace game
