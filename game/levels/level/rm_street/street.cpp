// Lamplighter Lane: a sledge in the snow, a painter's things, a crooked tree, the mansion's gates.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmStreet : public Steps {
  public:
    explicit RmStreet(const Services& services) : Steps(services, "rm_street") {}

    void Init() override {
        sledge();
        mansion_gates();
        painters_things();
        tree();
    }
    void PreOpen() override { sound.SoundEnv("aud_street_env"); }
    /// The loaded sledge moves off by itself.
    void Open() override {
        if (progress.IsEventDone("win_sledge") && !progress.IsEventDone("clk_sledge"))
            perform("clk_sledge");
    }

  private:
    void sledge();
    void mansion_gates();
    void painters_things();
    void tree();
};

void RmStreet::sledge() {
    step("opn_street");
    step("use_brush")
        .plays("anm_street_anim", "use_brush", "aud_broom")
        .ends(remove({"anm_street_anim"}))
        .opens(show({"gho_street_sledge"}));
    after("win_sledge", hide({"gho_street_sledge"}))
        .opens(open_ways({"grm_street_nearshop"}, "street_sledge_in_the_way"),
               glow("grm_street_nearshop"));
    step("clk_sledge")
        .plays("anm_street_anim_sledge", "move_sledge", "aud_sledge_moves")
        .opens(show({"grm_street_nearshop"}), glow("grm_street_nearshop"));
}

void RmStreet::mansion_gates() {
    in_zone("mansiongates");
    step("use_gateskey")
        .plays("anm_mansiongates_anm", "use_key", "aud_gateskey")
        .ends(swap("spr_street_gates_clsoed", "spr_street_gates_open"))
        .opens(show({"grm_street_mansion"}), glow("grm_street_mansion"));
}

void RmStreet::painters_things() {
    in_zone("artiststuff");
    const std::string box = "anm_artiststuff_anm";
    step("get_solvent").ends(remove({"spr_street_detergent"}));
    step("use_amuletpalette")
        .plays(box, "use_amuletpalette", "aud_amuletpalette")
        .ends(pose(box, "static_sketchbook", 0),
              swap("spr_street_art_close", "spr_street_art_open"))
        .opens(bring_to_light({"spr_artiststuff_paints"}), show({"gfx_artiststuff_button_zone"}));
    step("get_paints");
    step("use_button")
        .plays(box, "use_button", "aud_button")
        .ends(reveal({"spr_street_red_btn"}), pose(box, "click_cover", 0))
        .opens(show({"gfx_artiststuff_clk_button_zone"}));
    step("clk_button")
        .plays(box, "click_cover", "aud_clk_button")
        .ends(pose(box, "static_cover", 0), reveal({"spr_street_goldsprayer"}),
              remove({"spr_street_red_btn"}),
              swap("spr_street_cover_art", "spr_street_cover_art_moved"))
        .opens(bring_to_light({"spr_artiststuff_goldsprayer"}));
    step("get_goldsprayer").then([this] { engine.mobile.call("rate"); });
}

void RmStreet::tree() {
    in_zone("tree");
    step("get_brokenbrush").opens(enable({"gfx_tree_ironbowl_zone"}));

    step("use_elfclimber")
        .acts({film("zz_tree", "vid_tree_goodie_climb_p1", "aud_goodie_climb_144_p1"),
               announce("get_mittens"),
               film("zz_tree", "vid_tree_goodie_climb_p2", "aud_goodie_climb_95_p2"),
               change(reveal({"spr_tree_elf", "spr_tree_garland"})),
               fly("spr_tree_elf", COMPANIONS_PLACE), mark({"get_mittens"})})
        .ends(reveal({"spr_tree_garland", "spr_street_garland"}), remove({"spr_tree_elf"}))
        .companion_returns();
    step("get_mittens").begins(remove({"anm_tree_anm_mitten"}), reveal({"spr_tree_mittens"}));

    step("use_ironbowl")
        .plays("anm_tree_anm_tar", "use_ironbowl", "aud_ironbowl")
        .ends(remove({"anm_tree_anm_tar", "spr_street_resin"}))
        .opens(show({"spr_tree_frozenpitch"}))
        .leads_to({"get_frozenpitch"});
    step("get_frozenpitch");

    step("use_rasp_tree")
        .plays("anm_tree_anm_rasp", "use_rasp", "aud_file1",
               {"spr_tree_figurboy", "spr_tree_scarf"})
        .ends(pose("anm_tree_anm_rasp", "end_rasp1", 0), reveal({"anm_tree_anm_rasp_1"}),
              remove({"spr_street_hollow_ice"}))
        .opens(show({"spr_tree_figurboy", "spr_tree_scarf"}));
    step("get_figurboy").ends(remove({"spr_street_brassjaw"}));
    step("get_scarf").begins(remove({"anm_tree_anm_rasp_1"})).ends(remove({"spr_street_scraf"}));
}

const bool known = Modules::at<RmStreet>("assets/levels/level/rm_street/mod_street");

} // namespace

} // namespace game
