// Abigail's attic: a chest of toys with a drumming hare beside it, the Angry Oven, who sits on the
// second letter, and a toy railway.
#include "game/core/modules.h"
#include "game/places/around_films.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmAttic : public Steps {
  public:
    explicit RmAttic(const Services& services) : Steps(services, "rm_attic") {}

    void Init() override {
        arrival();
        toy_chest();
        drumming_hare();
        angry_oven();
        second_letter();
        railway();
    }
    void PreOpen() override { sound.SoundEnv("aud_cabinet_env"); }

  private:
    void arrival();
    void toy_chest();
    void drumming_hare();
    void angry_oven();
    void second_letter();
    void railway();
};

void RmAttic::arrival() {
    const std::string waking = "vid_attic_vid_oven_awake_239";
    step("opn_attic")
        .before_entry()
        .acts({tell({.video = waking,
                     .sound = "aud_oven_awake_239",
                     .voice = "aud_oven_awake_239_voc",
                     .under = name,
                     .begins_after = 0.5}),
               change(hide_hud()), // until the film is gone
               fade(waking, 1, 0, 0.3), change(show_hud())})
        .ends(remove({waking}));
}

void RmAttic::toy_chest() {
    in_zone("boxwithtoys");
    const std::string chest = "anm_boxwithtoys_anm_box", in_room = "spr_attic_open_box";
    const auto toy = [](int number) { return "anim_toy_" + std::to_string(number); };
    const auto lifting = [](int number) { return "clk_boxwithtoys" + std::to_string(number); };
    const auto on_top = [&](int number) { return "gfx_boxwithtoys_" + lifting(number) + "_zone"; };

    step("get_humanform");
    step("use_funnyracoon")
        .plays(chest, "anim_open_chest", "aud_use_funnyracoon_attic")
        .ends(swap("spr_attic_chest", in_room), reveal({"spr_attic_enot_amulet"}),
              pose(chest, toy(1), 0), pose(in_room, toy(1), 0))
        .opens(show({on_top(1)}));
    constexpr int LAST = 4;
    const Objects at_the_bottom = {"spr_boxwithtoys_spoon", "spr_boxwithtoys_faceprint"};
    for (int i = 1; i <= LAST; ++i) {
        const std::string next = i < LAST ? toy(i + 1) : "anim_toy_end3";
        step(lifting(i))
            .plays(chest, toy(i), "aud_clk_boxwithtoys_attic")
            .ends(pose(chest, next, 0), pose(in_room, next, 0))
            .opens(i < LAST ? show({on_top(i + 1)}) : bring_to_light(at_the_bottom));
    }
    after(lifting(LAST), reveal({"spr_attic_spoon", "spr_attic_faceprint"}));
    step("get_spoon");
    step("get_faceprint");
}

void RmAttic::drumming_hare() {
    const std::string hare = "anm_boxwithtoys_anm_rabbit";
    step("use_harefoot")
        .plays(hare, "anim_toy_end1", "aud_use_harefoot_attic")
        .ends(reveal({"spr_attic_paw"}))
        .opens(show({"gfx_boxwithtoys_drumstick_zone"}));
    step("use_drumstick")
        .plays(hare, "anim_bunny2", "aud_use_drumstick_attic")
        .ends(remove({"obj_boxwithtoys_bbt_doors"}),
              reveal({"spr_attic_drumstick", "spr_attic_hole", "spr_attic_clockworkmouse",
                      "spr_attic_mosaicsun"}),
              pose(hare, "anim_bunny2_end", 0))
        .opens(bring_to_light({"spr_boxwithtoys_clockworkmouse", "spr_boxwithtoys_mosaicsun"}));
    step("get_clockworkmouse");
    step("get_mosaicsun");
}

