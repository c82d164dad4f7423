// For testers: in a build with cheats, a function key leads to the start of an act, or to the last
// battle, with everything before it done.
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"

#include <map>

namespace game {

namespace {

struct Jump {
    std::string level, prg_elem, startroom; // all steps before `prg_elem` are done
    bool collectors = false;                // only in the collector's edition
};

const std::map<std::string, Jump> JUMPS = {
    {"1", {"level", "", ""}},
    {"2", {"level", "opn_workshop", "rm_workshop"}},
    {"3", {"level", "opn_newyard", "rm_newyard"}},
    {"4", {"levelext", "opn_entrypointext", "rm_entrypointext", true}},
    {"5", {"levelext", "win_fightext", "mg_fightext"}},
};

class Jumps : public Module {
  public:
    explicit Jumps(const Services& services) : Module(services, "jumps") {
        offer("JumpTo", &Jumps::JumpTo);
        listen(message::CHEAT_KEY, [this](const std::string&, const Value& record) {
            constexpr int F1 = 112;
            press(std::to_string(static_cast<int>(as_number(record.at("key"))) - F1 + 1));
        });
    }

  private:
    void press(const std::string& key) {
        const auto jump = JUMPS.find(key);
        if (jump == JUMPS.end()) return;
        if (!jump->second.collectors || engine.configuration.edition.collectors)
            common.LevelSwitch(jump->second.level, key);
    }

    /// Called as the level loads. Marks all steps before the jump's own one as done, and no others.
    void JumpTo(const std::string& key) {
        const auto found = JUMPS.find(key);
        if (found == JUMPS.end()) return;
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
};

const bool known = Modules::at<Jumps>("assets/levels/jumps");

} // namespace

} // namespace game
