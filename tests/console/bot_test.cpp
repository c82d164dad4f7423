// The bot plays with the mouse alone, as a player would: so what it plays can be played. It must
// not stop, need help, or ask for a thing that nobody made.
//
// The main story must be played through its first act, and on from there up to a place that nobody
// has built yet. To play a part of it, say from where to where:
//
//     FROM=opn_hall TO=get_monogram ./test --gtest_filter='*Story*/1'
#include "tests/house/house.h"

#include "game/console/bot/bot.h"
#include "game/core/common.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/levels/level/story.h"
#include "game/rules/hint_table.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"
#include "game/rules/smart_hint.h"

#include <algorithm>
#include <cstdlib>
#include <deque>
#include <iostream>

namespace {

using namespace game;

constexpr char SECOND_ACT[] = "opn_workshop";

class BotTest : public GameTest {
  protected:
    BotTest() {
        game.engine.configuration.edition.cheats = true;
        game.engine.journal.on_entry = [this](const engine::Journal::Entry& entry) {
            if (entry.kind == "trace") hear(entry.text);
        };
    }

    /// Until the bot stops, or it is so.
    void play(const std::function<bool()>& so) {
        stopped_ = false;
        game.engine.key('Q');
        constexpr double LONGEST = 3600;
        player.until([&] { return stopped_ || so(); }, LONGEST);
    }

    bool done(const std::string& step) { return level().progress.IsEventDone(step); }

    /// What a tester wants to know.
    std::string situation() {
        const Services& now = level();
        std::string text = "in " + now.room.GetCurrent() + " " + now.common.GetCurrentSubRoom() +
                           now.interface.GetCurrentComplexInv() + "\nOpen to the player:";
        for (const std::string& step : now.tables.progress_names)
            if (const HintRecord* record = now.hint.find(step);
                record && now.progress.has_record(step) && !done(step) &&
                now.smart_hint.IsOpen(*record))
                text += " " + step;
        for (const std::string& gate : scene.children(now.room.GetCurrent()))
            if (gate.starts_with('g') && !gate.starts_with("gfx") && player.can_click(gate))
                text += " " + gate;
        text += "\nIt said:";
        for (const std::string& line : said_) text += "\n  " + line;
        return text;
    }

    std::string gave_up_at_; // the step that it could not do

  private:
    void hear(const std::string& line) {
        constexpr std::size_t MOST = 12;
        said_.push_back(line);
        if (said_.size() > MOST) said_.pop_front();
        stopped_ |= line == "BotLog: BotStop";
        if (line.starts_with("BotLog: BotStepSkip"))
            gave_up_at_ = line.substr(line.find('\'') + 1, line.rfind('\'') - line.find('\'') - 1);

        constexpr const char* HELP[] = {"програмно", "стандартный клик не удался"};
        constexpr const char* FAULT[] = {"no ", "ERROR", "FATAL", "Error", "Handle_Script_Error"};
        const bool helped = std::ranges::any_of(
            HELP, [&](const char* words) { return line.find(words) != std::string::npos; });
        const bool fault =
            std::ranges::any_of(FAULT, [&](const char* start) { return line.starts_with(start); });
        if (helped || (fault && !is_still_to_come(line)))
            ADD_FAILURE() << line << "\n" << situation();
    }

    /// A place of the main chapter that comes after the first act, and that nobody has made yet.
    bool is_still_to_come(const std::string& line) {
        const auto& places = level().tables.room_names;
        const auto first = std::ranges::find(places, "rm_" + short_name(SECOND_ACT));
        return first != places.end() &&
               std::any_of(first + 1, places.end(), [&](const auto& place) {
                   return line.starts_with("no module at assets/levels/level/" + place + "/");
               });
    }

    bool stopped_ = false;
    std::deque<std::string> said_;
};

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

// -- the main story

std::string wish(const char* variable) {
    const char* step = std::getenv(variable);
    return step ? step : "";
}

class Story : public BotTest {
  protected:
    /// From the first logo on, as somebody who has never played.
    void begin() {
        start_program();
        ASSERT_TRUE(player.until([&] { return player.can_click("ted_dialog_addprofile"); }));
        player.type("Ada");
        click("dialog_addprofile_button_center");
        click("menu_but_play");
        enter_chapter("dialog_gamemode_button_center");
    }

    /// As if everything before that step had been done.
    void begin_at(const std::string& step) {
        start_in("level");
        for (const std::string& before : MAIN_STORY) {
            if (before == step) break;
            (*level().profile.track("std"))[before] = {{"done", 1}, {"start", 1}};
        }
        level().profile.track_common()["currentroom"] = room_of(step);
        reload();
    }

    /// Only what has been written to the disk is there afterwards.
    void quit_and_come_back() {
        game.engine.bus.send(engine::message::APPLICATION_CLOSING);
        game.engine.profiles.save();
        game.engine.profiles.state = Value::object();
        start_program();
        click("menu_but_play");
        enter_chapter("dialog_playchoice_std_button_play");
    }

    void expect_done_up_to(const std::string& last) {
        for (const std::string& step : MAIN_STORY) {
            ASSERT_TRUE(done(step)) << step << " is not done. The bot stopped at '" << gave_up_at_
                                    << "' " << situation();
            if (step == last) return;
        }
    }

    /// Has the room, the scene or the minigame of that step any step that is made by hand?
    bool is_in_built_place(const std::string& step) {
        const auto& places = level().tables.room_names;
        const auto own = std::ranges::find(places, short_name(step), short_name);
        const std::string place = own == places.end() ? room_of(step) : *own;
        return std::ranges::any_of(level().hint.all(), [&](const auto& entry) {
            const auto& [name, record] = entry;
            return record.room == place || (record.zz == place && scene.exists(place));
        });
    }

