// The tailor's workshop, where the second act begins and ends. Peter sleeps over a coat that he was
// paid not to finish; Goody and the mice finish it for him.
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/levels/level/rm_workshop/bells.h"
#include "game/places/around_films.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char TABLE[] = "zz_sewingtable", GOODY[] = "spr_sewingtable_goodie_sit",
               HEM[] = "vid_sewingtable_vid_mother_static",
               HEM_LEAVES[] = "vid_sewingtable_vid_mother_out";

class RmWorkshop : public Steps {
  public:
    explicit RmWorkshop(const Services& services) : Steps(services, "rm_workshop") {
        offer("sewingtable_goodie_action", &RmWorkshop::sewingtable_goodie_action);
    }

    void Init() override {
        story();
        peter();
        sewing_table();
        goody_stays();
        coat();
        buffet();
        door_upstairs();
        street_door();
    }
    void PreOpen() override { sound.SoundEnv("aud_workshop_env"); }

  private:
    void story();
    void peter();
    void sewing_table();
    void goody_stays();
    void coat();
    void buffet();
    void door_upstairs();
    void street_door();

    void sewingtable_goodie_action();

    Bells bells_{*this};
};

void RmWorkshop::story() {
    step("opn_workshop");
    after("get_amuletelf4").opens(enable({"gfx_workshop_clk_workshopbertagoldvid_zone"}));
    step("clk_workshopbertagoldvid")
        .on_opening()
        .acts({tell({.video = "vid_workshop_bertagold",
                     .sound = "aud_bertagold",
                     .voice = "aud_bertagold_voc"})})
        .then(say("clk_workshopbertagoldvid"));
}

void RmWorkshop::peter() {
    in_zone("piter");
    step("get_amuletmonequin");
    step("use_pillow")
        .plays("anm_piter_anim_piter", "use_pillow", "aud_use_pillow_piter",
               {"spr_piter_piterdiary"})
        .ends(swap("spr_workshop_diary", "spr_workshop_pillow_used"))
        .opens(show({"spr_piter_piterdiary"}))
        .leads_to({"get_piterdiary"});
    step("get_piterdiary");
    step("use_candy")
        .plays("anm_piter_anim_candy", "use_candy", "aud_use_candy_piter")
        .ends(swap("spr_workshop_closed_candyhouse", "spr_workshop_opened_candyhouse"),
              reveal({"spr_workshop_key", "spr_workshop_torneddiplom"}))
        .opens(bring_to_light({"spr_piter_key", "spr_piter_torneddiplom"}));
    step("get_key");
    step("get_torneddiplom");
}

void RmWorkshop::sewing_table() {
    in_zone("sewingtable");
    step("clk_sewingtableanim")
        .on_opening()
        .acts({film(TABLE, "vid_sewingtable_vid_little_mouse", "aud_clk_sewingtableanim",
                    {.in = 0.2}),
               film(TABLE, "vid_sewingtable_vid_mother_in")})
        .ends(reveal({"spr_workshop_mouse_static", "spr_workshop_pillow", HEM}))
        .opens(bring_to_light({"spr_sewingtable_pillow"}),
               show({"gfx_sewingtable_sparkler_zone", "gfx_sewingtable_list_zone"}))
        .then(say("clk_sewingtableanim"));
    step("get_pillow");
    const std::string flame = "fx_aflamesparkler";
    step("use_sparkler")
        .acts({meanwhile({wait(1), change(reveal({flame}))})})
        .plays("anm_sewingtable_anim_use_sparkler", "use_sparkler", "aud_use_sparkler_sewingtable")
        .ends(remove({"anm_sewingtable_anim_use_sparkler"}))
        .opens(show({"spr_sewingtable_aflamesparkler"}))
        .leads_to({"get_aflamesparkler"});
    step("get_aflamesparkler").ends(remove({flame}));
}

