// Puzzles in the zones of the main chapter, left half done, resumed and won by their rules, with
// the mouse.
#include "game/core/names.h"
#include "tests/house/main_chapter.h"

namespace {

class ZonePuzzlesTest : public MainChapterTest {
  protected:
    bool won(const std::string& puzzle) { return done("win_" + puzzle); }
};

TEST_F(ZonePuzzlesTest, the_photo_is_put_together) {
    come_to("win_photowall", "rm_cabinet", "zz_photowall");
    const auto place = [this](int piece) {
        player.drag("spr_photowall_" + std::to_string(piece),
                    "spr_photowall_place_" + std::to_string(piece));
        settle();
    };
    const engine::Vec home = scene.get_place("spr_photowall_1");
    player.drag("spr_photowall_1", "spr_photowall_place_2");
    const auto on_its_way_back = game.engine.pointer.reach("spr_photowall_1");
    game.engine.mouse_down(on_its_way_back.value());
    game.engine.mouse_up(*on_its_way_back);
    settle();
    EXPECT_EQ(scene.get_place("spr_photowall_1"), home)
        << "a piece should not get stuck in a wrong place";
    for (int piece = 1; piece < 6; ++piece) place(piece);
    enter("rm_cabinet", "zz_photowall");
    EXPECT_FALSE(player.can_click("spr_photowall_5"));
    EXPECT_FALSE(won("photowall"));
    place(6);
    EXPECT_TRUE(won("photowall"));
    EXPECT_TRUE(player.can_click("gfx_photowall_clk_photowall_zone"));
}

TEST_F(ZonePuzzlesTest, the_girl_walks_to_her_friend) {
    come_to("win_icecastle", "rm_nearshop", "zz_icecastle");
    const auto go_on = [this](const std::string& token) {
        if (token.empty())
            player.click("spr_icecastle_backmmg");
        else
            player.drag("spr_icecastle_" + token + "_inv", "spr_icecastle_backmmg");
        settle();
    };
    go_on("key");
    EXPECT_TRUE(player.can_click("spr_icecastle_key_inv")) << "she should not take the key yet";
    player.click("spr_icecastle_boot_inv");
    settle();
    EXPECT_TRUE(player.can_click("spr_icecastle_boot_inv"))
        << "a click should not be enough to give her the boot";
    for (const char* token : {"boot", "", "acid", "", "letter"}) go_on(token);
    enter("rm_nearshop", "zz_icecastle");
    EXPECT_FALSE(player.can_click("spr_icecastle_letter_inv"));
    for (const char* token : {"", "coat", "", "rose", "key"}) go_on(token);
    EXPECT_TRUE(won("icecastle"));
    EXPECT_TRUE(player.can_click("spr_icecastle_ironbowl"));
}

TEST_F(ZonePuzzlesTest, a_puzzle_that_opens_with_its_zone_closes_with_it_or_alone) {
    for (const auto& [step, room, zone] :
         {std::tuple{"win_icecastle", "rm_nearshop", "icecastle"},
          std::tuple{"win_sound", "rm_workshop", "doortostreet"}}) {
        come_to(step, room, std::string("zz_") + zone);
        const std::string opener = std::string("gfx_") + zone + "_" + step + "_zone";
        player.click("obj_int_frame_subroom_left");
        rest();
        EXPECT_TRUE(player.can_click(opener)) << "only the puzzle should have closed";
        player.click(opener);
        rest();
        player.click("obj_int_frame_subroom_button");
        rest();
        EXPECT_TRUE(player.can_click("gzz_" + game::short_name(room) + "_" + zone)) << step;
    }
}

TEST_F(ZonePuzzlesTest, the_figures_are_turned_into_their_poses) {
    come_to("win_showcase", "rm_shop", "zz_showcase");
    player.click("gfx_showcase_win_showcase_zone");
    rest();
    player.click(engine::Vec{512, 145}); // on the card above them, which closes nothing
    rest();
    const int turns[] = {1, 0, 1, 1, 1, 1, 1, 1, 2, 1}; // by two poses each
    for (int part = 0; part < 10; ++part)
        for (int turn = 0; turn < turns[part]; ++turn) {
            EXPECT_FALSE(won("showcase"));
            player.click("anm_showcase_anim_" + std::to_string(part + 1));
            settle();
        }
    EXPECT_TRUE(won("showcase"));
    EXPECT_TRUE(player.can_click("spr_showcase_knighthelm"));
    EXPECT_FALSE(player.can_click("gfx_showcase_try"))
        << "the box should no longer ask for figures";
}

TEST_F(ZonePuzzlesTest, the_box_is_back_in_a_showcase_that_was_left_during_its_puzzle) {
    come_to("win_showcase", "rm_shop", "zz_showcase");
    player.click("gfx_showcase_win_showcase_zone");
    rest();
    level().whereabouts.CloseSubRoom(); // as the map does
    rest();
    player.click("gzz_shop_showcase");
    rest();
    EXPECT_EQ(scene.parent("anm_showcase_anim_base"), "zz_showcase");
    EXPECT_TRUE(player.can_click("gfx_showcase_win_showcase_zone"));
}

} // namespace
