// Abigail's back yard: the drifted path to the chapel, and an arbour of ice. Grumpy takes the third
// letter up onto its roof.
#include "game/core/modules.h"
#include "game/core/subroom.h"
#include "game/core/whereabouts.h"
#include "game/levels/level/rm_backyard/snow_path.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"
#include "game/presentation/video_statics.h"

namespace game {

namespace {

// The roof is higher than its zone; the view moves up and down with Grumpy.
constexpr char PIVOT[] = "obj_arbourroof_pivot";
constexpr double VIEW_BELOW = -147, VIEW_OF_DOME = 147, VIEW_OF_GARLAND = -100;

constexpr char SITTING[] = "vid_arbourroof_vid_grumpy_cycle",
               HANGING[] = "vid_arbourroof_vid_grumpy_hanging_cycle",
               HANGING_AFAR[] = "vid_backyard_vid_grumpy_loca_static_1",
               GARLAND_AFAR[] = "obj_backyard_vid_grumpy_root_3";

/// Plays a film of Grumpy on the roof, with the sound of the same name. It can be played again.
Acts grumpy(const std::string& deed) {
    const std::string video = "vid_arbourroof_vid_grumpy_" + deed;
    return {hear("aud_grumpy_" + deed), film(PIVOT, video, "", {.stays = true}),
            change([video](const Services& s) {
                s.motion.stop_video(video);
                s.scene.detach(video);
            })};
}

class RmBackyard : public Steps {
  public:
    explicit RmBackyard(const Services& services) : Steps(services, "rm_backyard") {
        offer("click_firtree", [this] { shake("click_firtree", "aud_clk_shake_tree"); });
        offer("click_ball", [this] { shake("click_ball", "aud_clk_weed"); });
    }

    void Init() override {
        grumpy_climbs();
        grumpy_comes_down();
        arbour();
        snow_path();
    }
    void PreOpen() override { sound.SoundEnv("aud_mansion_env"); }

  private:
    void grumpy_climbs();
    void grumpy_comes_down();
    void arbour();
    void snow_path();

    Change idle(const char* figure) {
        return [this, figure] { statics.VidStaticPlay(figure); };
    }
    Act without(const char* figure) {
        return call([this, figure] { statics.VidStaticDetach(figure); });
    }
    Acts teases(const char* figure, std::vector<std::string> deeds);
    void shake(const std::string& function, const std::string& sound);

