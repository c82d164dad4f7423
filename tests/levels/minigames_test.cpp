// Each minigame is played with the mouse and won by its own rules, begun anew, skipped, left half
// done and taken up again; in the story, and once more by itself.
#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/levels/level/mg_seedmg/aim.h"
#include "game/places/kept.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace {

using engine::Vec;
using game::Value;

class MinigameTest : public HouseTest {
  protected:
    MinigameTest() : HouseTest("level") {}

    /// In the story.
    void enter(const std::string& minigame) {
        level().profile.track_common()["currentroom"] = "mg_" + minigame;
        reload();
        begin(minigame);
    }
    /// By itself.
    void replay(const std::string& minigame) {
        const std::string copy = "mg_" + minigame + "scr";
        level().profile.state()["MOD_MASTERSCR_GOTO_ROOM"] = copy;
        level().common.LevelSwitch("levelscr", copy);
        rest();
        begin(minigame + "scr");
    }

    /// Until the player can go on.
    void settle() {
        EXPECT_TRUE(player.until([&] {
            return scene.get("obj_int_lock", game::input) == 0 && !level().locks.IsAnyCustomNow();
        }));
    }
    void click(Vec at) {
        player.click(at);
        settle();
    }

    bool won() {
        return level().common.is_inmenunow() || level().progress.IsEventDone("win_" + game_);
    }
    Value kept() { return level().progress.get("win_" + game_, "state"); }

    /// thing("spr", "brush") of the minigame that is played.
    std::string thing(const std::string& kind, const std::string& name) const {
        return kind + "_" + game_ + "_" + name;
    }
    Vec place(const std::string& kind, const std::string& name) {
        return scene.place(thing(kind, name));
    }

    /// Which figures, parts and balls lie where.
    std::multiset<std::string> look() {
        std::multiset<std::string> things;
        collect(*scene.find("mg_" + game_), things);
        return things;
    }

  public:
    void walk(const std::string& from, const std::string& to);
    void walk_one() { walk("2_8", "3_7"); }
    void sort_streets();

    void put_on(int part);
    void put_on_one() { put_on(2); }
    void mend_reindeer();

    void shoot_one() { click({512, 400}); }
    void shoot_diamond_free();

  private:
    void begin(const std::string& game) {
        game_ = game;
        ASSERT_EQ(level().room.GetCurrent(), "mg_" + game);
        settle();
    }
    void collect(const engine::Object& object, std::multiset<std::string>& things) {
        const Vec at = scene.place(object.name);
        for (const char* moving : {"visual", "deer", "block"})
            if (object.name.starts_with(thing("obj", moving)) ||
                object.name.starts_with(thing("spr", moving)))
                things.insert(object.properties[engine::Words::res] + " " +
                              std::to_string(std::lround(at.x)) + " " +
                              std::to_string(std::lround(at.y)));
        for (const engine::Object* child : object.children) collect(*child, things);
    }

    std::string game_;
};

// -- how each is won

void MinigameTest::walk(const std::string& from, const std::string& to) {
    click(place("spr", "control_" + from));
    click(place("spr", "control_" + to));
}

void MinigameTest::sort_streets() {
    constexpr const char* WAY[][2] = {
        {"1_7", "1_9"}, {"1_4", "3_7"}, {"1_3", "3_9"}, {"3_7", "1_3"},  {"2_11", "1_4"},
        {"2_8", "1_5"}, {"3_6", "1_6"}, {"3_4", "1_7"}, {"3_3", "2_11"}, {"2_7", "2_10"},
        {"1_9", "3_3"}, {"2_3", "1_9"}, {"2_2", "1_8"}, {"2_1", "3_4"},  {"1_8", "2_1"},
        {"1_7", "3_8"}, {"1_6", "2_9"}, {"1_5", "1_8"}, {"1_4", "1_7"},  {"1_3", "1_6"},
        {"2_1", "2_8"}, {"3_4", "3_7"}, {"3_3", "3_6"}};
    for (const auto& [from, to] : WAY) {
        EXPECT_FALSE(won());
        walk(from, to);
    }
}

void MinigameTest::put_on(int part) {
    const std::string number = std::to_string(part);
    player.drag(thing("spr", "deer_" + number), thing("obj", "place_" + number));
    settle();
}

void MinigameTest::mend_reindeer() {
    for (int part = 2; part <= 6; ++part) put_on(part);
    // Dipped once, the brush stays in the hand.
    player.drag(thing("spr", "brush"), thing("obj", "color_place_1"));
    settle();
    const Vec pedestal{519, 604}, body{560, 420}, mane{425, 400}, head{340, 330}, antlers{410, 230};
    click(pedestal);
    click(body); // the wrong colour can be painted over
    click(place("obj", "color_place_3"));
    click(body);
    click(head);
    click(place("obj", "color_place_2"));
    click(mane);
    EXPECT_FALSE(won());
    click(antlers);
}

/// Of all ways to shoot either ball, the one that leaves the shortest field.
struct Shot {
    std::size_t left = 10000;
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
            if (flight.end == Flight::at_floor) continue;
            const auto cell = landing(after, height, flight);
            if (!cell) continue;
            after[*cell] = color;
            if (after.bursts(*cell)) {
                for (const auto gone : after.group(*cell)) after[gone] = Bubbles::FREE;
                for (const auto gone : after.loose()) after[gone] = Bubbles::FREE;
            }
            after.leave_one_free_row();
            const std::size_t left =
                after.solved() ? 0 : 6 * after.rows.size() + after.taken().size();
            if (left < best.left) best = {left, at, other_hand};
        }
    return best;
}

