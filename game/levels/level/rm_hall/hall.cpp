// The hall of the Post House: a fir tree that wants to be lit, a wreath to be made, a cupboard with
// wings and the locked study.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmHall : public Steps {
  public:
    explicit RmHall(const Services& services) : Steps(services, "rm_hall") {
        offer("click_cat", &RmHall::click_cat);
        offer("click_tree", &RmHall::click_tree);
        offer("item_idle", &RmHall::item_idle);
    }

    void Init() override {
        fir_tree();
        wreath();
        sewing_machine();
        study_door();
        cupboard();
    }
    void PreOpen() override { sound.SoundEnv("aud_hall_env"); }
    void Open() override { make({tip("map1"), tip("hosparkles")}, *this); }

  private:
    void fir_tree();
    void wreath();
    void sewing_machine();
    void study_door();
    void cupboard();

    // What only answers a click.
    void click_cat();
    void click_tree();
    void item_idle(const std::string& name);
};

void RmHall::fir_tree() {
    notes.NoteInit("spr_hall_gift_small", "spr_hall_gift_big", {.remark = "txt_hall_note"});

    step("opn_hall");
    step("clk_flashback2")
        .acts({remember({.root = "obj_hall_vid_flashback_root",
                         .pictures = {{.film = "vid_hall_vid_flashback_4",
                                       .voice = "aud_flashback_4_voc",
                                       .sound = "aud_flashback_2"},
                                      {.film = "vid_hall_vid_flashback_5",
                                       .voice = "aud_flashback_5_voc",
                                       .sound = "aud_flashback_2"},
                                      {.film = "vid_hall_vid_flashback_6",
                                       .voice = "aud_flashback_6_voc",
                                       .sound = "aud_flashback_6"}}})})
        .opens(show({"gfx_hall_lighter_zone", "gzz_hall_cupboard", "gzz_hall_cabinetdoor",
                     "gzz_hall_onthewall", "gzz_hall_sewingmachine", "spr_hall_gift_small"}))
        .then(say("after_clk_flashback2"), tip("map1"));
    step("use_lighter")
        .plays("anm_hall_anim_fire_on", "fire_on", "aud_lighter")
        .ends(loop("anm_hall_anim_fire_on", "static_tree_light"),
              reveal({"fx_hall_sparks_light_on_fx"}))
        .opens(show({"gho_hall_underfirtreeho"}))
        .then(tip("hosparkles"));
    after("win_underfirtreeho", hide({"gho_hall_underfirtreeho"}));
}

