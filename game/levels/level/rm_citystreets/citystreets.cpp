// Thimble Street: an ice wolf stands before the jeweller's door, and only wants to be taken for a
// walk. Everything else here has lost something, too.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmCitystreets : public Steps {
  public:
    explicit RmCitystreets(const Services& services) : Steps(services, "rm_citystreets") {}

    void Init() override {
        wolf();
        fir_tree();
        musicians();
        jewellers_door();
        sweet_truck();
    }
    void PreOpen() override { sound.SoundEnv("aud_citystreets_env"); }

  private:
    void wolf();
    void fir_tree();
    void musicians();
    void jewellers_door();
    void sweet_truck();
};

void RmCitystreets::wolf() {
    constexpr char WOLF[] = "obj_citystreets_wolf", GROWLS[] = "vid_citystreets_vid_icewolf_static",
                   FALLEN[] = "spr_citystreets_icewolf_fall",
                   ON_THE_LEAD[] = "vid_citystreets_vid_icewolf_arcan";
    step("opn_citystreets")
        .acts({tell({.video = "vid_citystreets_grumpy_wendydoll",
                     .sound = "aud_grumpy_wendydoll",
                     .begins_after = 0.5})})
        .ends(reveal({WOLF}));
    step("use_mouse_citystreets")
        .acts({change(remove({GROWLS})),
               film(WOLF, "vid_citystreets_vid_icewolf_catch", "aud_use_mouse_citystreets")})
        .ends(swap(GROWLS, FALLEN))
        .opens(show({"gfx_citystreets_lead_zone"}));
    step("use_lead")
        .begins(attach(ON_THE_LEAD, WOLF))
        .acts({hear("aud_use_lead_citystreets"), cross_fade(FALLEN, ON_THE_LEAD, 0.5)})
        .ends(remove({FALLEN}), show({"obj_citystreets_bbt_wolf"}))
        .opens(open_ways({"gzz_citystreets_doortojewelryshop"}, "citystreets_guarded_door"));
}

void RmCitystreets::fir_tree() {
    notes.NoteInit("spr_streetfirtree_paper_shadow", "spr_streetfirtree_paper_big",
                   {.remark = "txt_streetfirtree_note"});
    notes.NoteRelaseLock("spr_streetfirtree_paper_shadow");

    in_zone("streetfirtree");
    const std::string deer = "anm_streetfirtree_anim_deer", santa = "anm_streetfirtree_anim_santa";
    step("get_woodhorse2").ends(remove({"spr_citystreets_tr_horse"}));
    step("use_horn")
        .plays(deer, "anim_use_horn", "aud_use_horn_streetfirtree")
        .ends(pose(deer, "anim_use_horn_end", 0),
              swap("spr_citystreets_tr_close", "spr_citystreets_tr_golden_horn"),
              remove({"obj_streetfirtree_bbt_doors"}),
              reveal({"spr_citystreets_crown", "spr_citystreets_puzzle2"}))
        .opens(bring_to_light({"spr_streetfirtree_crown", "spr_streetfirtree_puzzle2"}));
    step("get_crown");
    step("get_puzzle2");
    step("use_specs")
        .plays(santa, "anim_give_santa", "aud_use_specs_streetfirtree",
               {"spr_streetfirtree_candy5"})
        .ends(pose(santa, "anim_give_santa_end", 0),
              swap("spr_citystreets_squint", "spr_citystreets_hand"),
              reveal({"spr_citystreets_candy5"}))
        .opens(show({"spr_streetfirtree_candy5"}));
    step("get_candy5");
}

void RmCitystreets::musicians() {
    constexpr char CONCERT[] = "gho_citystreets_musicansho";
    in_zone("musicans");
    step("get_collar").ends(remove({"spr_citystreets_tr_collar"}));
    step("use_fife")
        .plays("anm_musicans_anim_2", "anim_fleita", "aud_use_fife_musicans")
        .ends(reveal({"spr_citystreets_tr_fleita"}),
              remove({"obj_musicans_bbt_drummer", "obj_musicans_bbt_fiddler"}))
        .opens(show({CONCERT}))
        .then(when({"get_collar"}, {enter(CONCERT)}));
    after("win_musicansho", hide({CONCERT}));
}