void RmAttic::angry_oven() {
    sound.SoundEnvInit("aud_zz_angryoven_env", "zz_angryoven");

    in_zone("angryoven");
    const std::string oven = "anm_angryoven_anm";
    step("clk_openangryoven")
        .on_opening()
        .plays(oven, "static1", "aud_xx_angryoven")
        .ends(loop(oven, "openzz"))
        .opens(show({"gfx_angryoven_ovencookies_zone"}));
    step("get_recipecookies").ends(remove({"anm_angryoven_anm_recipecookies"}));
    step("use_ovencookies")
        .plays(oven, "prot", "aud_use_ovencookies_attic")
        .plays(
            "anm_angryoven_anm_box", "box_open", "",
            {"spr_angryoven_abigailletter2", "spr_angryoven_dragon1", "spr_angryoven_newbutton2"})
        .ends(pose(oven, "prot1", 0), swap("anm_attic_oven", "spr_attic_oven_fed"),
              swap("spr_attic_box_shut", "spr_attic_box"), remove({"obj_angryoven_bbt_chest"}),
              reveal({"spr_attic_newbutton2", "spr_attic_dragon1", "spr_attic_abigailletter2",
                      "spr_angryoven_newbutton2", "spr_angryoven_dragon1"}))
        .opens(show({"gfx_angryoven_stovepart_zone", "spr_angryoven_abigailletter2"}));
    step("use_stovepart")
        .plays(oven, "prot1", "aud_use_stovepart_attic")
        .plays(oven, "prot2", "", {"spr_angryoven_cookiesready"})
        .ends(swap("spr_attic_oven_fed", "spr_attic_grip"))
        .opens(show({"spr_angryoven_cookiesready"}))
        .leads_to({"get_cookiesready"});
    step("get_cookiesready").then([this] { engine.mobile.call("rate"); });
}

/// The letter counts as taken when it has been read. Only then can the things beneath it be taken.
void RmAttic::second_letter() {
    step("get_abigailletter2").left_open().leads_to({"clk_flashback32"});
    step("clk_flashback32")
        .acts({hear("aud_clk_flashback32"), close_zone(),
               remember({.root = "obj_attic_vid_flashback_root",
                         .pictures = {{.film = "vid_attic_vid_flashback_1",
                                       .voice = "aud_flashback_330_voc",
                                       .sound = "aud_flashback_33",
                                       .env = "aud_street_env"},
                                      {.film = "vid_attic_vid_flashback_2",
                                       .voice = "aud_flashback_331_voc",
                                       .sound = "aud_flashback_33",
                                       .env = "aud_entrypoint_env"}},
                         .effects_go_on = true}),
               mark({"get_abigailletter2"})})
        .opens(enable({"spr_angryoven_dragon1", "spr_angryoven_newbutton2"}))
        .then(enter("gzz_attic_angryoven"), say("after_clk_flashback32"));
    step("get_dragon1");
    step("get_newbutton2");
}

void RmAttic::railway() {
    in_zone("railroad");
    const std::string tray = "anm_railroad_anm_tray", train = "anm_railroad_anm_train",
                      tunnel = "gho_attic_train";
    step("get_bakingtray")
        .acts({change(set("spr_railroad_bakingtray", visible, 0)),
               play(tray, "bakingtray", "aud_get_owentray"),
               change(set("spr_railroad_bakingtray", visible, 1))})
        .ends(remove({tray}))
        .opens(show({"gfx_railroad_railroadpart_zone"}));
    step("use_railroadpart")
        .plays("anm_railroad_anm_rel", "rel", "aud_use_railroadpart_attic")
        .ends(reveal({"spr_attic_rel"}))
        .opens(show({"gfx_railroad_toytrain_zone"}));
    step("use_toytrain")
        .plays(train, "train", "aud_use_toytrain_attic")
        .ends(reveal({"spr_attic_train"}))
        .opens(show({"gfx_railroad_elf_railroad_zone"}));
    step("use_elf_railroad")
        .companion_stays()
        .plays(train, "goody", "aud_use_elf_railroad")
        .ends(reveal({"spr_attic_goody"}), hide({"spr_attic_train"}))
        .opens(show({tunnel}))
        .then(enter(tunnel));

    // Goody comes back when the player does.
    in_room();
    after("win_train", hide({tunnel}), remove({"spr_attic_goody"}), reveal({"spr_attic_train"}))
        .opens(show({"gfx_attic_clk_trainelfreturn_zone"}));
    step("clk_trainelfreturn")
        .on_opening()
        .ends(show({"obj_attic_bbt_railway"}))
        .companion_returns();
}

const bool known = Modules::at<RmAttic>("assets/levels/level/rm_attic/mod_attic");

} // namespace

} // namespace game
