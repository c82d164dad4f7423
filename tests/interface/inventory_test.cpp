// The inventory, with a player who clicks faster than its things fly, and the close-up of the
// lantern.
#include "tests/house/smithy.h"

#include "game/core/common.h"
#include "game/interface/interface.h"
#include "game/rules/locks.h"

#include <algorithm>

namespace {

using engine::Random;
using game::input;
using game::pos_x;
using game::pos_y;

class InventoryTest : public SmithyTest {
  protected:
    /// All items from the left, including those out of view.
    std::vector<std::string> items() {
        std::vector<std::string> names;
        for (const std::string& slot : scene.children("obj_int_inventory"))
            names.push_back("inv_" + slot.substr(std::string("hub_int_inventory_").size()));
        return names;
    }

    void take(const std::string& thing) { player.click("spr_smithy_" + thing); }
    bool up() { return scene.get("int_inventory_impl", pos_y) == 691; }

    /// Checks that nothing flies or hangs on the pointer, that six things are in view if there are
    /// as many, and that the arrows lead to the others.
    void expect_at_rest() {
        EXPECT_EQ(game.engine.transporter.flying(), std::vector<std::string>());
        EXPECT_EQ(scene.children(engine::hub::FLIGHT), std::vector<std::string>());
        std::size_t before = 0, seen = 0, behind = 0;
        for (const std::string& item : items()) {
            const double at = scene.get("hub_int_inventory_" + item.substr(4), pos_x) / 105;
            ++(at < 0 ? before : at < 6 ? seen : behind);
            EXPECT_EQ(player.can_click(item), at >= 0 && at < 6) << item << " in slot " << at;
        }
        EXPECT_EQ(seen, std::min<std::size_t>(6, items().size()));
        EXPECT_EQ(player.can_click("obj_int_inventory_btn_left"), before > 0);
        EXPECT_EQ(player.can_click("obj_int_inventory_btn_right"), behind > 0);
    }
};

TEST_F(InventoryTest, whatever_the_player_does_it_comes_to_rest) {
    const std::vector<std::string> arrows = {"obj_int_inventory_btn_left",
                                             "obj_int_inventory_btn_right"};
    const engine::Vec floor = {800, 400}; // nothing can be used there
    Random chance;
    const auto one_of = [&](const std::vector<std::string>& names) { return chance.one_of(names); };
    for (const char* thing : {"bell", "comb", "doll", "fan", "horn", "jar", "wick", "lantern1"})
        take(thing);
    const std::vector<std::string> all = items();
    for (int turn = 0; turn < 400; ++turn) {
        const std::string item = one_of(all), arrow = one_of(arrows);
        switch (chance.whole(0, 7)) {
        case 0:
        case 1:
            if (player.can_click(arrow)) player.click(arrow);
            break;
        case 2:
            if (player.can_click(item)) player.drag(item, "gfx_smithy_doll_zone");
            break;
        case 3: // the game removes the item that the player is picking up, or another one
            if (!player.can_click(item)) break;
            game.engine.mouse_down(scene.place(item));
            player.wait(0.05 * chance.whole(0, 4));
            game.engine.mouse_move(floor);
            level().interface.InventoryItemRemove(one_of({item, one_of(all)}));
            game.engine.mouse_up(floor);
            break;
        case 4:
        case 5:
            level().interface.InventoryItemAdd(item);
            break;
        case 6:
            level().interface.InventoryShowObject(item);
            break;
        default:
            rest();
            if (!game.engine.pointer.dragged().empty()) { // a click has picked it up
                game.engine.mouse_down(floor);
                game.engine.mouse_up(floor);
                rest();
            }
            expect_at_rest();
            ASSERT_FALSE(HasFailure()) << "after turn " << turn;
        }
    }
}

TEST_F(InventoryTest, a_level_begins_with_each_thing_in_its_slot) {
    for (const char* thing : {"bell", "comb", "doll", "fan", "horn", "jar", "wick"}) take(thing);
    rest();
    level().common.LevelSwitch("smithy");
    const auto places = [this] {
        std::vector<engine::Vec> at;
        for (const std::string& item : items()) at.push_back(scene.place(item));
        return at;
    };
    const auto at_first = places();
    rest();
    EXPECT_EQ(places(), at_first);
}

TEST_F(InventoryTest, the_player_can_scroll_while_holding_a_thing) {
    for (const char* thing : {"bell", "comb", "doll", "fan", "horn", "jar", "wick"}) take(thing);
    rest();
    EXPECT_FALSE(player.can_click("inv_bell"));
    player.click("inv_wick"); // it stays on the pointer until the next click
    player.click("obj_int_inventory_btn_left", 1);
    rest();
    EXPECT_EQ(game.engine.pointer.dragged(), "inv_wick");
    EXPECT_TRUE(player.can_click("inv_bell"));
}

TEST_F(InventoryTest, parts_on_their_way_to_the_inventory_are_counted) {
    const auto& flying = level().interface.InventoryItemAddFly();
    std::vector<int> in_the_air;
    for (const char* part : {"spr_smithy_lantern1", "spr_smithy_lantern2"}) {
        for (int click = 0; click < 2; ++click) // the second one changes nothing
            level().interface.InventoryItemAdd(
                "inv_lantern", part, [&] { in_the_air.push_back(flying.at("inv_lantern")); });
        player.wait(0.2);
    }
    EXPECT_EQ(flying.at("inv_lantern"), 2);
    rest();
    EXPECT_EQ(in_the_air, (std::vector{1, 0}));
    EXPECT_EQ(items(), std::vector<std::string>{"inv_lantern"});
    expect_at_rest();
}

TEST_F(InventoryTest, what_is_large_in_a_close_up_shrinks_on_its_way_to_the_inventory) {
    scene.set("spr_smithy_wick", {{game::width, 640}, {game::height, 480}});
    take("wick");
    player.wait(0.2);
    EXPECT_LT(scene.get("fly_int_inventory_wick_1", game::scale_x), 0.5);
}

TEST_F(InventoryTest, a_used_item_is_gone_and_an_unused_one_flies_back) {
    take("doll");
    take("bell");
    rest();
    player.drag("inv_bell", "gfx_smithy_doll_zone");
    EXPECT_FALSE(player.can_click("inv_bell"));
    rest();
    expect_at_rest();
    player.drag("inv_doll", "gfx_smithy_doll_zone");
    rest();
    EXPECT_TRUE(done("use_doll"));
    EXPECT_EQ(items(), std::vector<std::string>{"inv_bell"});
    expect_at_rest();
}

/// While everything is locked, a click does not put the thing down.
TEST_F(InventoryTest, a_click_takes_a_thing_and_the_next_puts_it_down) {
    take("doll");
    rest();
    player.click("inv_doll");
    const engine::Vec bench = scene.place("gfx_smithy_doll_zone");
    game.engine.mouse_move(bench);
    level().locks.Lock(1);
    game.engine.mouse_down(bench);
    game.engine.mouse_up(bench);
    rest();
    EXPECT_EQ(game.engine.pointer.dragged(), "inv_doll");
    level().locks.Lock(0);
    game.engine.mouse_down(bench);
    game.engine.mouse_up(bench);
    rest();
    EXPECT_TRUE(done("use_doll"));
    expect_at_rest();
}

TEST_F(InventoryTest, the_game_can_put_a_thing_on_the_pointer_and_take_it_back) {
    take("doll");
    rest();
    game.engine.mouse_move({800, 400});
    game.engine.pointer.start_drag("inv_doll");
    EXPECT_EQ(scene.place("inv_doll"), (engine::Vec{800, 400}));
    rest();
    EXPECT_EQ(scene.place("inv_doll"), (engine::Vec{800, 400}));
    game.engine.pointer.end_drag();
    rest();
    expect_at_rest();
}

TEST_F(InventoryTest, opens_for_new_things_and_for_the_pointer) {
    level().interface.InventoryAutoHideSet(true);
    level().interface.InventoryClose();
    rest();
    EXPECT_FALSE(up());
    take("fan");
    player.wait(0.4);
    EXPECT_TRUE(up());
    rest();
    EXPECT_FALSE(up());
    game.engine.mouse_move({512, 760}); // its edge can still be seen
    rest();
    EXPECT_TRUE(up());
    game.engine.mouse_move(scene.place("inv_fan"));
    rest();
    EXPECT_TRUE(up());
    game.engine.mouse_move({512, 400}); // so fast that it touches nothing in between
    rest();
    EXPECT_FALSE(up());
}

TEST_F(InventoryTest, the_lantern_is_put_together_in_its_close_up) {
    take("lantern1");
    take("lantern2");
    take("wick");
    rest();
    player.click("inv_lantern");
    rest();
    EXPECT_EQ(level().interface.GetCurrentComplexInv(), "inv_complex_lantern");
    player.drag("inv_wick", "gfx_lantern_wick_zone");
    rest();
    EXPECT_EQ(items(), std::vector<std::string>{"inv_lantern"});
    reload();
    EXPECT_EQ(items(), std::vector<std::string>{"inv_lantern"});
    player.click("inv_lantern");
    rest();
    ASSERT_TRUE(player.can_click("spr_lantern_flame"));
    player.click("btn_int_complex_inv_impl_close"); // also takes the flame, the last thing there
    rest();
    EXPECT_EQ(items(), std::vector<std::string>{"inv_flame"});
    EXPECT_FALSE(scene.get("int_complex_inv", game::visible));
    expect_at_rest();
}

} // namespace
