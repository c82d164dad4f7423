// The bot in small levels, and what it does if it gets stuck.
#include "game/console/bot/bot.h"
#include "game/core/common.h"
#include "game/core/timers.h"
#include "game/rules/locks.h"
#include "tests/console/bot_fixture.h"

namespace {

using namespace game;

class BotInSmallLevel : public BotTest, public testing::WithParamInterface<const char*> {};

TEST_P(BotInSmallLevel, does_every_step) {
    start_in(GetParam());
    const auto& steps = level().tables.progress_names;
    const auto all_done = [&] {
        return std::ranges::all_of(steps, [&](const std::string& step) { return done(step); });
    };
    play(all_done);
    EXPECT_TRUE(all_done()) << situation();
}

INSTANTIATE_TEST_SUITE_P(Levels, BotInSmallLevel, testing::Values("house", "smithy"),
                         [](const auto& level) { return std::string(level.param); });

TEST_F(BotTest, needs_no_pause_between_its_steps) {
    game.engine.configuration.set("bot.step_wait", "0");
    start_in("level");
    take_up_at("opn_hall");
    play([&] { return done("get_christmaswreath"); });
    EXPECT_TRUE(done("get_christmaswreath")) << situation();
}

TEST_F(BotTest, solves_the_first_puzzle_of_the_story_by_clicks) {
    start_in("level");
    take_up_at("use_amuletelf1");
    play([&] { return done("win_casket1"); });
    const auto is_swap = [](const std::string& sound) {
        return sound.find("aud_berry_replace") != std::string::npos;
    };
    EXPECT_EQ(std::ranges::count_if(game.engine.journal.texts("sound"), is_swap), 6);
    EXPECT_TRUE(done("win_casket1")) << situation();
}

// -- the bot's own rules

class BotRules : public HouseTest {
  protected:
    /// The bot without its console. It is created at the first call, since it reads what set() has
    /// set only then, and acts once a second.
    Bot& bot() {
        game.engine.configuration.set("bot.speed", "1");
        game.engine.configuration.set("bot.all_objs_touch", "0");
        if (!bot_) bot_.emplace(level());
        return *bot_;
    }
    void set(const std::string& setting, const std::string& value) {
        game.engine.configuration.set("bot." + setting, value);
    }
    /// Covers the middle of the screen, where the drawer will appear.
    void cover(double wide) {
        scene.create("obj_cover", Kind::group, engine::hub::TOP);
        scene.set("obj_cover", {{inputrect_init, 1},
                                {inputrect_x, 512 - wide / 2},
                                {inputrect_w, wide},
                                {inputrect_h, 768}});
    }
    bool does(const std::string& step) {
        return player.until([&] { return done(step); }, 200);
    }
    std::ptrdiff_t said(const std::string& words) {
        return std::ranges::count_if(game.engine.journal.texts("trace"), [&](const auto& line) {
            return line.find(words) != std::string::npos;
        });
    }

  private:
    std::optional<Bot> bot_;
};

TEST_F(BotRules, finds_a_place_to_click_where_the_middle_is_covered) {
    cover(100);
    bot().BotStart();
    EXPECT_TRUE(does("clk_drawer"));
    EXPECT_EQ(said("стандартный клик не удался"), 0);
}

TEST_F(BotRules, reports_a_thing_that_no_click_reaches) {
    cover(400);
    bot().BotStart();
    EXPECT_TRUE(does("clk_drawer"));
    EXPECT_EQ(said("стандартный клик не удался"), 1);
}

TEST_F(BotRules, stops_at_a_step_that_never_ends_and_stays_stopped) {
    set("clicker.clk_drawer", "by hand");
    set("allow_skip", "TRUE"); // only "true" counts
    bot().BotStart();
    EXPECT_FALSE(does("clk_drawer"));
    EXPECT_EQ(said("by hand"), 1);
    EXPECT_EQ(said("бот не смог выполнить 'clk_drawer'"), 1);
    bot().BotKey();
    EXPECT_TRUE(game.engine.pointer.drags_allowed) << "the bot should not start again";
}

TEST_F(BotRules, asks_its_handlers_and_then_makes_the_step_by_force_if_it_may) {
    set("allow_skip", "true");
    std::string asked;
    const auto acts = [&](char kind, int times) {
        return [&asked, kind, times]() mutable { return times-- > 0 && (asked += kind, true); };
    };
    bot().AddForceHandler("clk_drawer", acts('f', 2));
    bot().AddActionHandler("clk_drawer", acts('a', 1000));
    bot().AddStackHandler("clk_drawer", acts('s', 1));
    bot().BotStart();
    EXPECT_TRUE(does("get_key"));
    EXPECT_EQ(asked, "ff" + std::string(50, 'a') + "s")
        << "one of the bot's 51 tries should only open the zone";
    EXPECT_EQ(said("програмное выполнение прогресса clk_drawer"), 1);
}

TEST_F(BotRules, gives_up_a_game_that_stays_locked) {
    int asked = 0;
    bot().AddLockHandler("clk_drawer", [&] { return ++asked < 3; });
    bot().BotStart();
    for (int move = 0; move < 6; ++move) // each locks again before the last one has ended
        level().timers.StartTimer(move * 20, [this] { level().locks.LockCustom("for_long", 1); });
    player.wait(100.5);
    EXPECT_EQ(asked, 0);
    player.wait(10);
    EXPECT_EQ(asked, 3);
    EXPECT_EQ(said("Игра заблокированна"), 1);
}

TEST_F(BotTest, leaves_clock_and_drags_as_they_were_when_its_level_ends) {
    start_in("house");
    game.engine.key('Q');
    reload();
    const double before = game.engine.clock();
    player.wait(1);
    EXPECT_NEAR(game.engine.clock() - before, 1, 0.05);
    EXPECT_TRUE(game.engine.pointer.drags_allowed);
}

TEST_F(BotTest, begins_by_itself_in_the_menu_and_quits_when_it_stops) {
    game.engine.configuration.set("bot.start", "1");
    start_in("menu");
    ASSERT_TRUE(player.until([&] { return !level().common.is_inmenunow() && done("get_casket"); }));
    game.engine.key('Q');
    EXPECT_TRUE(game.engine.closed());
}

} // namespace
