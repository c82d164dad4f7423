// The Slipper Shop: here Cinderella gets her shoes and is dressed for the ball, and three snow
// maidens guard the box with the magic dust.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmShopext : public Steps {
  public:
    explicit RmShopext(const Services& services) : Steps(services, "rm_shopext") {}

    void Init() override {
        cinderella();
        shoe_box();
        pantry();
        counter();
        snow_maidens();
    }
    void PreOpen() override { sound.SoundEnv("aud_shop_env"); }

  private:
    void cinderella();
    void shoe_box();
    void pantry();
    void counter();
    void snow_maidens();
};

void RmShopext::cinderella() {
    constexpr char HER_PLACE[] = "obj_shopext_cinderella",
                   WAITS[] = "vid_shopext_cinderella_static_97",
                   HOLDS_OUT[] = "vid_shopext_cinderella_bag_71",
                   READY[] = "vid_shopext_cinderella_without_bags_statics_124";
    step("opn_shopext")
        .acts({film(HER_PLACE, "vid_shopext_cinderella_goes_131", "aud_cinderella_came_to_shop",
                    {.in = 0.5}),
               call([this] { sound.SoundVid(""); })})
        .ends(attach(WAITS, HER_PLACE))
        .opens(show({"gfx_shopext_cinderellasetext_zone"}));
    step("use_cinderellasetext")
        .acts({tell({.video = "vid_shopext_cinderella_dress", .sound = "aud_cinderella_dress"}),
               change(remove({WAITS})), hear("aud_cinderella_bag_71"),
               film(HER_PLACE, HOLDS_OUT, "", {.stays = true})})
        .ends(remove({WAITS}), attach(HOLDS_OUT, HER_PLACE), set(HOLDS_OUT, frame, 70))
        .opens(bring_to_light({"spr_shopext_cinderellabagext"}))
        .then(say("shopext_after_cinderella_dress"));
    step("get_cinderellabagext")
        .comes(Step::Comes::at_start)
        .begins(remove({HOLDS_OUT}))
        .acts({film(HER_PLACE, "vid_shopext_cinderella_without_bags_26")})
        .ends(attach(READY, HER_PLACE))
        .left_open()
        .leads_to({"dlg_shopext_fairyext4"});
    step("dlg_shopext_fairyext4")
        .acts({talk({.dialog = "fairyext4",
                     .phrases = {{.voice = "aud_fairy_7_voc"}, {.voice = "aud_fairy_8_voc"}}}),
               mark({"get_cinderellabagext"})});
    after("use_dustext", remove({HER_PLACE})); // the carriage takes her to the castle
}

void RmShopext::shoe_box() {
    constexpr char BOX[] = "anm_shoeext_anm", PEARLS[] = "gho_shopext_pearlsext";
    notes.NoteInit("spr_shoeext_paper_shadow", "spr_shoeext_paper_big",
                   {.remark = "txt_shoeext_note"});
    notes.NoteRelaseLock("spr_shoeext_paper_shadow");

    in_zone("shoeext");
    step("get_instructionext")
        .ends(remove({"spr_shopext_paper"}))
        .opens(show({"gfx_shoeext_goldenkeyext_zone"}));
    step("use_goldenkeyext")
        .begins(remove({"obj_shoeext_bbt_lid"}))
        .plays(BOX, "use_key", "aud_use_goldenkeyext_shopext",
               {"spr_shoeext_crystalshoesext", "spr_shoeext_busy"})
        .ends(swap("spr_shopext_cover_closed", "spr_shopext_cover_open"),
              reveal({"spr_shoeext_busy", "spr_shopext_crystalshoesext", "spr_shopext_busy"}))
        .opens(show({"spr_shoeext_crystalshoesext"}));
    step("get_crystalshoesext")
        .begins(pose(BOX, "end_key", 0))
        .opens(show({"gfx_shoeext_clk_shoeext_zone"}));
    const Change pearls_scatter = swap("spr_shopext_busy", "spr_shopext_ho");
    step("clk_shoeext")
        .begins(remove({"spr_shoeext_busy"}))
        .acts({hear("aud_clk_shoeext_shopext"),
               film("zz_shoeext", "vid_shoeext_beads_are_torn_111", "", {.stays = true}),
               change(pearls_scatter), close_zone()})
        .ends(remove({"vid_shoeext_beads_are_torn_111"}), pearls_scatter)
        .opens(show({PEARLS}))
        .then(say("shoeext_after_beads"));
    after("win_pearlsext", remove({"spr_shopext_ho"})).opens(hide({PEARLS}));
}

