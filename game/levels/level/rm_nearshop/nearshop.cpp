// The square before the toy shop: its door is frozen shut, and beside it stands a castle of ice.
#include "game/core/modules.h"
#include "game/levels/level/rm_nearshop/ice_story.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmNearshop : public Steps {
  public:
    explicit RmNearshop(const Services& services) : Steps(services, "rm_nearshop") {}

    void Init() override {
        step("opn_nearshop");
        shop_door();
        ice_castle();
    }
    void PreOpen() override { sound.SoundEnv("aud_nearshop_env"); }

  private:
    void shop_door();
    void ice_castle();

    IceStory story_{*this};
};

void RmNearshop::shop_door() {
    in_zone("shopdoor");
    const std::string door = "anm_shopdoor_anm_door", cord = "spr_shopdoor_garland_trash";
    step("get_garland")
        .comes(Step::Comes::at_start)
        .acts({fade(cord, 1, 0, 0.3)})
        .ends(remove({cord}))
        .opens(set("grm_nearshop_shop", inputrect_init, 0)); // it hung in front of the open door
    step("use_coalsscoop")
        .plays(door, "use_scoop", "aud_coal_scoop")
        .ends(pose(door, "open_door", 0), remove({"spr_nearshop_ice_trash"}))
        .opens(show({"gfx_shopdoor_clk_shopdoor_zone"}));
    step("clk_shopdoor")
        .plays(door, "open_door", "aud_open_door_to_shop")
        .acts({meanwhile({close_zone()})})
        .plays("anm_nearshop_anm_door", "door_open")
        .opens(show({"grm_nearshop_shop"}), glow("grm_nearshop_shop"));
}

void RmNearshop::ice_castle() {
    in_zone("icecastle");
    const std::string queen = "anm_icecastle_anm_snowqueen";
    step("use_snowqueen")
        .begins(remove({"obj_icecastle_bbt_gate"}))
        .plays(queen, "use_snow_queen", "aud_snow_queen")
        .ends(reveal({"spr_nearshop_snow_queen"}));
    puzzle("icecastle", story_, {.needs = {"use_snowqueen"}, .opens = Puzzle::Opens::with_zone})
        .ends(pose(queen, "mmg_win", 0), remove({"spr_nearshop_snow_queen"}),
              reveal({"spr_nearshop_snow_queen_dead_trash", "spr_nearshop_ironbowl"}))
        .opens(show({"spr_icecastle_ironbowl"}));
    step("get_ironbowl");

    step("use_rasp_icecastle")
        .plays("anm_icecastle_anm", "use_rasp", "aud_file")
        .ends(remove({"anm_icecastle_anm"}))
        .opens(show({"spr_icecastle_figurmaster"}))
        .leads_to({"get_figurmaster"});
    step("get_figurmaster");
}

const bool known = Modules::at<RmNearshop>("assets/levels/level/rm_nearshop/mod_nearshop");

} // namespace

} // namespace game
