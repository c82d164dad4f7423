// What lies hidden for collectors, and the stamps that both chapters can earn.
#include "tests/house/main_chapter.h"

#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/rules/hint_table.h"
#include "game/rules/zones.h"

namespace {

using namespace game;

class Collectibles : public MainChapterTest {
  protected:
    Value& record() { return level().profile.state()["achievements"]; }

    /// The button of what has just been told leads to its collection, and back.
    void look_at_collection(const std::string& collection) {
        const std::string from = level().room.GetCurrent();
        const std::string show = "btn_int_panel_notification_achievement_goto";
        player.wait(0.8);
        player.click(show);
        rest();
        EXPECT_EQ(level().room.GetCurrent(), "rm_" + collection);
        EXPECT_FALSE(player.can_click("obj_int_button_menu"));
        player.click("spr_" + collection + "_button_main_menu");
        rest();
        EXPECT_EQ(level().room.GetCurrent(), from);
        EXPECT_TRUE(player.can_click("obj_int_button_menu"));
    }
};

TEST_F(Collectibles, a_zone_waits_for_its_piece_and_the_news_leads_to_the_collection) {
    come_to("clk_outro1", "rm_entrypoint");
    player.click("gzz_entrypoint_snowman");
    rest();
    player.click("spr_puzzle_11");
    look_at_collection("screensaver");
    EXPECT_FALSE(player.can_click("gzz_entrypoint_snowman"));

    enter("rm_river", "");
    player.click("anm_morphcollect_3");
    look_at_collection("collectibles");
    reload();
    EXPECT_FALSE(scene.exists("spr_puzzle_11") || scene.exists("anm_morphcollect_3"));
}

} // namespace
