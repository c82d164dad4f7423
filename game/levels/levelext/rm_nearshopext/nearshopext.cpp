// Icicle Street: the door of the Slipper Shop, a toy castle of glass, and the broken sleigh that
// will be Cinderella's carriage.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmNearshopext : public Steps {
  public:
    explicit RmNearshopext(const Services& services) : Steps(services, "rm_nearshopext") {}

    void Init() override {
        step("opn_nearshopext");
        shop_door();
        glass_castle();
        sleigh();
    }
    void PreOpen() override { sound.SoundEnv("aud_nearshop_env"); }

  private:
    void shop_door();
    void glass_castle();
    void sleigh();
};

void RmNearshopext::shop_door() {
    constexpr char DOOR[] = "anm_shopdoorext_anm_ice", SHUT[] = "spr_nearshopext_door_close",
                   AJAR[] = "spr_nearshopext_door_open", WAY_IN[] = "grm_nearshopext_shopext";
    const auto stage = [](int n) {
        return show({"gfx_shopdoorext_clk_shopdoorext" + std::to_string(n) + "_zone"});
    };
    in_zone("shopdoorext");
    step("clk_shopdoorext")
        .begins(pose(DOOR, "bare", 0))
        .acts({hear("aud_clk_shopdoorext_nearshopext"),
               film("zz_shopdoorext", "vid_shopdoorext_ice_door_handle_151")})
        .ends(pose(DOOR, "ice"), swap("spr_nearshopext_icicles", "spr_nearshopext_ice"),
              reveal({"spr_nearshopext_amuletmittenext"}))
        .opens(show({"spr_shopdoorext_amuletmittenext", "gfx_shopdoorext_piniatabatext_zone"}))
        .then(say("nearshopext_after_icicles"));
    step("get_amuletmittenext");

    // The bat goes through all three layers of the ice at once.
    step("use_piniatabatext")
        .plays(DOOR, "bb", "aud_use_piniatabatext_nearshopext")
        .acts({mark({"clk_shopdoorext1", "clk_shopdoorext2", "clk_shopdoorext3"})})
        .ends(pose(DOOR, "opendoor", 0), remove({"spr_nearshopext_ice"}))
        .opens(stage(4));
    for (const int n : {1, 2, 3})
        step("clk_shopdoorext" + std::to_string(n))
            .acts({hear("aud_clk_shopdoorext" + std::to_string(n) + "_nearshopext")})
            .opens(stage(n + 1));
    step("clk_shopdoorext4")
        .plays(DOOR, "opendoor", "aud_open_door_to_shop")
        .acts({meanwhile({close_zone()}), change(reveal({AJAR})),
               together({fade(SHUT, 1, 0, 0.5), fade(AJAR, 0, 1, 0.5)})})
        .ends(swap(SHUT, AJAR))
        .opens(show({WAY_IN}), glow(WAY_IN));
}

void RmNearshopext::glass_castle() {
    constexpr char TOWER[] = "anm_icecastleext_anm_tower", FLAG[] = "anm_icecastleext_anm_flag",
                   LIFT[] = "anm_icecastleext_anm_lift";
    constexpr char GLINT[] = "spr_nearshopext_stone"; // while the castle holds something out
    in_zone("icecastleext");
    step("get_acornext2");

    // The bear wears the tiara.
    step("use_glasstowerext")
        .plays(TOWER, "tower", "aud_use_glasstowerext_nearshopext",
               {"spr_icecastleext_bearext", "spr_icecastleext_tiaraext"})
        .ends(reveal({"spr_icecastleext_bearext", "spr_nearshopext_tower", GLINT,
                      "spr_nearshopext_bearext", "spr_nearshopext_tiaraext"}))
        .opens(show({"spr_icecastleext_tiaraext"}));
    step("get_tiaraext")
        .begins(pose(TOWER, "tower_end", 0))
        .opens(enable({"spr_icecastleext_bearext"}));
    step("get_bearext")
        .comes(Step::Comes::at_start)
        .begins(pose(TOWER, "tower_end2", 0))
        .plays(LIFT, "tangleext")
        .ends(hide({GLINT}));

    step("use_flagext")
        .plays(FLAG, "flag", "aud_use_flagext_nearshopext")
        .plays(LIFT, "flag1")
        .ends(loop(FLAG, "flag_static2"),
              reveal({"spr_nearshopext_flag", "spr_nearshopext_tangleext", GLINT}))
        .opens(bring_to_light({"spr_icecastleext_tangleext"}));
    step("get_tangleext")
        .comes(Step::Comes::at_start)
        .acts({fade(LIFT, 1, 0, 0.4)}) // the hatch shuts
        .ends(remove({LIFT}), hide({GLINT}));
}

void RmNearshopext::sleigh() {
    constexpr char SLEIGH[] = "anm_brokensleighext_anm", MOUSE[] = "anm_brokensleighext_anm_mouse",
                   TO_THE_CASTLE[] = "grm_nearshopext_nearcastleext";
    in_zone("brokensleighext");
    step("use_skiext")
        .plays(SLEIGH, "sleigh", "aud_use_skiext_nearshopext")
        .ends(pose(SLEIGH, "g", 0), swap("spr_nearshopext_trr", "spr_nearshopext_tr_ski"))
        .opens(show({"gfx_brokensleighext_screwext_zone"}));
    step("use_screwext")
        .plays(SLEIGH, "g", "aud_use_screwext_nearshopext")
        .ends(swap("spr_nearshopext_tr_ski", "spr_nearshopext_tr_screws"))
        .opens(show({"gfx_brokensleighext_wrenchext_brokensleighext_zone"}));
    step("use_wrenchext_brokensleighext")
        .plays(SLEIGH, "wrench", "aud_use_wrenchext_brokensleighext")
        .acts({change(reveal({MOUSE})), meanwhile({fade(MOUSE, 0, 1, 0.3)})}) // its harness
        .ends(reveal({MOUSE, "spr_nearshopext_harness"}),
              swap("spr_nearshopext_tr_screws", "spr_nearshopext_tr_sleigh"))
        .opens(show({"gfx_brokensleighext_mouseext_zone"}));
    step("use_mouseext")
        .plays(MOUSE, "mouse1", "aud_use_mouseext_nearshopext")
        .ends(loop(MOUSE, "mouse_static"), swap("spr_nearshopext_harness", "spr_nearshopext_mouse"))
        .opens(show({"gfx_brokensleighext_dustext_zone"}));
    step("use_dustext")
        .begins(hide({"gzz_nearshopext_brokensleighext"}))
        .acts({meanwhile({wait(1.2), fade("anm_brokensleighext_anm", 1, 0, 0.3)})})
        .plays("anm_brokensleighext_anm_magic", "magic", "aud_use_dustext_nearshopext")
        .acts({change(swap("spr_nearshopext_tr_sleigh", "spr_nearshopext_carriage")),
               meanwhile({close_zone()}),
               tell({.video = "vid_nearshopext_vid_move_kareta", .sound = "aud_move_kareta"})})
        .ends(remove({"obj_nearshopext_sleigh"}))
        .opens(open_ways({TO_THE_CASTLE}, "nearshopext_far_castle"), glow(TO_THE_CASTLE))
        .then(cut_to("rm_nearcastleext"));
}

const bool known =
    Modules::at<RmNearshopext>("assets/levels/levelext/rm_nearshopext/mod_nearshopext");

} // namespace

} // namespace game
