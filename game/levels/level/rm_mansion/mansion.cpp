// Before the mansion: Alex is worried about his daughter. A hole in the fence, a suit of armour, a
// burrow and a small window may help.
#include "game/core/modules.h"
#include "game/core/subroom.h"
#include "game/places/hover.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char CALLS[] = "aud_alex_calls_chloe_env";

class RmMansion : public Steps {
  public:
    explicit RmMansion(const Services& services) : Steps(services, "rm_mansion") {}

    void Init() override {
        alex();
        hole_in_the_fence();
        armour();
        burrow();
        small_window();
    }
    void PreOpen() override {
        sound.SoundEnv("aud_mansion_env");
        if (chloe_is_back())
            make({reveal({"anm_mansion_anim_loc_hloya"}), remove({"obj_mansion_alexwait1"})},
                 *this);
    }
    void Open() override {
        if (chloe_is_back()) perform("dlg_mansion_alex2");
    }

  private:
    void alex();
    void hole_in_the_fence();
    void armour();
    void burrow();
    void small_window();

    /// True from Chloe's return until her father has thanked the courier.
    bool chloe_is_back() const {
        return progress.IsEventDone("dlg_river_chloe2") &&
               !progress.IsEventDone("dlg_mansion_alex2");
    }
};

void RmMansion::alex() {
    constexpr char STANDS[] = "anm_mansion_anim_alex_static";
    const std::string gives = "anm_mansion_anim_alex1", pays = "anm_mansion_anim_alex2";
    sound.SoundEnvInit(CALLS, name, {}, {"dlg_river_chloe2"});

    step("opn_mansion");
    step("use_alexnote")
        .acts({call([this] { sound.SoundEnv(CALLS, Sound::Env::remove); }),
               talk({.dialog = "alex1",
                     .figure = STANDS,
                     .phrases = {{.voice = "aud_alex_1_voc", .acts = {play(gives, "give_doll")}}},
                     .closing = {.acts = {play(gives, "hand_end"), play(gives, "static")},
                                 .gives = "get_girlsdoll"}}),
               call([this] { sound.SoundEnv(CALLS, Sound::Env::add); }), mark({"get_girlsdoll"})})
        .leads_to({"dlg_mansion_alex1"});
    step("get_girlsdoll").begins(reveal({"spr_mansion_girlsdoll"}));
    step("dlg_mansion_alex1")
        .ends(enable({"obj_mansion_alexwait1"}))
        .opens(open_ways({"gzz_mansion_smallwindow", "gzz_mansion_burrow", "gzz_mansion_knight",
                          "gzz_mansion_fencehole"},
                         "mansion_first_alex"));
    step("dlg_mansion_alex2")
        .acts({talk({.dialog = "alex2",
                     .figure = STANDS,
                     .phrases = {{.voice = "aud_alex_2_voc", .acts = {play(pays, "give_money")}}},
                     .closing = {.acts = {play(pays, "hand_end"), play(pays, "static")},
                                 .gives = "get_moneybag2"}}),
               mark({"get_moneybag2"})})
        .ends(loop(STANDS, "static2"), loop("anm_mansion_anim_loc_hloya", "anim_hloya"),
              reveal({"anm_mansion_anim_loc_hloya"}), remove({"obj_mansion_alexwait1"}),
              show({"obj_mansion_bbt_together"}));
    step("get_moneybag2").begins(reveal({"spr_mansion_moneybag2"}));
}