    SnowPath snow_path_{*this};
};

/// The first entry counts as done when Grumpy has arrived on the roof.
void RmBackyard::grumpy_climbs() {
    statics.VidStaticInit({.vid = {SITTING},
                           .owner = "zz_arbourroof",
                           .root = "obj_arbourroof_vid_grumpy_root_1",
                           .prg_true = {"clk_startclimbs"},
                           .prg_false = {"use_slapstick"}});
    subroom.Define("zz_arbourroof", "PreOpen", [this] {
        if (!progress.IsEventDone("clk_startclimbs")) perform("clk_startclimbs");
    });

    // The heap of snow that hides him lies there as the player comes in, until the zone covers it.
    constexpr char EMERGES[] = "vid_backyard_vid_grumpy_emerging";
    step("opn_backyard")
        .before_entry()
        .acts({change(attach(EMERGES, name)), wait(0.5), hear("aud_grumpy_emerging"),
               film(name, EMERGES, "", {.stays = true})})
        .left_open()
        .then(enter("gzz_backyard_arbourroof"),
              [this, EMERGES] { run(*this, {wait(0.5), change(remove({EMERGES}))}); });
    in_zone("arbourroof");
    constexpr char CLIMBER[] = "vid_arbourroof_vid_grumpy_climbs";
    const Keys up_a_pillar_and_the_dome = {{0, linear, -256, 284},
                                           {1.7, ease_in_out, -256, 180},
                                           {3.2, ease_in_out, -256, 50},
                                           {4.8, ease_in_out, -200, -110},
                                           {6.8, ease_in_out, 0, -290}};
    step("clk_startclimbs")
        .acts({meanwhile(
                   {animate(PIVOT, pos_y, {{0, linear, VIEW_BELOW}, {7, linear, VIEW_OF_DOME}})}),
               meanwhile({animate(CLIMBER, pos_xy, up_a_pillar_and_the_dome)}),
               film(PIVOT, CLIMBER)})
        .acts(grumpy("letter_cycle"))
        .acts({mark({"opn_backyard"})})
        .ends(reveal({"vid_backyard_vid_grumpy_static"}))
        .opens(show({"gfx_arbourroof_slapstick_zone"}))
        .then(idle(SITTING), say("after_clk_startclimbs"));
    step("get_harefoot");
}

void RmBackyard::grumpy_comes_down() {
    statics.VidStaticInit({.vid = {HANGING},
                           .owner = "zz_arbourroof",
                           .root = "obj_arbourroof_vid_grumpy_root_2",
                           .prg_true = {"use_slapstick"},
                           .prg_false = {"use_nippers_arbourroof"}});
    statics.VidStaticInit({.vid = {HANGING_AFAR, "vid_backyard_vid_grumpy_loca_static_2"},
                           .owner = name,
                           .root = GARLAND_AFAR,
                           .prg_true = {"use_slapstick"},
                           .prg_false = {"use_nippers_arbourroof"}});

    step("use_slapstick")
        .refuses(teases(SITTING, {"letter_cycle", "face_contorts_cycle", "laugh_cycle",
                                  "letter_cycle", "letter_cycle"}))
        .acts({without(SITTING), hear("aud_use_slapstick_backyard"),
               together({animate(PIVOT, pos_y,
                                 {{1, linear, VIEW_OF_DOME}, {2, linear, VIEW_OF_GARLAND}}),
                         film(PIVOT, "vid_arbourroof_vid_grumpy_petard")})})
        .ends(set(PIVOT, pos_y, VIEW_OF_GARLAND), remove({"vid_backyard_vid_grumpy_static"}),
              reveal({"spr_backyard_ball_click", "spr_arbourroof_ball3_sh"}))
        .opens(show({"spr_arbourroof_ball3", "gfx_arbourroof_nippers_arbourroof_zone"}))
        .then(idle(HANGING), idle(HANGING_AFAR), say("after_use_slapstick"));
    step("get_ball3").ends(remove({"spr_arbourroof_ball3_sh", "spr_backyard_ball_click"})).stays();

    constexpr char FALLING_LETTER[] = "vid_backyard_vid_letter";
    const Change cut = swap("spr_arbourroof_garland", "spr_arbourroof_garland_cut"),
                 cut_afar = swap("spr_backyard_garland_1", "spr_backyard_garland"),
                 letter = reveal({"spr_backyard_letter", "spr_arbour_abigailletter3_sh",
                                  "spr_arbour_abigailletter3"});
    step("use_nippers_arbourroof")
        .refuses(teases(HANGING, {"hanging_click"}))
        .begins(hide({GARLAND_AFAR})) // or he would hang there again when the zone has closed
        .acts({play("anm_arbourroof_anm", "nippers", "aud_use_nippers_arbourroof"),
               change(remove({"anm_arbourroof_anm"})), without(HANGING), without(HANGING_AFAR),
               change(cut), change(cut_afar), film(PIVOT, "vid_arbourroof_vid_grumpy_torn_garland"),
               close_zone(),
               together(
                   {film("obj_backyard_arbour", "vid_backyard_vid_grumpy_falls_teleport", "",
                         {.in = 0.2, .out = 0.3}),
                    film("obj_backyard_arbour", FALLING_LETTER, "", {.in = 0.2, .stays = true})}),
               change(remove({FALLING_LETTER})), change(letter),
               change(enter("gzz_backyard_arbour")),
               change(say("after_use_nippers_arbourroof_end")), wait(0.5)})
        .ends(cut, cut_afar, remove({"anm_arbourroof_anm"}), letter)
        .opens(show({"spr_arbour_abigailletter3"}))
        .stays();
}

void RmBackyard::arbour() {
    in_zone("arbour");
    step("get_mosaicmoon")
        .ends(
            remove({"spr_arbour_mosaicmoon_sh", "spr_backyard_moon", "spr_backyard_moon_shadow"}));

    // The letter counts as taken when it has been read.
    step("get_abigailletter3")
        .ends(remove({"spr_backyard_letter", "spr_arbour_abigailletter3_sh"}))
        .left_open()
        .leads_to({"clk_flashback33"});
    step("clk_flashback33")
        .acts({close_zone(),
               remember({.root = "obj_backyard_vid_flashback_abigail3",
                         .pictures = {{.film = "vid_backyard_vid_flashback_abigail3_1",
                                       .voice = "aud_flashback_34_voc",
                                       .sound = "aud_flashback_34",
                                       .env = "aud_entrypoint_env"},
                                      {.film = "vid_backyard_vid_flashback_abigail3_2",
                                       .voice = "aud_flashback_35_voc",
                                       .sound = "aud_flashback_35",
                                       .env = "aud_entrypoint_env"},
                                      {.film = "vid_backyard_vid_flashback_abigail3_3",
                                       .voice = "aud_flashback_36_voc",
                                       .sound = "aud_flashback_2"}}}),
               mark({"get_abigailletter3"})})
        .then(enter("gzz_backyard_arbour"), say("after_clk_flashback33"));

    const std::string shut = "spr_backyard_close_door", open = "spr_backyard_open_door",
                      light = "spr_backyard_open_light";
    step("use_crystalflower")
        .plays("anm_arbour_anm", "dooropen", "aud_use_crystalflower_backyard")
        .acts({close_zone(),
               together({fade(shut, 1, 0, 0.5), fade(open, 0, 1, 0.5), fade(light, 0, 1, 0.5)})})
        .ends(remove({shut}), set(open, alp, 1), set(light, alp, 1))
        .opens(show({"gho_backyard_icearbour"}));
    after("win_icearbour", hide({"gho_backyard_icearbour"}));
}

void RmBackyard::snow_path() {
    in_zone("snowpath");
    step("get_ball1").ends(remove({"spr_snowpath_ball_tr"}));

    const std::string map = "spr_snowpath_map_mini", shadow = "spr_snowpath_map_sh";
    const Objects mapped = {"obj_backyard_bbt_mapped_path", "obj_snowpath_bbt_mapped_path"};
    step("use_map")
        .begins(reveal({map, shadow}))
        .acts({together({fade(map, 0, 1, 0.5, "aud_use_map_backyard"), fade(shadow, 0, 1, 0.5)})})
        .ends(reveal({"spr_backyard_map"}), remove({"obj_snowpath_bbt_drift"}), show(mapped));
    puzzle("snowpath", snow_path_,
           {.needs = {"use_map"}, .opens = Puzzle::Opens::on_click, .own_win_sound = true})
        .acts({wait(0.5)})
        .ends(remove({"spr_backyard_drift"}), remove(mapped))
        .opens(open_ways({"grm_backyard_chapel"}, "backyard_drifted_path"),
               glow("grm_backyard_chapel"))
        .then([this] { whereabouts.CloseSubRoom(); });
}

// -- what only answers a click

/// Makes Grumpy do one of these deeds, chosen by chance.
Acts RmBackyard::teases(const char* figure, std::vector<std::string> deeds) {
    return {without(figure),
            [this, deeds = std::move(deeds)](const Services&, Action next) {
                run(*this, grumpy(engine.random.one_of(deeds)), std::move(next));
            },
            change(idle(figure))};
}

void RmBackyard::shake(const std::string& function, const std::string& sound) {
    const std::string sprite = "anm_backyard_anim_backyard_" + function;
    if (scene.get(sprite, playing) == 0) run(*this, {play(sprite, function, sound)});
}

const bool known = Modules::at<RmBackyard>("assets/levels/level/rm_backyard/mod_backyard");

} // namespace

} // namespace game