  private:
    /// The one that the story has opened last by then.
    std::string room_of(const std::string& step) {
        const auto& places = level().tables.room_names;
        std::string last;
        for (const std::string& before : MAIN_STORY) {
            const std::string room = "rm_" + short_name(before);
            if (prefix(before) == "opn" && std::ranges::count(places, room) > 0) last = room;
            if (before == step) break;
        }
        return last;
    }

    void start_program() {
        game.start();
        click("obj_int_dialog_video_skip");
    }

    void enter_chapter(const std::string& button) {
        click(button);
        ASSERT_TRUE(player.until([&] { return !level().common.is_inmenunow(); }));
        rest();
    }

    void click(const std::string& button) {
        ASSERT_TRUE(player.until([&] { return player.can_click(button); })) << button;
        player.click(button);
    }
};

class MainStory : public Story, public testing::WithParamInterface<int> {};

TEST_P(MainStory, can_be_played) {
    game.engine.random = engine::Random(static_cast<std::uint64_t>(GetParam()));
    if (GetParam() == 2) game.engine.platform.application_width = 1024; // a screen that is not wide
    const std::string from = wish("FROM"), to = wish("TO");
    from.empty() ? begin() : begin_at(from);
    const std::string last = to.empty() ? MAIN_STORY.back() : to;
    play([&] { return done(last); });
    if (!to.empty()) {
        EXPECT_TRUE(done(to)) << "stopped at '" << gave_up_at_ << "' " << situation();
        return;
    }
    expect_done_up_to(done(last) ? last : SECOND_ACT);
    if (done(last) || HasFailure()) return;
    ASSERT_FALSE(gave_up_at_.empty() || is_in_built_place(gave_up_at_))
        << "stopped at '" << gave_up_at_ << "' " << situation();
    std::cout << "Played as far as the story goes: " << gave_up_at_ << " is not built yet.\n";
}

INSTANTIATE_TEST_SUITE_P(Seeds, MainStory, testing::Range(1, 4), testing::PrintToStringParamName());

TEST_F(Story, can_be_left_after_every_tenth_step_and_taken_up) {
    begin();
    const auto steps_done = [&] {
        return std::ranges::count_if(MAIN_STORY,
                                     [&](const std::string& step) { return done(step); });
    };
    while (!done(SECOND_ACT)) {
        const auto enough = steps_done() + 10;
        play([&] { return done(SECOND_ACT) || steps_done() >= enough; });
        const auto reached = steps_done();
        ASSERT_TRUE(done(SECOND_ACT) || reached >= enough) << situation();
        quit_and_come_back();
        ASSERT_FALSE(HasFailure());
        ASSERT_GE(steps_done(), reached) << "steps are lost";
    }
    expect_done_up_to(SECOND_ACT);
}

TEST_F(Story, is_played_with_the_hint_button_too) {
    game.engine.configuration.set("bot.hint_on_step", "true");
    begin();
    play([&] { return done(SECOND_ACT); });
    expect_done_up_to(SECOND_ACT);
}

TEST_F(Story, has_its_first_puzzle_solved_by_clicks) {
    begin_at("use_amuletelf1");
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
    /// Made after the settings, without a console around it. It takes a step every second.
    Bot& bot() {
        game.engine.configuration.set("bot.speed", "1");
        game.engine.configuration.set("bot.all_objs_touch", "0");
        if (!bot_) bot_.emplace(level());
        return *bot_;
    }
    void set(const std::string& setting, const std::string& value) {
        game.engine.configuration.set("bot." + setting, value);
    }
    /// Lies over the middle of the screen, where the drawer will be.
    void cover(double wide) {
        scene.create("obj_cover", Kind::group, engine::hub::TOP);
        scene.set("obj_cover", {{inputrect_init, 1},
                                {inputrect_x, 512 - wide / 2},
                                {inputrect_w, wide},
                                {inputrect_h, 768}});
    }
    bool does(const std::string& step) {
        return player.until([&] { return level().progress.IsEventDone(step); }, 200);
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

TEST_F(BotRules, tells_of_a_thing_that_no_click_reaches) {
    cover(400);
    bot().BotStart();
    EXPECT_TRUE(does("clk_drawer"));
    EXPECT_EQ(said("стандартный клик не удался"), 1);
}

TEST_F(BotRules, stops_at_a_step_that_comes_to_no_end_and_stays_stopped) {
    set("clicker.clk_drawer", "by hand");
    set("allow_skip", "TRUE"); // only "true" is
    bot().BotStart();
    EXPECT_FALSE(does("clk_drawer"));
    EXPECT_EQ(said("by hand"), 1);
    EXPECT_EQ(said("бот не смог выполнить 'clk_drawer'"), 1);
    bot().BotKey();
    EXPECT_TRUE(game.engine.pointer.drags_allowed) << "it has not started again";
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
    EXPECT_EQ(asked, "ff" + std::string(50, 'a') + "s") << "one of its 51 tries opens the zone";
    EXPECT_EQ(said("програмное выполнение прогресса clk_drawer"), 1);
}

TEST_F(BotRules, gives_up_a_game_that_stays_locked) {
    int asked = 0;
    bot().AddLockHandler("clk_drawer", [&] { return ++asked < 3; });
    bot().BotStart();
    level().locks.LockCustom("for_good", 1);
    player.wait(100.5);
    EXPECT_EQ(asked, 0);
    player.wait(10);
    EXPECT_EQ(asked, 3);
    EXPECT_EQ(said("Игра заблокированна"), 1);
    EXPECT_EQ(take_faults().size(), 1u) << "the game has noticed it too";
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
