// The frozen river: Chloe has broken a brooch and cries. Things that others have lost lie in the
// ice hole.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char CRYING[] = "aud_crying_girl_env";

class RmRiver : public Steps {
  public:
    explicit RmRiver(const Services& services) : Steps(services, "rm_river") {}

    void Init() override {
        chloe();
        theft();
        ice_hole();
    }
    void PreOpen() override { sound.SoundEnv("aud_river_env"); }

  private:
    void chloe();
    void theft();
    void ice_hole();
    void fish(int number, const std::string& catches);
};

void RmRiver::chloe() {
    const std::string gives = "anm_river_chloe1";
    sound.SoundEnvInit(CRYING, name, {}, {"dlg_river_chloe1"});

    step("opn_river");
    step("use_girlsdoll")
        .acts({call([this] { sound.SoundEnv(CRYING, Sound::Env::remove); }),
               talk({.dialog = "chloe1",
                     .figure = "obj_river_hloya",
                     .phrases = {{.voice = "aud_chloe_1_voc",
                                  .acts = {play(gives, "give", "aud_chloe_give_us")}}},
                     .closing = {.acts = {play(gives, "give_end")}, .gives = "get_brokenbrooch"}}),
               mark({"get_brokenbrooch"})})
        .leads_to({"dlg_river_chloe1"});
    step("get_brokenbrooch").begins(reveal({"spr_river_brokenbrooch"}));
    step("dlg_river_chloe1")
        .ends(set("anm_river_anim_hloya", visible, 0),
              reveal({"anm_river_anim_hloya_2", "spr_river_smalldoll"}))
        .opens(show({"gfx_river_chloebrooch_zone"}));
    step("get_bluntscates");
    step("get_bread");
}

void RmRiver::theft() {
    constexpr char CRIES[] = "anm_river_anim_hloya", CALM[] = "anm_river_anim_hloya_2",
                   STEALS[] = "vid_river_grumpy_stole", WAITS[] = "vid_river_grumpy_wait";
    step("use_chloebrooch")
        .acts({meanwhile({wait(0.5), change(set(CALM, visible, 0))}),
               film(name, STEALS, "aud_grumpy_stole", {.in = 0.5, .stays = true}),
               // Both are already where the film, which fades now, has left them.
               change(attach(WAITS, name)), change(set(CRIES, visible, 1)),
               fade(STEALS, 1, 0, 0.5)})
        .ends(set(CRIES, visible, 1), set(CALM, visible, 0), attach(WAITS, name), remove({STEALS}))
        .opens(show({"gfx_river_goodbrooch_zone", "gho_river_elfho"}));
    after("win_elfho", hide({"gho_river_elfho"}), remove({WAITS}));

    step("use_goodbrooch")
        .acts({talk({.dialog = "chloe2",
                     .figure = "obj_river_hloya",
                     .phrases = {{.voice = "aud_chloe_2_voc"}}})})
        .leads_to({"dlg_river_chloe2"});
    step("dlg_river_chloe2")
        .ends(remove({"obj_river_hloya"}))
        .opens(enable({"gfx_mansion_dlg_mansion_alex2_zone"})); // her father waits at the mansion
}

void RmRiver::ice_hole() {
    step("use_scates")
        .begins(reveal({"anm_river_anim_river_scates"}))
        .acts({meanwhile({fade("anm_river_anim_river_scates", 0, 1, 0.3)})})
        .plays("anm_river_anim_river_scates", "az", "aud_iceskate")
        .opens(show({"gzz_river_icehole"}));

    in_zone("icehole");
    const std::string hole = "anm_icehole_anim_icehole";
    step("get_forceps");
    step("get_fishingline");
    fish(1, "bank");
    fish(2, "ship");
    step("use_linedmagnet_icehole3")
        .plays(hole, "fishing_final_1", "aud_magnetonfishingline")
        .ends(pose(hole, "fishing_final_end"))
        .opens(show({"spr_icehole_ironpattern", "spr_icehole_amuletelf3"}))
        // Both fly off the magnet while the water calms down.
        .then([this, hole] { run(*this, {lock(), play(hole, "fishing_final_end"), unlock()}); })
        .leads_to({"get_amuletelf3", "get_ironpattern"});
    step("get_ironpattern");
    step("get_amuletelf3");
}

/// The magnet brings up something useless. A click takes that off, and the magnet is in the
/// player's hand again.
void RmRiver::fish(int number, const std::string& catches) {
    const std::string hole = "anm_icehole_anim_icehole", pulled = "fishing_" + catches + "_2";
    const std::string click = "clk_linedmagnet" + std::to_string(number);
    const auto magnet = [](int use) { return "linedmagnet_icehole" + std::to_string(use); };
    step("use_" + magnet(number))
        .comes(Step::Comes::at_start)
        .brings(take("inv_linedmagnet"))
        .plays(hole, "fishing_" + catches + "_1", "aud_magnetonfishingline")
        .ends(pose(hole, pulled, 0))
        .opens(show({"gfx_icehole_" + click + "_zone"}));
    step(click)
        .plays(hole, pulled, "aud_put_on_the_snow", {hole + "_" + catches})
        .ends(reveal({hole + "_" + catches, "spr_river_" + catches}),
              show({"obj_icehole_bbt_" + catches}))
        .opens(give("inv_linedmagnet"), show({"gfx_icehole_" + magnet(number + 1) + "_zone"}))
        .then([this] {
            remarks.Reply("after_linedmagnet_on_icehole"); // until the next try
            engine.pointer.start_drag("inv_linedmagnet");
        });
}

const bool known = Modules::at<RmRiver>("assets/levels/level/rm_river/mod_river");

} // namespace

} // namespace game