/// Goody reads the list and sits down to sew; Pin takes her place. All of these steps count as done
/// when he is there.
void RmWorkshop::goody_stays() {
    constexpr char LIST[] = "anm_sewingtable_anim_use_list", PIN[] = "spr_sewingtable_mouse",
                   RIBBON[] = "spr_sewingtable_bell2";
    notes.NoteInit(LIST, "spr_sewingtable_list_big", {.remark = "txt_sewingtable_list"});
    notes.NoteRelaseLock(LIST);

    step("use_list")
        .plays(LIST, "use_list", "aud_use_list_sewingtable")
        .ends(reveal({"spr_workshop_list"}), enable({LIST}))
        .opens(enable({"gfx_workshop_dlg_workshop_goody2_zone"}))
        .left_open()
        .leads_to({"dlg_workshop_goody2"});

    in_room();
    step("dlg_workshop_goody2")
        .acts({close_zone(),
               talk({.dialog = "goody2",
                     .phrases = {{.voice = "aud_goody_3_voc",
                                  .acts = {play("anm_workshop_goody2", "give_bell")}}},
                     .closing = {.acts = {play("anm_workshop_goody2", "hand_end")},
                                 .gives = "get_bell2"}}),
               change(remove({HEM})), change(reveal({RIBBON})), change(attach(HEM_LEAVES, TABLE)),
               wait(0.5), change(enter("gzz_workshop_sewingtable")), wait(0.5)})
        .ends(reveal({RIBBON}))
        .left_open()
        .leads_to({"get_mouse"});
    step("get_bell2").begins(reveal({"spr_workshop_bell2"}));

    in_zone("sewingtable");
    const Act goody_gets_ready = call([this] { interface.SimonActiveCursor(); });
    step("get_mouse")
        .item("")
        .acts({goody_gets_ready, companion_jumps(), film(TABLE, HEM_LEAVES),
               change(reveal({PIN, GOODY})), hear("aud_get"), fly(PIN, COMPANIONS_PLACE),
               mark({"get_bell2", "use_list", "dlg_workshop_goody2"})})
        .ends(remove({PIN, HEM, "spr_workshop_mouse_static"}),
              reveal({GOODY, "spr_workshop_goodie_table"}),
              enable({"obj_sewingtable_goody_action_zone"}))
        .opens([this] { interface.LoadAnotherPrg(); },
               show({"gfx_sewingtable_whitethreads_zone", "gfx_sewingtable_clasp_zone",
                     "gfx_sewingtable_goldenthreads_zone", "gfx_sewingtable_sketch_zone",
                     "gfx_sewingtable_goldenbuttons_zone"}))
        .companion_returns();
}

