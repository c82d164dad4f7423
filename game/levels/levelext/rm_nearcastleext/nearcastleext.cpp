// The castle's forecourt: Sergeant Mittens sits before the gate and lets nobody in. A prize tent, a
// cat of ice and a hatch in the ground hold what is needed here and inside.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"
#include "game/presentation/video_statics.h"

namespace game {

namespace {

// The Sergeant, in his zone and from afar.
constexpr char AWAKE[] = "vid_guardianext_vid_cat_guardian_1_statc_80",
               ASLEEP[] = "vid_guardianext_vid_cat_guardian_sleep_static_85",
               AWAKE_AFAR[] = "vid_nearcastleext_vid_cat_guardian_static2_124",
               ASLEEP_AFAR[] = "vid_nearcastleext_vid_cat_guardian_sleep_static_85";

class RmNearcastleext : public Steps {
  public:
    explicit RmNearcastleext(const Services& services) : Steps(services, "rm_nearcastleext") {}

    void Init() override {
        step("opn_nearcastleext");
        who_waits();
        guardian();
        castle_gate();
        tent();
        ice_sculpture();
        flowers();
        hatch();
    }
    void PreOpen() override { sound.SoundEnv("aud_mansion_env"); }

  private:
    void who_waits();
    void guardian();
    void castle_gate();
    void tent();
    void ice_sculpture();
    void flowers();
    void hatch();

