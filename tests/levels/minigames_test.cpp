// Each minigame is won by its own rules with the mouse, reset, skipped, left half done and resumed:
// in the story, and once more in its replay.
#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/levels/level/mg_mousemg/boxes.h"
#include "game/levels/level/mg_seedmg/aim.h"
#include "game/levels/levelext/mg_onboxext/frost_and_fire.h"
#include "game/places/kept.h"
#include "game/presentation/sound.h"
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
    explicit MinigameTest(const std::string& chapter = "level") : HouseTest(chapter) {}

    /// Enters a minigame in the story.
    void enter(const std::string& minigame) {
        level().profile.track_common()["currentroom"] = "mg_" + minigame;
        reload();
        begin(minigame);
    }
    /// Enters the replay of a minigame.
    void replay(const std::string& minigame) {
        const std::string copy = "mg_" + minigame + "scr";
        level().profile.state()["MOD_MASTERSCR_GOTO_ROOM"] = copy;
        level().common.LevelSwitch("levelscr", copy);
        rest();
        begin(minigame + "scr");
    }

    /// Waits until the player can go on.
    void settle() {
        EXPECT_TRUE(player.until([&] {
            return scene.get("obj_int_lock", game::input) == 0 && !level().locks.IsAnyCustomNow();
        }));
    }
    void click(Vec at) {
        player.click(at);
        settle();
    }

    bool won() { return level().common.is_inmenunow() || done("win_" + game_); }
    Value kept() { return level().progress.get("win_" + game_, "state"); }

    /// The name of a thing in the minigame that is played: thing("spr", "brush").
    std::string thing(const std::string& kind, const std::string& name) const {
        return kind + "_" + game_ + "_" + name;
    }
    Vec place(const std::string& kind, const std::string& name) {
        return scene.place(thing(kind, name));
    }

    /// The pictures of all figures, parts and balls, and where they lie.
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

    void shoot_one() {
        click(place("obj", "gun_root")); // with the other hand
        click({512, 400});
    }
    void shoot_diamond_free();

    void lay_one() { click(place("spr", "stick_5_3")); }
    void beat_pin();

    void write_turns(const std::string& arrows);
    void write_one() { write_turns("1"); }
    void drive_out();

    void swap_hats(int one, int other);
    void swap_two() { swap_hats(1, 8); }
    void sort_hats();

    void sneak(const std::string& ways);
    void sneak_one() { sneak("1"); }
    void cross_yard() { sneak("1112222223"); }

    void answer(const std::string& turned, const std::string& chosen);
    void turn_one() { click(place("spr", "arrow_3")); }
    void undo_knots();

    void freeze_one() { click(place("spr", "blue_13_3")); }
    void beat_fire();

  private:
    void begin(const std::string& game) {
        game_ = game;
        ASSERT_EQ(level().room.GetCurrent(), "mg_" + game);
        settle();
    }
    void collect(const engine::Object& object, std::multiset<std::string>& things) {
        const Vec at = scene.place(object.name);
        const auto rounded = [](double value) { return " " + std::to_string(std::lround(value)); };
        const bool is_light = object[game::blendmode] == 2 || object.name.ends_with("_light");
        if (!object.is(game::visible) || object[game::alp] == 0 || is_light) return;
        for (const char* moving : {"visual", "deer", "block", "stick", "step_arrow", "hat", "light",
                                   "mini", "blue", "red"})
            if (object.name.starts_with(thing("obj", moving)) ||
                object.name.starts_with(thing("spr", moving)))
                things.insert(object.properties[engine::Words::res] + rounded(at.x) +
                              rounded(at.y) + rounded(object[game::ang]));
        for (const engine::Object* child : object.children) collect(*child, things);
    }

    std::string game_;
};

// -- how each minigame is won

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
    constexpr Vec PLACES[] = {{624, 410}, {527, 429}, {427, 435}, {374, 351}, {412, 151}};
    player.drag(thing("spr", "deer_" + std::to_string(part)), PLACES[part - 2]);
    settle();
}

void MinigameTest::mend_reindeer() {
    put_on(6);
    EXPECT_NE(scene.get(thing("spr", "deer_6"), game::drag), 0)
        << "the antlers should not hold without a head";
    for (const int part : {3, 2, 4, 5, 6}) put_on(part);
    // Dipped once, the brush stays in the hand until it changes nothing.
    player.drag(thing("spr", "brush"), thing("obj", "color_place_1"));
    settle();
    const Vec pedestal{519, 604}, body{560, 420}, mane{425, 400}, head{340, 330}, antlers{410, 230};
    click(pedestal);
    click(pedestal);
    player.drag(thing("spr", "brush"), body); // the wrong colour can be painted over
    settle();
    player.click(place("obj", "color_place_3"));
    click(body); // while the brush is still in the pot
    click(head);
    click(place("obj", "color_place_2"));
    click(mane);
    EXPECT_FALSE(won());
    click(antlers);
}

