#include "game/levels/levelext/inv_deploy/items.h"

namespace game {

namespace {

struct DeerPart {
    std::string step, name, sound, layer;
    std::string sprite() const { return "anm_inv_complex_instructionext_anm_use_" + name; }
};
const DeerPart DEER[] = {
    {"use_acornext", "acorn", "aud_use_acornext_instructionext", "inv_instructionext_tr_1"},
    {"use_deerhornsext", "horn", "aud_use_deerhornsext_instructionext", "inv_instructionext_tr_3"},
    {"use_plasticineext", "plasticine", "aud_put_ho", "inv_instructionext_tr_5"},
    {"use_toothpicksext", "toothpick", "aud_use_toothpicksext_instructionext",
     "inv_instructionext_tr_2"}};
constexpr char SHEET[] = "anm_inv_complex_instructionext_anm_idle_paper";

} // namespace

/// The four parts are laid on the sheet in any order, and a click joins them.
void BonusItems::deer_instructions() {
    in_item("instructionext");
    Requirements all;
    Objects sprites, layers;
    // The sheet rustles, and what lies on it rocks.
    Acts rustles;
    for (const DeerPart& part : DEER) {
        rustles.push_back(
            if_done({part.step}, {meanwhile({play(part.sprite(), "idle_" + part.name)})}));
        all.push_back(part.step);
        sprites.push_back(part.sprite());
        layers.push_back(part.layer);
    }
    rustles.push_back(play(SHEET, "idle_paper", "aud_clk_paperdove_3"));
    const Act lay_straight = meanwhile({animate(SHEET, pos_xy, {{0.4, ease_in_out, 0, 0}})});
    for (const DeerPart& part : DEER)
        step(part.step)
            .refuses(rustles)
            .acts({lay_straight})
            .plays(part.sprite(), "use_" + part.name, part.sound)
            .ends(set(SHEET, pos_x, 0), set(SHEET, pos_y, 0), reveal({part.layer}))
            .opens(when(all, {show({"gfx_instructionext_clk_instructionext1_zone"})}));

    const std::string acorns = sprites.front();
    step("clk_instructionext1")
        .begins(remove({sprites.begin() + 1, sprites.end()}))
        .plays(acorns, "use_plasticine_small", "aud_clk_instructionext1_instructionext")
        .ends(remove({acorns}), remove(layers), reveal({"inv_instructionext_tr_4"}))
        .opens(show({"spr_instructionext_deerext"}));
    step("get_deerext");
}

void BonusItems::ellas_bag() {
    in_item("cinderellabagext");
    const std::string bag = "anm_cinderellabagext_anm";
    step("clk_cinderellabagext")
        .plays(bag, "open_bag", "aud_clk_cinderellabagext_cinderellabagext")
        .ends(swap("inv_cinderellabagext_back", "inv_cinderellabagext_2"))
        .opens(bring_to_light({"spr_cinderellabagext_medalionpawext"}));
    step("get_medalionpawext")
        .ends(pose(bag, "end_medalion"), swap("inv_cinderellabagext_2", "inv_cinderellabagext_3"))
        .opens(show({"gfx_cinderellabagext_clk_invitationext_zone"}));
    step("clk_invitationext")
        .plays(bag, "paper_open", "aud_paperzoom_in")
        .ends(pose(bag, "paper_closed"))
        .opens(show({"spr_cinderellabagext_invitationext"}))
        .left_open();
    step("get_invitationext")
        .acts({mark({"clk_invitationext"})})
        .ends(swap("inv_cinderellabagext_3", "inv_cinderellabagext_4"))
        .opens(show({"spr_cinderellabagext_screwext1"}));
    step("get_screwext1");
}

/// The Fairy finds the end of the wool, and holds on to it until she needs it to find her way back.
void BonusItems::ball_of_wool() {
    in_item("tangleext");
    const std::string wool = "anm_tangleext_anm", fairy = "vid_tangleext_vid_fairy_get_clew_69";
    step("use_fairyext_tangleext")
        .companion_stays()
        .acts({change(attach(fairy, "inv_complex_tangleext")), cross_fade(wool, fairy, 0.5),
               hear("aud_fairy_get_clew_69"), watch(fairy)})
        .ends(remove({wool, fairy}), swap("inv_tangleext_back", "inv_tangleext_tr1"))
        .opens(show({"spr_tangleext_fairyclewext"}));
    step("get_fairyclewext");
}

} // namespace game
