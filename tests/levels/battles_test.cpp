// The battles that end the two chapters: their rules, and a simulated player who wins them by what
// the screen shows.
#include "tests/house/main_chapter.h"

#include "game/core/common.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/levels/level/mg_fight/grudges.h"
#include "game/levels/levelext/mg_fightext/round.h"
#include "game/places/kept.h"
#include "game/rules/item_use.h"
#include "game/rules/puzzles.h"

#include <algorithm>

namespace {

using engine::Vec;
using engine::Words;
using game::Grudges;
using game::Value;
using Cells = Grudges::Cells;

class BattleTest : public ChapterTest {
  protected:
    BattleTest(const std::string& chapter, std::string battle)
        : ChapterTest(chapter), battle_(std::move(battle)) {}

    void take_up(const std::string& step) {
        do_steps_before(step);
        level().profile.track_common()["currentroom"] = "mg_" + battle_;
        reload();
        rest();
    }
    void replay() {
        if (!battle_.ends_with("scr")) battle_ += "scr";
        level().profile.state()["MOD_MASTERSCR_GOTO_ROOM"] = "mg_" + battle_;
        level().common.LevelSwitch("levelscr", "mg_" + battle_);
        rest();
    }
    void carry(const std::string& thing, const std::string& onto) {
        ASSERT_TRUE(player.until([&] { return player.can_click(thing); }));
        player.wait(1);
        player.drag(thing, onto);
        ASSERT_TRUE(player.until([&] { return runs(); }));
    }

    std::string thing(const std::string& kind, const std::string& name) const {
        return kind + "_" + battle_ + "_" + name;
    }
    bool runs() { return level().puzzles.current_mg == battle_; }
    bool locked() { return scene.get("obj_int_lock", game::input) != 0; }
    Value kept() { return level().progress.get("win_" + battle_, "state"); }

    void expect_credits_and_menu(const std::string& track) {
        EXPECT_TRUE(player.until([&] { return level().room.GetCurrent() == "rm_credits"; }));
        reload(); // the player quits before the credits have begun
        EXPECT_TRUE(player.until([&] { return level().room.GetCurrent() == "rm_credits"; }));
        EXPECT_TRUE(player.until([&] { return level().common.is_inmenunow(); }, 300));
        EXPECT_TRUE(level().profile.won(track));
    }
    void expect_extras() {
        EXPECT_TRUE(player.until([&] { return level().room.GetCurrent() == "rm_extra"; }, 10));
    }

