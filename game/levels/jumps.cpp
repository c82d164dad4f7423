// Where the function keys of a cheat build lead: to the start of each act, and to the last battle.
#include "game/console/jumps.h"
#include "game/core/modules.h"

namespace game {

namespace {

class StoryJumps : public Module {
  public:
    explicit StoryJumps(const Services& services) : Module(services, "story_jumps") {
        jumps.SetCheaterKeyF(1, {"level", "", ""});
        jumps.SetCheaterKeyF(2, {"level", "opn_workshop", "rm_workshop"});
        jumps.SetCheaterKeyF(3, {"level", "opn_newyard", "rm_newyard"});
        if (engine.configuration.edition.collectors)
            jumps.SetCheaterKeyF(4, {"levelext", "opn_entrypointext", "rm_entrypointext"});
        jumps.SetCheaterKeyF(5, {"levelext", "win_fightext", "mg_fightext"});
    }
};

const bool known = Modules::at<StoryJumps>("assets/levels/jumps");

} // namespace

} // namespace game
