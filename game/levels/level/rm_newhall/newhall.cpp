// Abigail's hall: her three-headed dog lies before the stairs, and the first of her letters is
// hidden over the fireplace.
#include "game/core/modules.h"
#include "game/levels/level/rm_newhall/stars.h"
#include "game/levels/level/rm_newhall/three_heads.h"
#include "game/places/around_films.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmNewhall : public Steps {
  public:
    explicit RmNewhall(const Services& services) : Steps(services, "rm_newhall") {}

    void Init() override {
        cold_wind();
        dog();
        star_box();
        first_letter();
        coffee_table();
        balcony();
        back_door();
        portrait();
    }
    void PreOpen() override { sound.SoundEnv("aud_newhall_env"); }

  private:
    void cold_wind();
    void dog();
    void star_box();
    void first_letter();
    void coffee_table();
    void balcony();
    void back_door();
    void portrait();

    ThreeHeads heads_{*this};
    LidOfStars stars_{*this};
};

void RmNewhall::cold_wind() {
    constexpr char FILM[] = "vid_newhall_vid_open", GROWLING[] = "aud_cerber_env";
    sound.SoundEnvInit(GROWLING, name, {"opn_newhall"}, {"win_cerber"});
    sound.SoundEnvInit("aud_zz_cerber_env", "zz_cerber", {"opn_newhall"}, {"win_cerber"});

    const Change on_guard = swap("spr_newhall_cerber_stand", "anm_newhall_anim_dog"),
                 casket = reveal({"spr_newhall_casket"});
    step("opn_newhall")
        .before_entry()
        .acts({tell({.video = FILM,
                     .sound = "aud_berta_casket",
                     .voice = "aud_berta_casket_voc",
                     .skip_after = 1.5,
                     .under = name,
                     .begins_after = 0.5}),
               change(hide_hud()), // until the film is gone
               change(on_guard), change(casket), fade(FILM, 1, 0, 0.3), change(show_hud())})
        .ends(on_guard, casket, remove({FILM}))
        .then([this, GROWLING] { sound.SoundEnv(GROWLING, Sound::Env::add); });
}

void RmNewhall::dog() {
    notes.NoteInit("spr_newhall_label_stand", "spr_newhall_tape_big",
                   {.remark = "txt_cerber_note", .silent = true});

    in_zone("cerber");
    constexpr char DOG[] = "anm_cerber_anm", PIPE[] = "obj_cerber_win_cerber_zoom",
                   NOTES[] = "obj_cerber_win_cerber_buttons";
    const Objects awake = {"anm_cerber_anm_body", "obj_cerber_win_cerber_heads"};
    step("get_letterscasket").ends(remove({"spr_newhall_casket"}));
    step("use_magicpipe")
        .plays(DOG, "use_pipe", "aud_use_magicpipe_newhall")
        .ends(pose(DOG, "pipe_static", 0), bring_to_light({NOTES}),
              reveal({"spr_newhall_magicpipe"}));
    puzzle("cerber", heads_, {.needs = {"use_magicpipe"}})
        .on(PIPE)
        .begins(set(PIPE, input, 0), remove({"obj_cerber_win_cerber_arrows"}))
        .acts({meanwhile({fade(NOTES, 1, 0, 0.3)}), hand_over(awake)})
        .plays(DOG, "dog_sleep", "aud_win_cerber")
        .ends(hide({PIPE}), remove({NOTES}), remove(awake), loop(DOG, "dog_sleep_static"),
              show({"obj_cerber_bbt_asleep", "obj_newhall_bbt_asleep"}),
              swap("anm_newhall_anim_dog", "anm_newhall_anim_dog_sleep"))
        .opens(open_ways({"grm_newhall_floor"}, "newhall_guarded_stairs"),
               glow("grm_newhall_floor"));
}

