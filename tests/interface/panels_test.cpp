// Hidden-object scenes as the player sees them: things to put back on the bench, things to find in
// the drawer.
#include "tests/house/smithy.h"

#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/rules/locks.h"

#include <algorithm>

namespace {

class PanelsTest : public SmithyTest {
  protected:
    void enter(const std::string& ho) {
        player.click("gho_smithy_" + ho);
        rest();
        ASSERT_EQ(level().room.GetCurrent(), "ho_" + ho);
    }
    /// Checks everything from the dialog with the prize until the player is back in the smithy.
    void expect_won(const std::string& ho) {
        rest();
        EXPECT_FALSE(level().locks.IsAnyCustomNow());
        EXPECT_EQ(scene.parent("spr_" + ho + "_win"), "obj_int_dialog_ho");
        player.click("obj_int_dialog_ho_button");
        player.wait(4);
        EXPECT_EQ(level().room.GetCurrent(), "rm_smithy");
        EXPECT_TRUE(done("win_" + ho));
        EXPECT_TRUE(player.can_click("spr_int_inventory"));
    }
    /// What a hint points at.
    std::vector<std::string> hint() {
        game.engine.journal.clear();
        level().interface.TaskPanelHoHintShow();
        level().interface.ItemPanelHoHintShow();
        std::vector<std::string> names;
        for (const std::string& message : game.engine.journal.texts("bus")) {
            const auto record = game::Value::parse(message.substr(message.find(' ')));
            for (const auto& target : record["hint"]) names.push_back(target["obj_name"]);
        }
        return names;
    }
};

TEST_F(PanelsTest, everything_on_the_bench_finds_its_place) {
    const std::vector<std::string> things = {"awl",  "bolt", "clamp",  "drill",
                                             "file", "glue", "hammer", "saw"};
    enter("bench");
    EXPECT_FALSE(player.can_click("int_inventory"));
    player.drag("itm_bench_awl", "spr_bench_saw");
    rest();
    EXPECT_TRUE(player.can_click("itm_bench_awl"));
    for (std::size_t i = 0; i < 3; ++i)
        player.drag("itm_bench_" + things[i], "spr_bench_" + things[i]);
    rest();
    player.click("grm_bench_smithy");
    rest();
    reload();
    enter("bench");
    EXPECT_FALSE(scene.exists("spr_bench_awl"));
    EXPECT_FALSE(player.can_click("itm_bench_awl"));
    const auto pointed_at = hint();
    ASSERT_EQ(pointed_at.size(), 2);
    EXPECT_EQ(pointed_at[0].substr(4), pointed_at[1].substr(4));
    for (std::size_t i = 3; i < things.size(); ++i)
        player.drag("itm_bench_" + things[i], "spr_bench_" + things[i]);
    expect_won("bench");
}

TEST_F(PanelsTest, fast_scrolling_loses_nothing) {
    enter("bench");
    for (const char* side : {"right", "right", "left", "left", "right", "left"})
        player.click("obj_int_itempanel_btn_" + std::string(side), 1);
    rest();
    for (const char* thing : {"awl", "bolt", "clamp", "drill", "file", "glue"})
        EXPECT_TRUE(player.can_click("itm_bench_" + std::string(thing))) << thing;
    level().interface.ItemShowObject("itm_bench_saw");
    rest();
    EXPECT_TRUE(player.can_click("itm_bench_saw"));
    EXPECT_FALSE(player.can_click("itm_bench_bolt"));
}

TEST_F(PanelsTest, a_task_marked_later_changes_its_colour_with_its_next_find) {
    enter("drawer");
    const auto color = [&](const std::string& line) {
        return game.engine.texts.line(*scene.properties("txt_int_taskpanel_task_" + line)).color;
    };
    level().interface.TaskPanelTaskMark("drawer", "nail");
    EXPECT_NE(color("1"), color("2"));
    player.click("spr_drawer_nail_1");
    rest();
    EXPECT_EQ(color("1"), color("2"))
        << "the nail should be marked now, as the ring is from the start";
}

TEST_F(PanelsTest, everything_in_the_drawer_is_found) {
    enter("drawer");
    const auto line = [&](int number) {
        return game.engine.texts.line(
            *scene.properties("txt_int_taskpanel_task_" + std::to_string(number)));
    };
    EXPECT_EQ(line(1).text, "Nail (3)");
    const auto marked = line(2).color;
    player.click("spr_drawer_nail_1");
    player.click("spr_drawer_nail_2");
    rest();
    EXPECT_EQ(line(1).text, "Nail");
    EXPECT_EQ(hint(), std::vector<std::string>{"spr_drawer_rag"});
    player.click("spr_drawer_rag");
    EXPECT_NE(line(2).color, marked);
    EXPECT_EQ(hint(), std::vector<std::string>{"spr_drawer_ring"});
    player.wait(0.4); // or it would count as a double click on the rag, which lay there
    player.click("spr_drawer_ring");
    player.click("spr_drawer_nail_3"); // while the ring is still being collected
    EXPECT_TRUE(level().locks.IsAnyCustomNow());
    // The player cannot leave between the last find and its dialog.
    EXPECT_TRUE(player.until([&] {
        EXPECT_FALSE(player.can_click("grm_drawer_smithy"));
        return player.can_click("obj_int_dialog_ho_button");
    }));
    expect_won("drawer");
    const auto messages = game.engine.journal.texts("bus");
    EXPECT_EQ(std::ranges::count(messages, "Event_DialogHo_Show"), 1);
}

} // namespace
