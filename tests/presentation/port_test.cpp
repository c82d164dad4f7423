// What was made for tablets, but works everywhere: lights over open ways, taps that reach nothing
// while a zone closes, tooltips by tap, the back key.
#include "tests/house/garden.h"

#include "game/core/whereabouts.h"
#include "game/presentation/port.h"

namespace {

using game::On;

class PortTest : public GardenTest {
  protected:
    std::vector<std::string> reports() const {
        std::vector<std::string> found;
        for (const std::string& call : game.engine.journal.texts("mobile"))
            if (call.starts_with("analytics ")) found.push_back(call.substr(10));
        return found;
    }
    bool pulses(const std::string& gate) {
        return game.engine.motion.animating(gate + "_focus", game::alp);
    }
};

TEST_F(PortTest, open_ways_are_lit) {
    EXPECT_TRUE(pulses("grm_garden_shed"));
    EXPECT_FALSE(scene.get("grm_garden_shed", On::mouse_enter));
    EXPECT_TRUE(scene.get("gzz_garden_nest", On::mouse_enter));

    player.click("grm_garden_shed");
    rest();
    constexpr char LIGHT[] = "grm_shed_garden_focus";
    EXPECT_FALSE(pulses("grm_shed_garden")); // open, but its light waits for a step
    for (const bool open : {false, true}) {
        scene.set("grm_shed_garden", game::input, open);
        level().port.GrmEventLightOn(LIGHT);
        EXPECT_EQ(scene.get(LIGHT, game::visible), open);
    }
    EXPECT_TRUE(pulses("grm_shed_garden"));
}

TEST_F(PortTest, no_tap_reaches_the_room_while_a_zone_closes) {
    player.click("gzz_garden_nest");
    player.wait(0.3);
    level().whereabouts.CloseSubRoom();
    player.wait(0.45);
    EXPECT_FALSE(player.can_click("gzz_garden_nest"));
    player.wait(0.1);
    EXPECT_TRUE(player.can_click("gzz_garden_nest"));
}

TEST_F(PortTest, a_tap_shows_the_name_of_a_thing) {
    std::vector<std::string> heard;
    scene.set("inv_rope", On::mouse_enter, [&] { heard.push_back("name"); });
    scene.set("inv_rope", On::mouse_down, [&] { heard.push_back("tap"); });
    scene.create("hub_bag", game::Kind::group, engine::hub::INTERFACE);
    scene.attach("inv_rope", "hub_bag");
    level().port.InventoryPopupInit("hub_bag");
    player.click("inv_rope");
    EXPECT_EQ(heard, (std::vector<std::string>{"name", "tap"}));
    player.wait(1.7);
    EXPECT_TRUE(level().port.active_popup);
    player.wait(0.2);
    EXPECT_FALSE(level().port.active_popup);
}

TEST_F(PortTest, puzzles_are_reported_once) {
    auto& port = level().port;
    port.LogEvent("win_well", "open");
    port.LogEvent("win_well", "open");
    port.LogEvent("win_well", "close"); // left unfinished
    port.skip_mg = true;
    port.LogEvent("win_well", "close", true);
    port.LogEvent("win_other", "close", true);
    EXPECT_EQ(reports(), (std::vector<std::string>{"5 mg_well", "7 mg_well", "6 mg_other"}));
}

TEST_F(PortTest, the_back_key_leaves_what_is_open) {
    player.click("gzz_garden_nest");
    rest();
    level().port.AndroidBackPressed();
    rest();
    EXPECT_FALSE(level().whereabouts.IsInSubRoom());
    game.engine.journal.clear();
    level().port.AndroidBackPressed();
    EXPECT_EQ(game.engine.journal.texts("bus").front(), "Event_ButtonMenu_Click");
}

} // namespace
