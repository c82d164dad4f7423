// Ella's fitting room: the runaway laces have tied themselves round the mannequin. Her dressing
// table, her oven and her wardrobe all keep something back.
#include "game/core/modules.h"
#include "game/levels/levelext/rm_dressingroomext/food_wheels.h"
#include "game/levels/levelext/rm_dressingroomext/lockpicks.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmDressingroomext : public Steps {
  public:
    explicit RmDressingroomext(const Services& services) : Steps(services, "rm_dressingroomext") {}

    void Init() override {
        step("opn_dressingroomext");
        mannequin();
        bust();
        carousel();
        oven();
        wardrobe();
        inner_door();
    }
    void PreOpen() override { sound.SoundEnv("aud_dressroom_env"); }

  private:
    void mannequin();
    void bust();
    void carousel();
    void oven();
    void wardrobe();
    void inner_door();

    Lockpicks lockpicks_{*this};
    FoodWheels food_wheels_{*this};
};

void RmDressingroomext::mannequin() {
    constexpr char LACES[] = "vid_mannequinext_vid_static", GAME[] = "gmg_dressingroomext_laceext";
    in_zone("mannequinext");
    step("dlg_dressingroomext_fairyext2")
        .on("gfx_dressingroomext_dlg_dressingroomext_fairyext2_zone")
        .acts({hear("aud_xx_mannequinn"), film("zz_mannequinext", "vid_mannequinext_vid_click"),
               close_zone(),
               talk({.dialog = "fairyext2",
                     .phrases = {{.voice = "aud_fairy_1_voc"}, {.voice = "aud_fairy_2_voc"}}}),
               wait(0.5)})
        .opens(show({"gfx_mannequinext_fairywithscissorsext_zone"}),
               enable({"spr_mannequinext_amuletthreadsext"}))
        .then(enter("gzz_dressingroomext_mannequinext"));
    step("get_amuletthreadsext");
    step("use_fairywithscissorsext")
        .acts({hear("aud_use_fairywithscissorsext_dressingroomext"),
               film("zz_mannequinext", "vid_mannequinext_fairy_mannequin_136", "", {.out = 0.3}),
               meanwhile({fade(LACES, 1, 0, 0.3)})}) // as the loose ones come up
        .plays("anm_mannequinext_anim", "open_mg", "aud_start_mannequinext")
        .ends(remove({LACES}),
              swap("vid_dressingroomext_vid_static_laces", "spr_dressingroomext_loose_laces"),
              reveal({"spr_dressingroomext_fairy_loc"}))
        .opens(show({GAME}))
        .then(enter(GAME));
    after("win_laceext", remove({"spr_dressingroomext_fairy_loc"}));
    after("get_dresslaceext", remove({"spr_dressingroomext_loose_laces"})).opens(hide({GAME}));
}

void RmDressingroomext::bust() {
    const std::string pin = "anm_bustext_anim_screwdriver", cat = "anm_bustext_anim_cat";
    in_zone("bustext");
    step("use_screwdriverhandleext")
        .plays(pin, "get_screwdriver", "aud_use_screwdriverhandleext_dressingroomext",
               {"spr_bustext_screwdriverext", "spr_bustext_coloredglassext1"})
        .ends(pose(pin, "get_screwdriver_end", 0),
              swap("spr_dressingroomext_screwdriverext_shpilka",
                   "spr_dressingroomext_coloredglassext1_lay"))
        .opens(show({"spr_bustext_screwdriverext", "spr_bustext_coloredglassext1"}))
        .leads_to({"get_screwdriverext"});
    step("get_screwdriverext");
    step("get_coloredglassext1").ends(remove({"spr_dressingroomext_coloredglassext1_lay"}));

    step("use_medalioncatext")
        .plays(cat, "use_cat", "aud_use_medalioncatext_dressingroomext")
        .ends(pose(cat, "use_cat_end", 0),
              swap("spr_dressingroomext_byust", "spr_dressingroomext_byust_moved"),
              reveal({"spr_dressingroomext_tweezersext", "spr_dressingroomext_giftgunext",
                      "spr_dressingroomext_towelext"}))
        .opens(bring_to_light(
            {"spr_bustext_tweezersext", "spr_bustext_giftgunext", "spr_bustext_towelext"}));
    for (const std::string thing : {"tweezersext", "giftgunext", "towelext"}) step("get_" + thing);
}

/// With both mice on it, the carousel goes round and its drawer comes out.
void RmDressingroomext::carousel() {
    const Requirements mice = {"use_mousefigureext1", "use_mousefigureext2"};
    const std::string drum = "anm_bustext_anim_click_karusel", ride = "obj_bustext_ride",
                      riders = "obj_bustext_mouses";
    const Act go_round = if_last(
        mice, {meanwhile({change(set(riders, visible, 0)), film(ride, "vid_bustext_vid_mouses"),
                          change(set(riders, visible, 1))}),
               play(drum, "use_mouses_all", "aud_carousel_spinning")});
    for (const std::string n : {"1", "2"})
        step("use_mousefigureext" + n)
            .turns_round({ride, "obj_dressingroomext_ride"})
            .begins(remove({"spr_bustext_anim_click_karusel_mouse_holder_" + n}))
            .plays("anm_bustext_anim_use_mouse_" + n, "use_mouse_" + n,
                   "aud_use_mousefigureext1_dressingroomext")
            .acts({go_round})
            .ends(reveal({"spr_dressingroomext_mouse" + n}),
                  when(mice, {pose(drum, "use_mouses_end", 0), remove({"obj_bustext_bbt_drawer"}),
                              reveal({"spr_dressingroomext_box_open",
                                      "spr_dressingroomext_coloredglassext4"})}))
            .opens(when(mice, {bring_to_light({"spr_bustext_coloredglassext4"})}));
    step("get_coloredglassext4");
}

