// Peterson's toy shop: the parade reindeer is broken, and Michael, who made it, is unhappy. A
// showcase with three figures stands there, and a grindstone.
#include "game/core/modules.h"
#include "game/core/subroom.h"
#include "game/levels/level/rm_shop/showcase.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char RASPING[] = "aud_rasping_env"; // Michael at work

class RmShop : public Steps {
  public:
    explicit RmShop(const Services& services) : Steps(services, "rm_shop") {
        offer("use_figures_try", &RmShop::use_figures_try);
        offer("win_showcase_preopen", [this] { showcase_.lift(); });
        offer("win_showcase_open", [this] { showcase_.open(); });
        offer("win_showcase_preclose", [this] { showcase_.close(); });
    }

    void Init() override {
        michael();
        receipt();
        reindeer();
        showcase();
        grindstone();
    }
    void PreOpen() override { sound.SoundEnv("aud_shop_env"); }
    /// Michael speaks when he sees his reindeer mended.
    void Open() override {
        if (progress.IsEventDone("win_statuemg") && !progress.IsEventDone("dlg_shop_michael2"))
            perform("dlg_shop_michael2");
    }

  private:
    void michael();
    void receipt();
    void reindeer();
    void showcase();
    void grindstone();

    void use_figures_try(const std::string& remark);
    /// A conversation during which Michael puts his rasp away.
    Acts talk_to_michael(Conversation conversation) {
        return {call([this] { sound.SoundEnv(RASPING, Sound::Env::remove); }),
                talk(std::move(conversation)),
                call([this] { sound.SoundEnv(RASPING, Sound::Env::add); })};
    }

    Showcase showcase_{*this};
};

void RmShop::michael() {
    sound.SoundEnvInit(RASPING, name, {"clk_boltinshop"});

    step("opn_shop")
        .acts({tell({.video = "vid_shop_grumpycrush_bertawendi_open",
                     .sound = "aud_grumpycrush_bertawendi_open",
                     .voice = "aud_grumpycrush_bertawendi_open_voc",
                     .subtitles = {{"srt_shop_berta_1", 11, 6}}})})
        .ends(swap("spr_shop_tr_deer", "spr_shop_tr_deer_br"));
    step("clk_boltinshop")
        .begins(hide({"anm_shop_anim_hh1"})) // his knocking
        .plays("anm_shop_anim_door", "anim_dooropen", "aud_clk_shop_door")
        .left_open()
        .leads_to({"dlg_shop_michael1"});
    step("dlg_shop_michael1")
        .begins(reveal({"anm_shop_anim_door_1"}))
        .acts(talk_to_michael(
            {.dialog = "michael1",
             .figure = "obj_shop_michael",
             .phrases = {{.voice = "aud_michael_1_voc"}, {.voice = "aud_michael_2_voc"}}}))
        .acts({mark({"clk_boltinshop"})})
        .ends(remove({"anm_shop_anim_hh1", "anm_shop_anim_door"}), show({"anm_shop_anim_michael"}))
        .opens(open_ways({"gzz_shop_brokenstatue", "gzz_shop_showcase"}, "shop_first_michael"));

    step("dlg_shop_michael2")
        .acts(talk_to_michael({.dialog = "michael2",
                               .figure = "obj_shop_michael",
                               .phrases = {{.voice = "aud_michael_3_voc"},
                                           {.voice = "aud_michael_4_voc",
                                            .acts = {wait(0.2), // his hand comes first
                                                     play("anm_shop_michael2", "give_money",
                                                          "aud_piterson_gives_us")}},
                                           {.voice = "aud_michael_5_voc",
                                            .acts = {play("anm_shop_michael2", "give_hand_end")},
                                            .gives = "get_moneybag1"}}}))
        .acts({mark({"get_moneybag1"})})
        .opens(show({"gfx_shop_goldenfeather_shop_zone", "gfx_shop_paper_zone"}));
    step("get_moneybag1").begins(reveal({"spr_shop_moneybag1"}));
}

void RmShop::receipt() {
    // When Michael has both the quill and the receipt, he signs and goes on talking. The second
    // thing counts as used when he has finished.
    const Requirements both = {"use_goldenfeather_shop", "use_paper"};
    const auto hand_over = [&](const std::string& use, const std::string& other,
                               const char* in_his_hand) {
        step(use)
            .acts({if_done({other}, {}, {mark({use})})})
            .ends(reveal({in_his_hand}))
            .opens(when(both, {show({"gfx_shop_dlg_shop_michael3_zone"})}))
            .left_open()
            .then(when({other}, {[this] { perform("dlg_shop_michael3"); }}));
    };
    hand_over(both[0], both[1], "spr_shop_goldenfeather");
    hand_over(both[1], both[0], "spr_shop_paper");
    step("dlg_shop_michael3")
        .acts(talk_to_michael({.dialog = "michael3",
                               .figure = "obj_shop_michael",
                               .phrases = {{.voice = "aud_michael_6_voc",
                                            .acts = {play("anm_shop_michael3", "give_note")}},
                                           {.voice = "aud_michael_6_voc",
                                            .acts = {play("anm_shop_michael3", "give_hand_end"),
                                                     play("anm_shop_michael3", "give_key")},
                                            .gives = "get_alexnote"}},
                               .closing = {.acts = {play("anm_shop_michael3", "give_hand_end")},
                                           .gives = "get_gateskey"}}))
        .acts({mark(both), mark({"get_alexnote", "get_gateskey"})})
        .ends(remove({"spr_shop_goldenfeather", "spr_shop_paper"}), show({"obj_shop_bbt_michael"}));
    step("get_alexnote").begins(reveal({"spr_shop_alexnote"}));
    step("get_gateskey").begins(reveal({"spr_shop_gateskey"}));
}

