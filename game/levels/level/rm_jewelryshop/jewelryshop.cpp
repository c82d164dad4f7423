// The jeweller's shop: a showcase with a code lock, a wall of jewels, and a round showcase.
#include "game/core/modules.h"
#include "game/core/subroom.h"
#include "game/levels/level/rm_jewelryshop/code_lock.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

#include <utility>

namespace game {

namespace {

class RmJewelryshop : public Steps {
  public:
    explicit RmJewelryshop(const Services& services) : Steps(services, "rm_jewelryshop") {}

    void Init() override {
        step("opn_jewelryshop");
        showcase();
        jewel_wall();
        round_showcase();
    }
    void PreOpen() override { sound.SoundEnv("aud_jewelryshop_env"); }

  private:
    void showcase();
    void jewel_wall();
    void round_showcase();

    CodeLock code_lock_{*this};
    bool lock_seen_ = false;
};

void RmJewelryshop::showcase() {
    subroom.Define("zz_jewelryshowcase", "Open", [this] {
        if (!progress.IsEventDone("get_puzzle1") && !std::exchange(lock_seen_, true))
            make({say("zz_jewelryshowcase_first_open")}, *this);
    });

    in_zone("jewelryshowcase");
    const std::string glass = "anm_jewelryshowcase_anm";
    const Objects behind_glass = {"spr_jewelryshowcase_clasp", "spr_jewelryshowcase_specs"};
    step("get_puzzle1").opens(show({"gfx_jewelryshowcase_powder_zone"}));
    const Objects prints = {"spr_jewelryshowcase_print_2", "spr_jewelryshowcase_print_5",
                            "spr_jewelryshowcase_print_8"};
    step("use_powder")
        .plays(glass, "use_powder", "aud_use_powder_jewelryshowcase", prints)
        .ends(pose(glass, "get_glass", 0), reveal(prints), reveal({"spr_jewelryshop_prints"}))
        .opens(show({"gfx_jewelryshowcase_win_code_zone"}));
    puzzle("code", code_lock_, {.needs = {"use_powder"}})
        .hints([this] { code_lock_.point_at_next(); })
        .plays(glass, "get_glass", "aud_showcase_open")
        .ends([this] { code_lock_.stay_open(); },
              remove({"obj_jewelryshowcase_bbt_jewelryshowcase_clasp"}),
              swap("spr_jewelryshop_glass", "spr_jewelryshop_open_showacse"))
        .opens(enable(behind_glass));
    const Change both_taken =
        when({"get_clasp", "get_specs"}, {show({"obj_jewelryshowcase_bbt_cushions"})});
    step("get_clasp").ends(remove({"spr_jewelryshop_buckles"}), both_taken);
    step("get_specs").ends(remove({"spr_jewelryshop_glasses"}), both_taken);
}

void RmJewelryshop::jewel_wall() {
    in_zone("jewelrywall");
    const std::string wall = "anm_jewelrywall_anm";
    step("get_fife");
    step("use_crown")
        .plays(wall, "use_crown", "aud_use_crown_jewelrywall")
        .ends(pose(wall, "use_crown1_end", 0), reveal({"spr_jewelryshop_crown"}),
              swap("spr_jewelryshop_cover", "spr_jewelryshop_cover_open"),
              remove({"obj_jewelrywall_bbt_round_door"}))
        .opens(show({"spr_jewelrywall_amuletcake"}));
    step("get_amuletcake").ends(remove({"spr_jewelryshop_cake"}));
}

void RmJewelryshop::round_showcase() {
    in_zone("roundedshowcase");
    step("use_latchkey")
        .plays("anm_roundedshowcase_anm", "use_latchkey", "aud_use_latchkey_roundedshowcase")
        .ends(remove({"spr_jewelryshop_lock"}),
              swap("spr_jewelryshop_left_door_closed", "spr_jewelryshop_left_door_opened"),
              swap("spr_jewelryshop_right_door_closed", "spr_jewelryshop_right_door_opened"))
        .opens(show({"gho_jewelryshop_jewelryho"}));
    after("win_jewelryho", hide({"gho_jewelryshop_jewelryho"}));
}

const bool known = Modules::at<RmJewelryshop>("assets/levels/level/rm_jewelryshop/mod_jewelryshop");

} // namespace

} // namespace game