  private:
    std::string battle_;
};

// -- Berta's Grudges

void fill(Grudges& battle) {
    while (!battle.drop().empty()) {
    }
}

void add_chains(const Grudges& battle, Cells chain, std::vector<Cells>& chains) {
    if (chain.size() >= Grudges::SHORTEST_SHOT) chains.push_back(chain);
    for (const Grudges::Cell next : battle.followers(chain)) {
        chain.push_back(next);
        add_chains(battle, chain, chains);
        chain.pop_back();
    }
}

/// The chain that takes the most lives now, without a thought of the next turn; if `wish` is -1,
/// the one that takes the fewest.
Cells best_chain(const Grudges& battle, int wish = 1) {
    std::vector<Cells> chains;
    for (const Grudges::Cell cell : Grudges::inside())
        if (battle.has_chip(cell)) add_chains(battle, {cell}, chains);
    return std::ranges::max(chains, {}, [&](const Cells& chain) {
        const int foe = battle[chain[0]].type, chips = static_cast<int>(chain.size());
        const int lives = battle.can_be_hit(foe) ? std::min(chips, battle.life(foe)) : 0;
        return std::pair(wish * lives, wish * chips);
    });
}

/// The chain that a casual player draws: every other time not the best one, but the longest that
/// begins at some chip.
Cells casual_chain(const Grudges& battle, engine::Random& eye) {
    if (eye.whole(0, 1) == 1)
        for (const Grudges::Cell cell : eye.shuffled(Grudges::inside())) {
            std::vector<Cells> chains;
            if (battle.has_chip(cell) && battle.can_be_hit(battle[cell].type))
                add_chains(battle, {cell}, chains);
            if (!chains.empty()) return std::ranges::max(chains, {}, &Cells::size);
        }
    return best_chain(battle);
}

TEST(GrudgeRules, sixteen_turns_are_enough_for_a_casual_player_whatever_is_dealt) {
    engine::Random eye;
    for (int deal = 0; deal < Grudges::DEALS; ++deal) {
        constexpr int TRIES = 30;
        int wins = 0;
        for (int tries = 0; tries < TRIES; ++tries) {
            Grudges battle;
            battle.deal = deal;
            fill(battle);
            ASSERT_TRUE(battle.has_move()); // or it would be cleared for ever
            for (; battle.hit_counter > 0 && !battle.solved(); --battle.hit_counter) {
                for (fill(battle); !battle.has_move(); fill(battle)) battle.clear();
                Cells shot = casual_chain(battle, eye);
                for (; !shot.empty(); shot.pop_back()) battle.shoot(shot.back());
            }
            wins += battle.solved();
        }
        EXPECT_GE(wins, 0.8 * TRIES) << "with deal " << deal;
    }
}

TEST(GrudgeRules, walls_and_barriers_stop_chips_until_they_are_broken) {
    Grudges::Plan plan = Grudges::POLE;
    plan[2] = "X* a *B* *X";
    plan[3] = "X*b*******X";
    Grudges battle(plan);
    fill(battle);
    EXPECT_FALSE(battle.has_chip({5, 3}));
    EXPECT_FALSE(battle.has_chip({5, 7}));

    battle[{3, 3}].type = battle[{3, 5}].type = battle[{5, 5}].type = 1;
    EXPECT_EQ(battle.followers({{3, 3}}), Cells());
    for (int hit = 0; hit < Grudges::HITS; ++hit) {
        EXPECT_EQ(battle.damage_around({3, 3}), (Cells{{4, 3}}));
        EXPECT_EQ(battle.damage_around({3, 5}), (Cells{{3, 7}}));
    }
    EXPECT_EQ(battle.followers({{3, 3}}), (Cells{{5, 5}})); // round the wall that is left
    fill(battle);
    EXPECT_TRUE(battle.has_chip({5, 3}) && battle.has_chip({5, 7}));
}

TEST(GrudgeRules, an_impossible_saved_battle_is_not_restored) {
    Grudges played;
    fill(played);
    played.hit_counter = 5;
    EXPECT_EQ(Value(game::restored<Grudges>(played)), Value(played));
    const std::pair<const char*, int> damages[] = {
        {"/map/2/2/type", 5}, {"/map/0/2/type", 0}, {"/map/3/2/hp", 2}, {"/foes/1/hp", -1},
        {"/hit_counter", 0},  {"/map/10", 0},       {"/dealt", -1}};
    for (const auto& [where, what] : damages) {
        Value kept = played;
        kept[Value::json_pointer(where)] = what;
        EXPECT_EQ(Value(game::restored<Grudges>(kept)), Value(Grudges())) << where;
    }
}

class GrudgesTest : public BattleTest {
  protected:
    GrudgesTest() : BattleTest("level", "fight") {}

    Grudges field() { return game::restored<Grudges>(kept()); }
    std::string shown(const std::string& label) {
        return scene.get(thing("txt", label), Words::text);
    }

