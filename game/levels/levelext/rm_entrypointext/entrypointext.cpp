// Ella's parlour, where the bonus chapter begins: the Fairy comes, and a gown has to be finished.
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/levels/levelext/rm_entrypointext/moon.h"
#include "game/levels/levelext/rm_entrypointext/stained_glass.h"
#include "game/places/around_films.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"
#include "game/rules/puzzles.h"

namespace game {

namespace {

class RmEntrypointext : public Steps {
  public:
    explicit RmEntrypointext(const Services& services) : Steps(services, "rm_entrypointext") {}

    void Init() override {
        arrival();
        gown();
        express_route();
        corridor_door();
        work_table();
        mirror();
        stove();
    }

    void PreOpen() override {
        if (progress.IsEventDone("opn_entrypointext")) ambience();
        moon_.lay_out();
        glass_.lay_out();
    }

  private:
    void arrival();
    void gown();
    void express_route();
    void corridor_door();
    void work_table();
    void mirror();
    void stove();

    void ambience() { sound.SoundEnv("aud_workshop_env"); }

    MoonAndRays moon_{*this};
    StainedGlass glass_{*this};
};

void RmEntrypointext::arrival() {
    step("opn_entrypointext")
        .before_entry()
        .acts({change(begin_dark(name)),
               tell({.video = "vid_entrypointext_vid_intro",
                     .sound = "aud_introext",
                     .voice = "aud_introext_voc",
                     .skip_after = 1}),
               change(light_up(name))})
        .then([this] { ambience(); });
    step("dlg_entrypointext_fairyext1")
        .acts({talk({.dialog = "fairyext1",
                     .figure = "obj_entrypointext_dlg_root",
                     .phrases = {{.voice = "aud_fairy_3_voc", .speaker = "fairy"},
                                 {.voice = "aud_cinderella_1_voc", .speaker = "cinderella"},
                                 {.voice = "aud_fairy_4_voc", .speaker = "fairy"}}})})
        .ends(swap("vid_entrypointext_fairy_sart_84", "spr_entrypointext_fairyext"))
        .opens(open_ways({"gzz_entrypointext_mirrorext", "gzz_entrypointext_tableext",
                          "gzz_entrypointext_secondfloordoorext", "gzz_entrypointext_dressext"},
                         "entrypointext_first_fairy"))
        .left_open()
        .leads_to({"get_fairyext"});
    step("get_fairyext")
        .item("")
        .acts({fly("spr_entrypointext_fairyext", COMPANIONS_PLACE),
               mark({"dlg_entrypointext_fairyext1"})})
        .brings([this] { interface.SimonAdd(); })
        .ends(remove({"spr_entrypointext_fairyext"}))
        .then([this] { interface.SimonReturn(); });
}

/// The gown's laces run away. When they are back, Morgana freezes the cat who is to sew them on.
void RmEntrypointext::gown() {
    in_zone("dressext");
    const Change back_to_the_gown = enter("gzz_entrypointext_dressext");
    step("clk_viddressext")
        .acts({close_zone(),
               tell({.video = "vid_entrypointext_vid_run_lace", .sound = "aud_run_lace"})})
        .ends(hide({"spr_entrypointext_krujeva"}), remove({"spr_dressext_dresslace_ok"}),
              reveal({"spr_entrypointext_snowmanpyramid_tr"}))
        .opens(show({"spr_dressext_snowmanpyramidext", "gfx_dressext_dresslaceext_zone"}))
        .then(back_to_the_gown, say("entrypoitext_after_laces"));
    step("get_snowmanpyramidext").ends(remove({"spr_entrypointext_snowmanpyramid_tr"}));
    step("use_dresslaceext")
        .begins(reveal_again({"spr_entrypointext_krujeva"}))
        .plays("anm_dressext_anm2", "dresslace", "aud_use_dresslaceext_entrypointext")
        .acts({close_zone(), tell({.video = "vid_entrypointext_vid_morgana_appear",
                                   .sound = "aud_morgana_appear",
                                   .voice = "aud_morgana_appear_voc"})})
        .ends(swap("anm_dressext_anm2", "spr_dressext_dresslace"),
              remove({"obj_entrypointext_bbt_simp", "spr_entrypointext_simpkin_mouses_static_147"}),
              reveal({"spr_entrypointext_cat", "spr_entrypointext_ice_normal",
                      "spr_entrypointext_ovenhandleext_tr"}))
        .opens(show({"gfx_dressext_catandmouseext_zone", "gzz_entrypointext_frozenext"}))
        .then(back_to_the_gown, say("entrypoitext_after_morgana_appear"));
    step("use_catandmouseext")
        .acts({together(
            {fade("spr_dressext_dresslace", 1, 0, 0.5, "aud_use_catandmouseext_entrypointext"),
             film("zz_dressext", "vid_dressext_simp_stitching_170", "", {.in = 0.5})})})
        .ends(
            remove({"spr_dressext_dresslace", "anm_dressext_anm", "spr_entrypointext_krujeva"}),
            swap("spr_entrypointext_dress", "spr_entrypointext_dress_sewn"),
            reveal({"obj_entrypointext_tailors", "obj_dressext_tailors", "spr_dressext_mouseext"}))
        .opens(show({"spr_dressext_cinderellastaffext"}))
        .then(say("entrypoitext_after_dress"));
    step("get_cinderellastaffext")
        .ends(remove({"spr_entrypointext_dress_sewn"}))
        .opens(enable({"spr_dressext_mouseext"}))
        .then(say("entrypointext_after_gown"));
    step("get_mouseext")
        .ends(remove({"vid_entrypointext_simp_3_mouse_static_79"}),
              hide({"gzz_entrypointext_dressext"}))
        .opens(show({"gfx_entrypointext_dlg_entrypointext_fairyext3_zone"}))
        .left_open()
        .leads_to({"dlg_entrypointext_fairyext3"});
}

/// The way to the other end of town. Ella takes it too, once the shop is open.
void RmEntrypointext::express_route() {
    in_room();
    constexpr char PORTAL[] = "vid_entrypointext_portal_appears_137"; // while it opens
    step("dlg_entrypointext_fairyext3")
        .acts({close_zone(),
               talk({.dialog = "fairyext3",
                     .phrases = {{.voice = "aud_fairy_5_voc"}, {.voice = "aud_fairy_6_voc"}}}),
               companion_jumps(), hear("aud_make_portal"),
               together(
                   {film(name, PORTAL, "", {.stays = true}),
                    film(name, "vid_entrypointext_fairy_portal_137", "", {.in = 0.3, .out = 0.3})}),
               mark({"get_mouseext"})})
        .ends(reveal({"obj_entrypointext_teleport"}),
              remove({PORTAL, "obj_entrypointext_bbt_door"}))
        .opens(show({"gho_entrypointext_portalext"}))
        .companion_returns()
        .then(say("entrypoitext_after_portal"));
    after("win_portalext")
        .opens(hide({"gho_entrypointext_portalext"}), show({"grm_entrypointext_nearshopext"}),
               glow("grm_entrypointext_nearshopext"));
    after("opn_shopext",
          remove({"spr_shopext_vid_cinderella_static", "obj_entrypointext_bbt_cind"}));
}

void RmEntrypointext::corridor_door() {
    in_zone("secondfloordoorext");
    step("get_screwdriverhandleext").opens(enable({"gfx_secondfloordoorext_snowmanext_zone"}));
    step("use_snowmanext")
        .plays("anm_secondfloordoorext_anm", "use_snowman", "aud_use_snowmanext_entrypointext")
        .acts({change(pose("anm_entrypointext_anim_door", "open_coridor_door", 0)), close_zone()})
        .plays("anm_entrypointext_anim_door", "open_coridor_door")
        .opens(show({"grm_entrypointext_corridorext"}), glow("grm_entrypointext_corridorext"));
}

void RmEntrypointext::work_table() {
    in_zone("tableext");
    step("get_mulledwineext");
    step("get_snowmanbodyext");

    // The lid is already shown close up when the ray is put in.
    step("use_sunrayext")
        .acts({hear("aud_use_sunrayext_entrypointext"),
               change(reveal({"obj_tableext_win_worktableext_zoom"})),
               call([this] { puzzles.MiniGameShow("worktableext"); }),
               change(pose("anm_tableext_anm_ray", "use_sunray", 0)), wait(0.5)})
        .plays("anm_tableext_anm_ray", "use_sunray")
        .ends(swap("anm_tableext_anm_ray", "spr_tableext_ray_1"),
              reveal({"spr_tableext_cover_ee", "spr_entrypointext_cover_ee"}));
    puzzle("worktableext", moon_,
           {.needs = {"use_sunrayext"}, .opens = Puzzle::Opens::on_click, .won_at_once = true})
        .begins(remove(
            {"spr_tableext_cover_ee", "spr_tableext_cover_moon", "spr_entrypointext_cover_ee"}))
        .acts({change(pose("anm_tableext_anm_cover", "end_mmg", 0)), wait(1)})
        .plays("anm_tableext_anm_cover", "end_mmg")
        .ends(swap("spr_entrypointext_cover", "spr_entrypointext_cover_open"),
              reveal({"spr_entrypointext_mousefigureext1", "spr_entrypointext_matchesext"}))
        .opens(bring_to_light({"spr_tableext_mousefigureext1", "spr_tableext_matchesext"}));
    step("get_mousefigureext1");
    step("get_matchesext");

    step("use_amuletmittenext")
        .plays("anm_tableext_anm_box", "use_amuletmitten", "aud_use_amuletmittenext_entrypointext")
        .ends(swap("spr_entrypointext_table_box_in", "spr_entrypointext_table_box_out"),
              reveal({"spr_entrypointext_lockpickext", "spr_entrypointext_towerext"}))
        .opens(bring_to_light({"spr_tableext_lockpickext", "spr_tableext_towerext"}));
    step("get_lockpickext");
    step("get_towerext");
}

void RmEntrypointext::mirror() {
    in_zone("mirrorext");
    step("get_snowmanheadext");

    const Objects behind_the_grille = {"spr_mirrorext_boltext", "spr_mirrorext_plasticineext",
                                       "spr_mirrorext_mousefigureext2"};
    step("use_screwdriverext_mirrorext")
        .plays("anm_mirrorext_anm_vent", "use_screwdriver", "aud_use_screwdriverext_mirrorext",
               behind_the_grille)
        .ends(remove({"anm_mirrorext_anm_vent", "spr_entrypointext_vent"}),
              reveal({"spr_entrypointext_boltext", "spr_entrypointext_plasticineext",
                      "spr_entrypointext_mousefigureext2"}))
        .opens(show(behind_the_grille));
    step("get_boltext");
    step("get_plasticineext");
    step("get_mousefigureext2");

    const Objects loose = StainedGlass::seen_from_afar(false),
                  in_lid = StainedGlass::seen_from_afar(true);
    step("use_coloredglassext")
        .plays("anm_mirrorext_anm_idle_box", "use_coloredglass",
               "aud_use_coloredglassext_entrypointext")
        .ends(remove({"anm_mirrorext_anm_idle_box"}), reveal(loose));
    puzzle(
        "mirrorext", glass_,
        {.needs = {"use_coloredglassext"}, .opens = Puzzle::Opens::on_click, .won_at_once = true})
        .begins(remove(loose), remove(in_lid))
        .plays("anm_mirrorext_anm_idle_box2", "end_coloredglass")
        .ends(swap("spr_entrypointext_mirror_box", "spr_entrypointext_mirror_box_open"),
              reveal({"spr_entrypointext_scissorspartext", "spr_entrypointext_deerhornsext"}))
        .opens(bring_to_light({"spr_mirrorext_scissorspartext", "spr_mirrorext_deerhornsext"}));
    step("get_scissorspartext");
    step("get_deerhornsext");

    step("use_tweezersext")
        .plays("anm_mirrorext_anm_use_tweezers", "use_tweezers",
               "aud_use_tweezersext_entrypointext")
        .ends(remove({"anm_mirrorext_anm_use_tweezers"}),
              reveal({"spr_entrypointext_bowext", "spr_entrypointext_cogext2"}))
        .opens(show({"spr_mirrorext_bowext", "spr_mirrorext_cogext2"}));
    step("get_bowext");
    step("get_cogext2");
}

/// Bobbin is thawed, rubbed dry and taken along.
void RmEntrypointext::stove() {
    in_zone("frozenext");
    const std::string zone = "zz_frozenext", wet = "vid_frozenext_vid_simp_static_61";
    step("get_ovenhandleext").ends(remove({"spr_entrypointext_ovenhandleext_tr"}));
    step("use_hotmulledwineext")
        .acts({together(
                   {fade("spr_frozenext_ice", 1, 0, 0.5, "aud_use_hotmulledwineext_entrypointext"),
                    film(zone, "vid_frozenext_simp_unfreez_150", "", {.in = 0.2})}),
               film(zone, "vid_frozenext_vid_simp_turn_37")})
        .ends(remove({"spr_frozenext_ice", "spr_entrypointext_ice_normal"}), attach(wet, zone),
              swap("spr_entrypointext_cat", "spr_entrypointext_simp_wait_static_61"))
        .opens(show({"gfx_frozenext_towelext_zone"}));
    step("use_towelext")
        .begins(remove({wet}))
        .acts({hear("aud_use_towelext_entrypointext"), film(zone, "vid_frozenext_simp_wipe_221")})
        .ends(swap("spr_entrypointext_simp_wait_static_61",
                   "spr_entrypointext_simp_wait_pick_static_76"))
        .opens(show({"spr_frozenext_catandmouseext"}));
    step("get_catandmouseext").ends(remove({"spr_entrypointext_simp_wait_pick_static_76"}));
}

const bool known =
    Modules::at<RmEntrypointext>("assets/levels/levelext/rm_entrypointext/mod_entrypointext");

} // namespace

} // namespace game