void RmCitystreets::jewellers_door() {
    constexpr char OPEN[] = "spr_citystreets_open_door";
    in_zone("doortojewelryshop");
    step("get_candy3").ends(remove({"spr_citystreets_tr_candy"}));
    step("use_christmaswreath")
        .plays("anm_doortojewelryshop_anim_venok", "anim_venok",
               "aud_use_christmaswreath_doortojewelryshop")
        .acts({play("anm_doortojewelryshop_anim_sparkl", "anim_sparkl")})
        .ends(remove({"anm_doortojewelryshop_anim_sparkl"}),
              reveal({"spr_citystreets_tr_christmaswreath"}))
        .opens(show({"gfx_doortojewelryshop_clk_doortojewelryshopopen_zone"}));
    step("clk_doortojewelryshopopen")
        .plays("anm_doortojewelryshop_anim", "anim_hol_handle", "aud_clk_doortojewelryshopopen")
        .acts({meanwhile({close_zone()}), change(reveal({OPEN})), fade(OPEN, 0, 1, 0.5)})
        .ends(reveal({OPEN, "spr_doortojewelryshop_open"}))
        .opens(show({"grm_citystreets_jewelryshop"}), glow("grm_citystreets_jewelryshop"));
}

void RmCitystreets::sweet_truck() {
    constexpr char SHUTTER[] = "anm_sweettruck_anim_shutter", CAKE[] = "anm_sweettruck_anim_cake",
                   CHERRY[] = "anm_sweettruck_anim_cherry", GATEAU[] = "anm_sweettruck_anim_head";
    in_zone("sweettruck");
    // The shutter opens once both the cake and the cherry are on it.
    const Requirements both = {"use_amuletcake", "use_cherry"};
    const Act open =
        if_last(both, {together({fade(CAKE, 1, 0, 0.5), fade(CHERRY, 1, 0, 0.5),
                                 play(SHUTTER, "anim_opendoor", "aud_box_open_sweettruck",
                                      {"spr_sweettruck_pretzel", "spr_sweettruck_powder"})})});
    const Changes opened = {
        remove({CAKE, CHERRY, "spr_citystreets_amuletcake", "spr_citystreets_cherry"}),
        pose(SHUTTER, "anim_opendoor"), swap("spr_citystreets_shutter", "spr_citystreets_open"),
        reveal({"spr_citystreets_pretzel", "spr_citystreets_powder"}),
        show({"obj_sweettruck_bbt_jars", "obj_sweettruck_bbt_lollipop"})};
    const Change sweets =
        when(both, {show({"spr_sweettruck_pretzel"}), reveal({"spr_sweettruck_powder"})});
    step("use_amuletcake")
        .plays(CAKE, "anim_use_cake", "aud_use_amuletcake_sweettruck")
        .acts({open})
        .ends(when(both, opened, {reveal({"spr_citystreets_amuletcake"})}))
        .opens(sweets);
    step("use_cherry")
        .plays(CHERRY, "anim_use_chery", "aud_use_cherry_sweettruck")
        .acts({open})
        .ends(when(both, opened, {reveal({"spr_citystreets_cherry"})}))
        .opens(sweets);
    // The pretzel is needed later, when no way leads back here, so it has to be taken before the
    // sugar.
    step("get_pretzel").opens(enable({"spr_sweettruck_powder"}));
    step("get_powder");

    step("use_confectioner")
        .plays(GATEAU, "anim_bublehead", "aud_use_confectioner_sweettruck")
        .plays(GATEAU, "anim_open", "", {"spr_sweettruck_lily1", "spr_sweettruck_mitten"})
        .acts({fade(GATEAU, 1, 0, 0.3)})
        .ends(remove({GATEAU, "spr_citystreets_gateau"}),
              reveal({"spr_citystreets_lily1", "spr_citystreets_mitten"}))
        .opens(show({"spr_sweettruck_lily1", "spr_sweettruck_mitten"}));
    step("get_lily1");
    step("get_mitten");
}

const bool known = Modules::at<RmCitystreets>("assets/levels/level/rm_citystreets/mod_citystreets");

} // namespace

} // namespace game