    void draw(const Cells& chain) {
        Vec at;
        for (const Grudges::Cell& cell : chain) {
            at = scene.place(thing("obj", "control_" + std::to_string(cell.row) + "_" +
                                              std::to_string(cell.column)));
            game.engine.mouse_move(at);
            if (&cell == &chain.front()) game.engine.mouse_down(at);
            player.wait(0.1);
        }
        game.engine.mouse_up(at);
        ASSERT_TRUE(player.until([&] { return !runs() || !locked(); }));
    }
    void win() {
        for (int turn = 0; turn < 2 * Grudges::TURNS && runs(); ++turn) draw(best_chain(field()));
        ASSERT_FALSE(runs());
    }
};

TEST_F(GrudgesTest, the_story_ends_with_them_and_the_bonus_chapter_opens) {
    take_up("clk_vidonopenfight");
    carry("inv_goodball", "gfx_fight_goodball_zone");
    win();
    player.wait(3);
    reload(); // the player quits during the last film
    expect_credits_and_menu("std");
    rest();
    game.engine.calls.call("common_impl", "MenuPlay");
    rest();
    EXPECT_EQ(scene.get("spr_dialog_playchoice_ext", game::visible), 1);
}

TEST_F(GrudgesTest, a_chain_that_is_taken_back_costs_nothing_and_a_load_loses_nothing) {
    take_up("win_fight");
    const Value at_first = kept();
    const Cells chain = best_chain(field());
    draw({chain[0], chain[1], chain[2], chain[1]});
    EXPECT_EQ(kept(), at_first);

    const int foe = field()[chain[0]].type;
    draw(chain);
    const Value played = kept();
    level().puzzles.ButtonReset_Click();
    reload(); // the player quits before the field has filled again
    rest();
    EXPECT_EQ(kept(), played);
    EXPECT_EQ(shown("hit_count"), "15");
    EXPECT_EQ(shown("foe_" + std::to_string(foe)),
              std::to_string(14 - (foe == 1 ? 0 : chain.size())));
    win();
}

TEST_F(GrudgesTest, a_lost_replay_begins_again_and_can_be_won) {
    replay();
    const Value first_field = kept()["map"];
    for (int turn = 1; turn < Grudges::TURNS; ++turn) draw(best_chain(field(), -1));
    EXPECT_EQ(shown("hit_count"), "1");
    draw(best_chain(field(), -1));
    EXPECT_EQ(shown("hit_count"), "16");
    for (const char* foe : {"foe_1", "foe_2", "foe_3", "foe_4"}) EXPECT_EQ(shown(foe), "14");
    EXPECT_EQ(scene.get(thing("anm", "foe_1_lock"), game::alp), 1);
    win();
    expect_extras();
    replay();
    EXPECT_NE(kept()["map"], first_field);
}

TEST_F(GrudgesTest, a_replay_can_be_left_and_resumed) {
    replay();
    draw(best_chain(field()));
    player.click("grm_fightscr_newyard");
    expect_extras();
    replay();
    EXPECT_EQ(shown("hit_count"), "15");
}

// -- Morgana's wool

namespace wool = game::wool;

struct WoolRules : testing::Test {
    /// Lays balls of these colours, the head first; a space is a gap.
    void lay(const std::string& colors) {
        for (std::size_t i = 0; i < colors.size(); ++i)
            if (colors[i] != ' ')
                chain.balls.push_back({int(i), colors[i] - '0', 900 - wool::BALL_D * double(i)});
    }
    void tick(int times) {
        for (int i = 0; i < times; ++i) chain.tick(1, happened);
    }
    std::string colors() const {
        std::string all;
        for (const wool::Ball& ball : chain.balls) all += std::to_string(ball.type);
        return all;
    }

