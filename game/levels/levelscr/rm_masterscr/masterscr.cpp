// The room that stands behind all others of the replay level. Nobody enters it.
#include "game/core/modules.h"
#include "game/rules/gates.h"

namespace game {

namespace {

class RmMasterscr : public Place {
  public:
    explicit RmMasterscr(const Services& services) : Place(services, "rm_masterscr") {
        offer("go_back", [this] { gates.go_back(); });
    }
};

const bool known = Modules::at<RmMasterscr>("assets/levels/levelscr/rm_masterscr/mod_masterscr");

} // namespace

} // namespace game
