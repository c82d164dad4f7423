// The hall: a cupboard with a drawer, a clock that has stopped, a locked door.
#include "game/core/modules.h"
#include "game/places/steps.h"

namespace game {

namespace {

class RmHall : public Steps {
  public:
    explicit RmHall(const Services& services) : Steps(services, "rm_hall") {}

    void Init() override {
        step("opn_hall");
        step("use_key")
            .plays("anm_hall_door", "open", "aud_door")
            .ends(pose("anm_hall_door", "open"))
            .opens(show({"grm_hall_kitchen"}));

        in_zone("cupboard");
        step("clk_drawer")
            .plays("anm_cupboard_drawer", "open", "aud_drawer")
            .ends(pose("anm_cupboard_drawer", "open"))
            .opens(show({"spr_cupboard_key", "spr_cupboard_oil"}));
        step("get_key");
        step("get_oil");

        in_zone("clock");
        step("use_oil_clock")
            .plays("anm_clock_pendulum", "start", "aud_clock")
            .ends(loop("anm_clock_pendulum", "swing"))
            .opens(show({"spr_clock_letter"}));
        step("get_letter")
            .plays("anm_clock_case", "close")
            .comes(Step::Comes::at_start)
            .ends(pose("anm_clock_case", "close"));
    }
};

const bool known = Modules::at<RmHall>("assets/levels/house/rm_hall/mod_hall");

} // namespace

} // namespace game
