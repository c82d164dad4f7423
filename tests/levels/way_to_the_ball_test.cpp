// The bonus chapter beyond the corridor: the two locks of the wardrobe, the sergeant at the castle,
// the invitation and the note in the box.
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/rules/puzzles.h"
#include "tests/house/main_chapter.h"

#include <cmath>

namespace {

class WayToTheBallTest : public BonusChapterTest {
  protected:
    /// Turns a pick to that angle, counted from straight down and positive to the right.
    void turn_pick(const std::string& pick, double angle) {
        const engine::Vec to = scene.place("obj_wardrobeext_lockpick_base_" + pick) +
                               engine::Vec{std::sin(angle), std::cos(angle)} * 180;
        const std::string object = "spr_wardrobeext_otmychka" + pick;
        player.click(object, 1); // a click just before the drag
        game.engine.mouse_down(*game.engine.pointer.reach(object));
        game.engine.mouse_move(to);
        game.engine.mouse_up(to);
        settle();
    }
    bool shines(const std::string& pick) {
        return scene.get("spr_wardrobeext_otmychka" + pick + "_light", game::alp) == 1;
    }

    void open_wheels() {
        enter("rm_dressingroomext", "zz_wardrobeext");
        player.click("gfx_wardrobeext_win_wardrobeext2_zone");
        settle();
    }
    /// Serves foods: turns the small wheel until the food is at its top, and clicks the big one.
    void serve(std::initializer_list<std::string> foods) {
        const engine::Vec middle = scene.place(SMALL);
        for (const std::string& food : foods) {
            const auto offered = [&] {
                const engine::Vec at = scene.place("spr_wardrobeext_" + food) - middle;
                return std::abs(at.x) < 1 && at.y < 0;
            };
            for (int turns = 0; turns < 6 && !offered(); ++turns) {
                player.click(SMALL);
                settle();
            }
            player.click(middle + engine::Vec{125, 0});
            settle();
        }
    }
    int lights() {
        int lit = 0;
        for (const auto& light : scene.children("obj_wardrobeext_win_wardrobeext2_lights"))
            lit += scene.get(light, game::alp) == 1;
        return lit;
    }

    static constexpr char SMALL[] = "spr_wardrobeext_small_wheel",
                          BIG[] = "spr_wardrobeext_big_wheel";
};

TEST_F(WayToTheBallTest, the_wardrobe_opens_when_both_picks_shine) {
    come_to("win_wardrobeext1", "rm_dressingroomext", "zz_wardrobeext");
    turn_pick("1", -2.04);
    EXPECT_TRUE(shines("1"));
    turn_pick("1", 2);
    EXPECT_TRUE(shines("1")) << "the pick should not follow the mouse to the other side";
    turn_pick("1", -2.07);
    turn_pick("2", 0.9);
    EXPECT_FALSE(done("win_wardrobeext1"));
    turn_pick("1", -2);
    EXPECT_TRUE(done("win_wardrobeext1"));
    EXPECT_TRUE(player.can_click("spr_wardrobeext_skiext"));
    EXPECT_FALSE(level().puzzles.Skip())
        << "the second lock should not be skipped before its animals are there";
}

TEST_F(WayToTheBallTest, each_animal_gets_its_food) {
    come_to("win_wardrobeext2", "rm_dressingroomext");
    open_wheels();
    serve({"mushroom", "sugar", "fish", "carrort", "icecream", "nut"});
    EXPECT_TRUE(scene.children(BIG).empty()) << "a wrong order should empty the wheel";

    serve({"sugar", "mushroom", "fish"});
    open_wheels();
    EXPECT_EQ(scene.children(BIG).size(), 3u);
    serve({"carrort"});
    EXPECT_EQ(lights(), 0);
    serve({"icecream"});
    EXPECT_EQ(lights(), 5);
    EXPECT_LT(
        distance(scene.place("spr_wardrobeext_sugar"), scene.place("spr_wardrobeext_light_1")),
        100);
    serve({"nut"});
    EXPECT_TRUE(done("win_wardrobeext2"));
    EXPECT_TRUE(player.can_click("spr_wardrobeext_toothpicksext"));
}

TEST_F(WayToTheBallTest, the_sergeant_refuses_as_often_as_he_is_asked) {
    come_to("use_invitationext", "rm_nearcastleext", "zz_guardianext");
    for (int times = 0; times < 2; ++times) {
        player.click("gfx_guardianext_invitationext_zone");
        EXPECT_EQ(scene.parent("vid_guardianext_vid_cat_guardian_no_way_66"), "zz_guardianext");
        settle();
        EXPECT_EQ(scene.children("obj_guardianext_vid_guardianext_root_1").size(), 1u);
    }
}

TEST_F(WayToTheBallTest, an_invitation_that_was_only_looked_at_stays_in_the_bag) {
    come_to("clk_invitationext", "rm_shopext");
    const auto look_at_it = [this] {
        level().interface.ComplexInvShow("inv_complex_cinderellabagext");
        settle();
        player.click("gfx_cinderellabagext_clk_invitationext_zone");
        settle();
    };
    look_at_it();
    level().interface.ComplexInvHide();
    settle();
    EXPECT_FALSE(done("get_invitationext"));
    enter("rm_shopext", "");
    look_at_it();
    player.click("spr_cinderellabagext_invitationext");
    settle();
    EXPECT_TRUE(done("clk_invitationext") && done("get_invitationext"));
}

TEST_F(WayToTheBallTest, the_note_in_the_box_is_folded_again_when_the_player_comes_back) {
    come_to("clk_note_1", "mg_onboxext");
    player.click("gfx_onboxext_clk_note_1_zone");
    settle();
    for (const char* room : {"rm_shopext", "mg_onboxext"}) {
        level().whereabouts.GotoRoom(room);
        rest();
    }
    for (const char* zone : {"gfx_onboxext_clk_note_1_zone", "gfx_onboxext_clk_note_2_zone"}) {
        EXPECT_FALSE(done("clk_note_1"));
        player.click(zone);
        settle();
    }
    EXPECT_TRUE(done("clk_note_1") && player.can_click("spr_onboxext_dustext"));
}

} // namespace
