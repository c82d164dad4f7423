// In front of the Post House: a snowy street, where the parcel has frozen to the ground and the
// story begins. The act ends here too, when the postage is paid.
#include "game/core/modules.h"
#include "game/core/subroom.h"
#include "game/interface/interface.h"
#include "game/places/around_films.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"
#include "game/presentation/video_statics.h"

namespace game {

namespace {

constexpr char JACK[] = "vid_entrypoint_jack_vid_root_frost_prime_static";
constexpr char JACK_ROOT[] = "obj_entrypoint_jack_vid_root";

// The courier's case, and what lies in it.
constexpr char LID[] = "anm_case_case_anm_case", PAPERS[] = "anm_case_case_anm_case_doc",
               CAKE[] = "anm_case_case_anm_case_cake", THERMOS[] = "anm_case_case_anm_case_termos",
               BOX[] = "anm_case_case_anm_case_box";

class RmEntrypoint : public Steps {
  public:
    explicit RmEntrypoint(const Services& services) : Steps(services, "rm_entrypoint") {}

    void Init() override {
        arrival();
        way_to_the_street();
        parcel();
        case_lid();
        case_papers();
        case_food();
        case_box();
        end_of_the_act();
        window();
        house_door();
        mailbox();
        snowman();
    }
    void PreOpen() override {
        if (progress.IsEventDone("opn_entrypoint")) ambience();
    }
    void Open() override {
        make({tip("question"), tip("zz"), tip("task"), tip("hint"), tip("navigation"),
              tip("deploy"), tip("goody")},
             *this);
    }

  private:
    void arrival();
    void way_to_the_street();
    void parcel();
    void case_lid();
    void case_papers();
    void case_food();
    void case_box();
    void end_of_the_act();
    void window();
    void house_door();
    void mailbox();
    void snowman();

