// Where the function keys of a cheat build lead: to the start of each act, and to the last battle.
#include "game/core/common.h"
#include "game/core/modules.h"

namespace game {

namespace {

class Jumps : public Module {
  public:
    explicit Jumps(const Services& services) : Module(services, "jumps") {
        common.SetCheaterKeyF(1, {"level", "", ""});
        common.SetCheaterKeyF(2, {"level", "opn_workshop", "rm_workshop"});
        common.SetCheaterKeyF(3, {"level", "opn_newyard", "rm_newyard"});
        if (engine.configuration.edition.collectors)
            common.SetCheaterKeyF(4, {"levelext", "opn_entrypointext", "rm_entrypointext"});
        common.SetCheaterKeyF(5, {"levelext", "win_fightext", "mg_fightext"});
    }
};

const bool known = Modules::at<Jumps>("assets/levels/jumps");

} // namespace

} // namespace game
