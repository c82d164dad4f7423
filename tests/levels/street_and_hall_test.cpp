// Thimble Street and Abigail's hall: their puzzles are played by their rules with the mouse.
#include "tests/house/main_chapter.h"

namespace {

class StreetAndHallTest : public MainChapterTest {
  protected:
    engine::Value kept(const std::string& step) { return level().progress.get(step, "state"); }
    void click(const std::string& stem, const std::vector<int>& numbers) {
        for (const int number : numbers) {
            player.click(stem + std::to_string(number));
            EXPECT_TRUE(
                player.until([this] { return scene.get("obj_int_lock", game::input) == 0; }));
            rest();
        }
    }
};

TEST_F(StreetAndHallTest, the_sugar_cannot_be_taken_without_the_pretzel) {
    come_to("get_pretzel", "rm_citystreets", "zz_sweettruck");
    EXPECT_FALSE(player.can_click("spr_sweettruck_powder"));
    player.click("spr_sweettruck_pretzel");
    rest();
    EXPECT_TRUE(player.can_click("spr_sweettruck_powder"));
}

TEST_F(StreetAndHallTest, three_keys_open_the_showcase_in_any_order) {
    const std::string key = "obj_jewelryshowcase_click_";
    come_to("win_code", "rm_jewelryshop", "zz_jewelryshowcase");
    click(key, {2, 5, 1});
    EXPECT_EQ(kept("win_code"), engine::Value::array())
        << "all keys should come up after a wrong third one";
    click(key, {8, 3, 3, 2});
    enter("rm_jewelryshop", "zz_jewelryshowcase");
    EXPECT_GT(scene.get("spr_jewelryshowcase_key_2", game::pos_y),
              scene.get("spr_jewelryshowcase_key_3", game::pos_y));
    EXPECT_FALSE(player.can_click("spr_jewelryshowcase_clasp"));
    click(key, {5});
    EXPECT_TRUE(done("win_code"));
    EXPECT_TRUE(player.can_click("spr_jewelryshowcase_clasp"));
}

TEST_F(StreetAndHallTest, the_last_note_wakes_no_head) {
    const std::string note = "obj_cerber_mmg_button_";
    come_to("win_cerber", "rm_newhall", "zz_cerber");
    click(note, {3});
    player.click("obj_cerber_win_cerber_root"); // the bell wakes them all again
    settle();
    click(note, {1, 1, 2});
    EXPECT_EQ(kept("win_cerber"), engine::Value({1, 2, 2}));
    enter("rm_newhall", "zz_cerber");
    EXPECT_EQ(scene.get("anm_cerber_anm_1_1", game::alp), 1);
    EXPECT_EQ(scene.get("anm_cerber_anm_1_3", game::alp), 0);
    click(note, {3});
    EXPECT_TRUE(done("win_cerber")) << "the puzzle should be won before the player can click again";
    EXPECT_EQ(scene.get("grm_newhall_floor", game::input), 1);
}

TEST_F(StreetAndHallTest, the_box_opens_when_each_gem_is_of_one_colour) {
    const std::string star = "spr_newfireplace_";
    const auto whole = [&](const std::string& gem) {
        return std::ranges::all_of(
            std::array{game::color_r, game::color_g, game::color_b}, [&](engine::Property part) {
                return scene.get(star + gem + "a", part) == scene.get(star + gem + "b", part);
            });
    };
    come_to("win_newfireplace", "rm_newhall", "zz_newfireplace");
    player.click("gfx_newfireplace_win_newfireplace_zone");
    rest();
    click(star, {1, 1, 2, 2}); // double clicks, of which each press counts
    EXPECT_TRUE(whole("1_2"));
    EXPECT_FALSE(whole("2_3"));
    EXPECT_FALSE(done("win_newfireplace"));
    click(star, {3});
    EXPECT_TRUE(whole("2_3") && whole("3_3"));
    EXPECT_TRUE(player.can_click("spr_newfireplace_umbrella"));
}

} // namespace