void RmHall::wreath() {
    notes.NoteInit("spr_onthewall_book", "spr_onthewall_book_tr");
    notes.NoteRelaseLock("spr_onthewall_book");

    in_zone("onthewall");
    const std::string wreath = "anm_onthewall_anm", cones = "anm_onthewall_anm_use_cone",
                      berries = "anm_onthewall_anm_use_bunchofrowan";
    step("get_monogram");

    // The berries wait beside the wreath until it is their turn.
    const Change turn_of_berries =
        when({"use_bunchofrowan", "clk_apples"}, {show({"gfx_onthewall_clk_bunchofrowan_zone"})});
    step("use_bunchofrowan")
        .plays(berries, "use_bunchofrowan", "aud_cone")
        .ends(enable({"spr_onthewall_bunchofrowan_idle"}), reveal({"spr_hall_bunchofrowan"}))
        .opens(turn_of_berries);
    step("use_cone")
        .plays(cones, "use_cone", "aud_cone")
        .ends(reveal({"spr_hall_cone"}))
        .opens(show({"gfx_onthewall_clk_cone_zone"}));
    step("clk_cone")
        .acts({take_along({cones})})
        .plays(wreath, "use_click_cone", "aud_clk_cone")
        .ends(pose("spr_hall_wreath", "use_click_cone"),
              remove({cones, "spr_hall_cone", "spr_onthewall_apple_idle"}))
        .opens(show({"gfx_onthewall_clk_apples_zone"}));
    step("clk_apples")
        .plays(wreath, "use_click_apples", "aud_clk_cone")
        .ends(pose("spr_hall_wreath", "use_click_apples"),
              remove({"spr_onthewall_bunchofrowan_idle"}))
        .opens(turn_of_berries);
    step("clk_bunchofrowan")
        .acts({take_along({berries})})
        .plays(wreath, "use_click_bunchofrowan", "aud_clk_cone")
        .ends(pose("spr_hall_wreath", "use_click_bunchofrowan"),
              remove({berries, "spr_hall_bunchofrowan", "spr_onthewall_balloons_idle"}))
        .opens(show({"gfx_onthewall_clk_balloons_zone"}));
    step("clk_balloons")
        .plays(wreath, "use_click_balloons", "aud_clk_cone")
        .ends(pose("spr_hall_wreath", "use_click_balloons"), remove({"spr_onthewall_bow_idle"}))
        .opens(show({"gfx_onthewall_clk_bow_zone"}));
    step("clk_bow")
        .acts({take_along({"spr_onthewall_bow_tr"})})
        .plays(wreath, "use_click_bow", "aud_clk_tape")
        .ends(pose("spr_hall_wreath", "use_click_bow"),
              remove({"spr_onthewall_bow_tr", "spr_hall_wreath_stuff"}))
        .opens(show({"gfx_onthewall_clk_bow1_zone"}));
    step("clk_bow1")
        .plays(wreath, "use_click_bow1", "aud_make_knot")
        .ends(pose("spr_hall_wreath", "use_click_bow1"), remove({"spr_onthewall_tape_idle"}))
        .opens(show({"gfx_onthewall_clk_tape_zone"}));
    step("clk_tape")
        .plays(wreath, "use_click_tape", "aud_clk_tape2")
        .ends(pose("spr_hall_wreath", "use_click_tape"), remove({"spr_onthewall_snow_idle"}))
        .opens(show({"gfx_onthewall_clk_snow_zone"}));
    step("clk_snow")
        .plays(wreath, "use_click_snow", "aud_clk_bank_with_snow")
        .ends(loop(wreath, "end_christmaswreath"), set("spr_onthewall_book", input, 0),
              remove({"obj_onthewall_bbt_wreath"}),
              swap("spr_hall_wreath", "spr_hall_christmaswreath"))
        .opens(enable({wreath}));
    step("get_christmaswreath")
        .from(wreath)
        .ends(remove({"spr_onthewall_anm_shadow"}))
        .opens(enable({"spr_onthewall_lockpart4"}));
    step("get_lockpart4").ends(remove({"spr_hall_lockpart_wall"}));
}

void RmHall::sewing_machine() {
    in_zone("sewingmachine");
    step("get_lockpart1");
    const std::string box = "anm_sewingmachine_anim_use_deer";
    step("use_santasrendeer")
        .plays(box, "use_deer", "aud_santas_reindeer")
        .acts({fade(box, 1, 0, 0.4)})
        .ends(remove({box, "spr_hall_tr_deer"}),
              swap("spr_hall_cover_box", "spr_hall_box_cover_off"))
        .opens(enable({"spr_sewingmachine_buttons"}));
    step("get_buttons").then([this] { engine.mobile.call("rate"); });

    // Rust remover and cotton wool, in either order: the second one opens the cover.
    const Requirements both = {"use_solvent", "use_wadding"};
    const std::string remover = "anm_sewingmachine_use_detergent_1",
                      wool = "anm_sewingmachine_use_vata_1",
                      cover = "anm_sewingmachine_anim_open_cover";
    const auto open_with = [&](const std::string& lying, const char* function) {
        return Acts{
            play(lying, function, "aud_use_wadding"),
            together({fade(remover, 1, 0, 0.5), fade(wool, 1, 0, 0.5), play(cover, "clean")}),
            play(cover, "open_cover", "", {"spr_sewingmachine_needlthreads"})};
    };
    const auto opened_or = [&](Changes alone) {
        return when(
            both,
            {remove({remover, wool, "spr_hall_rust", "spr_hall_detergent", "spr_hall_vata"}),
             pose(cover, "open_cover"), swap("spr_hall_cover", "spr_hall_cover_opened"),
             reveal({"spr_hall_needlthreads"})},
            std::move(alone));
    };
    const Change needle = when(both, {show({"spr_sewingmachine_needlthreads"})});
    step("use_solvent")
        .acts({if_done({"use_wadding"}, open_with(wool, "use_detergent_2"),
                       {play(remover, "use_detergent_1", "aud_solvent")})})
        .ends(opened_or({pose(remover, "use_detergent_1"), reveal({"spr_hall_detergent"})}))
        .opens(needle);
    step("use_wadding")
        .acts({if_done({"use_solvent"}, open_with(remover, "use_vata_2"),
                       {play(wool, "use_vata_1", "aud_absorbent_cotton")})})
        .ends(opened_or({pose(wool, "use_vata_1"), reveal({"spr_hall_vata"})}))
        .opens(needle);
    step("get_needlthreads")
        .ends(reveal({"spr_hall_insulatingtape"}))
        .opens(bring_to_light({"spr_sewingmachine_insulatingtape"}));
    step("get_insulatingtape");
}

