// Where a hint leads: to the nearest step that can be made, one click at a time.
#include "tests/house/garden.h"

#include "game/core/events.h"
#include "game/core/profile_state.h"
#include "game/interface/interface.h"
#include "game/rules/hint_button.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/progress.h"
#include "game/rules/smart_hint.h"

#include <algorithm>

namespace {

class HintsTest : public GardenTest {
  protected:
    /// What the hint button lights up now.
    std::vector<std::string> hint() {
        level().hint_highlight.DeleteHintFx();
        level().hint_button.ButtonHint_Click(true);
        std::vector<std::string> lit;
        add_lights(scene.top(), lit);
        std::ranges::sort(lit);
        rest();
        return lit;
    }
    bool charged() { return level().interface.ButtonHintGetTime() == 0; }
    std::string nearest() { return level().smart_hint.SmartHint_GetNearestPrg(); }

  private:
    void add_lights(const engine::Object& object, std::vector<std::string>& lit) const {
        if (object.name.starts_with("obj_hint_")) lit.push_back(object.name.substr(9));
        for (const engine::Object* child : object.children) add_lights(*child, lit);
    }
};

using Lights = std::vector<std::string>;

TEST_F(HintsTest, lead_from_click_to_click) {
    EXPECT_EQ(hint(), Lights{"gzz_garden_nest"});
    EXPECT_TRUE(charged());
    player.click("gzz_garden_nest");
    rest();
    EXPECT_EQ(hint(), Lights{"spr_nest_feather"});
    EXPECT_FALSE(charged());
    player.click("spr_nest_feather");
    rest();
    EXPECT_EQ(hint(), Lights{"gzz_garden_hedge"});
    player.click("gzz_garden_hedge");
    rest();
    EXPECT_EQ(hint(), (Lights{"gfx_hedge_shears_zone", "inv_shears"}));
}

TEST_F(HintsTest, prefer_the_zone_that_is_open) {
    EXPECT_EQ(nearest(), "get_feather");
    player.click("gzz_garden_hedge");
    rest();
    EXPECT_EQ(nearest(), "use_shears");
    level().interface.InventoryItemRemove("inv_shears");
    EXPECT_EQ(nearest(), "get_feather"); // nothing to do here without the shears
    EXPECT_EQ(hint(), Lights{"obj_int_frame_subroom_button"});
    scene.set("gzz_garden_nest", game::input, 0);
    EXPECT_EQ(nearest(), "win_well");
}

/// Only in the easiest mode.
TEST_F(HintsTest, sparkle_on_places_with_something_to_do) {
    const auto sparkling = [this] {
        Lights places;
        for (const char* gate : {"gzz_garden_hedge", "gzz_garden_nest", "gmg_garden_well"})
            if (scene.get("fx_" + std::string(gate) + "_sparkles", game::alp) != 0 &&
                player.can_click(gate))
                places.push_back(gate);
        return places;
    };
    EXPECT_EQ(sparkling(), (Lights{"gzz_garden_hedge", "gzz_garden_nest", "gmg_garden_well"}));
    level().interface.InventoryItemRemove("inv_shears");
    player.click("gzz_garden_nest");
    rest();
    player.click("spr_nest_feather");
    rest();
    EXPECT_EQ(sparkling(), Lights{"gmg_garden_well"});
    level().interface.InventoryItemAdd("inv_shears");
    level().progress.SetEventDone("get_lamp");
    level().events.CallEventHandler("get_lamp");
    rest();
    EXPECT_EQ(sparkling(), (Lights{"gzz_garden_hedge", "gmg_garden_well"}));
}

TEST_F(HintsTest, lead_into_items_and_out_of_them) {
    EXPECT_EQ(scene.get("spr_basket_plus", engine::Words::res),
              "assets/interface/resources/plus_na");
    player.click("inv_basket");
    rest();
    EXPECT_EQ(hint(), Lights{"btn_int_complex_inv_impl_close"});
    level().interface.ComplexInvHide();
    rest();

    player.click("gzz_garden_nest");
    rest();
    player.click("spr_nest_feather");
    rest();
    EXPECT_EQ(scene.get("spr_basket_plus", engine::Words::res), "assets/interface/resources/plus");
    player.click("inv_basket");
    rest();
    EXPECT_EQ(hint(), (Lights{"gfx_basket_feather_zone", "inv_feather"}));
    player.drag("inv_feather", "gfx_basket_feather_zone");
    rest();
    EXPECT_EQ(nearest(), "get_ribbon");
}

TEST_F(HintsTest, point_at_nothing_that_a_close_up_covers) {
    player.click("gmg_garden_well");
    rest();
    level().interface.ComplexInvShow("inv_complex_basket");
    rest();
    EXPECT_EQ(nearest(), "win_well");
    EXPECT_EQ(hint(), Lights{"btn_int_complex_inv_impl_close"});
}

TEST_F(HintsTest, badges_can_be_switched_off) {
    level().profile.state()["gamemode"] = 3;
    level().profile.state()["gamemode_custom"]["plus_inv"] = false;
    reload(); // the basket comes into the inventory afterwards
    for (const char* badge : {"spr_basket_plus", "fx_basket_plus"})
        EXPECT_EQ(scene.get(badge, game::visible), 0) << badge;
}

TEST_F(HintsTest, offer_the_way_to_another_room) {
    player.click("grm_garden_shed");
    rest();
    EXPECT_EQ(hint(), Lights{"spr_shed_lamp"});
    player.click("spr_shed_lamp");
    rest();
    EXPECT_EQ(nearest(), "");
    EXPECT_EQ(level().smart_hint.SmartHint_GetNearestPrg_Full("rm_shed"), "get_feather");
    EXPECT_EQ(hint(), Lights{});
    EXPECT_EQ(level().hint_highlight.dialog, "get_feather");
}

TEST_F(HintsTest, are_refused_in_hard_games) {
    level().profile.state()["gamemode"] = 2;
    EXPECT_EQ(hint(), Lights{});
    EXPECT_TRUE(charged());
}

TEST_F(HintsTest, light_a_thing_once_and_for_three_seconds) {
    const auto exists = [this](const char* name) { return scene.exists(name); };
    auto& light = level().hint_highlight;
    light.HintShowAnm("gzz_garden_nest");
    player.wait(0.99);
    EXPECT_FALSE(exists("pfx_hint_gzz_garden_nest_center"));
    player.wait(0.02);
    EXPECT_TRUE(exists("pfx_hint_gzz_garden_nest_center"));
    light.HintShowAnm("gzz_garden_nest");
    player.wait(1.87);
    EXPECT_TRUE(exists("obj_hint_gzz_garden_nest"));
    player.wait(0.04);
    EXPECT_FALSE(exists("obj_hint_gzz_garden_nest"));
}

} // namespace