void RmShopext::pantry() {
    constexpr char DOOR[] = "anm_pantrydoorext_anm_door", HOLE[] = "fx_pantrydoorext_hole_fx",
                   FAIRY[] = "spr_pantrydoorext_fairy";
    in_zone("pantrydoorext");
    step("get_penguinext")
        .begins(remove({"obj_pantrydoorext_bbt_door"}))
        .opens(show({"gfx_pantrydoorext_medalionpawext_zone"}));
    step("use_medalionpawext")
        .plays(DOOR, "use_medallion", "aud_use_medalionpawext_shopext")
        .ends(pose(DOOR, "end_medallion", 0),
              reveal({"spr_shopext_door_open", "spr_shopext_wrenchext"}))
        .opens(enable({"spr_pantrydoorext_wrenchext", "spr_pantrydoorext_flagext"}));
    step("get_wrenchext").opens(show({"gfx_pantrydoorext_clk_pantrydoorext_zone"}));
    step("get_flagext");
    step("clk_pantrydoorext")
        .begins(remove({"obj_pantrydoorext_bbt_shutter"}))
        .acts({meanwhile({play("anm_pantrydoorext_anm_cleek_2", "cleek_2")})})
        .plays("anm_pantrydoorext_anm_cleek_1", "cleek_1", "aud_clk_pantrydoorext_shopext")
        .ends(pose("anm_pantrydoorext_anm_cleek_2", "cleek_2"),
              pose("anm_shopext_wheel", "cleek_1"), pose("anm_shopext_flap", "cleek_2"),
              reveal({HOLE}))
        .opens(show({"gfx_pantrydoorext_fairyclewext_zone"}));

    step("use_fairyclewext")
        .acts({meanwhile({fade(HOLE, 1, 0, 0.5)}),
               film("zz_pantrydoorext", "vid_pantrydoorext_fairy_in_the_hole_189",
                    "aud_fairy_in_the_hole_189"),
               change(reveal({FAIRY})), announce("get_screwext2"), announce("get_snowmaidenext3"),
               fly(FAIRY, COMPANIONS_PLACE), mark({"get_screwext2", "get_snowmaidenext3"})})
        .ends(remove({HOLE, FAIRY}))
        .companion_returns();
    step("get_screwext2").begins(reveal({"spr_pantrydoorext_screwext2"}));
    step("get_snowmaidenext3").begins(reveal({"spr_pantrydoorext_snowmaidenext3"}));
}

void RmShopext::counter() {
    constexpr char DEER[] = "anm_counterext_anm_deer";
    in_zone("counterext");
    step("get_towerroofext")
        .begins(remove({"obj_counterext_bbt_niches"}))
        .opens(show({"gfx_counterext_snowmaidenext1_zone", "gfx_counterext_snowmaidenext2_zone",
                     "gfx_counterext_snowmaidenext3_zone"}));
    step("use_deerext")
        .plays(DEER, "use_deerext", "aud_use_deerext_shopext")
        .ends(reveal({"spr_shopext_tr_deer_open", "spr_shopext_goldenkeyext"}))
        .opens(bring_to_light({"spr_counterext_goldenkeyext"}));
    step("get_goldenkeyext").begins(pose(DEER, "end_deerext", 0));
}

/// When all three snow maidens are in their niches, the cover lifts off the box.
void RmShopext::snow_maidens() {
    constexpr char COVER[] = "anm_counterext_anm_cover", GAME[] = "gmg_shopext_onboxext";
    const Requirements all = {"use_snowmaidenext1", "use_snowmaidenext2", "use_snowmaidenext3"};
    const Objects maidens = {"anm_counterext_anm_maiden1", "anm_counterext_anm_maiden2",
                             "anm_counterext_anm_maiden3"};
    const Objects in_room = {"spr_shopext_red_s_m", "spr_shopext_blue_s_m",
                             "spr_shopext_green_s_m"};
    const char* functions[] = {"use_red", "use_blue", "use_green"};
    const Act lift = if_last(all, {hand_over(maidens), play(COVER, "open", "aud_remove_cover")});
    for (std::size_t n = 0; n < all.size(); ++n)
        step(all[n])
            .plays(maidens[n], functions[n], "aud_use_snowmaidenext1_shopext")
            .acts({lift})
            .ends(reveal({in_room[n]}), when(all, {remove(maidens), remove(in_room),
                                                   remove({COVER, "spr_shopext_cover"})}))
            .opens(when(all, {show({GAME})}))
            .then(when(all, {enter(GAME)}));
    after("win_onboxext", reveal({"spr_shopext_open_mg", "spr_shopext_dust_bag"}));
    after("get_dustext", remove({"spr_shopext_dust_bag"})).opens(hide({GAME}));
}

const bool known = Modules::at<RmShopext>("assets/levels/levelext/rm_shopext/mod_shopext");

} // namespace

} // namespace game