    Acts he_does(const std::string& video, const std::string& noise);
};

void RmNearcastleext::who_waits() {
    const Requirements has_drunk = {"use_valerianjarext"}, inside = {"win_yardext"};
    statics.VidStaticInit({.vid = {AWAKE, "vid_guardianext_vid_cat_guardian_2_static_121"},
                           .owner = "zz_guardianext",
                           .root = "obj_guardianext_vid_guardianext_root_1",
                           .prg_false = has_drunk});
    statics.VidStaticInit({.vid = {ASLEEP},
                           .owner = "zz_guardianext",
                           .root = "obj_guardianext_vid_guardianext_root_2",
                           .prg_true = has_drunk,
                           .prg_false = inside});
    statics.VidStaticInit({.vid = {AWAKE_AFAR, "vid_nearcastleext_vid_cat_guardian_static1_79"},
                           .owner = name,
                           .root = "obj_nearcastleext_tentext_vid_guardianext_root_1",
                           .prg_false = has_drunk});
    statics.VidStaticInit({.vid = {ASLEEP_AFAR},
                           .owner = name,
                           .root = "obj_nearcastleext_tentext_vid_guardianext_root_2",
                           .prg_true = has_drunk});
    statics.VidStaticInit({.vid = {"vid_nearcastleext_vid_cinderella_static_89"},
                           .owner = name,
                           .root = "obj_nearcastleext_vid_cinderella_root_5",
                           .delay = {2, 3},
                           .prg_false = inside});
}

/// Plays a film of the Sergeant, and stops his idling for it.
Acts RmNearcastleext::he_does(const std::string& video, const std::string& noise) {
    return {call([this] { statics.VidStaticDetach(AWAKE); }), hear(noise),
            film("zz_guardianext", video, "", {.stays = true}),
            call([this, video] { scene.detach(video); })};
}

void RmNearcastleext::guardian() {
    in_zone("guardianext");
    Acts no_way = he_does("vid_guardianext_vid_cat_guardian_no_way_66", "aud_xx_guard_cat");
    no_way.push_back(call([this] { statics.VidStaticPlay(AWAKE); }));
    step("use_invitationext")
        .refuses(no_way)
        .acts(he_does("vid_guardianext_vid_cat_guardian_fail_pass_130",
                      "aud_use_invitationext_nearcastleext"))
        .ends(reveal({"spr_nearcastleext_tr_jarext"}))
        .opens(bring_to_light({"spr_guardianext_jarext"}),
               show({"gfx_guardianext_valerianjarext_zone"}))
        .then([this] { statics.VidStaticPlay(AWAKE); }, say("guardianext_invitation"));
    step("get_jarext").ends(remove({"spr_nearcastleext_tr_jarext"}));
    step("use_valerianjarext")
        .refuses(no_way)
        .acts(he_does("vid_guardianext_vid_cat_guardian_drink_250",
                      "aud_use_valerianjarext_nearcastleext"))
        .ends(reveal({"spr_guardianext_guardiankey", "spr_nearcastleext_guardiankey",
                      "spr_nearcastleext_tr_unloadedcrossbowext"}))
        .opens(bring_to_light({"spr_guardianext_unloadedcrossbowext"}))
        .then(
            [this] {
                statics.VidStaticDetach(AWAKE_AFAR);
                statics.VidStaticPlay(ASLEEP_AFAR);
                statics.VidStaticPlay(ASLEEP);
            },
            say("guardianext_valerianjar"));
    step("get_unloadedcrossbowext")
        .ends(remove({"spr_nearcastleext_tr_unloadedcrossbowext"}))
        .opens(show({"gfx_guardianext_clk_guardiankeyext_zone"}));
}

void RmNearcastleext::castle_gate() {
    constexpr char OPEN[] = "spr_nearcastleext_tr_opendoor", YARD[] = "gmg_nearcastleext_yardext",
                   HALL[] = "grm_nearcastleext_hallext", BARREL[] = "spr_nearcastleext_barrel";
    step("clk_guardiankeyext")
        .begins(remove({"spr_guardianext_guardiankey", "spr_nearcastleext_guardiankey"}),
                set(ASLEEP_AFAR, pos_x, 507), set(ASLEEP_AFAR, pos_y, 496), set(BARREL, pos_x, 407),
                set(BARREL, pos_y, 571)) // beside him, as before
        .acts({hear("aud_clk_guardiankeyext_nearcastleext"), close_zone(), fade(OPEN, 0, 1, 0.5)})
        .ends(set(OPEN, alp, 1), show({"obj_nearcastleext_bbt_asleep"}))
        .opens(show({YARD}))
        .then(enter(YARD));
    after("win_yardext", remove({"obj_nearcastleext_cinderela", "obj_nearcastleext_bbt_ella"}))
        .opens(hide({YARD}), show({HALL}), glow(HALL));
}

void RmNearcastleext::tent() {
    constexpr char BOX[] = "anm_tentext_anim", GALLERY[] = "gho_nearcastleext_prizesext";
    notes.NoteInit("spr_tentext_paper", "spr_tentext_paper_big", {.remark = "txt_tentext_note"});
    notes.NoteRelaseLock("spr_tentext_paper");

    in_zone("tentext");
    step("get_toysmithsext").ends(remove({"spr_nearcastleext_tr_toysmithsext"}));
    step("use_coinext")
        .plays(BOX, "anim_coin1", "aud_use_coinext_nearcastleext")
        .ends(swap("spr_nearcastleext_tr_box", "spr_nearcastleext_tr_coins"))
        .opens(show({"gfx_tentext_clk_coinext_zone"}));
    step("clk_coinext")
        .plays(BOX, "anim_coin_openbox", "aud_clk_open_phonetable_box")
        .ends(pose(BOX, "anim_coin_openbox_end"),
              swap("spr_nearcastleext_tr_coins", "spr_nearcastleext_tr_openbox"),
              reveal({"spr_nearcastleext_tr_valerianext"}))
        .opens(bring_to_light({"spr_tentext_valerianext"}));
    step("get_valerianext").ends(remove({"spr_nearcastleext_tr_valerianext"}));
    step("use_crossbowext")
        .acts({hear("aud_use_crossbowext_nearcastleext"), close_zone()})
        .opens(show({GALLERY}))
        .then(enter(GALLERY));
    after("win_prizesext", hide({GALLERY}));
}

void RmNearcastleext::ice_sculpture() {
    constexpr char BLOCK[] = "anm_icesculptureext_anim_use_stick",
                   PAWS[] = "anm_icesculptureext_anim_use_medal";
    in_zone("icesculptureext");
    step("get_coinext2").ends(remove({"spr_nearcastleext_tr_coinext2"}));
    step("use_hairstickext_icesculptureext")
        .plays(BLOCK, "anim_use_stick", "aud_use_hairstickext_icesculptureext")
        .ends(remove({BLOCK, "spr_nearcastleext_tr_block"}))
        .opens(enable({"spr_icesculptureext_coinext4"}),
               swap("inv_hairstickext_back", "inv_hairstickext_tr"));
    step("get_coinext4").ends(remove({"spr_nearcastleext_tr_coinext4"}));

    step("use_rewardext")
        .plays(PAWS, "anim_use_medal", "aud_use_rewardext_nearcastleext")
        .ends(pose(PAWS, "anim_use_medal_end"),
              swap("spr_nearcastleext_paw1", "spr_nearcastleext_paw2"),
              reveal({"spr_nearcastleext_tr_sawhandleext", "spr_nearcastleext_tr_cupidext1"}))
        .opens(
            bring_to_light({"spr_icesculptureext_sawhandleext", "spr_icesculptureext_cupidext1"}));
    step("get_sawhandleext").ends(remove({"spr_nearcastleext_tr_sawhandleext"}));
    step("get_cupidext1").ends(remove({"spr_nearcastleext_tr_cupidext1"}));
}

/// When all three flowers are in place, the plate on the sculpture's plinth opens.
void RmNearcastleext::flowers() {
    constexpr char PLATE[] = "anm_icesculptureext_anim_open";
    struct Flower {
        std::string use, function, in_room;
    };
    const Flower flowers[] = {
        {"use_crystalflowerext", "anim_use_cristalflower", "spr_nearcastleext_tr_flower_3"},
        {"use_emeraldflowerext", "anim_use_emaralflower", "spr_nearcastleext_tr_flower_2"},
        {"use_pearlflowerext", "anim_use_pearlflower", "spr_nearcastleext_tr_flower_1"}};
    Requirements all;
    Acts flowers_go;
    for (const Flower& flower : flowers) {
        all.push_back(flower.use);
        flowers_go.push_back(fade("anm_icesculptureext_" + flower.function, 1, 0, 0.2));
    }
    const Act plate_sinks = if_last(all, {meanwhile({wait(0.6), together(flowers_go)}),
                                          play(PLATE, "anim_open", "aud_open_small_hide")});
    for (const Flower& flower : flowers)
        step(flower.use)
            .plays("anm_icesculptureext_" + flower.function, flower.function,
                   "aud_use_crystalflowerext_nearcastleext")
            .acts({plate_sinks})
            .ends(reveal({flower.in_room}),
                  when(all, {remove({PLATE, "spr_nearcastleext_tr_plate"})}))
            .opens(when(
                all, {enable({"spr_icesculptureext_elfcatext", "spr_icesculptureext_cubeext1"})}));
    step("get_elfcatext").ends(remove({"spr_nearcastleext_tr_elfcatext"}));
    step("get_cubeext1").ends(remove({"spr_nearcastleext_tr_cubeext1"}));
}

void RmNearcastleext::hatch() {
    constexpr char HATCH[] = "anm_lucext_anim";
    in_zone("lucext");
    step("use_wrenchext_lucext")
        .plays(HATCH, "anim_usespanner", "aud_use_wrenchext_lucext")
        .ends(swap("spr_nearcastleext_close", "spr_nearcastleext_open"),
              reveal({"spr_nearcastleext_coinext3", "spr_nearcastleext_hairstickext"}))
        .opens(bring_to_light({"spr_lucext_coinext3", "spr_lucext_hairstickext"}),
               show({"gfx_lucext_fishingrodext_zone"}));
    step("get_coinext3");
    step("get_hairstickext");
    step("use_fishingrodext")
        .plays(HATCH, "anim_use_rod", "aud_use_fishingrodext_nearcastleext")
        .ends(pose(HATCH, "luk_end"), reveal({"spr_nearcastleext_brokenshacksawext"}))
        .opens(show({"spr_lucext_brokenshacksawext"}));
    step("get_brokenshacksawext");
}

const bool known =
    Modules::at<RmNearcastleext>("assets/levels/levelext/rm_nearcastleext/mod_nearcastleext");

} // namespace

} // namespace game
