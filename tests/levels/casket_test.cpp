// The puzzle box as a player meets it: seven games, each won by its rules with the mouse, left half
// done and resumed, reset and skipped.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/levels/level/mg_casket/rules/berries.h"
#include "game/levels/level/mg_casket/rules/gallery.h"
#include "game/levels/level/mg_casket/rules/paints.h"
#include "game/levels/level/mg_casket/rules/plates.h"
#include "game/levels/level/mg_casket/rules/snowflakes.h"
#include "game/levels/level/mg_casket/rules/stars.h"
#include "game/levels/level/mg_casket/rules/tiles.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"
#include "tests/house/house.h"

#include <set>

namespace {

using namespace game::casket;
using game::Value;

class CasketTest : public HouseTest {
  protected:
    using Moves = std::vector<std::function<void()>>;

    CasketTest() : HouseTest("level") {}

    /// Opens the box at the game of that amulet.
    void open_game(int stage) {
        const auto mark = [this](const std::string& step, int number, int done) {
            (*level().profile.track("std"))[step + std::to_string(number)] = {{"done", done},
                                                                              {"start", 1}};
        };
        level().progress.SetEventDone("opn_entrypoint");
        for (int i = 1; i <= stage; ++i) {
            mark("use_amuletelf", i, 1);
            mark("win_casket", i, i < stage);
            if (i < stage) level().progress.SetEventDone("get_" + std::string(games[i - 1].reward));
        }
        reload();
        enter();
    }
    void enter() {
        level().whereabouts.GotoRoom("mg_casket", true);
        rest();
    }
    Value record(int stage) {
        return (*level().profile.track("std"))["win_casket" + std::to_string(stage)];
    }
    /// The pictures of a game that can be seen.
    std::set<std::string> seen_of(int stage) {
        std::set<std::string> seen;
        const std::string root = "obj_casket_mmg" + std::to_string(stage) + "_root";
        for (const engine::Object* thing : scene.find(root)->children)
            if (thing->kind == engine::Kind::picture && thing->is(game::visible) &&
                (*thing)[game::alp] == 1)
                seen.insert(thing->name);
        return seen;
    }
    void settle() {
        EXPECT_TRUE(player.until([this] { return scene.get("obj_int_lock", game::input) == 0; }));
    }

    // -- how each game is won from its first board

    void click(const std::string& thing) {
        player.click(thing);
        settle();
    }
    Moves berries() {
        Moves moves;
        Berries board;
        const auto name = [](int berry) {
            return "spr_casket_mmg1_get_" + std::to_string((berry - 1) / 4 + 1) + "_" +
                   std::to_string((berry - 1) % 4 + 1);
        };
        for (int place = 0; !board.solved(); ++place) {
            int &here = board.pieces[place], &wanted = *std::ranges::find(board.pieces, place + 1);
            if (here == wanted) continue;
            moves.push_back([=, this] {
                click(name(here));
                click(name(wanted));
            });
            std::swap(here, wanted);
        }
        return moves;
    }

    /// Throws a snowball each time that the bad elf looks out.
    Moves snowballs() {
        return Moves(10, [this] {
            const std::string elf = "spr_seedmg_baady_1";
            ASSERT_TRUE(player.until([&] { return player.can_click(elf); }));
            click(elf);
        });
    }

    /// Undoes the pushes that have mixed the tiles up.
    Moves tiles() {
        Moves moves;
        for (const char* arrow :
             {"down_4", "right_4", "up_3", "left_3", "down_2", "right_2", "up_1", "left_1"})
            moves.push_back([=, this] { click(std::string("spr_casket_mmg3_arrow_") + arrow); });
        return moves;
    }

    Moves stars() {
        Moves moves;
        for (int i = 1; i <= Stars::COUNT; ++i)
            moves.push_back([=, this] { click("spr_casket_mmg4_star_" + std::to_string(i)); });
        return moves;
    }

    /// Brings each quarter to its place: it and the one there are turned to the middle, swapped and
    /// turned back.
    Moves snowflakes() {
        Moves moves;
        const auto board = std::make_shared<Snowflakes>();
        const auto turn = [=, this](int ring) {
            board->turn(ring);
            click("spr_casket_mmg5_arrow_" + std::to_string(ring + 1));
        };
        const auto face_middle = [=](Quarter quarter) {
            const int ring = board->place_of(quarter).ring;
            int turns = 0;
            for (; board->facing_middle(ring) != quarter; ++turns) turn(ring);
            return turns;
        };
        const auto take = [=, this](Quarter quarter) {
            click("obj_casket_mmg5_place_" + std::to_string(quarter.type) + "_" +
                  std::to_string(quarter.id) + "_spr");
        };
        const auto exchange = [=](Quarter one, Quarter other) {
            const int a = board->place_of(one).ring, b = board->place_of(other).ring;
            const int a_turns = face_middle(one), b_turns = face_middle(other);
            take(one);
            take(other);
            board->exchange(one, other);
            for (int i = a_turns; i % 4; ++i) turn(a);
            for (int i = b_turns; i % 4; ++i) turn(b);
        };
        for (int ring = 0; ring < 4; ++ring)
            for (int i = 0; i < 4; ++i)
                moves.push_back([=] {
                    const Quarter wanted{ring + 1, i + 1}, there = board->rings[ring][i];
                    if (there == wanted) return;
                    if (board->place_of(wanted).ring != ring) return exchange(wanted, there);
                    const Quarter third = board->rings[(ring + 1) % 4][0];
                    exchange(wanted, third);
                    exchange(wanted, there);
                    exchange(there, third);
                });
        return moves;
    }

