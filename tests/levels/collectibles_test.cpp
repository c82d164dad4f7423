// Pieces of pictures and mice, which lie hidden for collectors, and the notifications of finds.
#include "tests/house/main_chapter.h"

#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/rules/hint_table.h"

namespace {

using namespace game;
using Names = std::vector<std::string>;

class Collectibles : public MainChapterTest {
  protected:
    Value& record() { return level().profile.state()["achievements"]; }

    Names hidden_in(const std::string& place) {
        Names things;
        for (const std::string& thing : scene.children(place))
            if (thing.starts_with("spr_puzzle_") || thing.starts_with("anm_morphcollect_"))
                things.push_back(thing);
            else
                std::ranges::copy(hidden_in(thing), std::back_inserter(things));
        return things;
    }
    void take(const Names& things) {
        for (const std::string& thing : things)
            if (player.can_click(thing)) player.click(thing);
        rest();
    }

    /// Goes to the collection by the button of the notification on screen, and back.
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

TEST_F(Collectibles, a_zone_waits_for_its_piece_and_the_notification_leads_to_the_collection) {
    come_to("clk_outro1", "rm_entrypoint");
    player.click("gzz_entrypoint_snowman");
    rest();
    player.click("spr_puzzle_11");
    EXPECT_FALSE(as_flag(record()["flag"]["morph_all"]));
    look_at_collection("screensaver");
    EXPECT_FALSE(player.can_click("gzz_entrypoint_snowman"));

    enter("rm_river", "");
    player.click("anm_morphcollect_3");
    look_at_collection("collectibles");
    reload();
    EXPECT_FALSE(scene.exists("spr_puzzle_11") || scene.exists("anm_morphcollect_3"));
}

TEST_F(Collectibles, the_notification_of_a_piece_leads_to_its_own_picture) {
    come_to("use_lily1", "rm_dressroom");
    player.click("gzz_dressroom_wardrobewithcells");
    rest();
    player.click("spr_puzzle_24");
    player.wait(0.8);
    player.click("btn_int_panel_notification_achievement_goto");
    rest();
    EXPECT_EQ(scene.get("obj_screensaver_screen2", alp), 1);
    EXPECT_EQ(scene.get("txt_screensaver_counter", Words::text), "2/3");
}

/// The player opens something at every moment of two notifications. One that could not be read in
/// full has to come again.
TEST_F(Collectibles, notifications_can_be_read_in_full_whatever_the_player_opens) {
    struct Way {
        const char *in, *out;
        int interrupts; // 1 if it hides the notification on screen, which then comes again
    };
    constexpr Way WAYS[] = {{"obj_int_button_map", "obj_map_btn_close", 1},
                            {"obj_int_button_guide", "obj_int_strategy_guide_button_close", 1},
                            {"inv_gift", "btn_int_complex_inv_impl_close", 1},
                            {"obj_int_button_menu", "dialog_options_button_right", 0},
                            {"gzz_hall_cupboard", "obj_int_frame_subroom_button", 0}};
    come_to("use_giftknife_gift", "rm_hall");
    Value& news = record()["news"];
    double seconds = 0; // for which the notification on screen could be read
    int shown = 0;
    const auto read_for = [&](double time) {
        for (double until = game.engine.clock() + time; game.engine.clock() < until;) {
            const std::size_t left = news.size();
            player.wait(1.0 / 60);
            if (news.size() < left) EXPECT_GT(seconds, 1.9) << "there was no time to read it";
            const bool moves = scene.get("int_panel_notification", pos_x) != 0;
            if (moves)
                seconds = 0;
            else if (player.can_click("btn_int_panel_notification_achievement_goto"))
                shown += seconds == 0, seconds += 1.0 / 60;
        }
    };
    for (const auto& [in, out, interrupts] : WAYS)
        for (double moment = 0; moment < 8 && !HasFailure(); moment += 0.3) {
            SCOPED_TRACE(in + (" after " + std::to_string(moment)));
            shown = 0;
            for (const char* text :
                 {"str_achievement_ho_less_1min", "str_achievement_mg_less_1min"})
                level().interface.PanelNotificationShow({.text = text});
            read_for(moment);
            player.click(in);
            read_for(3);
            player.click(out);
            read_for(12);
            EXPECT_TRUE(news.empty()) << "a notification has not come again";
            EXPECT_LE(shown, 2 + interrupts);
        }
}

/// Takes each one where the story first leads the player to it.
TEST_F(Collectibles, all_fifty_can_be_taken) {
    for (const char* chapter : {"level", "levelext"}) {
        go_on_in(chapter);
        for (const std::string& step : Names(level().tables.progress_names)) {
            if (!level().hint.find(step)) continue;
            const HintRecord where = *level().hint.find(step);
            if (!hidden_in(where.room).empty()) {
                come_to(step, where.room);
                take(hidden_in(where.room));
            }
            if (hidden_in(where.zz).empty()) continue;
            come_to(step, where.room);
            if (!player.can_click(where.zz_gate)) continue;
            player.click(where.zz_gate);
            rest();
            take(hidden_in(where.zz));
        }
    }
    EXPECT_EQ(record()["puzzle"], Value(std::vector(36, true)));
    EXPECT_EQ(record()["miniature"], Value(std::vector(14, true)));
    EXPECT_TRUE(as_flag(record()["flag"]["morph_all"]) && as_flag(record()["flag"]["coll_all"]));
}

} // namespace