/// Five things in any order; then Pin fetches Goody, and the last stitch wakes the tailor.
void RmWorkshop::coat() {
    struct Thing {
        std::string item, on_table, in_room;
    };
    const Thing things[] = {{"whitethreads", "use_white_thread", "spr_workshop_white_thread"},
                            {"clasp", "use_buckles", "spr_workshop_buckles"},
                            {"goldenthreads", "use_gold_thread", "spr_workshop_gold_thread"},
                            {"sketch", "use_sketch", "spr_workshop_eskiz"},
                            {"goldenbuttons", "use_buttons", "spr_workshop_buttons"}};
    Requirements all;
    Objects sewn_in;
    for (const Thing& thing : things) {
        all.push_back("use_" + thing.item);
        sewn_in.push_back(thing.in_room);
    }
    for (const auto& [item, on_table, in_room] : things)
        step("use_" + item)
            .plays("anm_sewingtable_anim_" + on_table, on_table, "aud_use_" + item + "_sewingtable")
            .ends(reveal({in_room}))
            .opens(when(all, {show({"gfx_sewingtable_elf_sewingtable_zone"})}))
            .then(when(all, {say("need_elf_sewingtable")}));

    const Change coat_is_gone = swap("spr_workshop_kaftan", "spr_workshop_no_kaftan"),
                 peter_is_gone = swap("obj_workshop_peter", "spr_workshop_no_peter"),
                 third_address = [this] { engine.calls.call("level_inv", "SetGoodball", {3}); };
    const std::string ball = "anm_workshop_2_ball";
    constexpr char HEM_ALONE[] = "spr_sewingtable_hem"; // with the coat
    step("use_elf_sewingtable")
        .begins(remove({"spr_workshop_goodie_table"}), remove(sewn_in))
        .acts({change(swap(GOODY, "spr_sewingtable_elf")), change(reveal({HEM_ALONE})),
               fly("spr_sewingtable_elf", COMPANIONS_PLACE), call([this] {
                   interface.LoadAnotherPrg("simon");
                   interface.SimonReturn();
               }),
               close_zone(), wait(0.5),
               tell({.video = "vid_workshop_outro",
                     .sound = "aud_outro_2lvl",
                     .voice = "aud_outro_2lvl_voc",
                     .subtitles = {{"srt_outro_2lvl_voc", 4.5, 6}}}),
               change(hide_hud()), // Jack speaks at once
               change(coat_is_gone), change(peter_is_gone), wait(0.5),
               talk({.dialog = "jack2",
                     .phrases = {{.voice = "aud_jack_frost_11_voc",
                                  .acts = {fade(ball, 0, 1, 0.5), play(ball, "spuce")}}}}),
               change(third_address), wait(1)})
        .ends(remove({GOODY, HEM_ALONE, "obj_sewingtable_goody_action_zone"}), coat_is_gone,
              peter_is_gone)
        .opens([this] { interface.LoadAnotherPrg(); }, third_address)
        .goes_to("rm_newyard");
}

void RmWorkshop::sewingtable_goodie_action() {
    static constexpr char SEWING[] = "vid_sewingtable_goodie_action_66";
    run(*this, {lock(), change(set(GOODY, visible, 0)), hear("aud_goodie_action_66"),
                film(TABLE, SEWING, "", {.stays = true}), call([this] {
                    motion.stop_video(SEWING);
                    scene.detach(SEWING);
                }),
                change(set(GOODY, visible, 1)), unlock()});
}

void RmWorkshop::buffet() {
    in_zone("buffet");
    const std::string cup = "anm_buffet_anim_door_cup", bulb = "anm_buffet_anim_door_bulb",
                      dark = "anm_buffet_anim_door_static", sparks = "fx_buffet_sparkles_fx";
    step("clk_buffetanim")
        .on_opening()
        .plays(cup, "cup_firstlook", "aud_clk_buffetanim")
        .ends(reveal({"spr_buffet_diarykey"}))
        .opens(show({"gfx_buffet_clk_buffetcup_zone"}))
        .then(say("clk_buffetanim"));
    step("clk_buffetcup")
        .acts({play(cup, "click_cup", "aud_clk_buffetcup"),
               // The film begins with Pin where the cup has stood over him.
               meanwhile({wait(0.1), change(pose(cup, "cup_end"))}),
               film("zz_buffet", "vid_buffet_mouse_run_35", "", {.out = 0.3})})
        .ends(pose(cup, "cup_end"), swap("spr_workshop_cup", "spr_workshop_cup_pos_2"),
              show({"obj_buffet_bbt_cup"}))
        .opens(show({"spr_buffet_diarykey"}))
        .then(say("clk_buffetcup"));
    step("get_diarykey");

    step("use_woodhorse")
        .plays("anm_buffet_anim_door_right", "open_door_right", "aud_use_woodhorse_buffet")
        .ends(swap("spr_workshop_door_right", "spr_workshop_door_right_open"))
        .opens(enable({"spr_buffet_sparkler", "spr_buffet_choppedfigure"}));
    step("get_sparkler");
    step("get_choppedfigure");

    step("use_bulb")
        .acts({meanwhile({together({fade(dark, 1, 0, 0.2), fade(sparks, 1, 0, 0.2)})})})
        .plays(bulb, "use_bulb", "aud_use_bulb_buffet")
        .ends(remove({dark, sparks}), swap("spr_workshop_shadow", "spr_workshop_bulb"),
              loop(bulb, "use_bulb_end"))
        .opens(show({"gfx_buffet_elfcleaner_zone"}));
    step("use_elfcleaner")
        .begins(remove({"spr_buffet_cobweb", "spr_buffet_dust", "spr_workshop_cobweb",
                        "spr_buffet_skewers_tr"}))
        .acts({film("zz_buffet", "vid_buffet_vid_goodie_clean_get_skewers_196",
                    "aud_use_elfcleaner_buffet"),
               change(reveal({"spr_buffet_elf"})), announce("get_skewers"),
               fly("spr_buffet_elf", COMPANIONS_PLACE), mark({"get_skewers"})})
        .companion_returns();
    step("get_skewers").begins(reveal({"spr_buffet_skewers"}));

    step("use_woodhorse2")
        .plays("anm_buffet_anim_door_left", "open_door_left", "aud_use_woodhorse2_buffet")
        .ends(swap("spr_workshop_door_left", "spr_workshop_door_left_open"))
        .opens(enable({"spr_buffet_rope", "spr_buffet_bear"}));
    step("get_rope");
    step("get_bear");
}