    const Vec ends[2] = {{1, 0}, {2000, 0}};
    const wool::Path straight{ends};
    wool::Chain chain{straight};
    wool::Happened happened;
};

TEST_F(WoolRules, a_ball_squeezes_in_on_the_side_where_it_hits) {
    lay("123");
    EXPECT_FALSE(chain.catches({9, 4}, {850, 46}, happened));
    EXPECT_TRUE(chain.catches({9, 4}, {850, 30}, happened));
    EXPECT_EQ(colors(), "1243");
    tick(25);
    EXPECT_DOUBLE_EQ(chain.balls.front().pos - chain.balls.back().pos, 3 * wool::BALL_D);
    EXPECT_EQ(chain.place_of(chain.balls[2]), straight.at(chain.balls[2].pos));
}

TEST_F(WoolRules, balls_of_one_colour_that_meet_after_a_burst_burst_for_more_points) {
    lay("32211234");
    chain.catches({9, 1}, {745, 30}, happened);
    EXPECT_EQ(colors(), "322234");
    EXPECT_EQ(happened.points, 9);
    tick(45);
    EXPECT_EQ(colors(), "334");
    EXPECT_GT(happened.points, 9 + 15);
    EXPECT_LT(chain.balls.back().speed, 1); // the knock pushes them back
}

TEST_F(WoolRules, before_a_gap_the_balls_wait_to_be_pushed) {
    lay("12  31");
    tick(80);
    EXPECT_EQ(chain.balls.front().pos, 900);
    tick(30);
    EXPECT_NEAR(chain.balls.front().pos, 920, 3);
}

TEST(WoolRounds, left_alone_the_wool_rolls_evenly_to_its_end) {
    for (int lvl = 1; lvl <= wool::Round::LAST; ++lvl) {
        wool::Round round(lvl);
        round.tick();
        const auto head = [&] { return round.chain.place_of(round.chain.balls.front()); };
        int ticks = 0;
        for (double pace = 0; !round.lost(); ++ticks) {
            const Vec from = head();
            round.tick();
            const double last = std::exchange(pace, distance(from, head()));
            ASSERT_NEAR(pace, ticks ? last : pace, 0.02)
                << "in round " << lvl << " after " << ticks << " ticks";
        }
        EXPECT_GT(ticks, 40 * 60) << "in round " << lvl;
    }
}

constexpr int FLIGHT = 20; // of a ball that is thrown, in ticks

struct Seen {
    Vec at;     // from the amulet, at the time when a ball that is thrown now arrives
    bool alike; // in colour to the ball that is thrown
};

/// Where a player aims: at a long run of the right colour that can be reached, though it need not
/// be the longest; or else away from all balls.
Vec target(const std::vector<Seen>& all, engine::Random& hand) {
    Vec best{0, 100};
    double most = 0;
    for (const Seen& ball : all) {
        const double far = distance({}, ball.at);
        double worth = 0;
        for (const Seen& other : all) {
            const double along = (other.at.x * ball.at.x + other.at.y * ball.at.y) / far;
            const double beside = (other.at.x * ball.at.y - other.at.y * ball.at.x) / far;
            if (along < far - 20 && std::abs(beside) < 45 && !other.alike) worth = -99;
            worth += other.alike && distance(other.at, ball.at) < 50;
        }
        worth *= 0.5 + hand.fraction();
        if (!ball.alike || worth <= most) continue;
        most = worth;
        best = ball.at;
    }
    return best + Vec{40 * hand.fraction() - 20, 0}; // up to half a ball astray
}

struct Thrower {
    double seconds; // between two throws
    double misses;  // the share of throws in a random direction
};

/// Plays a round. True if the player wins it.
bool play(wool::Round round, const Thrower& thrower, engine::Random& hand) {
    const int ticks_a_throw = static_cast<int>(60 * thrower.seconds);
    for (int tick = 1, newest = 0; !round.won() && !round.lost(); ++tick) {
        for (const int ball : round.tick().burst)
            EXPECT_LE(ball, newest) << "a ball has burst before it could be seen";
        newest = std::max({newest, round.charged.id, round.chain.balls.back().id});
        if (tick % ticks_a_throw != 0) continue;

        wool::Round then = round; // when the ball arrives
        for (int flight = 0; flight < FLIGHT; ++flight) then.tick();
        std::vector<Seen> all;
        for (const wool::Ball& ball : then.chain.balls)
            all.push_back(
                {then.chain.place_of(ball) - round.amulet(), ball.type == round.charged.type});
        const bool misses = hand.fraction() < thrower.misses;
        const Vec at = misses ? Vec{hand.fraction() - 0.5, -0.5} : target(all, hand);
        round.shoot(std::atan2(-at.y, at.x));
    }
    return round.won();
}

TEST(WoolRounds, are_won_by_a_leisurely_player_and_not_by_throwing_blindly) {
    constexpr int TRIES = 30;
    constexpr Thrower LEISURELY{1.5, 0.2}, SLOW{2, 0.1}, BLIND{0.5, 1};
    engine::Random hand;
    for (int lvl = 1; lvl <= wool::Round::LAST; ++lvl) {
        const auto wins = [&](const Thrower& thrower) {
            int won = 0;
            for (int seed = 1; seed <= TRIES; ++seed)
                won += play(wool::Round(lvl, engine::Random(seed)), thrower, hand);
            return won;
        };
        EXPECT_GE(wins(LEISURELY), 0.6 * TRIES) << "in round " << lvl;
        EXPECT_GE(wins(SLOW), 0.3 * TRIES) << "in round " << lvl;
        EXPECT_LE(wins(BLIND), 0.1 * TRIES) << "in round " << lvl;
    }
}

class WoolTest : public BattleTest {
  protected:
    WoolTest() : BattleTest("levelext", "fightext") {}

