// The castle's hall: Morgana has frozen the guests in mid-waltz, and has chained the door behind
// herself and the Prince.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr char DOOR[] = "anm_hallext_rm_hallext_open_door";
constexpr char ELF_CAT[] = "anm_firtreeext_anm_cat1", BEARDED_CAT[] = "anm_firtreeext_anm_cat2";

/// Answers a tug at the line: the hooks without a cat swing.
Acts tug() {
    return {hear("aud_xx_sock"),
            together({if_done({"use_elfcatext"}, {}, {play(ELF_CAT, "line_cat2_hol")}),
                      if_done({"use_santacatext"}, {}, {play(BEARDED_CAT, "line_cat1_hol")})})};
}

class RmHallext : public Steps {
  public:
    explicit RmHallext(const Services& services) : Steps(services, "rm_hallext") {
        offer("use_catext_xx", &RmHallext::use_catext_xx);
        offer("frozen_click", &RmHallext::frozen_click);
    }

    void Init() override {
        chained_door();
        fir_tree();
        treats_table();
    }
    void PreOpen() override { sound.SoundEnv("aud_newhall_env"); }

  private:
    void chained_door();
    void fir_tree();
    void treats_table();

    void use_catext_xx(const std::string& remark);
    void frozen_click(const std::string& number);
};

void RmHallext::chained_door() {
    constexpr char CHAIN[] = "anm_corridordoorext_anm_idle",
                   UPSTAIRS[] = "grm_hallext_seconfloorext";
    step("opn_hallext")
        .acts({tell({.video = "vid_hallext_vid_morgana_prince",
                     .sound = "aud_morgana_prince",
                     .voice = "aud_morgana_prince_voc",
                     .skip_after = 1})})
        .ends(remove({"spr_hallext_morgaprince"}), pose(DOOR, "open_door", 0),
              reveal({DOOR, "spr_hallext_reward", "spr_hallext_chain_trash", "spr_hallext_ella"}));

    in_zone("corridordoorext");
    step("get_rewardext").ends(remove({"spr_hallext_reward"}));
    step("use_sawext")
        .begins(remove({"spr_hallext_chain_trash"}))
        .acts({meanwhile({fade(CHAIN, 1, 0, 0.5)})})
        .plays("anm_corridordoorext_anm_use_saw", "use_saw", "aud_use_sawext_hallext")
        .acts({meanwhile({close_zone()})})
        .plays(DOOR, "open_door")
        .ends(remove({CHAIN}))
        .opens(show({UPSTAIRS}), glow(UPSTAIRS));
}

/// A bag hangs on a line between two hooks. With a cat on each, they pull it open.
void RmHallext::fir_tree() {
    constexpr char LINE[] = "anm_firtreeext_anm_line", BOTH_CATS[] = "anm_firtreeext_anm_all";
    const Requirements both = {"use_santacatext", "use_elfcatext"};
    const auto goes = [](const char* thing) {
        return animate(thing, alp, {{0, linear, 1}, {0.25, ease_in, 0}});
    };
    const Act untie =
        if_last(both, {together({goes(ELF_CAT), goes(BEARDED_CAT), goes(LINE),
                                 animate(BOTH_CATS, alp, {{0, linear, 0}, {0.25, ease_out, 1}}),
                                 play(BOTH_CATS, "cat1_2", "aud_untie_bag")})});
    const Changes untied = {remove({ELF_CAT, BEARDED_CAT, LINE, "spr_hallext_cat_left",
                                    "spr_hallext_cat_right", "spr_hallext_bag"}),
                            reveal({"spr_hallext_open_bag", "spr_hallext_cats_keep"}),
                            set(BOTH_CATS, alp, 1), loop(BOTH_CATS, "cat1_2_static")};
    const auto hang = [&](const std::string& use, const char* cat, const std::string& function,
                          const std::string& in_room) {
        step(use)
            .refuses(tug())
            .plays(cat, function, "aud_use_santacatext_hallext")
            .acts({untie})
            .ends(when(both, untied, {reveal({in_room}), loop(cat, function + "_static")}))
            .opens(when(both, {bring_to_light({"spr_firtreeext_cubeext2"})}));
    };

    in_zone("firtreeext");
    step("get_ribbonext").ends(remove({"spr_hallext_ribbon"}));
    hang("use_santacatext", BEARDED_CAT, "cat2", "spr_hallext_cat_left");
    hang("use_elfcatext", ELF_CAT, "cat1", "spr_hallext_cat_right");
    step("get_cubeext2")
        .ends(remove({"spr_hallext_cats_keep"}), loop(BOTH_CATS, "cat1_2_static_nocube"));
}

void RmHallext::use_catext_xx(const std::string& remark) {
    locks.Lock(1);
    run(*this, tug(), [this, remark] {
        locks.Lock(0);
        remarks.Reply(remark);
    });
}

/// With both cupids beside it, the fountain runs and washes two things out.
void RmHallext::treats_table() {
    constexpr char FOUNTAIN[] = "anm_treatstableext_anm";
    const Requirements both = {"use_cupidext1", "use_cupidext2"};
    const Objects washed_out = {"spr_treatstableext_amuletarcherext",
                                "spr_treatstableext_emeraldflowerext"};
    in_zone("treatstableext");
    step("get_maskext")
        .begins(remove({"obj_treatstableext_bbt_stands"}))
        .ends(remove({"spr_hallext_mask"}))
        .opens(show({"gfx_treatstableext_cupidext1_zone", "gfx_treatstableext_cupidext2_zone"}));
    for (const std::string n : {"1", "2"})
        step("use_cupidext" + n)
            .begins(reveal({"spr_treatstableext_cupid" + n}))
            .plays(FOUNTAIN, "use_cupid" + n, "aud_use_cupidext1_hallext")
            .acts({if_last(both, {play(FOUNTAIN, "fountain", "aud_pour_ice", washed_out)})})
            .ends(reveal({"spr_hallext_cupid_" + n}),
                  when(both, {pose(FOUNTAIN, "end", 0), remove({"obj_treatstableext_bbt_fountain"}),
                              reveal({"spr_hallext_fountain_trash"})}))
            .opens(when(both, {show(washed_out)}))
            .then(when(both, {[this] {
                           perform("get_amuletarcherext");
                           perform("get_emeraldflowerext");
                       }}));
    step("get_amuletarcherext");
    step("get_emeraldflowerext");
}

void RmHallext::frozen_click(const std::string& number) {
    constexpr double AT_REST = 0.55, FLASHING = 0.6;
    const std::string frost = "spr_hallext_vid_frozen_" + number;
    remarks.ShowBbt("hallext_frozen");
    if (scene.get(frost, alp) < FLASHING) sound.SoundSfx("aud_xx_charmed_cats");
    motion.animate(frost, alp, {{0.2, ease_out, 1}, {0.4, ease_in, AT_REST}});
}

const bool known = Modules::at<RmHallext>("assets/levels/levelext/rm_hallext/mod_hallext");

} // namespace

} // namespace game