void RmWorkshop::door_upstairs() {
    in_zone("doortoup");
    const std::string door = "anm_workshop_anim_door_up";
    const Change open =
        when({"use_amuletmonequin", "use_hatamulet"}, {[this] { perform("clk_doortoupopen"); }});
    step("use_hatamulet")
        .plays("anm_doortoup_anim", "use_hat", "aud_use_hatamulet_doortoup")
        .ends(reveal({"spr_workshop_amulet_hat"}))
        .then(open);
    step("use_amuletmonequin")
        .plays("anm_doortoup_anim_2", "use_dummy", "aud_use_amuletmonequin_doortoup")
        .ends(reveal({"spr_workshop_amulet_dumy"}))
        .then(open);
    // This counts at once, since the charms are used up: a player who quits while the door swings
    // could not open it again.
    step("clk_doortoupopen")
        .begins(remove({"spr_workshop_amulet_hat", "spr_workshop_amulet_dumy"}))
        .acts({mark({"clk_doortoupopen"}), change(pose(door, "open_door_up", 0)),
               meanwhile({close_zone()})})
        .plays(door, "open_door_up", "aud_clk_doortoupopen")
        .opens(show({"grm_workshop_secondfloor"}), glow("grm_workshop_secondfloor"));
}

void RmWorkshop::street_door() {
    in_zone("doortostreet");
    const Requirements both = {"use_bell1", "use_bell2"};
    const auto hang = [&](const std::string& number, int in_chime) {
        const std::string sprite = "anm_doortostreet_anim_" + number;
        step("use_bell" + number)
            .plays(sprite, "use_bell_" + number, "aud_use_bell" + number + "_doortostreet")
            .ends(remove({sprite}), reveal({Bells::bell(in_chime), "spr_workshop_bell_" + number}))
            .opens(when(both, {enable({Bells::ROOT})}));
    };
    hang("1", 8);
    hang("2", 9);
    puzzle("sound", bells_, {.needs = both, .opens = Puzzle::Opens::with_zone})
        .begins(remove({"spr_workshop_bell_1", "spr_workshop_bell_2"}),
                swap("spr_workshop_bells_wrong", "spr_workshop_bells_done"))
        .acts({meanwhile({close_zone()})})
        .plays("anm_workshop_anim_door_street", "open_door_street")
        .opens(show({"grm_workshop_citystreets"}), glow("grm_workshop_citystreets"));
}

const bool known = Modules::at<RmWorkshop>("assets/levels/level/rm_workshop/mod_workshop");

} // namespace

} // namespace game