    std::vector<std::string> balls() { return scene.children(thing("obj", "balls_root")); }
    Vec amulet() { return scene.place(thing("obj", "amulet_root")); }
    int lives() {
        int seen = 0;
        for (int head = 1; head <= 9; ++head)
            seen += scene.get(thing("spr", "lifebar_life_" + std::to_string(head)), game::alp) > 0;
        return seen;
    }

    std::vector<Seen> seen_balls() {
        const auto color = [&](const std::string& ball) { return scene.get(ball, Words::res); };
        const std::string charged = color(scene.children(thing("obj", "amulet_root")).back());
        const std::vector<std::string> names = balls();
        std::vector<Vec> before;
        for (const std::string& ball : names) before.push_back(scene.place(ball));
        player.wait(1 / 60.0);
        std::vector<Seen> all;
        for (std::size_t i = 0; i < names.size(); ++i) {
            const Vec step = scene.place(names[i]) - before[i];
            all.push_back({before[i] + step * FLIGHT - amulet(), color(names[i]) == charged});
        }
        return all;
    }

    /// Throws a ball each second.
    void play_until(const std::function<bool()>& over) {
        for (int throws = 0; throws < 2000 && !over(); ++throws) {
            if (!locked()) {
                const Vec at = amulet() + target(seen_balls(), hand_);
                game.engine.mouse_down(at);
                game.engine.mouse_up(at);
            }
            player.until(over, 1);
        }
        ASSERT_TRUE(over());
    }

  private:
    engine::Random hand_;
};

TEST_F(WoolTest, the_bonus_chapter_ends_with_three_rounds_and_quitting_loses_none) {
    take_up("use_fairyext_fightext");
    player.wait(90);
    EXPECT_EQ(balls().size(), 0u); // nothing rolls before the Fairy is there
    carry(game::COMPANION, "gfx_fightext_fairyext_fightext_zone");
    play_until([&] { return lives() < 9; });
    EXPECT_TRUE(locked()) << "no click should count while the cat loses her lives";
    EXPECT_EQ(kept(), 2);
    reload();
    rest();
    EXPECT_EQ(lives(), 6);
    EXPECT_EQ(amulet(), (Vec{354, 648}));
    player.wait(5);
    level().puzzles.ButtonReset_Click();
    player.wait(0.5);
    EXPECT_TRUE(locked()) << "no click should count while the wool flies back";
    reload();
    rest();
    EXPECT_EQ(lives(), 6);

    play_until([&] { return kept() == 3; });
    ASSERT_TRUE(player.until([&] { return !locked(); }));
    EXPECT_EQ(lives(), 3);
    play_until([&] { return !runs(); });
    EXPECT_EQ(kept(), 3);
    expect_credits_and_menu("ext");
}

TEST_F(WoolTest, a_lost_replay_begins_again_and_can_be_won) {
    replay();
    const std::size_t before = balls().size();
    player.click(Vec{1000, 500});
    EXPECT_LE(balls().size(), before + 2);

    player.click("obj_int_button_info");
    EXPECT_TRUE(game.engine.texts.has(scene.get("txt_int_dialog", Words::text)));
    const Vec head = scene.place(balls().front());
    player.wait(2);
    EXPECT_EQ(scene.place(balls().front()), head); // the wool waits while the rules are read
    player.click(Vec{512, 300});

    ASSERT_TRUE(player.until([&] { return locked(); }, 90));
    ASSERT_TRUE(player.until([&] { return !locked(); }));
    EXPECT_LE(balls().size(), 1u);
    EXPECT_EQ(lives(), 9);
    play_until([&] { return !runs(); });
    expect_extras();
}

} // namespace
