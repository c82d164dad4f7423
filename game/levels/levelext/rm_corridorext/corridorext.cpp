// The long corridor of Ella's house, between her parlour and the fitting room.
#include "game/core/modules.h"
#include "game/levels/levelext/rm_corridorext/seasons.h"
#include "game/levels/levelext/rm_corridorext/sewing_case.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmCorridorext : public Steps {
  public:
    explicit RmCorridorext(const Services& services) : Steps(services, "rm_corridorext") {}

    void Init() override {
        step("opn_corridorext");
        fitting_room_door();
        flower_table();
        sofa();
        painting();
    }

    void PreOpen() override { sound.SoundEnv("aud_secondfloor_env"); }

  private:
    void fitting_room_door();
    void flower_table();
    void sofa();
    void painting();

    Seasons seasons_{*this};
    SewingCase case_{*this};
};

void RmCorridorext::fitting_room_door() {
    in_zone("dressingroomdoorext");
    const std::string door = "anm_dressingroomdoorext_zz_dressingroomdoorext";
    step("get_sunrayext").ends(remove({"spr_corridorext_sunray"}));
    step("use_mistletoeext")
        .begins(remove({"obj_dressingroomdoorext_bbt_bolt"}))
        .plays(door, "use_mistletoe", "aud_use_mistletoeext_corridorext")
        .plays(door, "open_door")
        .acts({change(pose("anm_corridorext_rm_corridorext_open_door", "open_door", 0)),
               close_zone()})
        .plays("anm_corridorext_rm_corridorext_open_door", "open_door")
        .opens(show({"grm_corridorext_dressingroomext"}), glow("grm_corridorext_dressingroomext"));
}

void RmCorridorext::flower_table() {
    in_zone("flowerstableext");
    step("get_candleext");
    step("use_amuletthreadsext")
        .plays("anm_flowerstableext_zz_flowerstableext", "use_amulet",
               "aud_use_amuletthreadsext_corridorext")
        .ends(pose("anm_corridorext_drawer", "use_amulet"),
              reveal({"spr_corridorext_brokenscissorsext", "spr_corridorext_coloredglassext3"}))
        .opens(bring_to_light(
            {"spr_flowerstableext_brokenscissorsext", "spr_flowerstableext_coloredglassext3"}));
    step("get_brokenscissorsext");
    step("get_coloredglassext3");

    const std::string cupboard = "anm_flowerstableext_zz_flowerstableext_wall";
    step("use_giftsockext")
        .begins(remove({"obj_flowerstableext_bbt_shutter"}))
        .plays(cupboard, "use_sock", "aud_use_giftsockext_corridorext")
        .ends(pose("anm_corridorext_cupboard", "use_sock"));
    puzzle("flowerstableext", seasons_,
           {.needs = {"use_giftsockext"}, .opens = Puzzle::Opens::on_click, .own_win_sound = true})
        .acts({wait(1)})
        .plays(cupboard, "open_zoom")
        .ends(pose("anm_corridorext_cupboard", "open_zoom"),
              reveal({"spr_corridorext_acornext1", "spr_corridorext_potholderext",
                      "spr_corridorext_cogext3"}))
        .opens(bring_to_light({"spr_flowerstableext_acornext1", "spr_flowerstableext_potholderext",
                               "spr_flowerstableext_cogext3"}));
    step("get_acornext1");
    step("get_potholderext");
    step("get_cogext3");
}

void RmCorridorext::sofa() {
    in_zone("sofaext");
    step("get_mistletoeext1").ends(remove({"spr_corridorext_mistletoe_collect"}));

    // Warmth brings out what is written on the note.
    step("use_emberext")
        .plays("anm_sofaext_zz_sofaext_coal", "use_coal", "aud_use_emberext_corridorext")
        .ends(swap("spr_corridorext_note", "spr_corridorext_paint_trash"))
        .opens(enable({"obj_sofaext_buttons"}));
    puzzle("sofaext", case_, {.needs = {"use_emberext"}})
        .hints([this] { case_.point_at_next(); })
        .begins(remove({"obj_sofaext_buttons"}))
        .plays("anm_sofaext_zz_sofaext_open_case", "case_open", "aud_bag_open")
        .ends(swap("spr_corridorext_case", "spr_corridorext_open_case"),
              reveal({"spr_corridorext_sock", "spr_corridorext_medalioncat"}))
        .opens(bring_to_light({"spr_sofaext_sockext", "spr_sofaext_medalioncatext"}));
    step("get_sockext").ends(remove({"spr_corridorext_sock"}));
    step("get_medalioncatext").ends(remove({"spr_corridorext_medalioncat"}));

    // The jack-in-the-box holds out two things, and they are taken together.
    const std::string box = "anm_sofaext_zz_sofaext_cover";
    step("use_cogext")
        .plays("anm_sofaext_zz_sofaext_cogwheel", "use_cogwheel", "aud_use_cogext_corridorext")
        .ends(reveal({"spr_corridorext_cogwheels"}))
        .opens(show({"gfx_sofaext_clk_cogext_zone"}));
    step("clk_cogext")
        .plays(box, "click_cover_1", "aud_placing_cover")
        .plays(box, "click_cover_2")
        .ends(swap("spr_corridorext_coverbox_close", "spr_corridorext_cover_open"),
              reveal({"spr_corridorext_coin", "spr_corridorext_needle"}))
        .opens(bring_to_light({"spr_sofaext_coinext1", "spr_sofaext_needleandcottonext"}));
    step("get_coinext1")
        .ends(remove({"spr_corridorext_coin"}))
        .leads_to({"get_needleandcottonext"});
    step("get_needleandcottonext")
        .ends(remove({"spr_corridorext_needle"}))
        .leads_to({"get_coinext1"});
}

void RmCorridorext::painting() {
    in_zone("wallpaintext");
    step("use_firedcandleext")
        .plays("anm_wallpaintext_anm", "use_firedcandle", "aud_use_firedcandleext_corridorext")
        .ends(swap("spr_corridorext_picture_dark", "spr_corridorext_picture_light"))
        .opens(show({"gho_corridorext_painthoext"}));
    after("win_painthoext", hide({"gho_corridorext_painthoext"}));
}

const bool known =
    Modules::at<RmCorridorext>("assets/levels/levelext/rm_corridorext/mod_corridorext");

} // namespace

} // namespace game
