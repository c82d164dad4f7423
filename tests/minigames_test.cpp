// Each minigame is played with the mouse and won by its own rules, begun anew, skipped, left half
// done and taken up again.
#include "tests/house/house.h"

#include "game/kept.h"
#include "game/levels/common/locks.h"
#include "game/levels/common/progress.h"
#include "game/levels/common/puzzles.h"
#include "game/levels/level/mg_seedmg/aim.h"
#include "game/shared/common.h"
#include "game/shared/profile_state.h"
#include "game/shared/room.h"

#include <cmath>
#include <set>

namespace {

using engine::Vec;
using game::Value;

class MinigameTest : public HouseTest {
  protected:
    MinigameTest() : HouseTest("level") {}

    void enter(const std::string& minigame) {
        level().profile.track_common()["currentroom"] = "mg_" + minigame;
        reload();
        ASSERT_EQ(level().room.GetCurrent(), "mg_" + minigame);
        settle();
    }
    /// Until the player can go on.
    void settle() {
        EXPECT_TRUE(player.until([&] {
            return scene.get("obj_int_lock", game::input) == 0 && !level().locks.IsAnyCustomNow();
        }));
    }
    bool done(const std::string& step) { return level().progress.IsEventDone(step); }

  public:
    void walk(const std::string& from, const std::string& to) {
        for (const std::string& cell : {from, to})
            player.click(scene.place("spr_citymg_control_" + cell));
        settle();
    }
    void put_on(int part) {
        player.drag("spr_statuemg_deer_" + std::to_string(part),
                    "obj_statuemg_place_" + std::to_string(part));
        settle();
    }
    void shoot(Vec at) {
        player.click(at);
        settle();
    }
};

TEST_F(MinigameTest, the_streets_are_sorted) {
    enter("citymg");
    constexpr const char* WAY[][2] = {
        {"1_7", "1_9"}, {"1_4", "3_7"}, {"1_3", "3_9"}, {"3_7", "1_3"},  {"2_11", "1_4"},
        {"2_8", "1_5"}, {"3_6", "1_6"}, {"3_4", "1_7"}, {"3_3", "2_11"}, {"2_7", "2_10"},
        {"1_9", "3_3"}, {"2_3", "1_9"}, {"2_2", "1_8"}, {"2_1", "3_4"},  {"1_8", "2_1"},
        {"1_7", "3_8"}, {"1_6", "2_9"}, {"1_5", "1_8"}, {"1_4", "1_7"},  {"1_3", "1_6"},
        {"2_1", "2_8"}, {"3_4", "3_7"}, {"3_3", "3_6"}};
    for (const auto& [from, to] : WAY) {
        EXPECT_FALSE(done("win_citymg"));
        walk(from, to);
    }
    EXPECT_TRUE(done("win_citymg"));
    for (const char* reward : {"spr_citymg_photo2", "spr_citymg_santasrendeer"}) {
        player.click(reward);
        rest();
    }
    EXPECT_EQ(level().room.GetCurrent(), "rm_cabinet");
}

TEST_F(MinigameTest, nobody_walks_through_others) {
    enter("citymg");
    const Value before = level().progress.get("win_citymg", "state");
    for (const char* cell : {"1_5", "2_4", "3_5"}) walk("2_8", cell);
    EXPECT_EQ(level().progress.get("win_citymg", "state"), before);
    walk("2_8", "3_7");
    EXPECT_NE(level().progress.get("win_citymg", "state"), before);
}

TEST_F(MinigameTest, the_reindeer_is_mended_and_painted) {
    enter("statuemg");
    const Vec lies = scene.place("spr_statuemg_deer_5");
    player.drag("spr_statuemg_deer_5", "spr_statuemg_deer_1"); // it does not hold there
    settle();
    EXPECT_EQ(scene.place("spr_statuemg_deer_5"), lies);
    for (int part = 2; part <= 6; ++part) put_on(part);

    // Dipped once, the brush stays in the hand.
    player.drag("spr_statuemg_brush", "obj_statuemg_color_place_1");
    settle();
    const Vec pedestal{519, 604}, body{560, 420}, mane{425, 400}, head{340, 330}, antlers{410, 230};
    for (const Vec region : {pedestal, body}) shoot(region);
    shoot(scene.place("obj_statuemg_color_place_3"));
    for (const Vec region : {body, head}) shoot(region);
    shoot(scene.place("obj_statuemg_color_place_2"));
    for (const Vec region : {mane, antlers}) {
        EXPECT_FALSE(done("win_statuemg"));
        shoot(region);
    }
    EXPECT_TRUE(done("win_statuemg"));
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_shop");
}

/// Of all ways to shoot either ball: the one that leaves the shortest field.
struct Shot {
    double left = 1e9;
    Vec at;
    bool other_hand = false;
};
Shot best_shot(const game::Bubbles& board, Vec from) {
    using game::Bubbles, game::Flight;
    Shot best;
    for (const bool other_hand : {false, true})
        for (double angle = 0.45; angle < 2.7; angle += 0.025) {
            Bubbles after = board;
            if (other_hand) std::ranges::reverse(after.hands);
            const double height = resting_height(after);
            const Vec at = from + Vec{std::cos(angle), -std::sin(angle)} * 250;
            Flight flight = aim(after, height, from, at);
            if (!flight.allowed()) continue;
            const int color = after.shoot();
            while (flight.end == Flight::at_wall || flight.end == Flight::at_ceiling)
                flight = bounce(after, height, flight);
            if (flight.end != Flight::at_ball) continue;
            const auto cell = landing(after, height, flight);
            if (!cell) continue;
            after[*cell] = color;
            if (after.bursts(*cell))
                for (const auto& gone : {after.group(*cell), after.loose()})
                    for (const auto one : gone) after[one] = Bubbles::FREE;
            after.leave_one_free_row();
            const double left =
                after.solved() ? 0
                               : static_cast<double>(6 * after.rows.size() + after.taken().size());
            if (left < best.left) best = {left, at, other_hand};
        }
    return best;
}

TEST_F(MinigameTest, the_diamond_is_shot_free) {
    enter("seedmg");
    const Vec hand = scene.place("anm_seedmg_anm_hands") + Vec{-8, -20};
    int shots = 0;
    for (; !done("win_seedmg") && shots < 62; ++shots) {
        const Value kept = level().progress.get("win_seedmg", "state");
        const Shot shot = best_shot(game::restored<game::Bubbles>(kept), hand);
        if (shot.other_hand) this->shoot(scene.place("obj_seedmg_gun_root"));
        this->shoot(shot.at);
    }
    EXPECT_TRUE(done("win_seedmg"));
    EXPECT_TRUE(done("get_diamond"));
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_mansion");
}

struct Game {
    std::string name, host, things; // which of its things move
    void (*move)(MinigameTest&);
};

class AnyMinigame : public MinigameTest, public testing::WithParamInterface<Game> {
  protected:
    const Game minigame = GetParam();

