// The upper floor of Abigail's house: the door to the attic, a Bear who is hungry and then lonely,
// a commode with a toy theatre on it, and an armchair with a maze.
#include "game/core/modules.h"
#include "game/levels/level/rm_floor/attic_door.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmFloor : public Steps {
  public:
    explicit RmFloor(const Services& services) : Steps(services, "rm_floor") {}

    void Init() override {
        step("opn_floor");
        attic_door();
        bear();
        toy_theatre();
        drawer();
        armchair();
        motion.loop("spr_floor_pendulum", ang,
                    {{0, ease_in_out, -0.25}, {0.9, ease_in_out, 0.25}, {1.8, ease_in_out, -0.25}});
    }
    void PreOpen() override { sound.SoundEnv("aud_hall_env"); }

  private:
    void attic_door();
    void bear();
    void toy_theatre();
    void drawer();
    void armchair();

    AtticDoor heads_{*this};
};

void RmFloor::attic_door() {
    in_zone("atticdoor");
    step("get_casketpart2")
        .ends(remove({"spr_floor_casket_part"}))
        .opens(show({"gfx_atticdoor_griffonhead_zone"}));
    step("use_griffonhead")
        .plays("anm_atticdoor_anim_2", "use_head", "aud_use_griffonhead_floor")
        .ends(reveal({"spr_floor_griffin_head"}), pose("anm_atticdoor_anim_2", "out_griffin", 0));
    puzzle("atticdoor", heads_, {.needs = {"use_griffonhead"}, .own_win_sound = true})
        .on("obj_atticdoor_mmg_root")
        .begins(set("obj_atticdoor_mmg_root", input, 0))
        .plays("anm_atticdoor_anim_win", "win", "aud_win_atticdoor")
        .acts({meanwhile({close_zone()}), wait(0.3)}) // the close-up covers the door until then
        .plays("anm_floor_anim_open", "open_attic")
        .opens(show({"grm_floor_attic"}), glow("grm_floor_attic"));
}

void RmFloor::bear() {
    notes.NoteInit("spr_bear_note", "spr_bear_note_big", {.remark = "zz_bear_note"});

    in_zone("bear");
    const std::string bear = "anm_bear_anim", charm = "spr_bear_amuletelf7";
    step("use_pretzel")
        // The charm comes with his paw.
        .acts({meanwhile({wait(1.6), change(reveal({charm})), fade(charm, 0, 1, 0.2)})})
        .plays(bear, "get_pretzel", "aud_use_pretzel_floor")
        .ends(swap("anm_floor_bear_hungry", "spr_floor_bear_gives"),
              reveal({"spr_floor_amuletelf7"}), pose(bear, "end_get_pretzel", 0))
        .opens(show({charm}));
    step("get_amuletelf7")
        .comes(Step::Comes::at_start)
        .plays(bear, "ask_bear", "aud_anim_bear")
        .ends(swap("spr_floor_bear_gives", "spr_floor_bear_lonely"),
              pose(bear, "idle_bear_bear", 0))
        .opens(show({"gfx_bear_beargirl_zone"}))
        .then(say("need_beargirl"));

    const Objects under_the_cloth = {"spr_bear_dough", "spr_bear_funnyracoon"};
    step("use_beargirl")
        .begins(reveal(under_the_cloth))
        .plays(bear, "get_bear", "aud_use_beargirl_floor")
        .ends(swap("spr_floor_bear_lonely", "spr_floor_bear_glad"),
              remove({"spr_floor_cloth", "obj_bear_bbt_cloth"}), show({"obj_bear_bbt_fed"}),
              reveal({"spr_floor_bear_girl", "spr_floor_funnyracoon", "spr_floor_dough"}))
        .opens(show(under_the_cloth));
    step("get_dough");
    step("get_funnyracoon");
}

/// The house and the boy take their places in either order; the second one opens the stage.
void RmFloor::toy_theatre() {
    in_zone("commode");
    const std::string cover = "anm_commode_anim";
    const Requirements both = {"use_toyhouse", "use_boytoy"};
    const auto place = [&](const std::string& use, const char* function, const std::string& toy) {
        step(use)
            .begins(reveal({"spr_commode_" + toy}))
            .plays(cover, function, "aud_use_toyhouse_floor")
            .acts(
                {if_last(both, {play(cover, "open_box", "aud_open_box2"), fade(cover, 1, 0, 0.4)})})
            .ends(reveal({"spr_floor_" + toy}),
                  when(both, {remove({cover, "spr_floor_house", "spr_floor_boy"}),
                              swap("spr_floor_casket_cover", "spr_floor_cover_off")}))
            .opens(when(both, {enable({"spr_commode_casketpart3", "spr_commode_drumstick"})}));
    };
    place(both[0], "use_house", "house");
    place(both[1], "use_kid", "boy");
    const Change both_taken =
        when({"get_casketpart3", "get_drumstick"}, {show({"obj_commode_bbt_stage"})});
    step("get_casketpart3").ends(both_taken);
    step("get_drumstick").ends(both_taken);
}

void RmFloor::drawer() {
    const std::string drawer = "anm_commode_anim_drawer";
    const Objects knobs = {"spr_floor_button_1", "spr_floor_button_2"};
    step("use_newbutton")
        .plays(drawer, "use_buttons", "aud_use_newbutton_floor")
        .ends(reveal(knobs))
        .opens(show({"gfx_commode_clk_newbutton1_zone", "gfx_commode_clk_newbutton2_zone"}));

    // Each knob has a function for being pressed first, and one for being pressed second.
    const Requirements both = {"clk_newbutton1", "clk_newbutton2"};
    const auto press = [&](const std::string& knob, const std::string& other) {
        step("clk_newbutton" + knob)
            .acts({hear("aud_press_button2"),
                   if_done({"clk_newbutton" + other},
                           {play(drawer, "click_button_" + knob + "_2"),
                            play(drawer, "open_pullbox", "aud_open_drawer")},
                           {play(drawer, "click_button_" + knob + "_1")})})
            .ends(when(both,
                       {remove(knobs), reveal({"spr_floor_open_pull_box", "spr_floor_dragon2"}),
                        pose(drawer, "open_pullbox")},
                       {pose(drawer, "click_button_" + other + "_2", 0)}))
            .opens(when(both, {bring_to_light({"spr_commode_dragon2"})}));
    };
    press("1", "2");
    press("2", "1");
    step("get_dragon2").begins(pose(drawer, "open_pullbox_end", 0));
}

void RmFloor::armchair() {
    in_zone("chair");
    const std::string maze = "gmg_floor_labyrinth";
    step("use_mouseready")
        .plays("anm_chair_anm", "use_mouse", "aud_use_mouseready_floor")
        .opens(show({maze}))
        .then(enter(maze));

    const Requirements prizes = {"get_slapstick", "get_ovalframe"};
    for (const std::string& prize : prizes) after(prize, when(prizes, {hide({maze})}));
}

const bool known = Modules::at<RmFloor>("assets/levels/level/rm_floor/mod_floor");

} // namespace

} // namespace game