void RmShop::reindeer() {
    notes.NoteInit("spr_brokenstatuete_note_small", "spr_brokenstatuete_note_big",
                   {.remark = "txt_brokenstatuete_note"});
    notes.NoteRelaseLock("spr_brokenstatuete_note_small");

    in_zone("brokenstatue");
    const Requirements all = {"get_amuletelf2", "use_stickymass", "use_paints"};
    // The zone's gate is gone by then, and the gate to the minigame takes over its place.
    constexpr double DOWN_TO_THE_RUG = 260;
    const Change ready = when({"use_stickymass", "use_paints"}, {show({"gmg_shop_statuemg"})}),
                 alone = when(all, {set("gmg_shop_statuemg", inputrect_h, DOWN_TO_THE_RUG)});
    const Change go_there = when(all, {enter("gmg_shop_statuemg")});
    step("get_amuletelf2").opens(alone).then([this] { sound.SoundSfx("aud_get_amuletelf2"); });
    step("use_stickymass")
        .plays("anm_brokenstatue_anm2_stickymass", "stickymass", "aud_sticky_mass")
        .ends(remove({"spr_shop_glue_pot"}), show({"spr_shop_stickymass"}),
              reveal({"spr_shop_cracks_glued"}))
        .opens(ready, alone)
        .then(go_there);
    step("use_paints")
        .plays("anm_brokenstatue_anm2_paints", "colors", "aud_paints")
        .ends(remove({"spr_shop_spilt_paint"}), show({"spr_shop_paints"}))
        .opens(ready, alone)
        .then(go_there);
    after("win_statuemg", hide({"gmg_shop_statuemg"}), remove({"obj_shop_michael_fig_broken"}),
          swap("spr_shop_tr_deer_br", "spr_shop_tr_deer_get"), show({"obj_shop_bbt_reindeer"}))
        .opens(enable({"gfx_shop_dlg_shop_michael2_zone"}));
}

void RmShop::showcase() {
    subroom.Define("zz_showcase", "Close", [this] { showcase_.put_back(); });

    in_zone("showcase");
    const std::string box = Showcase::BOX;
    step("get_lostwallet").ends(remove({"spr_shop_lostwallet_tr"}));

    struct Figure {
        const char *use, *sprite, *function, *in_room;
    };
    const Figure figures[] = {
        {"use_figurmaster", "anm_showcase_anim_mkin", "use_march_kin", "spr_shop_tobbet_tr"},
        {"use_figurboy", "anm_showcase_anim_bjaw", "use_brassjaw", "spr_shop_bjaw_tr"},
        {"use_figurwomen", "anm_showcase_anim_bal", "use_balerina", "spr_shop_bal_tr"}};
    Requirements all;
    const std::string sparkle = "anm_showcase_anim_base_start";
    Objects until_all = {sparkle, "gfx_showcase_try"}, in_room;
    for (const Figure& figure : figures) {
        all.push_back(figure.use);
        until_all.push_back(figure.sprite);
        in_room.push_back(figure.in_room);
    }
    // When all three stand on the lid, they wake up and can be turned.
    const Act wake_up = if_last(all, {play(sparkle, "start_mmg", "aud_xx_magic")});
    for (const Figure& figure : figures)
        step(figure.use)
            .plays(figure.sprite, figure.function, "aud_figurine_to_chest")
            .acts({wake_up})
            .ends(reveal({figure.in_room}),
                  when(all, {remove(until_all), pose(box, "mmg_open", 0)}));

    puzzle("showcase", showcase_,
           {.needs = all,
            .opens = Puzzle::Opens::on_click,
            .sound_in = "aud_paperzoom_in",
            .sound_out = "aud_paperzoom_out"})
        .acts({hear("aud_win_showcase"), wait(0.5)})
        .plays(box, "win_mmg")
        .ends(remove(in_room), reveal({"spr_shop_open_box_tr", "spr_shop_knighthelm_tr"}),
              show({"obj_showcase_bbt_dancers"}))
        .opens(bring_to_light({"spr_showcase_knighthelm"}));
    step("get_knighthelm").ends(pose(box, "end_mmg", 0), remove({"spr_shop_knighthelm_tr"}));
}

void RmShop::grindstone() {
    constexpr char WHEEL[] = "vid_showcase_vid_idle_wheel_25";
    step("use_bluntscates")
        .acts({change(set(WHEEL, visible, 0)),
               film("zz_showcase", "vid_showcase_vid_skate_sharp_188", "aud_skate_sharp_188"),
               change(set(WHEEL, visible, 1))})
        .opens(show({"spr_showcase_scates"}))
        .leads_to({"get_scates"});
    step("get_scates");
}

/// Answers a click on the box with a remark. The box shakes too if the wallet has been taken and no
/// figure stands on the lid yet.
void RmShop::use_figures_try(const std::string& remark) {
    const bool empty =
        progress.CountRequirements({"use_figurmaster", "use_figurboy", "use_figurwomen"}) == 0;
    if (!empty || !progress.IsEventDone("get_lostwallet")) return remarks.ShowBbt(remark);
    run(*this, {lock(), play(Showcase::BOX, "idle_box", "aud_xx_chest_showcase"), unlock(),
                change(say(remark))});
}

const bool known = Modules::at<RmShop>("assets/levels/level/rm_shop/mod_shop");

} // namespace

} // namespace game