void RmNewhall::star_box() {
    in_zone("newfireplace");
    const std::string box = "anm_newfireplace_anm_box";
    const Requirements both = {"use_seastar1", "use_seastar2"};
    step("get_nimbus")
        .ends(remove({"obj_newfireplace_bbt_box"}))
        .opens(show({"gfx_newfireplace_seastar1_zone", "gfx_newfireplace_seastar2_zone"}));
    for (const std::string n : {"1", "2"})
        step("use_seastar" + n)
            .plays(box + "_star" + n, "use_star" + n, "aud_use_seastar1_newhall")
            .ends(swap(box + "_star" + n, "spr_newfireplace_box_star_" + n),
                  reveal({"spr_newhall_seastar" + n}));
    puzzle("newfireplace", stars_,
           {.needs = both, .opens = Puzzle::Opens::on_click, .own_win_sound = true})
        .begins(remove(numbered("spr_newfireplace_box_star_", 2)))
        .plays(box, "open_cap_box", "aud_win_newfireplace")
        .ends(remove({box, "spr_newhall_star_box"}), remove(numbered("spr_newhall_seastar", 2)),
              reveal({"spr_newhall_umbrella", "spr_newhall_sandpaper"}))
        .opens(show({"spr_newfireplace_umbrella", "spr_newfireplace_sandpaper"}));
    step("get_umbrella");
    step("get_sandpaper");
}

void RmNewhall::first_letter() {
    constexpr char REMINDER[] = "anm_newfireplace_anm_paper",
                   SHELF[] = "anm_newfireplace_anm_book_cap";
    notes.NoteInit(REMINDER, "spr_newfireplace_paper_big", {.remark = "txt_newfireplace_paper"});
    notes.NoteRelaseLock(REMINDER);

    const Requirements both = {"use_oldbook", "use_oldbook2"};
    const auto onto_the_shelf = [&](const std::string& use, const char* sprite,
                                    const char* function, const char* in_room) {
        step(use)
            .plays(sprite, function, "aud_use_oldbook_newhall")
            .ends(reveal({in_room}), when(both, {pose(SHELF, "push_book", 0),
                                                 remove(numbered("anm_newfireplace_anm_book", 2))}))
            .opens(when(both, {show({"gfx_newfireplace_hinrletter_zone"})}));
    };
    onto_the_shelf(both[0], "anm_newfireplace_anm_book1", "use_book2", "spr_newhall_book_left");
    onto_the_shelf(both[1], "anm_newfireplace_anm_book2", "use_book4", "spr_newhall_book_right");
    step("use_hinrletter")
        .plays(REMINDER, "use_paper", "aud_use_hinrletter_newhall")
        .ends(enable({REMINDER}), reveal({"spr_newhall_reminder"}))
        .opens(show({"gfx_newfireplace_clk_newfireplace1_zone"}));
    step("clk_newfireplace1").left_open().leads_to({"clk_newfireplace2"});
    step("clk_newfireplace2")
        .plays(SHELF, "push_book", "aud_clk_newfireplace1_newhall")
        .acts({mark({"clk_newfireplace1"})})
        .ends(
            set(REMINDER, input, 0),
            remove({"spr_newhall_cover_shelf", "spr_newhall_book_left", "spr_newhall_book_right"}),
            show({"obj_newfireplace_bbt_hiding_place"}))
        .opens(enable({"spr_newfireplace_abigailletter1"}));

    step("get_abigailletter1").left_open().leads_to({"clk_flashback31"});
    step("clk_flashback31")
        .acts({close_zone(),
               remember({.root = "obj_newhall_vid_flashback_root",
                         .pictures = {{.film = "vid_newhall_vid_flashback_1",
                                       .voice = "aud_flashback_31_voc",
                                       .sound = "aud_flashback_31",
                                       .env = "aud_river_env"},
                                      {.film = "vid_newhall_vid_flashback_2",
                                       .voice = "aud_flashback_32_voc",
                                       .sound = "aud_flashback_31"}}}),
               mark({"get_abigailletter1"})})
        .opens(enable({"spr_newfireplace_griffonhead"}))
        .then(enter("gzz_newhall_newfireplace"), say("after_clk_flashback31"));
    step("get_griffonhead").opens(enable({"spr_newfireplace_railroadpart"}));
    step("get_railroadpart");
}