void RmMansion::hole_in_the_fence() {
    static constexpr char DARK[] = "spr_fencehole_black", SMALL[] = "spr_fencehole_floweronchain",
                          LARGE[] = "spr_fencehole_floweronchain_big";
    // A click brings the flower closer, and the next one takes it. Leaving the zone puts it back.
    scene.set("gfx_fencehole_clk_floweronchain_zone", On::mouse_down, [this] {
        motion.animate(LARGE, scale_xy, {{0, linear, 0.5, 0.5}, {0.5, linear, 1, 1}});
        run(*this,
            {lock(), meanwhile({fade(DARK, 0, 0.5, 0.5)}), meanwhile({fade(SMALL, 1, 0, 0.5)}),
             fade(LARGE, 0, 1, 0.5), change(enable({DARK})), unlock()});
    });
    scene.set(DARK, On::mouse_down, [this] { perform("clk_floweronchain"); });
    on_hover(*this, DARK);
    subroom.Define("zz_fencehole", "Close", [this] {
        if (progress.IsEventDone("clk_floweronchain")) return;
        make({set(DARK, input, 0), set(DARK, alp, 0), set(SMALL, alp, 1), set(LARGE, alp, 0)},
             *this);
    });

    in_zone("fencehole");
    step("clk_floweronchain")
        .acts({meanwhile({fade(DARK, 0.5, 0, 0.5)})})
        .ends(set(DARK, input, 0))
        .leads_to({"get_floweronchain"});
    step("get_floweronchain")
        .flies(LARGE)
        .ends(remove({SMALL}))
        .opens(enable({"gfx_fencehole_sled_zone"}));
    step("use_sled")
        .acts({close_zone(), call([this] { sound.SoundEnv(""); }),
               tell({.video = "vid_mansion_move_to_the_river",
                     .sound = "aud_move_to_the_river",
                     .voice = "aud_move_to_the_river_voc",
                     .skip_after = 1})})
        .ends(reveal({"spr_mansion_track"}))
        .opens(show({"grm_mansion_river"}), glow("grm_mansion_river"))
        .then(cut_to("rm_river"));
}

void RmMansion::armour() {
    in_zone("knight");
    step("get_rasp");
    step("use_knighthelm")
        .plays("anm_knight_anm", "use_knighthelm", "aud_helmet")
        .ends(reveal({"spr_mansion_knight_head"}))
        .opens(show({"gho_mansion_knightho"}))
        .then(enter("gho_mansion_knightho"));
    after("win_knightho", hide({"gho_mansion_knightho"}), reveal({"spr_mansion_knight_dressed"}));
}

void RmMansion::burrow() {
    const std::string burrow = "anm_burrow_anm_anim";
    const Change weeps = swap("spr_mansion_mouse_at_home", "spr_mansion_mouse");
    in_zone("burrow");
    step("clk_anim")
        .on_opening()
        .acts({play(burrow, "anim", "aud_mouse_magpie"), change(weeps), close_zone(),
               change(remove({"spr_mansion_crown"})), play("anm_mansion_anim_crow_fly", "crow_fly"),
               change(enter("gzz_mansion_burrow")), wait(0.5), play(burrow, "anim1")})
        .ends(loop(burrow, "static_anim"),
              remove({"spr_mansion_crown", "anm_mansion_anim_crow_fly"}), weeps)
        .opens(show({"gfx_burrow_bread_zone"}));
    step("use_bread")
        .plays(burrow, "use_bread", "aud_bread")
        .ends(swap("spr_mansion_mouse", "spr_mansion_mouse_fed"),
              reveal({"spr_mansion_emerald", "spr_mansion_magnet", "spr_mansion_button"}),
              show({"obj_burrow_bbt_mouse", "obj_burrow_bbt_matchbox"}))
        .opens(bring_to_light({"spr_burrow_emerald", "spr_burrow_magnet", "spr_burrow_button"}));
    for (const std::string thing : {"emerald", "magnet", "button"}) step("get_" + thing);
}

void RmMansion::small_window() {
    const std::string shut = "anm_smallwindow_anm_light_window1",
                      open = "anm_smallwindow_anm_light_open";
    in_zone("smallwindow");
    step("use_firtree")
        .begins(remove({"obj_smallwindow_bbt_pane"}), reveal({open}))
        .acts({meanwhile({together({fade(shut, 1, 0, 0.3), fade(open, 0, 1, 0.3)})})})
        .plays("anm_smallwindow_anm_use_firtree", "use_firtree", "aud_christmastree")
        .ends(remove({shut}), swap("spr_mansion_shut_window", "spr_mansion_open_window"))
        .opens(show({"gfx_smallwindow_elf_smallwindow_zone"}));
    step("use_elf_smallwindow")
        .acts({hear("aud_goody_enter_29"),
               film("zz_smallwindow", "vid_smallwindow_vid_goody_enter_29", "",
                    {.in = 0.2, .out = 0.2})})
        .companion_stays()
        .opens(show({"gmg_mansion_seedmg"}))
        .then(enter("gmg_mansion_seedmg"));
    after("win_seedmg", hide({"gmg_mansion_seedmg"}));
}

const bool known = Modules::at<RmMansion>("assets/levels/level/rm_mansion/mod_mansion");

} // namespace

} // namespace game