    Moves plates() {
        Moves moves;
        for (int i = 1; i <= Plates::COUNT; ++i)
            moves.push_back([=, this] {
                const std::string number = std::to_string(i);
                const engine::Vec askew{18, -18}; // nearly anywhere on the socket will do
                game.engine.mouse_down(scene.place("spr_casket_mmg6_" + number));
                game.engine.mouse_up(scene.place("obj_casket_mmg6_" + number + "_place") + askew);
                EXPECT_GT(scene.get("spr_casket_mmg6_" + number, game::pos_z), 1)
                    << "it should fly in front of the others";
                settle();
            });
        return moves;
    }

    /// Lets each colour flow to its buttons, and releases those that were only on its way.
    Moves paints() {
        Moves moves;
        const std::pair<int, std::vector<int>> pours[] = {
            {3, {21, 22, 28}},
            {2, {2, 4, 6, 8, 9, 11, 14, 15, 17, 22, 24, 26}},
            {1, {2, 5, 6, 7, 10, 11, 12, 13, 14, 16, 21, 22, 23, 25, 29}},
            {4, {2, 5, 6, 8, 11, 12, 14, 20, 21, 22}}};
        for (const auto& [bucket, buttons] : pours)
            moves.push_back([this, bucket = bucket, buttons = buttons] {
                const auto press = [this](int button) {
                    click("spr_casket_mmg7_color" + std::to_string(button));
                };
                for (const int button : buttons) press(button);
                click("obj_casket_mmg7_paint_" + std::to_string(bucket));
                for (const int button : buttons)
                    if (Paints::wanted(button) != bucket) press(button);
            });
        return moves;
    }