void RmNewhall::coffee_table() {
    const std::string pig = "anm_coffeetable_anm_pig", bowl = "anm_coffeetable_anm_shugar";
    in_zone("coffeetable");
    step("use_twocoins")
        .plays(pig, "use_coin", "aud_use_twocoins_newhall")
        .ends(pose(pig, "pig_static", 0), swap("spr_newhall_casketpart1", "spr_newhall_pig"),
              reveal({"spr_newhall_casketpart2"}))
        .opens(bring_to_light({"spr_coffeetable_casketpart1"}));
    step("get_casketpart1").ends(remove({"spr_newhall_casketpart2"}));

    step("clk_shugar")
        .plays(bowl, "open_cup", "aud_open_sugarbowl")
        .ends(pose(bowl, "shugar_idle1", 0),
              swap("spr_newhall_cap_sugar", "spr_newhall_cap_sugar_off"))
        .opens(show({"gfx_coffeetable_spoon_zone"}));
    step("use_spoon")
        .plays(bowl, "use_spoon", "aud_use_spoon_newhall",
               {"spr_coffeetable_sugarspoon", "spr_coffeetable_newbutton1"})
        .opens(show({"spr_coffeetable_sugarspoon", "spr_coffeetable_newbutton1"}))
        .leads_to({"get_sugarspoon", "get_newbutton1"});
    step("get_sugarspoon");
    step("get_newbutton1");

    step("use_ball")
        .plays("anm_coffeetable_anm_balls", "use_ball", "aud_use_ball_newhall")
        .ends(swap("spr_newhall_box", "spr_newhall_box_cap"),
              reveal({"spr_newhall_nippers", "spr_newhall_balls"}))
        .opens(bring_to_light({"spr_coffeetable_nippers"}));
    step("get_nippers");
}

void RmNewhall::balcony() {
    in_zone("balcony");
    step("use_balconyhandle")
        .plays("anm_balcony_anm", "use_handle", "aud_use_balconyhandle_newhall")
        .ends(swap("spr_newhall_no_handle", "anm_newhall_anim_door_balcony"))
        .opens(show({"gfx_balcony_clk_balcony_zone"}));
    step("clk_balcony")
        .plays("anm_balcony_anm", "open_door", "aud_clk_balcony_newhall")
        .acts({meanwhile({close_zone()})})
        .plays("anm_newhall_anim_door_balcony", "open_balcony")
        .opens(show({"gho_newhall_winterbalcony"}));
    after("win_winterbalcony", hide({"gho_newhall_winterbalcony"}));
}

void RmNewhall::back_door() {
    in_zone("doortobackyard");
    const Requirements both = {"use_dragon1", "use_dragon2"};
    const std::string close_by = "obj_doortobackyard_dragons", afar = "obj_newhall_dragons";
    for (const std::string n : {"1", "2"})
        step("use_dragon" + n)
            .turns_round({close_by, afar})
            .plays("anm_doortobackyard_anm_dr" + n, "use_dragon" + n, "aud_use_dragon1_newhall")
            .ends(reveal({"spr_newhall_dragon_" + n}),
                  when(both, {remove({"obj_doortobackyard_clk_doortobackyard_zone"})}))
            .opens(when(both, {show({"gfx_doortobackyard_clk_doortobackyard_zone"})}));
    step("clk_doortobackyard")
        .acts({take_along({close_by})})
        .plays("anm_doortobackyard_anm", "door_open", "aud_open_doortobedroom")
        .acts({meanwhile({close_zone()}), take_along({afar})})
        .plays("anm_newhall_anim_door_backyard", "open_backyard")
        .ends(remove({close_by, afar}))
        .opens(show({"grm_newhall_backyard"}), glow("grm_newhall_backyard"));
}

/// The hero does not say whom the portrait shows until Jack himself has remembered.
void RmNewhall::portrait() {
    after("dlg_chapel_jack31", remove({"obj_newhall_bbt_boy"}), show({"obj_newhall_bbt_jack"}));
}

const bool known = Modules::at<RmNewhall>("assets/levels/level/rm_newhall/mod_newhall");

} // namespace

} // namespace game