void MinigameTest::shoot_diamond_free() {
    const Vec hand = place("anm", "anm_hands") + Vec{-8, -20};
    for (int shots = 0; !won() && shots < 62; ++shots) {
        const Shot shot = best_shot(game::restored<game::Bubbles>(kept()), hand);
        if (shot.other_hand) click(place("obj", "gun_root"));
        click(shot.at);
    }
}

// -- what only one of them has

TEST_F(MinigameTest, nobody_walks_through_others) {
    enter("citymg");
    const auto before = look();
    for (const char* cell : {"1_5", "2_4", "3_5"}) walk("2_8", cell);
    EXPECT_EQ(look(), before);
}

TEST_F(MinigameTest, a_part_that_does_not_hold_goes_back) {
    enter("statuemg");
    const auto before = look();
    player.drag("spr_statuemg_deer_5", "spr_statuemg_deer_1");
    EXPECT_NE(look(), before);
    settle();
    EXPECT_EQ(look(), before);
}

TEST_F(MinigameTest, a_part_that_is_laid_aside_takes_its_shadow_along) {
    enter("statuemg");
    const auto apart = [&] { return place("spr", "deer_3_sh") - place("spr", "deer_3"); };
    const Vec lay = place("spr", "deer_3"), before = apart();
    player.drag("spr_statuemg_deer_3", "spr_statuemg_deer_6");
    EXPECT_NE(place("spr", "deer_3"), lay);
    EXPECT_EQ(apart(), before);
}

TEST_F(MinigameTest, without_balls_the_field_comes_anew) {
    enter("seedmg");
    const auto before = look();
    game::Bubbles last;
    last.hands = {1};
    last.sack = 0;
    level().progress.set("win_seedmg", "state", last);
    enter("seedmg");
    EXPECT_NE(look(), before);
    shoot_one();
    rest();
    EXPECT_EQ(look(), before);
}

// -- what holds for all

struct Game {
    std::string name, host;
    void (MinigameTest::*move)();
    void (MinigameTest::*win)();
};

class AnyMinigame : public MinigameTest, public testing::WithParamInterface<Game> {
  protected:
    const std::string name = GetParam().name, host = GetParam().host;
    void move() { (this->*GetParam().move)(); }
    void win() { (this->*GetParam().win)(); }
};

const Game GAMES[] = {
    {"citymg", "cabinet", &MinigameTest::walk_one, &MinigameTest::sort_streets},
    {"statuemg", "shop", &MinigameTest::put_on_one, &MinigameTest::mend_reindeer},
    {"seedmg", "mansion", &MinigameTest::shoot_one, &MinigameTest::shoot_diamond_free}};
INSTANTIATE_TEST_SUITE_P(Each, AnyMinigame, testing::ValuesIn(GAMES),
                         [](const auto& game) { return game.param.name; });

TEST_P(AnyMinigame, is_won_by_its_rules) {
    enter(name);
    win();
    EXPECT_TRUE(won());
    rest();
    if (name == "citymg") {
        enter(name); // what lies under the cap waits there
        for (const char* reward : {"photo2", "santasrendeer"}) {
            player.click(thing("spr", reward));
            rest();
        }
    }
    EXPECT_EQ(level().room.GetCurrent(), "rm_" + host);
}

TEST_P(AnyMinigame, is_left_taken_up_begun_anew_and_skipped) {
    enter(name);
    const auto first = look();
    move();
    rest();
    const auto half_done = look();
    EXPECT_NE(half_done, first);

    player.click(thing("grm", host));
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_" + host);
    level().common.GotoRoom("mg_" + name);
    rest();
    EXPECT_EQ(look(), half_done);
    enter(name); // in another run of the game
    EXPECT_EQ(look(), half_done);

    player.click("obj_int_button_reset");
    settle();
    EXPECT_EQ(look(), first);
    enter(name);
    EXPECT_EQ(look(), first);

    player.wait(60);
    player.click("obj_int_button_skip_button");
    settle();
    EXPECT_TRUE(won());
    EXPECT_EQ(level().puzzles.current_mg, "");
}

/// The profile's file may have been changed by hand, or come from another version.
TEST_P(AnyMinigame, begins_anew_after_a_state_that_play_cannot_lead_to) {
    enter(name);
    const auto first = look();
    move();
    const Value good = kept();
    for (const Value& damaged :
         {Value("lost"), Value(7), Value::array({1, 2}), Value{{"map", 5}}, good.flatten()}) {
        level().progress.set("win_" + name, "state", damaged);
        enter(name);
        EXPECT_EQ(look(), first) << damaged;
    }
}

TEST_P(AnyMinigame, is_played_again_by_itself) {
    replay(name);
    const Value story = level().profile.state()["progress"]["std"];
    move();
    rest();
    const auto half_done = look();
    player.click(thing("grm", host));
    rest();
    EXPECT_TRUE(level().common.is_inmenunow());
    replay(name);
    EXPECT_EQ(look(), half_done);

    player.click("obj_int_button_reset");
    settle();
    win();
    rest();
    EXPECT_TRUE(level().common.is_inmenunow());
    const Value& progress = level().profile.state()["progress"];
    EXPECT_EQ(progress["scr"]["win_" + name + "scr"], (Value{{"done", 0}, {"start", 0}}));
    EXPECT_EQ(progress["std"], story);
}

} // namespace
