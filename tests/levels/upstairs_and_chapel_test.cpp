// The upper floor, the back yard and the chapel, played with the mouse.
#include "tests/house/main_chapter.h"

namespace {

class UpstairsAndChapelTest : public MainChapterTest {
  protected:
    void press(const std::string& object) {
        player.click(object);
        settle();
    }
    static std::string head(int number) { return "obj_atticdoor_mmg_" + std::to_string(number); }

    void open_the_map() {
        enter("rm_backyard", "zz_snowpath");
        press("gfx_snowpath_win_snowpath_zone");
    }
    void walk(std::initializer_list<const char*> arrows) {
        for (const std::string arrow : arrows) press("spr_snowpath_" + arrow);
    }
    bool stands_on(int marker) {
        return scene.get_place("anm_snowpath_anm_man") + game::Vec{0, 30} ==
               scene.get_place("spr_snowpath_marker_" + std::to_string(marker));
    }
    bool tree_has_fallen() { return scene.get("anm_snowpath_anm_let_1", game::frame) > 0; }
};

TEST_F(UpstairsAndChapelTest, the_heads_come_out_in_their_order) {
    come_to("win_atticdoor", "rm_floor", "zz_atticdoor");
    for (int number : {1, 2, 4}) press(head(number));
    EXPECT_TRUE(player.can_click(head(1))) << "a wrong head should send all back";
    for (int number : {1, 2, 3}) press(head(number));
    enter("rm_floor", "zz_atticdoor");
    EXPECT_FALSE(player.can_click(head(3)));
    press(head(4));
    EXPECT_FALSE(done("win_atticdoor"));
    press(head(5));
    EXPECT_TRUE(player.can_click("grm_floor_attic"));
}

TEST_F(UpstairsAndChapelTest, the_heads_wait_for_the_griffin) {
    come_to("use_griffonhead", "rm_floor", "zz_atticdoor");
    EXPECT_FALSE(player.can_click(head(1)));
}

TEST_F(UpstairsAndChapelTest, the_courier_walks_from_marker_to_marker) {
    do_steps_before("win_snowpath");
    open_the_map();
    walk({"up"});
    EXPECT_TRUE(stands_on(1)) << "he should not walk where no path leads";
    walk({"right", "up", "left"});
    open_the_map();
    EXPECT_TRUE(stands_on(4));
    EXPECT_TRUE(tree_has_fallen());
    EXPECT_EQ(scene.get("spr_snowpath_square_20", game::alp), 0);
    EXPECT_EQ(scene.get("spr_snowpath_square_6", game::alp), 1);
    walk({"right", "right", "up", "left", "left", "up", "right", "right", "right", "down", "right",
          "up"});
    EXPECT_FALSE(done("win_snowpath"));
    walk({"up"});
    EXPECT_TRUE(player.can_click("grm_backyard_chapel"));
}

TEST_F(UpstairsAndChapelTest, a_reset_brings_the_fog_back) {
    do_steps_before("win_snowpath");
    open_the_map();
    walk({"right", "up", "left"});
    game.engine.calls.call("rm_backyard", "Reset");
    rest();
    open_the_map();
    EXPECT_TRUE(stands_on(1));
    EXPECT_FALSE(tree_has_fallen());
    EXPECT_EQ(scene.get("spr_snowpath_square_20", game::alp), 1);
}

TEST_F(UpstairsAndChapelTest, each_puzzle_of_abigails_house_can_be_reset_and_skipped) {
    check_reset_and_skip("win_newfireplace", "rm_newhall", "zz_newfireplace", [this] {
        press("gfx_newfireplace_win_newfireplace_zone");
        press("spr_newfireplace_2");
    });
    check_reset_and_skip("win_cerber", "rm_newhall", "zz_cerber",
                         [this] { press("obj_cerber_mmg_button_1"); });
    check_reset_and_skip("win_atticdoor", "rm_floor", "zz_atticdoor", [this] { press(head(1)); });
    check_reset_and_skip("win_snowpath", "rm_backyard", "zz_snowpath", [this] {
        press("gfx_snowpath_win_snowpath_zone");
        walk({"right"});
    });
}

TEST_F(UpstairsAndChapelTest, grumpy_answers_each_click_and_settles_again) {
    come_to("use_nippers_arbourroof", "rm_backyard", "zz_arbourroof");
    const std::string kicking = "vid_arbourroof_vid_grumpy_hanging_click";
    for (int click = 0; click < 2; ++click) {
        player.click("gfx_arbourroof_nippers_arbourroof_zone");
        game.engine.advance(1);
        EXPECT_TRUE(scene.is_below(kicking, "zz_arbourroof"));
        rest();
        EXPECT_FALSE(scene.is_below(kicking, "zz_arbourroof"));
        EXPECT_TRUE(scene.is_below("vid_arbourroof_vid_grumpy_hanging_cycle", "zz_arbourroof"));
    }
}

TEST_F(UpstairsAndChapelTest, grumpy_is_gone_from_the_yard_when_he_has_fallen) {
    come_to("use_nippers_arbourroof", "rm_backyard", "zz_arbourroof");
    player.drag("inv_nippers", "gfx_arbourroof_nippers_arbourroof_zone");
    ASSERT_TRUE(
        player.until([this] { return level().whereabouts.GetCurrentSubRoom() == "zz_arbour"; }));
    EXPECT_FALSE(done("use_nippers_arbourroof"));
    settle();
    EXPECT_TRUE(player.can_click("spr_arbour_abigailletter3"));
    EXPECT_EQ(scene.get("obj_backyard_vid_grumpy_root_3", game::visible), 0);
}

TEST_F(UpstairsAndChapelTest,
       the_last_thing_can_be_laid_down_again_if_the_player_quits_while_jack_arrives) {
    come_to("use_cookiesready", "rm_chapel", "zz_chapelzz");
    player.drag("inv_cookiesready", "gfx_chapelzz_cookiesready_zone");
    ASSERT_TRUE(player.until(
        [this] { return scene.get("vid_chapel_vid_jack_arriving_81", game::playing) != 0; }));
    enter("rm_chapel", "zz_chapelzz");
    EXPECT_FALSE(done("use_cookiesready"));
    EXPECT_TRUE(player.can_click("gfx_chapelzz_cookiesready_zone"));
}

} // namespace
