// What happens when an item is dropped somewhere.
#include "tests/house/garden.h"

#include "game/core/app_messages.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/rules/item_use.h"

#include <algorithm>

namespace {

class ItemUseTest : public GardenTest {
  protected:
    void drop(const std::string& item, const std::string& onto) {
        game.engine.journal.clear();
        player.drag(item, onto);
        rest();
    }
    bool was_wrong() const {
        return std::ranges::any_of(game.engine.journal.texts("sound"), [](const auto& sound) {
            return sound.find("aud_wrong") != std::string::npos;
        });
    }
};

TEST_F(ItemUseTest, a_gate_opens_for_an_item_that_can_be_used_behind_it) {
    carry("inv_rope");
    drop("inv_rope", "gzz_garden_hedge");
    EXPECT_TRUE(was_wrong());
    EXPECT_FALSE(level().whereabouts.IsInSubRoom());
    drop("inv_shears", "gzz_garden_hedge");
    EXPECT_FALSE(was_wrong());
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_hedge");
    EXPECT_FALSE(done("use_shears"));
    drop("inv_shears", "gfx_hedge_shears_zone");
    EXPECT_TRUE(done("use_shears"));
}

TEST_F(ItemUseTest, a_thing_dropped_on_a_button_goes_back_and_presses_it) {
    carry("inv_rope");
    const engine::Vec slot = scene.place("inv_rope");
    std::vector<std::string> acted;
    std::vector<engine::Subscription> heard;
    for (const char* click : {game::Event_ButtonHint_Click, game::Event_ButtonMenu_Click})
        heard.push_back(game.engine.bus.subscribe(
            click, [&](const std::string& message, const auto&) { acted.push_back(message); }));
    for (const engine::Vec at :
         {slot, scene.place("obj_int_button_hint_button"), scene.place("obj_int_button_menu")}) {
        player.click("inv_rope");
        ASSERT_EQ(game.engine.pointer.dragged(), "inv_rope");
        rest();
        game.engine.journal.clear();
        player.click(at);
        EXPECT_EQ(game.engine.pointer.dragged(), "");
        rest();
        EXPECT_FALSE(was_wrong());
    }
    EXPECT_EQ(acted, (std::vector<std::string>{game::Event_ButtonHint_Click,
                                               game::Event_ButtonMenu_Click}));
}

TEST_F(HouseTest, what_is_played_at_a_drop_shows_the_thing_at_once) {
    level().interface.InventoryItemAdd("inv_key");
    rest();
    player.drag("inv_key", "gfx_hall_key_zone");
    EXPECT_TRUE(scene.find("anm_hall_door")->playback.shows_dropped);
}

TEST_F(ItemUseTest, a_gate_stays_closed_while_the_place_behind_it_takes_no_item) {
    scene.set("gfx_hedge_shears_zone", engine::Property::input, 0);
    drop("inv_shears", "gzz_garden_hedge");
    EXPECT_FALSE(level().whereabouts.IsInSubRoom());
}

TEST_F(ItemUseTest, the_remark_on_a_wrong_drop_goes_with_the_next_right_one) {
    carry("inv_rope");
    const auto in_view = [this] {
        return scene.get("int_blackbartext_impl", engine::Property::alp) == 1;
    };
    player.drag("inv_rope", "gzz_garden_hedge");
    EXPECT_TRUE(player.until(in_view, 1));
    player.drag("inv_shears", "gzz_garden_hedge"); // nobody could have read it yet
    player.wait(0.5);
    EXPECT_FALSE(in_view());
}

TEST_F(ItemUseTest, an_item_can_be_used_in_a_minigame) {
    carry("inv_rope");
    drop("inv_rope", "gmg_garden_well");
    EXPECT_EQ(level().room.GetCurrent(), "mg_well");
    drop("inv_rope", "gfx_well_rope_zone");
    EXPECT_TRUE(done("use_rope"));
}

TEST_F(ItemUseTest, a_gate_also_opens_for_an_item_that_nearly_works_behind_it) {
    carry("inv_rope");
    level().item_use.use_add["inv_rope"] = {
        {.place = "gfx_hedge_shears_zone", .reaction = "ropes_do_not_cut"}};
    drop("inv_rope", "gzz_garden_hedge");
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_hedge");
}

TEST_F(ItemUseTest, some_wrong_uses_have_their_own_answer) {
    carry("inv_rope");
    int answers = 0;
    level().item_use.use_add["inv_rope"] = {
        {.place = "gfx_garden_sign", .reaction = [&] { ++answers; }},
        {.place = "gfx_garden_sign", .reaction = "never_reached"}};
    drop("inv_rope", "gfx_garden_sign");
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(was_wrong());
    level().item_use.BlockUse("note", true);
    drop("inv_rope", "gfx_garden_sign");
    EXPECT_EQ(answers, 1);
    EXPECT_TRUE(was_wrong());
}

} // namespace