    void ambience() { sound.SoundEnv("aud_entrypoint_env"); }
    void good_ball(int look) { engine.calls.call("level_inv", "SetGoodball", {look}); }
};

void RmEntrypoint::arrival() {
    std::vector<std::string> idle(10, JACK), sounds(10);
    idle.insert(idle.end(), 2, "vid_entrypoint_jack_vid_root_frost_static1");
    sounds.insert(sounds.end(), 2, "aud_frost_static1");
    statics.VidStaticInit({.vid = idle,
                           .owner = name,
                           .root = JACK_ROOT,
                           .sfx = sounds,
                           .prg_true = {"opn_entrypoint"},
                           .prg_false = {"dlg_entrypoint_jack1"}});
    const double aloft = scene.get(JACK_ROOT, pos_y); // he rides on the wind
    motion.loop(
        JACK_ROOT, pos_y,
        {{0, ease_in_out, aloft}, {1.8, ease_in_out, aloft - 18}, {3.6, ease_in_out, aloft}});

    step("opn_entrypoint")
        .before_entry()
        .acts({change(begin_dark(name)),
               tell({.video = "vid_entrypoint_vid_intro",
                     .sound = "aud_intro",
                     .voice = "aud_intro_voc",
                     .skip_after = 1}),
               change(light_up(name)), call([this] { statics.VidStaticPlay(JACK); }),
               fade("vid_entrypoint_vid_intro", 1, 0, 0.4)})
        .then([this] { ambience(); });
    step("dlg_entrypoint_jack1")
        .acts({call([this] { statics.VidStaticHide(JACK); }),
               talk({.dialog = "jack",
                     .figure = JACK_ROOT,
                     .phrases = {{.voice = "aud_jack_frost_1_voc"},
                                 {.voice = "aud_jack_frost_2_voc",
                                  .acts = {play("anm_entrypoint_ball", "anim1")}},
                                 {.voice = "aud_jack_frost_3_voc",
                                  .acts = {play("anm_entrypoint_ball", "anim2", "aud_ball_anim")}},
                                 {.voice = "aud_jack_frost_4_voc",
                                  .acts = {fade("anm_entrypoint_ball", 1, 0, 0.5),
                                           play("anm_entrypoint_jack", "give_ball")}}},
                     .closing = {.acts = {play("anm_entrypoint_jack", "give_ball1"),
                                          play("anm_entrypoint_jack", "static")},
                                 .gives = "get_goodball"}}),
               call([this] { statics.VidStaticDetach(JACK); }),
               film(JACK_ROOT, "vid_entrypoint_jack_vid_root_frost_esc", "aud_frost_esc",
                    {.out = 0.5}),
               mark({"get_goodball"})})
        .opens(
            enable({"gfx_entrypoint_snowshoes_zone", "gfx_entrypoint_smallaxe_zone"}),
            open_ways({"gzz_entrypoint_snowman", "gzz_entrypoint_mailbox",
                       "gzz_entrypoint_housedoor", "gzz_entrypoint_window", "gzz_entrypoint_case"},
                      "entrypoint_first_jack"))
        .then(say("after_dlg_entrypoint_jack1"), tip("question"));
    step("get_goodball").begins(reveal({"spr_entrypoint_goodball"}));
}

void RmEntrypoint::way_to_the_street() {
    const Change street = when({"use_snowshoes", "use_photoadress"},
                               {show({"grm_entrypoint_street"}), glow("grm_entrypoint_street")});
    step("use_smallaxe")
        .plays("anm_entrypoint_anim_hol_brench", "anim_hol_brench1", "aud_small_axe",
               {"spr_entrypoint_branch"})
        .ends(pose("anm_entrypoint_anim_hol_brench", "anim_hol_brench_end", 0))
        .opens(show({"spr_entrypoint_branch"}))
        .leads_to({"get_branch"});
    step("get_branch");
    step("use_snowshoes")
        .plays("anm_entrypoint_anim_use_snegostup", "anim_use_snegostup", "aud_snowshoes")
        .opens(show({"gfx_entrypoint_photoadress_zone"}), street);
    step("use_photoadress")
        .begins(reveal({"spr_entrypoint_tr_photoadress"}))
        .acts({hear("aud_photoadress")})
        .opens(street)
        .then(enter("grm_entrypoint_street"));
}

void RmEntrypoint::parcel() {
    notes.NoteInit(
        "spr_entrypoint_gift", "spr_entrypoint_gift_big",
        {.when_read =
             [this] {
                 make({say(progress.IsEventDone("clk_flashback1") ? "txt_entrypoint_gift2"
                                                                  : "txt_entrypoint_gift")},
                      *this);
             },
         .silent = true});
}

void RmEntrypoint::case_lid() {
    subroom.Define("zz_case", "Open", [this] { make({tip("get")}, *this); });

    in_zone("case");
    step("get_amuletelf1")
        .ends(remove({"spr_entrypoint_tr_amuletelf1"}))
        .opens(enable({"gfx_case_goldenfeather_case_zone"}));
    step("use_goldenfeather_case")
        .plays(LID, "use_feather", "aud_golden_feather")
        .ends(pose(LID, "open_cover", 0),
              swap("spr_entrypoint_tr_cover", "spr_entrypoint_tr_thawed"))
        .opens(show({"gfx_case_clk_casefeather_zone"}))
        .then(tip("hint"));
    step("clk_casefeather")
        .plays(LID, "open_cover", "aud_open_case")
        .ends(remove({LID, "spr_entrypoint_tr_thawed"}),
              reveal({PAPERS, CAKE, THERMOS, BOX, "spr_entrypoint_tr_open",
                      "spr_entrypoint_box_cover", "spr_entrypoint_tr_tee",
                      "spr_entrypoint_cakepaper"}))
        .opens(show(
            {"gfx_case_clk_flashback1_zone", "obj_case_bbt_papers_first", "obj_case_bbt_sock"}));
}

void RmEntrypoint::case_papers() {
    notes.NoteInit("spr_case_note_small", "spr_case_note_big", {.remark = "txt_case_note"});

    in_zone("case");
    step("clk_flashback1")
        .plays(PAPERS, "use_document_flashback1", "aud_open_folder")
        .acts({meanwhile({close_zone()}),
               remember({.root = "obj_entrypoint_vid_flashback_root",
                         .pictures = {{.film = "vid_entrypoint_vid_flashback_1",
                                       .voice = "aud_flashback_1_voc",
                                       .sound = "aud_flashback_1"},
                                      {.film = "vid_entrypoint_vid_flashback_2",
                                       .voice = "aud_flashback_2_voc",
                                       .sound = "aud_flashback_2"},
                                      {.film = "vid_entrypoint_vid_flashback_3",
                                       .voice = "aud_flashback_3_voc",
                                       .sound = "aud_flashback_2"}}})})
        .ends(pose(PAPERS, "end_document1", 0),
              show({"spr_case_note_small", "obj_case_bbt_papers"}),
              remove({"obj_case_bbt_papers_first"}))
        .opens(show({"spr_case_paper", "gfx_case_clk_cakepaper_zone",
                     "gfx_case_giftknife_case_zone", "gfx_case_monogram_zone"}))
        .then(enter("gzz_entrypoint_case"), say("after_clk_flashback1"));
    step("get_paper")
        .comes(Step::Comes::at_start)
        .plays(PAPERS, "close_document", "aud_close_folder")
        .opens(show({"gfx_case_moneybag_zone"}));
}

void RmEntrypoint::case_food() {
    in_zone("case");
    step("clk_cakepaper")
        .plays(CAKE, "click_cakepaper", "aud_open_cake")
        .ends(pose(CAKE, "end_cakepaper", 0),
              swap("spr_entrypoint_cakepaper", "spr_entrypoint_cake"))
        .opens(show({"spr_case_cake"}));
    step("get_cake");
    step("use_giftknife_case")
        .plays(THERMOS, "use_giftknife", "aud_gift_knife1")
        .opens(show({"spr_case_thermos"}));
    step("get_thermos").ends(pose(THERMOS, "end_thermos", 0), remove({"spr_entrypoint_tr_tee"}));
}

void RmEntrypoint::case_box() {
    in_zone("case");
    const auto taken = [](const char* alone) {
        return when({"get_lighter", "get_lockpart2"}, {pose(BOX, "end_monogram", 0)},
                    {pose(BOX, alone, 0)});
    };
    step("use_monogram")
        .plays(BOX, "use_monogram", "aud_monogram")
        .ends(swap("spr_entrypoint_box_cover", "spr_entrypoint_tr_box"),
              reveal({"spr_entrypoint_lighter", "spr_entrypoint_lockpart2"}))
        .opens(bring_to_light({"spr_case_lighter", "spr_case_lockpart2"}));
    step("get_lighter").ends(taken("end_monogram1"));
    step("get_lockpart2").ends(taken("end_monogram2"));
}

void RmEntrypoint::end_of_the_act() {
    in_zone("case");
    step("use_moneybag")
        .plays("anm_case_case_anm_case_money", "use_moneybag", "aud_moneybags")
        .ends(reveal({"spr_entrypoint_postage"}))
        .left_open()
        .leads_to({"clk_outro1"});
    step("clk_outro1")
        .acts({meanwhile({close_zone()}),
               tell({.video = "vid_entrypoint_vid_outro",
                     .sound = "aud_outro",
                     .voice = "aud_outro_voc"}),
               change(hide_hud()), // Jack speaks at once
               // The courier's shadow is free again.
               change(remove({"spr_entrypoint_orrinn", "spr_entrypoint_gift",
                              "anm_entrypoint_anim_orrin_st"})),
               wait(0.5),
               talk({.dialog = "jack1",
                     .phrases = {{.voice = "aud_jack_frost_6_voc",
                                  .acts = {play("anm_entrypoint_ball1", "house")}},
                                 {.voice = "aud_jack_frost_7_voc"}}}),
               tell({.video = "vid_entrypoint_teleport", .sound = "aud_teleport"}),
               mark({"use_moneybag"})})
        .ends(remove(
            {"spr_entrypoint_orrinn", "spr_entrypoint_gift", "anm_entrypoint_anim_orrin_st"}))
        .opens([this] { good_ball(2); })
        .then(cut_to("rm_workshop"));
}

void RmEntrypoint::window() {
    in_zone("window");
    step("get_cone1")
        .ends(remove({"spr_entrypoint_tr_cone1"}))
        .opens(enable({"gfx_window_elf_window_zone"}));
    step("use_elf_window")
        .acts({meanwhile({fade("anm_window_anm", 1, 0, 0.5)}),
               film("zz_window", "vid_window_openwindow_116", "aud_openwindow_116", {.in = 0.5}),
               change(reveal({"spr_window_elf"})), change(pose("anm_window_anm", "window_open")),
               change(set("anm_window_anm", alp, 1)), fly("spr_window_elf", COMPANIONS_PLACE)})
        .ends(pose("anm_window_anm", "window_open"), reveal({"spr_entrypoint_tr_windows_open"}),
              remove({"spr_window_elf"}))
        .opens(show({"grm_entrypoint_hall"}), glow("grm_entrypoint_hall"))
        .then(tip("navigation"));
}

void RmEntrypoint::house_door() {
    constexpr char HUNGRY[] = "vid_housedoor_evilfreez_static_51",
                   EATS[] = "vid_housedoor_goodcake_0_416",
                   FED[] = "vid_housedoor_goodfeez_static_66";
    const auto again = [](const std::string& film) {
        return [film](const Services& s, Action next) {
            s.motion.stop_video(film);
            s.motion.play_video(film, std::move(next));
        };
    };
    in_zone("housedoor");
    step("get_casket")
        .comes(Step::Comes::at_start)
        .begins(remove({"spr_entrypoint_casket", "obj_housedoor_bbt_shut"}))
        .acts(
            {film("zz_housedoor", "vid_housedoor_doorfreeze_341", "aud_doorfreeze_341",
                  {.in = 0.5, .stays = true}),
             change(reveal({"spr_entrypoint_doorman_cross"})), meanwhile({close_zone()}),
             film(name, "vid_entrypoint_grumpy_street_esc", "aud_grumpy_street_esc", {.in = 0.3})})
        .brings([this] { interface.WidgetAdd(InterfaceWidget_Cube, -999); })
        .ends(reveal({"spr_entrypoint_doorman_cross"}), remove({"vid_housedoor_doorfreeze_341"}),
              attach(HUNGRY, "zz_housedoor"))
        // The box is reached by its button. Hints need a gate to it, which nobody sees.
        .opens(enable({"gmg_entrypoint_casket"}), show({"gfx_housedoor_cake_zone"}))
        .then(enter("gzz_entrypoint_housedoor"), tip("deploy"));

    step("use_cake")
        .refuses({hear("aud_evilfreez_static_51"), again(HUNGRY)})
        .begins(remove({HUNGRY}))
        .acts({film("zz_housedoor", EATS, "aud_goodcake_0_130", {.stays = true}),
               announce("get_cherry"),
               film("zz_housedoor", "vid_housedoor_goodcake_1_416", "", {.in = 0.2}),
               announce("get_postalcheck"), film("zz_housedoor", "vid_housedoor_goodcake_2_416"),
               mark({"get_cherry", "get_postalcheck"})})
        .ends(remove({EATS}), attach(FED, "zz_housedoor"),
              swap("spr_entrypoint_doorman_cross", "spr_entrypoint_doorman_fed"))
        .opens(show({"gfx_housedoor_thermos_zone"}))
        .then(say("after_use_cake_end"));
    step("get_cherry").begins(reveal({"spr_housedoor_cherry"}));
    step("get_postalcheck").begins(reveal({"spr_housedoor_postalcheck"}));

    step("use_thermos")
        .refuses({hear("aud_goodfeez_static_66"), again(FED)})
        .begins(remove({FED}), swap("spr_entrypoint_doorman_fed", "spr_entrypoint_tr_ice"),
                reveal({"spr_entrypoint_elf"}))
        .acts({hear("aud_elf_free_102"),
               film("zz_housedoor", "vid_housedoor_elf_free_102", "", {.stays = true}),
               close_zone()})
        .ends(reveal({"spr_housedoor_elf", "spr_housedoor_ice"}))
        .left_open()
        .leads_to({"dlg_entrypoint_goody"});
    step("dlg_entrypoint_goody")
        .on("spr_housedoor_elf")
        .acts({talk({.dialog = "goody",
                     .figure = "spr_entrypoint_elf",
                     .phrases = {{.voice = "aud_goody_1_voc"}, {.voice = "aud_goody_2_voc"}}}),
               wait(0.5), change(enter("gzz_entrypoint_housedoor")), wait(0.5)})
        .left_open()
        .leads_to({"get_elf"});
    step("get_elf")
        .item("")
        .begins(remove({"vid_housedoor_elf_free_102", "spr_entrypoint_elf"}))
        .acts({fly("spr_housedoor_elf", COMPANIONS_PLACE),
               mark({"dlg_entrypoint_goody", "use_thermos"})})
        .brings([this] { interface.SimonAdd(); })
        .ends(remove({"spr_housedoor_elf"}),
              show({"obj_housedoor_bbt_fed", "obj_entrypoint_bbt_fed"}))
        .then([this] { interface.SimonReturn(); }, tip("goody"));
}

void RmEntrypoint::mailbox() {
    notes.NoteInit("spr_mailbox_note_small", "spr_mailbox_note_big",
                   {.remark = "txt_mailbox_note"});

    in_zone("mailbox");
    const std::string cover = "anm_mailbox_anm_cover", flag = "anm_mailbox_anm_flag";
    step("use_postalcheck")
        .plays(cover, "use_key", "aud_mail_flag")
        .acts({take_along({flag})})
        .plays(cover, "open_cap")
        .ends(remove({flag, "obj_mailbox_bbt_flag"}), pose(cover, "open_box", 0),
              swap("spr_entrypoint_tr_cap", "spr_entrypoint_tr_cap_open"),
              reveal({"spr_entrypoint_tr_check", "spr_entrypoint_tr_box2",
                      "spr_entrypoint_tr_catfigurine"}))
        .opens(bring_to_light({"spr_mailbox_catfigurine", "spr_mailbox_note_small"}));
    step("get_catfigurine")
        .ends(remove({"spr_entrypoint_tr_catfigurine"}))
        .opens(enable({"gfx_mailbox_clk_mailboxpackage_zone"}));
    step("clk_mailboxpackage")
        .plays(cover, "open_box", "aud_open_cardboard_box")
        .ends(swap("spr_entrypoint_tr_box2", "spr_entrypoint_tr_box2_open"),
              reveal({"spr_entrypoint_giftknife"}))
        .opens(bring_to_light({"spr_mailbox_giftknife"}));
    step("get_giftknife");

    // Two birds hold the lid of their house; whichever comes last opens it with the other.
    const Requirements birds = {"use_titmouse", "use_bullfinch"};
    const std::string titmouse = "anm_mailbox_anm_bird2", bullfinch = "anm_mailbox_anm_bird1",
                      both = "anm_mailbox_anm_bird0";
    const Act release = if_last(
        birds, {hand_over({titmouse, bullfinch}), play(both, "open_bill", "aud_bird_release_rowan"),
                announce("get_lockpart3"), announce("get_bunchofrowan"), play(both, "close_bill"),
                mark({"get_lockpart3", "get_bunchofrowan"})});
    const Change released =
        when(birds, {remove({titmouse, bullfinch, "obj_mailbox_bbt_bird_house"}),
                     pose(both, "close_bill")});
    step("use_titmouse")
        .plays(titmouse, "use_bird2", "aud_titmouse")
        .acts({release})
        .ends(reveal({"spr_entrypoint_tr_bird2"}), released);
    step("use_bullfinch")
        .plays(bullfinch, "use_bird1", "aud_titmouse")
        .acts({release})
        .ends(reveal({"spr_entrypoint_tr_bird1"}), released);
    step("get_lockpart3").begins(reveal({"spr_mailbox_lockpart3"}));
    step("get_bunchofrowan")
        .begins(reveal({"spr_mailbox_bunchofrowan"}))
        .ends(remove({"spr_entrypoint_tr_bunchofrowan"}));
}

void RmEntrypoint::snowman() {
    in_zone("snowman");
    // With teeth and a hat the snowman is polite enough to hand over what he holds.
    const Requirements dressed = {"use_coal", "use_bucket"};
    const std::string left = "anm_snowman_anm_arm_l", right = "anm_snowman_anm_arm_r";
    const Act hands_over = if_last(dressed, {play(left, "arm_l", "", {"spr_snowman_snowflake2"})});
    const Change held_out = when(
        dressed, {pose(left, "arm_l"), swap("spr_entrypoint_tr_arm", "spr_entrypoint_tr_hand"),
                  reveal({"spr_entrypoint_tr_snowflake2"}), remove({"obj_snowman_bbt_hands"})});
    const Change snowflake = when(dressed, {show({"spr_snowman_snowflake2"})});
    step("use_coal")
        .plays("anm_snowman_anm_coal", "use_coal", "aud_coal")
        .acts({hands_over})
        .ends(reveal({"spr_entrypoint_tr_coal_teeth", "spr_entrypoint_tr_coal_eye1",
                      "spr_entrypoint_tr_coal_eye2"}),
              held_out)
        .opens(snowflake);
    step("use_bucket")
        .plays("anm_snowman_anm_bucket", "use_bucket", "aud_bucket")
        .acts({hands_over})
        .ends(reveal({"spr_entrypoint_tr_bucket"}), held_out)
        .opens(snowflake);
    step("get_snowflake2").ends(pose(left, "arm_l1", 0), remove({"spr_entrypoint_tr_snowflake2"}));
    step("use_buttons")
        .plays("anm_snowman_anm_button", "use_button", "aud_buttons")
        .plays(right, "arm_r", "", {"spr_snowman_paperdove"})
        .ends(swap("spr_entrypoint_tr_arm2", "spr_entrypoint_tr_hand2"),
              reveal({"spr_entrypoint_tr_paperdove", "spr_entrypoint_tr_button"}),
              remove({"obj_snowman_bbt_other_hand"}))
        .opens(show({"spr_snowman_paperdove"}));
    step("get_paperdove")
        .ends(pose(right, "arm_r1", 0), remove({"spr_entrypoint_tr_paperdove"}),
              show({"obj_snowman_bbt_dressed"}));
}

const bool known = Modules::at<RmEntrypoint>("assets/levels/level/rm_entrypoint/mod_entrypoint");

} // namespace

} // namespace game