    Value kept() { return level().progress.get("win_" + minigame.name, "state"); }

    /// What lies where.
    std::multiset<std::string> look() {
        std::multiset<std::string> things;
        collect(*scene.find("mg_" + minigame.name), things);
        return things;
    }

  private:
    void collect(const engine::Object& object, std::multiset<std::string>& things) {
        const engine::Vec at = scene.place(object.name);
        if (object.name.starts_with(minigame.things))
            things.insert(object.properties[engine::Words::res] + " " +
                          std::to_string(std::lround(at.x)) + " " +
                          std::to_string(std::lround(at.y)));
        for (const engine::Object* child : object.children) collect(*child, things);
    }
};

TEST_P(AnyMinigame, is_left_taken_up_begun_anew_and_skipped) {
    enter(minigame.name);
    const auto first = look();
    minigame.move(*this);
    rest();
    const auto half_done = look();
    EXPECT_NE(half_done, first);

    player.click("grm_" + minigame.name + "_" + minigame.host);
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_" + minigame.host);
    level().common.GotoRoom("mg_" + minigame.name);
    rest();
    EXPECT_EQ(look(), half_done);
    enter(minigame.name); // in another run of the game
    EXPECT_EQ(look(), half_done);

    player.click("obj_int_button_reset");
    settle();
    EXPECT_EQ(look(), first);
    enter(minigame.name);
    EXPECT_EQ(look(), first);

    player.wait(60);
    player.click("obj_int_button_skip_button");
    settle();
    EXPECT_TRUE(done("win_" + minigame.name));
    EXPECT_EQ(level().puzzles.current_mg, "");
}

/// The profile's file may have been changed by hand, or come from another version.
TEST_P(AnyMinigame, begins_anew_after_a_state_that_play_cannot_lead_to) {
    enter(minigame.name);
    const auto first = look();
    minigame.move(*this);
    const Value good = kept();
    for (const Value& damaged :
         {Value("lost"), Value(7), Value::array({1, 2}), Value{{"map", 5}}, good.flatten()}) {
        level().progress.set("win_" + minigame.name, "state", damaged);
        enter(minigame.name);
        EXPECT_EQ(look(), first) << damaged;
    }
}

INSTANTIATE_TEST_SUITE_P(Each, AnyMinigame,
                         testing::Values(Game{"citymg", "cabinet", "obj_citymg_visual",
                                              [](MinigameTest& test) { test.walk("2_8", "3_7"); }},
                                         Game{"statuemg", "shop", "spr_statuemg_deer",
                                              [](MinigameTest& test) { test.put_on(2); }},
                                         Game{"seedmg", "mansion", "obj_seedmg_block",
                                              [](MinigameTest& test) {
                                                  test.shoot({512, 400});
                                              }}),
                         [](const auto& game) { return game.param.name; });

} // namespace