/// The shot, with either ball, that leaves the shortest field.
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

/// Plays as Pin does, which wins about every other game; a lost one starts over.
void MinigameTest::beat_pin() {
    engine::Random chance;
    for (int sticks = 0; !won() && sticks < 400; ++sticks) {
        const auto [row, column] = game::restored<game::Boxes>(kept()).mouse_choice(chance);
        click(place("spr", "stick_" + std::to_string(row) + "_" + std::to_string(column)));
    }
}

/// As fast as a player can press. On the red button, 3, a double click takes one turn back.
void MinigameTest::write_turns(const std::string& arrows) {
    for (const char arrow : arrows)
        player.click(place("spr", std::string("arrow") + arrow), arrow == '3' ? 2 : 1);
}

void MinigameTest::drive_out() {
    write_turns("122112221");
    write_turns("1331"); // there is no room for a tenth turn
    write_turns("2");    // and the ninth is never made
    click(place("spr", "play"));
}

void MinigameTest::swap_hats(int one, int other) {
    player.drag(thing("spr", "hat" + std::to_string(one)),
                thing("spr", "hat" + std::to_string(other)));
    settle();
}

void MinigameTest::sort_hats() {
    for (const auto& [one, other] : {std::pair{1, 3}, {2, 4}, {3, 4}, {4, 5}, {6, 7}}) {
        EXPECT_FALSE(won());
        swap_hats(one, other);
    }
}

void MinigameTest::sneak(const std::string& ways) {
    for (const char way : ways) click(place("spr", std::string("player_step_") + way));
}

void MinigameTest::answer(const std::string& turned, const std::string& chosen) {
    for (const char lace : turned) click(place("spr", std::string("arrow_") + lace));
    for (const char lace : chosen) click(place("spr", std::string("mini") + lace));
    click(place("obj", "fairy"));
}

void MinigameTest::undo_knots() {
    answer("14477", "14");
    answer("", "72"); // one still lies wrong, and one is too many
    EXPECT_EQ(kept()["lvl_now"], 1);
    answer("7", "");
    answer("588", "853");
    answer("77222", "267");
    EXPECT_FALSE(won());
    answer("33388", "438");
}

/// Always makes the move that leaves the most frost after the answer of the fire.
void MinigameTest::beat_fire() {
    using Board = game::FrostAndFire;
    engine::Random chance;
    for (int moves = 0; !won() && moves < 120; ++moves) {
        const auto board = game::restored<Board>(kept());
        const auto [row, column] =
            std::ranges::max(board.targets(Board::FROST), {}, [&](auto cell) {
                Board after = board;
                after.put(cell, Board::FROST);
                if (!after.winner(Board::FIRE)) after.put(after.fire_choice(chance), Board::FIRE);
                return after.count(Board::FROST) - after.count(Board::FIRE);
            });
        click(place("spr", "blue_" + std::to_string(row) + "_" + std::to_string(column)));
    }
}

// -- rules of single minigames