void RmHall::study_door() {
    in_zone("cabinetdoor");
    step("get_titmouse")
        .comes(Step::Comes::at_start)
        .acts({fade("spr_cabinetdoor_chain", 1, 0, 0.3)})
        .ends(remove({"spr_cabinetdoor_chain", "spr_hall_bird"}));
    step("use_lockpart")
        .begins(remove({"spr_hall_door_closed"}))
        .plays("anm_cabinetdoor_anm", "use_lockpar", "aud_lock_parts")
        .acts({meanwhile({close_zone()}), wait(0.3)})
        .plays("anm_hall_anim_open_door", "open_door")
        .opens(show({"grm_hall_cabinet"}), glow("grm_hall_cabinet"));
}

void RmHall::cupboard() {
    in_zone("cupboard");
    const std::string silver = "anm_cupboard_anim_use_silver_wing",
                      golden = "anm_cupboard_anim_use_goldenwing",
                      door = "anm_cupboard_open_right_door";
    step("get_thongs");
    step("use_silverwing")
        .acts({play(silver, "use_gold_wing", "aud_silver_wing"), hand_over({silver})})
        .plays(door, "open_right_door", "aud_cupboard_door_open")
        .ends(remove({silver, "spr_hall_right_wing", "spr_hall_trash_butterfly_body"}),
              swap("spr_hall_right_door_closed", "spr_hall_right_door_open"))
        .opens(
            enable({"spr_cupboard_brokenrackets", "spr_cupboard_bucket", "spr_cupboard_wadding"}));
    step("get_brokenrackets");
    step("get_bucket");
    step("get_wadding");
    step("use_goldenwing")
        .acts({meanwhile({wait(0.44), hear("aud_cupboard_door_open")})})
        .plays(golden, "use_silver_wing", "aud_silver_wing")
        .ends(swap("spr_hall_left_door_closed", "spr_hall_left_door_open"))
        .opens(enable({"spr_cupboard_smallaxe", "spr_cupboard_photo3"}));
    step("get_smallaxe");
    step("get_photo3");
}

// -- what only answers a click

void RmHall::click_cat() {
    const std::string cat = "anm_hall_anim_static_cat";
    if (scene.get(cat, Words::function) == "click_cat") return;
    sound.SoundSfx("aud_xx_cat");
    motion.play(cat, "click_cat", [this, cat] { motion.play(cat, "static_cat"); });
}

void RmHall::click_tree() {
    const std::string needles = "fx_hall_click_tree_fx";
    if (scene.exists(needles)) return;
    scene.create(needles, Kind::particles, name);
    scene.set(needles, Words::res, "assets/levels/level/rm_hall/click_tree_fx");
    scene.set(needles, input, 0);
    scene.set(needles, pos_xy, scene.get_place("gfx_hall_clk_tree"));
    motion.animate(needles, playing, {{2.3, linear, 1}, {3.3, linear, 0}}); // they fade
    timers.StartTimer(3.3, [this, needles] { scene.remove(needles); });
}

void RmHall::item_idle(const std::string& name) {
    if (motion.animating(name, alp)) return;
    sound.SoundSfx("aud_xx_onthewall");
    motion.animate(name, alp,
                   {{0, ease_in, 0}, {0.25, ease_out, 1}, {0.5, linear, 0}, {0.6, linear, 0}});
    const bool loose = progress.IsEventDone("clk_bow") && !progress.IsEventDone("clk_bow1");
    make({say(loose ? "onthewall_loose_ribbon" : "onthewall_not_yet")}, *this);
}

const bool known = Modules::at<RmHall>("assets/levels/level/rm_hall/mod_hall");

} // namespace

} // namespace game
