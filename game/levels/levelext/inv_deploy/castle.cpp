#include "game/levels/levelext/inv_deploy/items.h"

namespace game {

void BonusItems::milk_jar() {
    in_item("jarext");
    const std::string jar = "anm_jarext_anm";
    step("clk_jacrclick")
        .plays(jar, "use_flask", "aud_clk_jar")
        .ends(swap("inv_jarext_back", "inv_jarext_open"))
        .opens(show({"gfx_jarext_valerianext_zone"}));
    step("use_valerianext")
        .plays(jar, "use_valerian", "aud_use_valerianext_jarext")
        .ends(remove({jar}))
        .opens(show({"spr_jarext_valerianjarext"}));
    step("get_valerianjarext");
}

/// The mask's stick becomes a fishing rod: the ribbon is the line, and the wire that held the
/// flower is bent into a hook.
void BonusItems::mask() {
    in_item("maskext");
    const std::string mask = "anm_maskext_anm", bent = "aud_clk_maskext2_maskext";
    step("clk_maskext1")
        .plays(mask, "click_mask", "aud_clk_maskext1_maskext")
        .ends(swap("inv_maskext_back", "inv_maskext_tr_2"))
        .opens(show({"gfx_maskext_ribbonext_zone"}));
    step("use_ribbonext")
        .plays(mask, "use_tape", "aud_use_ribbonext_maskext")
        .ends(swap("inv_maskext_tr_2", "inv_maskext_tr_3"))
        .opens(show({"gfx_maskext_hairstickext_maskext_zone"}));
    step("use_hairstickext_maskext")
        .plays(mask, "use_flower", "aud_use_hairstickext_maskext")
        .ends(swap("inv_maskext_tr_3", "inv_maskext_tr_4"))
        .opens(show({"gfx_maskext_clk_maskext2_zone"}));
    step("clk_maskext2")
        .plays(mask, "click_flower1", bent)
        .ends(pose(mask, "end_click_flower"), swap("inv_maskext_tr_4", "inv_maskext_tr_6"),
              reveal({"inv_maskext_tr_5"}))
        .opens(show({"spr_maskext_pearlflowerext", "gfx_maskext_clk_maskext3_zone"}));
    step("get_pearlflowerext").ends(remove({"inv_maskext_tr_5"}));
    step("clk_maskext3")
        .plays(mask, "click_hook1", bent)
        .opens(show({"gfx_maskext_clk_maskext4_zone"}));
    step("clk_maskext4")
        .plays(mask, "click_hook2", bent)
        .opens(show({"gfx_maskext_clk_maskext5_zone"}));
    step("clk_maskext5")
        .plays(mask, "click_hook3", "aud_clk_maskext5_maskext")
        .plays(mask, "use_hook")
        .ends(remove({mask}), swap("inv_maskext_tr_6", "inv_maskext_tr_7"))
        .opens(show({"spr_maskext_fishingrodext"}));
    step("get_fishingrodext").ends(remove({"inv_maskext_tr_7"}));
}

/// Handle and blade are put on in either order.
void BonusItems::hacksaw() {
    in_item("brokenshacksawext");
    const std::string handle = "anm_brokenshacksawext_anm_use_handle",
                      frame = "anm_brokenshacksawext_anm";
    const Change mended = when({"use_sawhandleext", "use_toysmithsext"},
                               {remove({handle, frame}), show({"spr_brokenshacksawext_sawext"})});
    step("use_sawhandleext")
        .plays(handle, "use_handle", "aud_use_sawhandleext_brokenshacksawext")
        .ends(reveal({"inv_brokenshacksawext_tr_2"}))
        .opens(mended);
    step("use_toysmithsext")
        .plays(frame, "use_plaything", "aud_use_toysmithsext_brokenshacksawext")
        .ends(reveal({"inv_brokenshacksawext_tr_3"}))
        .opens(mended);
    step("get_sawext");
}

void BonusItems::crossbow() {
    in_item("unloadedcrossbowext");
    const std::string crossbow = "anm_unloadedcrossbowext_anm";
    step("use_fishinglineext")
        .plays(crossbow, "use_fishingline1", "aud_use_fishinglineext_unloadedcrossbowext")
        .ends(swap("inv_unloadedcrossbowext_back", "inv_unloadedcrossbowext_tr_1"))
        .opens(show({"gfx_unloadedcrossbowext_quiverext_zone"}));
    step("use_quiverext")
        .plays(crossbow, "use_quiver", "aud_use_quiverext_unloadedcrossbowext")
        .ends(swap("inv_unloadedcrossbowext_tr_1", "inv_unloadedcrossbowext_tr_2"))
        .opens(enable({crossbow}));
    step("get_crossbowext").from(crossbow);
}

} // namespace game
