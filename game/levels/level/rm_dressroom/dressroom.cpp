// The tailor's dressing room: a wardrobe with little doors, a wall of hats, and a mannequin that
// has swallowed something.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char DOOR[] = "anm_wardrobewithcells_anm";
const Requirements LILIES = {"use_lily1", "use_lily2"};

class RmDressroom : public Steps {
  public:
    explicit RmDressroom(const Services& services) : Steps(services, "rm_dressroom") {}

    void Init() override {
        step("opn_dressroom");
        wardrobe();
        hats();
        mannequin();
    }
    void PreOpen() override { sound.SoundEnv("aud_dressroom_env"); }

  private:
    void wardrobe();
    void hats();
    void mannequin();
};

void RmDressroom::wardrobe() {
    in_zone("wardrobewithcells");
    step("get_frame");

    // The second lily opens the little door.
    const std::string lily = "anm_wardrobewithcells_anm_lily";
    for (const auto& [number, other] : {std::pair("1", "use_lily2"), {"2", "use_lily1"}}) {
        const std::string n = number, alone = "use_liiy" + n,
                          opening = "use2_liiy" + n + "_opendoor";
        step("use_lily" + n)
            .refuses({if_untouched(LILIES, {play(DOOR, "idle_door", "aud_xx_cabinet")})})
            .acts({hear("aud_use_lily" + n + "_wardrobewithcells"),
                   if_done({other},
                           {meanwhile({wait(0.8), hear("aud_open_ambry")}), hand_over({lily}),
                            play(DOOR, opening)},
                           {play(lily, alone)})})
            .ends(when(LILIES,
                       {remove({lily, "spr_dressroom_lily1", "spr_dressroom_lily2"}),
                        swap("spr_dressroom_door_cell_closed", "spr_dressroom_door_cell_opened"),
                        pose(DOOR, "use2_liiy2_opendoor")}, // whichever came last
                       {reveal({"spr_dressroom_lily" + n}), pose(lily, alone)}))
            .opens(when(LILIES, {enable({"spr_wardrobewithcells_latchkey",
                                         "spr_wardrobewithcells_camisole2"})}));
    }
    step("get_latchkey");
    step("get_camisole2");
}

void RmDressroom::hats() {
    in_zone("hats");
    step("get_puzzle3").ends(remove({"spr_dressroom_puzzle3_tr"}));
    step("use_carnivalhat")
        .plays("anm_hats_anm", "use_carnivalhat", "aud_use_carnivalhat_hats")
        .ends(reveal({"spr_dressroom_hat"}))
        .opens(show({"gmg_dressroom_hatsmg"}))
        .then(enter("gmg_dressroom_hatsmg"));
    after("win_hatsmg", remove({"spr_dressroom_hat", "anm_hats_anm"}),
          swap("spr_hats_wrong", "spr_hats_right"),
          swap("spr_dressroom_hats_wrong", "spr_dressroom_hats_right"));
}

void RmDressroom::mannequin() {
    in_zone("manequin");
    step("use_pliers")
        .plays("anm_manequin_anm", "use_pliers", "aud_use_pliers_manequin")
        .ends(remove({"anm_manequin_anm"}),
              swap("spr_dressroom_hole_small", "spr_dressroom_hole_big"))
        .opens(show({"gfx_manequin_clk_manequinopn_zone"}));
    step("clk_manequinopn")
        .acts({play("anm_manequin_anm_fall", "click_objects", "aud_clk_rubin_falls")})
        .ends(remove({"anm_manequin_anm_fall", "spr_dressroom_treasure"}))
        .opens(show({"gfx_manequin_mouse_manequin_zone"}))
        .then(say("clk_manequinopn"));

    // Pin climbs in, and hands out what he finds. The things count as taken when he is out again.
    const std::string inside = "obj_manequin_mouse_vid";
    step("use_mouse_manequin")
        .acts({film(inside, "vid_manequin_vid_mother_mouse_ruby_245", "aud_use_mouse_manequin",
                    {.in = 0.5}),
               announce("get_ruby"), film(inside, "vid_manequin_vid_mother_mouse_scroll_44"),
               announce("get_diplompart"),
               film(inside, "vid_manequin_vid_mother_mouse_end_39", "", {.out = 0.5}),
               mark({"get_diplompart", "get_ruby"})})
        .then([this] { engine.mobile.call("rate"); });
    step("get_ruby").begins(reveal({"spr_manequin_ruby"}));
    step("get_diplompart").begins(reveal({"spr_manequin_diplompart"}));
}

const bool known = Modules::at<RmDressroom>("assets/levels/level/rm_dressroom/mod_dressroom");

} // namespace

} // namespace game
