// The kitchen: a stove that needs coal and a match, a lamp, stairs that nobody takes in the dark.
#include "game/core/modules.h"
#include "game/places/steps.h"

namespace game {

namespace {

class RmKitchen : public Steps {
  public:
    explicit RmKitchen(const Services& services) : Steps(services, "rm_kitchen") {}

    void Init() override {
        const Change stairs = when({"use_oil_lamp", "use_candle"}, {show({"grm_kitchen_cellar"})});
        step("opn_kitchen");
        step("get_coal");
        step("get_match");
        step("use_oil_lamp").ends(reveal({"spr_kitchen_lamplight"})).opens(stairs);
        step("use_candle").ends(reveal({"spr_kitchen_candlelight"})).opens(stairs);

        // Coal and match can be used in either order. The second one lights the fire, and the
        // player gets the candle.
        in_zone("stove");
        const Requirements both = {"use_coal", "use_match"};
        const Act fire = if_last(both, {play("anm_stove_fire", "flare", "aud_fire"),
                                        announce("get_candle"), mark({"get_candle"})});
        const Change burning =
            when(both, {loop("anm_stove_fire", "burn")}, {pose("anm_stove_fire", "flare", 0)});
        step("use_coal")
            .plays("anm_stove_coal", "fall", "aud_coal")
            .acts({fire})
            .ends(pose("anm_stove_coal", "fall"), burning);
        step("use_match").acts({wait(0.5), fire}).ends(burning);
        step("get_candle").begins(reveal({"spr_stove_candle"}));
    }
};

const bool known = Modules::at<RmKitchen>("assets/levels/house/rm_kitchen/mod_kitchen");

} // namespace

} // namespace game
