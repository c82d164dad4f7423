// The castle's gallery. Behind its glowing door, on the balcony, Morgana waits.
#include "game/core/modules.h"
#include "game/levels/levelext/rm_seconfloorext/mosaic.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmSeconfloorext : public Steps {
  public:
    explicit RmSeconfloorext(const Services& services) : Steps(services, "rm_seconfloorext") {}

    void Init() override {
        step("opn_seconfloorext")
            .acts({tell({.video = "vid_seconfloorext_vid_glowing_door",
                         .sound = "vid_glowing_door",
                         .skip_after = 1})});
        balcony_door();
        archer_cat();
    }

    void PreOpen() override { sound.SoundEnv("aud_secondfloor_env"); }

  private:
    void balcony_door();
    void archer_cat();

    Mosaic mosaic_{*this};
};

void RmSeconfloorext::balcony_door() {
    in_zone("tobalconyext");
    step("get_fishinglineext");

    constexpr double PUTTING_IN = 0.8;
    const std::string solved = "spr_seconfloorext_solved";
    step("use_cubeext")
        .refuses({[this](const Services&, Action next) { mosaic_.rattle(std::move(next)); }})
        .acts({hear("aud_use_cubeext_seconfloorext"),
               call([this] { mosaic_.put_in_cubes(PUTTING_IN); }), wait(PUTTING_IN)})
        .ends(reveal({"spr_seconfloorext_cubes"}), set("spr_tobalconyext_1_2", alp, 1),
              set("spr_tobalconyext_2_2", alp, 1));
    puzzle("tobalconyext", mosaic_, {.needs = {"use_cubeext"}})
        .on("obj_tobalconyext_mmg_root")
        .begins(remove({"spr_seconfloorext_mmg_wait", "obj_seconfloorext_lock"}))
        .plays("anm_tobalconyext_anim", "win", "aud_win_tobalconyext")
        .acts({change(reveal({solved})), meanwhile({close_zone()}),
               meanwhile({fade(solved, 1, 0, 0.6)})})
        .plays("anm_seconfloorext_anim_open_door", "open_door")
        .ends(remove({solved}))
        .opens(show({"gmg_seconfloorext_fightext"}));
}

/// With his charm the cat shoots at last, and his target swings away from the wall.
void RmSeconfloorext::archer_cat() {
    in_zone("archercatext");
    step("get_quiverext");
    const std::string target = "spr_archercatext_target", arrow = "spr_archercatext_arrow";
    const Objects behind = {"spr_archercatext_santacatext", "spr_archercatext_crystalflowerext"};
    constexpr double ASIDE = -300, SEEN_FROM_THE_SIDE = 0.42, SWING = 0.8;
    step("use_amuletarcherext")
        .begins(remove({"obj_archercatext_bbt_target"}))
        .acts({meanwhile(
            {wait(1.35), change(reveal({arrow})), wait(0.15),
             together({animate(target, pos_x, {{SWING, ease_in_out, ASIDE}}),
                       animate(target, scale_x, {{SWING, ease_in_out, SEEN_FROM_THE_SIDE}})})})})
        .plays("anm_archercatext_anim_use_amulet", "use_amulet",
               "aud_use_amuletarcherext_seconfloorext", behind)
        .ends(reveal({arrow}), set(target, pos_x, ASIDE), set(target, scale_x, SEEN_FROM_THE_SIDE),
              swap("spr_seconfloorext_cover", "spr_seconfloorext_cover_moved"),
              reveal({"spr_seconfloorext_santacatext", "spr_seconfloorext_crystalflowerext"}))
        .opens(show(behind));
    step("get_santacatext");
    step("get_crystalflowerext");
}

const bool known =
    Modules::at<RmSeconfloorext>("assets/levels/levelext/rm_seconfloorext/mod_seconfloorext");

} // namespace

} // namespace game