void RmDressingroomext::oven() {
    const std::string punch = "anm_ovenext_anim_glint";
    in_zone("ovenext");
    step("get_coloredglassext2");
    step("use_ovenhandleext")
        .plays("anm_ovenext_anim", "use_handle", "aud_use_ovenhandleext_dressingroomext")
        .acts({mark({"clk_ovenext"})})
        .ends(reveal({punch, "fx_ovenext_fire", "spr_dressingroomext_opened_oven",
                      "fx_dressingroomext_fire", "spr_dressingroomext_cogext1",
                      "spr_dressingroomext_emberext"}))
        .opens(bring_to_light({"spr_ovenext_emberext", "spr_ovenext_cogext1"}),
               show({"gfx_ovenext_mulledwineext_zone"}));
    step("clk_ovenext").acts({hear("aud_clk_ovenext_dressingroomext")});
    step("get_emberext");
    step("get_cogext1");

    step("use_mulledwineext")
        .plays(punch, "use_wine", "aud_use_mulledwineext_dressingroomext")
        .ends(reveal({"spr_dressingroomext_hotmulledwineext"}))
        .opens(show({"gfx_ovenext_christmasspotholderext_zone"}));
    step("use_christmasspotholderext")
        .plays(punch, "take_wine", "aud_use_christmasspotholderext_dressingroomext")
        .ends(remove({punch}), swap("spr_dressingroomext_hotmulledwineext",
                                    "spr_dressingroomext_hotmulledwineext_out"))
        .opens(show({"spr_ovenext_hotmulledwineext"}));
    step("get_hotmulledwineext").ends(remove({"spr_dressingroomext_hotmulledwineext_out"}));
}

void RmDressingroomext::wardrobe() {
    constexpr char DOORS[] = "anm_wardrobeext_anim_door";
    in_zone("wardrobeext");
    step("use_lockpickext")
        .acts({fade(Lockpicks::ROOT, 0, 1, 0.5, "aud_use_lockpickext_dressingroomext")})
        .ends(set(Lockpicks::ROOT, alp, 1), enable({Lockpicks::ROOT}));
    puzzle("wardrobeext1", lockpicks_, {.needs = {"use_lockpickext"}, .own_win_sound = true})
        .hints([this] { lockpicks_.point_out(); })
        .acts({hear("aud_open_closet"), wait(0.3), fade(Lockpicks::ROOT, 1, 0, 0.5)})
        .plays(DOORS, "open_door")
        .ends(remove({Lockpicks::ROOT, DOORS, "obj_wardrobeext_bbt_doors",
                      "spr_dressingroomext_closed_wardrobe"}),
              reveal({"spr_wardrobeext_open_doors", "spr_dressingroomext_opened_wardrobe"}))
        .opens(enable({"spr_wardrobeext_skiext", "spr_wardrobeext_piniatabatext"}),
               show({"gfx_wardrobeext_bearext_zone", "gfx_wardrobeext_penguinext_zone",
                     "gfx_wardrobeext_bunnyext_zone"}));
    step("get_skiext");
    step("get_piniatabatext");
}

/// Three animals are missing on the door. When all are there, they want to be fed.
void RmDressingroomext::inner_door() {
    constexpr char OPENS[] = "anm_wardrobeext_anim_door_mmg";
    Requirements all;
    Objects shut = {"spr_wardrobeext_cover_begin"};
    for (const auto& [use, animal] : {std::pair<std::string, std::string>{"use_bearext", "bear"},
                                      {"use_penguinext", "pinguin"},
                                      {"use_bunnyext", "hare"}}) {
        const std::string figure = "anm_wardrobeext_anim_door_" + animal;
        step(use)
            .plays(figure, "use_" + animal, "aud_use_bearext_dressingroomext")
            .ends(remove({"spr_wardrobeext_anim_door_mmg_hh_" + animal}),
                  reveal({"spr_dressingroomext_" + animal}));
        all.push_back(use);
        shut.push_back(figure);
    }
    puzzle("wardrobeext2", food_wheels_, {.needs = all, .opens = Puzzle::Opens::on_click})
        .begins(remove(shut), reveal({OPENS}))
        .plays(OPENS, "open_mmg", "aud_win_wardrobe")
        .ends(remove({OPENS, "spr_dressingroomext_mmg"}))
        .opens(enable({"spr_wardrobeext_toothpicksext", "spr_wardrobeext_snowmaidenext2"}));
    step("get_toothpicksext");
    step("get_snowmaidenext2");
}

const bool known =
    Modules::at<RmDressingroomext>("assets/levels/levelext/rm_dressingroomext/mod_dressingroomext");

} // namespace

} // namespace game
