// The parlour, the corridor and the gallery of the bonus chapter. Their puzzles are left half done,
// resumed and won by their rules, with the mouse.
#include "game/core/common.h"
#include "game/rules/puzzles.h"
#include "tests/house/main_chapter.h"

namespace {

class EllasHouseTest : public BonusChapterTest {
  protected:
    bool won(const std::string& puzzle) { return done("win_" + puzzle); }
    std::string remark() { return scene.get("txt_int_blackbartext", game::Words::text); }

    void click(const std::string& object) {
        player.click(object);
        settle();
    }
    void click_each(const std::string& stem, std::initializer_list<std::string> endings) {
        for (const std::string& ending : endings) click(stem + ending);
    }
    void drag(const std::string& object, const std::string& onto) {
        player.drag(object, onto);
        settle();
    }
};

TEST_F(EllasHouseTest, music_follows_the_film_of_the_arrival) {
    ASSERT_TRUE(player.until([this] { return done("opn_entrypointext"); }));
    game.engine.journal.clear();
    player.wait(3);
    EXPECT_TRUE(game.engine.journal.texts("sound").back().ends_with("soundtrack"));
}

TEST_F(EllasHouseTest, the_inventory_is_hidden_in_the_dark_before_the_first_film) {
    level().common.LevelSwitch("levelext");
    ASSERT_TRUE(player.until([this] { return scene.exists("int_inventory"); }));
    EXPECT_EQ(scene.get("int_inventory", game::alp), 0);
}

TEST_F(EllasHouseTest, the_moon_is_pulled_into_the_middle) {
    come_to("use_sunrayext", "rm_entrypointext", "zz_tableext");
    drag("inv_sunrayext", "gfx_tableext_sunrayext_zone");
    click_each("spr_tableext_ray_", {"1", "4", "8"});
    EXPECT_EQ(scene.get_place("spr_tableext_moon"), (engine::Vec{100, -160}))
        << "the moon should not leave the sky";
    click_each("spr_tableext_ray_", {"2", "1", "3"});
    enter("rm_entrypointext", "zz_tableext");
    click("gfx_tableext_win_worktableext_zone");
    click_each("spr_tableext_ray_", {"5"});
    EXPECT_TRUE(won("worktableext"));
    EXPECT_TRUE(player.can_click("spr_tableext_matchesext"));
}

TEST_F(EllasHouseTest, the_panes_are_put_into_the_lid) {
    come_to("win_mirrorext", "rm_entrypointext", "zz_mirrorext");
    click("gfx_mirrorext_win_mirrorext_zone");
    const auto pane = [](int number) {
        return "spr_mirrorext_glass" + std::to_string(number) + "_mmg";
    };
    drag(pane(1), pane(2) + "_end");
    EXPECT_TRUE(player.can_click(pane(1))) << "a pane should not get stuck in a wrong place";
    drag(pane(1), "obj_int_button_menu");
    EXPECT_TRUE(player.can_click(pane(1))) << "a pane should not get lost under a button";
    drag(pane(3), pane(4));
    EXPECT_EQ(game.engine.pointer.hit(scene.place(pane(3)))->name, pane(3))
        << "a pane should lie on top of the one that it was put on";
    const engine::Vec beside = scene.place(pane(3));
    for (const int number : {1, 2}) drag(pane(number), pane(number) + "_end");
    click(pane(2) + "_end"); // it comes out, but still lies there
    click("obj_int_button_reset");
    for (const int number : {1, 2})
        EXPECT_GT(distance(scene.place(pane(number)), scene.place(pane(number) + "_end")), 100)
            << "after a reset, no pane should look as if it were still in the lid";
    EXPECT_EQ(scene.place(pane(3)), beside) << "a pane beside the lid should stay there";
    for (const int number : {1, 2, 3}) drag(pane(number), pane(number) + "_end");
    click(pane(2) + "_end");

    enter("rm_entrypointext", "");
    EXPECT_TRUE(scene.get("spr_entrypointext_glass_1", game::visible));
    EXPECT_FALSE(scene.get("spr_entrypointext_glass_2", game::visible));
    click("gzz_entrypointext_mirrorext");
    click("gfx_mirrorext_win_mirrorext_zone");
    for (const int number : {4, 2}) drag(pane(number), pane(number) + "_end");
    EXPECT_TRUE(won("mirrorext"));
    EXPECT_TRUE(player.can_click("spr_mirrorext_scissorspartext"));
}

TEST_F(EllasHouseTest, the_case_opens_as_the_note_says) {
    come_to("use_emberext", "rm_corridorext", "zz_sofaext");
    EXPECT_FALSE(player.can_click("spr_sofaext_button_2"));
    drag("inv_emberext", "gfx_sofaext_emberext_zone");
    click_each("spr_sofaext_button_", {"1", "2", "3", "2"}); // all come up after the third
    enter("rm_corridorext", "zz_sofaext");
    EXPECT_FALSE(player.can_click("spr_sofaext_button_2"));
    click_each("spr_sofaext_button_", {"1", "3"});
    EXPECT_TRUE(won("sofaext"));
    EXPECT_TRUE(player.can_click("spr_sofaext_sockext"));
}

TEST_F(EllasHouseTest, each_season_gets_its_things_in_any_order) {
    come_to("win_flowerstableext", "rm_corridorext", "zz_flowerstableext");
    const auto exchange = [this](const std::string& one, const std::string& other) {
        EXPECT_FALSE(won("flowerstableext"));
        drag("spr_flowerstableext_" + one, "spr_flowerstableext_" + other);
    };
    click("gfx_flowerstableext_win_flowerstableext_zone");
    exchange("starfish", "chick");
    exchange("skate", "ice");
    enter("rm_corridorext", "zz_flowerstableext");
    click("gfx_flowerstableext_win_flowerstableext_zone");
    exchange("toadstool", "shell");
    exchange("acorn", "nest");
    exchange("acorn", "snowflake");
    EXPECT_TRUE(won("flowerstableext"));
    EXPECT_TRUE(player.can_click("spr_flowerstableext_potholderext"));
}

TEST_F(EllasHouseTest, the_picture_on_the_balcony_door_is_pushed_together) {
    come_to("use_cubeext", "rm_seconfloorext", "zz_tobalconyext");
    EXPECT_FALSE(player.can_click("spr_tobalconyext_arrow_up_3"));
    click("gfx_tobalconyext_cubeext_zone");
    EXPECT_EQ(remark(), "bbt_need_cubeext");
    drag("inv_cubeext", "gfx_tobalconyext_cubeext_zone");
    click_each("spr_tobalconyext_arrow_", {"up_3", "left_3", "down_2"});
    enter("rm_seconfloorext", "zz_tobalconyext");
    click_each("spr_tobalconyext_arrow_", {"right_2", "up_1", "left_1"});
    EXPECT_TRUE(won("tobalconyext"));
    EXPECT_TRUE(player.can_click("gmg_seconfloorext_fightext"));
}

TEST_F(EllasHouseTest, each_puzzle_can_be_reset_and_skipped) {
    const struct {
        std::string name, room, zone;
        std::string piece, onto = {}; // a move: a click, or a drag
    } puzzles[] = {
        {"worktableext", "entrypointext", "tableext", "spr_tableext_ray_2"},
        {"mirrorext", "entrypointext", "mirrorext", "spr_mirrorext_glass1_mmg",
         "spr_mirrorext_glass1_mmg_end"},
        {"flowerstableext", "corridorext", "flowerstableext", "spr_flowerstableext_starfish",
         "spr_flowerstableext_chick"},
        {"wardrobeext2", "dressingroomext", "wardrobeext", "spr_wardrobeext_small_wheel"},
        {"tobalconyext", "seconfloorext", "tobalconyext", "spr_tobalconyext_arrow_up_3"}};
    for (const auto& [name, room, zone, piece, onto] : puzzles) {
        SCOPED_TRACE(name);
        const std::string win = "win_" + name, opener = "gfx_" + zone + "_" + win + "_zone";
        come_to(win, "rm_" + room, "zz_" + zone);
        if (scene.exists(opener)) click(opener);
        const auto kept_after_reset = [&] {
            level().puzzles.ButtonReset_Click();
            settle();
            return level().progress.get(win, "state");
        };
        const game::Value at_first = kept_after_reset();
        onto.empty() ? click(piece) : drag(piece, onto);
        EXPECT_NE(level().progress.get(win, "state"), at_first);
        EXPECT_EQ(kept_after_reset(), at_first);
        level().puzzles.ButtonSkip_Click(true);
        settle();
        EXPECT_TRUE(won(name));
        EXPECT_FALSE(player.can_click(piece));
    }
}

TEST_F(EllasHouseTest,
       the_mouse_lies_there_again_if_the_player_quits_before_the_express_route_opens) {
    come_to("get_mouseext", "rm_entrypointext", "zz_dressext");
    player.click("spr_dressext_mouseext");
    rest();
    enter("rm_entrypointext", "");
    click("gzz_entrypointext_dressext");
    EXPECT_TRUE(player.can_click("spr_dressext_mouseext"));
    EXPECT_FALSE(player.can_click("inv_mouseext"));
}

} // namespace