    struct Game {
        Moves (CasketTest::*moves)();
        Value first; // the board
        const char* reward;
    };
    const std::vector<Game> games = {{&CasketTest::berries, Berries(), "goldenfeather"},
                                     {&CasketTest::snowballs, Gallery(), "snowqueen"},
                                     {&CasketTest::tiles, Tiles(), "firtree"},
                                     {&CasketTest::stars, Stars(), "hatamulet"},
                                     {&CasketTest::snowflakes, Snowflakes(), "horn"},
                                     {&CasketTest::plates, Plates(), "shell"},
                                     {&CasketTest::paints, Paints(), "newangel"}};
};

TEST_F(CasketTest, each_game_can_be_left_resumed_and_won) {
    for (int stage = 1; stage <= 7; ++stage) {
        SCOPED_TRACE("game " + std::to_string(stage));
        open_game(stage);
        const Moves moves = (this->*games[stage - 1].moves)();
        for (std::size_t i = 0; i < moves.size(); ++i) {
            if (i == moves.size() / 3) {
                player.click("grm_casket_entrypoint");
                rest();
                EXPECT_EQ(level().room.GetCurrent(), "rm_entrypoint");
                EXPECT_EQ(level().puzzles.current_mg, "");
                EXPECT_FALSE(level().timers.IsRunning("tmr_casket_mmg2_round"))
                    << "the elves should not play on while the player is away";
                enter();
            } else if (i == moves.size() / 2) {
                EXPECT_NE(record(stage)["state"], games[stage - 1].first);
                rest();
                const auto left = seen_of(stage);
                reload();
                enter();
                EXPECT_EQ(seen_of(stage), left);
            }
            moves[i]();
        }
        EXPECT_EQ(record(stage)["done"], 1);
        EXPECT_EQ(scene.get("spr_casket_" + std::string(games[stage - 1].reward), game::visible),
                  1);
    }
}

TEST_F(CasketTest, each_game_can_be_reset_and_skipped) {
    for (int stage = 1; stage <= 7; ++stage) {
        SCOPED_TRACE("game " + std::to_string(stage));
        open_game(stage);
        const Moves moves = (this->*games[stage - 1].moves)();
        for (std::size_t i = 0; i < moves.size() / 2; ++i) moves[i]();
        player.click("obj_int_button_reset");
        settle();
        EXPECT_EQ(record(stage)["state"], games[stage - 1].first);
        player.wait(70);
        player.click("obj_int_button_skip_button");
        settle();
        EXPECT_EQ(record(stage)["done"], 1);
    }
}

TEST_F(CasketTest, a_star_counts_in_its_turn_even_if_its_click_closes_the_rules) {
    open_game(4);
    const auto reads = [this] { return player.can_click("grd_int_dialog"); };
    const std::string star = "spr_casket_mmg4_star_";
    player.click("obj_int_button_info");
    rest();
    EXPECT_TRUE(reads());
    click(star + "1");
    rest();
    EXPECT_FALSE(reads());
    EXPECT_EQ(record(4)["state"], 2);
    EXPECT_FALSE(player.can_click(star + "4"));
}

TEST_F(CasketTest, an_amulet_opens_the_box_and_a_won_game_gives_its_reward) {
    for (int stage = 1; stage <= 7; ++stage) {
        SCOPED_TRACE("game " + std::to_string(stage));
        const std::string number = std::to_string(stage), amulet = "inv_amuletelf" + number,
                          reward = games[stage - 1].reward;
        for (const std::string& step :
             {std::string("opn_entrypoint"), std::string("get_casket"), "get_amuletelf" + number})
            (*level().profile.track("std"))[step] = {{"done", 1}, {"start", 1}};
        reload();
        for (const Game& game : games)
            level().interface.InventoryItemRemove("inv_" + std::string(game.reward));
        level().interface.InventoryItemAdd(amulet);
        rest();
        player.click("obj_int_cube_button");
        rest();
        player.drag(amulet, "gfx_casket_amuletelf" + number + "_zone");
        settle();
        EXPECT_EQ(level().puzzles.current_mg, "casket" + number);
        player.wait(70);
        click("obj_int_button_skip_button");
        click("spr_casket_" + reward);
        rest();
        EXPECT_EQ(level().room.GetCurrent(), "rm_entrypoint");
        EXPECT_FALSE(player.can_click(amulet));
        EXPECT_TRUE(player.can_click("inv_" + reward));
    }
    EXPECT_FALSE(player.can_click("inv_casket"));
    EXPECT_TRUE(done("win_casket"));
}

TEST_F(CasketTest, a_game_that_was_lost_from_the_file_is_won_again_before_the_next) {
    const std::string amulet = "inv_amuletelf4";
    for (const bool has_next : {false, true}) {
        open_game(4);
        Value& steps = *level().profile.track("std");
        for (const char* step : {"get_casket", "get_amuletelf4"}) steps[step]["done"] = 1;
        steps["win_casket2"]["done"] = 0;
        if (!has_next) steps["use_amuletelf4"] = {};
        reload();
        if (!has_next) level().interface.InventoryItemAdd(amulet);
        rest();
        player.click("obj_int_cube_button");
        player.wait(70);
        EXPECT_EQ(level().puzzles.current_mg, "casket2");
        click("obj_int_button_skip_button");
        if (!has_next) player.drag(amulet, "gfx_casket_amuletelf4_zone");
        settle();
        EXPECT_EQ(level().puzzles.current_mg, "casket4");
        player.click("grm_casket_entrypoint");
        rest();
    }
}

TEST_F(CasketTest, an_amulet_whose_game_is_already_won_starts_none) {
    open_game(7);
    Value& steps = *level().profile.track("std");
    for (const char* step : {"get_casket", "get_amuletelf3", "win_casket7"})
        steps[step]["done"] = 1;
    steps["use_amuletelf3"] = {};
    reload();
    for (const Game& game : games)
        level().interface.InventoryItemRemove("inv_" + std::string(game.reward));
    level().interface.InventoryItemAdd("inv_amuletelf3");
    rest();
    player.click("obj_int_cube_button");
    rest();
    player.drag("inv_amuletelf3", "gfx_casket_amuletelf3_zone");
    settle();
    EXPECT_TRUE(done("use_amuletelf3"));
    EXPECT_EQ(level().puzzles.current_mg, "");
    EXPECT_TRUE(player.can_click("spr_casket_newangel"));
}

TEST_F(CasketTest, a_look_into_the_box_does_not_disturb_the_music) {
    level().progress.SetEventDone("opn_entrypoint");
    reload();
    enter();
    const auto tunes = [this] {
        return std::ranges::count_if(game.engine.journal.texts("sound"),
                                     [](const auto& line) { return line.ends_with("soundtrack"); });
    };
    const auto before = tunes();
    EXPECT_GT(before, 0);
    player.click("grm_casket_entrypoint");
    player.wait(5);
    EXPECT_EQ(tunes(), before);
}

TEST_F(CasketTest, the_copy_of_the_box_for_replays_is_empty) {
    level().modules.load("assets/levels/levelscr/mg_casketscr/mod_casketscr");
    scene.attach("mg_casketscr", engine::hub::ROOM);
    game.engine.calls.call("mg_casketscr", "Init");
    EXPECT_EQ(level().hint.find("win_casketscr")->zz_gate, "fake");
    level().whereabouts.GotoRoom("mg_casketscr", true);
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "mg_casketscr");
    EXPECT_EQ(level().puzzles.current_mg, "");
    EXPECT_EQ(scene.get("anm_casketscr_anm_cube", engine::Words::function), "");
}

} // namespace
