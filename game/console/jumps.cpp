#include "game/console/jumps.h"

#include "game/core/common.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"

namespace game {

void Jumps::Press(int key_id) {
    if (const auto jump = cheater_key_f_.find(key_id); jump != cheater_key_f_.end())
        common.LevelSwitch(jump->second.level, std::to_string(key_id));
}

void Jumps::JumpTo(int key_id) {
    const auto found = cheater_key_f_.find(key_id);
    if (found == cheater_key_f_.end()) return;
    const Jump& jump = found->second;
    Value& state = profile.state();
    if (state.contains("achievements"))
        state["achievements"]["data"] = {{"std", Value::object()}, {"ext", Value::object()}};
    whereabouts.Record(jump.startroom);
    int done = jump.prg_elem.empty() ? 0 : 1;
    for (const std::string& step : tables.progress_names) {
        if (step == jump.prg_elem) done = 0;
        (*profile.track(profile.current_track()))[step] = {{"done", done}, {"start", done}};
        if (done) interface.ButtonTaskStepDone(step);
    }
}

} // namespace game