TEST_F(MinigameTest, people_do_not_walk_through_each_other) {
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

TEST_F(MinigameTest, the_brush_stays_in_the_hand_of_a_quick_painter) {
    enter("statuemg");
    for (const int part : {3, 2, 4, 5, 6}) put_on(part);
    player.drag(thing("spr", "brush"), thing("obj", "color_place_1"));
    player.wait(0.3);
    const Vec body{560, 420};
    game.engine.mouse_move(body);
    game.engine.mouse_down(body);
    player.wait(0.3); // the brush comes out of the pot meanwhile
    game.engine.mouse_up(body);
    player.wait(0.1);
    settle();
    EXPECT_EQ(kept()["stage2"][1], 1);
    EXPECT_EQ(game.engine.pointer.dragged(), thing("spr", "brush"));

    const Vec pot = place("obj", "color_place_2"), mane{425, 400};
    game.engine.mouse_down(pot);
    game.engine.mouse_move(mane); // with the button held
    player.wait(0.6);
    game.engine.mouse_up(mane);
    settle();
    EXPECT_EQ(kept()["stage2"][2], 2);
}

TEST_F(MinigameTest, a_click_while_somebody_walks_counts) {
    enter("citymg");
    for (const char* chosen : {"2_8", "3_7", "1_7"})
        player.click(place("spr", std::string("control_") + chosen));
    settle();
    const auto before = look();
    click(place("spr", "control_1_9"));
    EXPECT_NE(look(), before);
}

TEST_F(MinigameTest, a_part_dropped_under_a_button_goes_back) {
    enter("statuemg");
    const Vec lay = place("spr", "deer_3");
    player.drag("spr_statuemg_deer_3", "obj_int_button_menu");
    EXPECT_NE(place("spr", "deer_3"), lay) << "it should fly";
    settle();
    EXPECT_EQ(place("spr", "deer_3"), lay);
}

TEST_F(MinigameTest, the_way_back_can_be_clicked_after_the_picture_has_become_narrower) {
    enter("statuemg");
    game.engine.set_width(1024);
    EXPECT_TRUE(player.can_click("grm_statuemg_shop"));
}

TEST_F(MinigameTest, a_double_click_throws_one_ball) {
    enter("seedmg");
    shoot_one();
    rest();
    settle();
    EXPECT_EQ(scene.get("txt_seedmg_gun_counter", engine::Words::text), "59");
}

TEST_F(MinigameTest, the_first_field_comes_back_when_the_balls_run_out) {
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

TEST_F(MinigameTest, the_balls_come_up_and_are_saved_before_the_player_does_anything) {
    enter("seedmg");
    EXPECT_EQ(kept(), Value(game::Bubbles()));
    const auto at_rest = look();
    player.click("obj_int_button_reset");
    player.wait(7);
    EXPECT_NE(look(), at_rest);
    EXPECT_FALSE(player.can_click("grm_seedmg_mansion"));
    settle();
    EXPECT_EQ(look(), at_rest);
}

TEST(Boxes, pin_prefers_two_boxes_to_one_and_otherwise_gives_none_away) {
    using game::Boxes;
    const auto choices = [](std::vector<Boxes::Side> laid) {
        Boxes board;
        for (const Boxes::Side side : laid) board.lay(side, Boxes::PLAYER);
        engine::Random chance;
        std::set<std::pair<int, int>> found;
        for (int i = 0; i < 1000; ++i) {
            const auto [row, column] = board.mouse_choice(chance);
            found.emplace(row, column);
        }
        return found;
    };
    using Sides = std::set<std::pair<int, int>>;
    EXPECT_EQ(choices({}).size(), 60 - 8); // a corner has two sides from the start
    EXPECT_EQ(choices({{1, 1}, {1, 5}}), (Sides{{2, 1}, {2, 6}}));
    EXPECT_EQ(choices({{1, 1}, {10, 1}, {10, 2}, {11, 2}, {10, 6}, {10, 5}, {11, 4}}),
              (Sides{{11, 1}}));
}

TEST_F(MinigameTest, a_draw_with_pin_clears_the_board) {
    using game::Boxes;
    enter("mousemg");
    const auto empty = look();
    Boxes last; // Pin has the upper half, and one stick is missing in the lower
    for (const Boxes::Side side : Boxes::sides())
        if (side.row != 11 || side.column != 5)
            last.lay(side, side.row <= 6 ? Boxes::MOUSE : Boxes::PLAYER);
    level().progress.set("win_mousemg", "state", last);
    enter("mousemg");
    EXPECT_NE(look(), empty);
    player.click(place("spr", "stick_11_5"));
    player.wait(2);
    EXPECT_EQ(scene.get("txt_mousemg_playerpoint", engine::Words::text), "18")
        << "the score should stay until the player has seen it";
    EXPECT_EQ(kept(), Value())
        << "the full board should not be saved, since the player may quit now";
    settle();
    EXPECT_FALSE(won());
    EXPECT_EQ(look(), empty);
    EXPECT_EQ(kept(), Value(Boxes()));
}

TEST_F(MinigameTest, a_mouse_that_does_not_get_out_comes_back_and_its_turns_stay) {
    enter("labyrinth");
    const Vec start = place("spr", "mose");
    write_turns("221112"); // out through the entrance, and in again
    const auto written = look();
    player.click("spr_labyrinth_play");
    player.wait(2);
    EXPECT_NE(place("spr", "mose"), start);
    settle();
    EXPECT_FALSE(won());
    EXPECT_EQ(place("spr", "mose"), start);
    EXPECT_EQ(look(), written);
}

class BonusMinigameTest : public MinigameTest {
  protected:
    BonusMinigameTest() : MinigameTest("levelext") {}
};

TEST_F(BonusMinigameTest, a_player_who_is_seen_in_the_yard_starts_again) {
    enter("yardext");
    const auto first = look();
    const Vec start = place("obj", "player");
    sneak("456"); // into the snow
    EXPECT_EQ(look(), first);
    sneak("2222");
    EXPECT_NE(look(), first);
    sneak("2");
    EXPECT_EQ(look(), first);
    EXPECT_EQ(place("obj", "player"), start);
}

TEST(FrostAndFire, fire_takes_the_first_of_the_moves_that_turn_most) {
    using Board = game::FrostAndFire;
    engine::Random chance;
    Board board;
    board.put({15, 3}, Board::FROST);
    board.put({15, 8}, Board::FROST);
    EXPECT_EQ(board.fire_choice(chance), (Board::Cell{17, 3}));
    board.put({16, 8}, Board::FROST);
    EXPECT_EQ(board.fire_choice(chance), (Board::Cell{17, 8}));
}

/// As if the player had quit while the lid opened, or while the board was being cleared.
TEST_F(BonusMinigameTest, a_saved_lid_without_a_free_cell_is_won_or_cleared) {
    using Board = game::FrostAndFire;
    for (const int fire_rows : {15, 14}) {
        Board full;
        for (const auto [row, column] : Board::cells())
            full.grid[row - 1][column - 1] = row <= fire_rows ? Board::FIRE : Board::FROST;
        level().progress.set("win_onboxext", "state", full);
        enter("onboxext");
        EXPECT_EQ(won(), fire_rows == 14);
        EXPECT_EQ(kept(), Value(won() ? full : Board()));
    }
    EXPECT_EQ(level().puzzles.current_mg, "");
}

// -- what all minigames have in common

struct Game {
    std::string name, host;
    void (MinigameTest::*move)();
    void (MinigameTest::*win)();
    std::vector<std::string> rewards = {}; // clicked in this order
    std::string leads_to = host;
};

class AnyMinigame : public MinigameTest, public testing::WithParamInterface<Game> {
  protected:
    AnyMinigame() : MinigameTest(GetParam().name.ends_with("ext") ? "levelext" : "level") {}

    const std::string name = GetParam().name, host = GetParam().host;
    void move() { (this->*GetParam().move)(); }
    void win() { (this->*GetParam().win)(); }
    /// True while the music of the minigames plays.
    bool hears_music() { return game.engine.sounds.playing(game::Sound::path("aud_mg_mus")); }
};

const Game GAMES[] = {
    {"citymg",
     "cabinet",
     &MinigameTest::walk_one,
     &MinigameTest::sort_streets,
     {"photo2", "santasrendeer"}},
    {"statuemg", "shop", &MinigameTest::put_on_one, &MinigameTest::mend_reindeer},
    {"seedmg", "mansion", &MinigameTest::shoot_one, &MinigameTest::shoot_diamond_free},
    {"mousemg", "bedroom", &MinigameTest::lay_one, &MinigameTest::beat_pin, {"mousemessage"}},
    {"labyrinth",
     "floor",
     &MinigameTest::write_one,
     &MinigameTest::drive_out,
     {"ovalframe", "slapstick"}},
    {"hatsmg",
     "dressroom",
     &MinigameTest::swap_two,
     &MinigameTest::sort_hats,
     {"camisole1", "confectioner", "goldenthreads"}},
    {"yardext",
     "nearcastleext",
     &MinigameTest::sneak_one,
     &MinigameTest::cross_yard,
     {},
     "hallext"},
    {"laceext",
     "dressingroomext",
     &MinigameTest::turn_one,
     &MinigameTest::undo_knots,
     {"dresslaceext"}},
    {"onboxext",
     "shopext",
     &MinigameTest::freeze_one,
     &MinigameTest::beat_fire,
     {"paper_cl", "paper_open", "dustext"}}};
INSTANTIATE_TEST_SUITE_P(Each, AnyMinigame, testing::ValuesIn(GAMES),
                         [](const auto& game) { return game.param.name; });

TEST_P(AnyMinigame, is_won_by_its_rules) {
    enter(name);
    win();
    EXPECT_TRUE(won());
    rest();
    for (const std::string& reward : GetParam().rewards) {
        EXPECT_EQ(level().room.GetCurrent(), "mg_" + name);
        if (reward == GetParam().rewards.front()) enter(name); // the reward waits there
        click(place("spr", reward));
        rest();
    }
    EXPECT_EQ(level().room.GetCurrent(), "rm_" + GetParam().leads_to);
    EXPECT_FALSE(hears_music());
}

TEST_P(AnyMinigame, can_be_left_resumed_reset_and_skipped) {
    enter(name);
    const auto first = look();
    move();
    rest();
    const auto half_done = look();
    EXPECT_NE(half_done, first);

    EXPECT_TRUE(hears_music());
    player.click(thing("grm", host));
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_" + host);
    EXPECT_FALSE(hears_music());
    level().whereabouts.GotoRoom("mg_" + name);
    rest();
    EXPECT_EQ(look(), half_done);
    enter(name); // in another run of the game
    EXPECT_EQ(look(), half_done);

    const Value half_way = kept();
    player.click("obj_int_button_reset");
    EXPECT_NE(kept(), half_way)
        << "the reset should be saved at once, since the player may quit now";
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
TEST_P(AnyMinigame, replaces_an_impossible_saved_board_by_a_new_one) {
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

TEST_P(AnyMinigame, can_be_replayed) {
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
