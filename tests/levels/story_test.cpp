// Both chapters, played by the bot. To play a part of one, say from where to where:
//
//     FROM=opn_hall TO=get_monogram ./test --gtest_filter='Story.*stretch'
#include "game/core/common.h"
#include "game/core/profile_state.h"
#include "game/levels/level/story.h"
#include "game/levels/levelext/story.h"
#include "game/presentation/notes.h"
#include "tests/console/bot_fixture.h"
#include "tests/house/eye.h"
#include "tests/house/main_chapter.h"

#include <cstdlib>

namespace {

using namespace game;

class Story : public BotTest {
  protected:
    void play_to(const std::string& last) {
        play([&] { return done(last); });
        ASSERT_TRUE(done(last)) << situation();
    }
    /// Lets the bot make that many steps, or all up to `last`. False if it gets stuck.
    bool play_some(std::size_t steps, const std::string& last) {
        const std::size_t enough = steps_done() + steps;
        const auto far_enough = [&, frame = 0]() mutable {
            return done(last) || (++frame % 10 == 0 && steps_done() >= enough);
        };
        play(far_enough);
        const bool got_on = done(last) || steps_done() >= enough;
        EXPECT_TRUE(got_on) << situation();
        return got_on;
    }
    std::size_t steps_done() {
        return level().progress.CountRequirements(level().tables.progress_names);
    }
};

TEST_F(Story, can_be_played_for_a_stretch) {
    const auto wish = [](const char* variable, const char* usual) {
        return std::string(std::getenv(variable) ? std::getenv(variable) : usual);
    };
    const std::string from = wish("FROM", "opn_hall");
    start_in(std::ranges::count(BONUS_STORY, from) > 0 ? "levelext" : "level");
    take_up_at(from);
    play_to(wish("TO", "get_monogram"));
}

// -- act by act

class ActOfTheStory : public Story, public testing::WithParamInterface<ActAndSeed> {
  protected:
    ActOfTheStory() {
        game.engine.random = engine::Random(seed);
        if (seed % 2 == 0) game.engine.platform.application_width = 1024;
        if (seed % 2 == 0)
            game.engine.configuration.set("bot.all_objs_touch", "0"); // no step is made by chance
        start_in(act.level);
        take_up_at(act.first);
    }

    const StoryAct act = std::get<0>(GetParam());
    const std::uint64_t seed = std::get<1>(GetParam());
};

TEST_P(ActOfTheStory, can_be_played) {
    play_to(act.last);
}

TEST_P(ActOfTheStory, lacks_no_picture_or_text_and_plays_no_music_into_other_music) {
    Eye eye(game.engine);
    play([&] {
        scene.set("obj_int_dialog_video_skip", input, 0); // each film is seen to its end
        eye.look();
        return done(act.last);
    });
    for (const std::string& thing : eye.unfinished) ADD_FAILURE() << thing;
    for (const std::string& music : ear.mixed) ADD_FAILURE() << music;
}

/// The wild player takes over from the bot every few steps, clicks and drags at random, and
/// sometimes quits.
TEST_P(ActOfTheStory, goes_on_after_a_wild_player) {
    engine::Random chance(seed);
    while (!HasFailure() && play_some(chance.whole(3, 12), act.last) && !done(act.last)) {
        stop_bot();
        scene.set("obj_int_button_menu", input, 0); // it would lead out of the chapter
        for (int moves = chance.whole(2, 14); moves > 0 && !done(act.last); --moves)
            player.fumble(chance);
        rest();
        // The notification of a find leads out of the chapter, too: to the collection.
        if (chance.whole(1, 3) == 1 ||
            std::ranges::count(level().tables.room_names, level().room.GetCurrent()) == 0)
            reload();
        for (int panels = 0; panels < 4 && level().interface.GetIntShown(); ++panels) rest();
        level().notes.NoteHide();
    }
}

/// Kills the program at random moments. It has to go on from what it has saved by itself.
TEST_P(ActOfTheStory, goes_on_after_a_kill_at_any_moment) {
    engine::Random chance(seed);
    for (int kills = 0; !HasFailure() && !done(act.last); ++kills) {
        ASSERT_LT(kills, 1000) << situation();
        const double end = game.engine.clock() + 1 + 150 * chance.fraction() * chance.fraction();
        play([&] { return done(act.last) || game.engine.clock() >= end; });
        stop_bot();
        const std::size_t reached = steps_done();
        reload();
        ASSERT_GE(steps_done(), reached) << "steps that were done are lost";
    }
}

INSTANTIATE_TEST_SUITE_P(Story, ActOfTheStory,
                         testing::Combine(testing::ValuesIn(ACTS), testing::Range(1, 3)),
                         act_and_seed);

// -- one profile, from the first logo to the last credits

struct Way {
    const char* name;
    const char* platform = "";
    bool collectors = true, survey = false;
    std::size_t steps_a_visit = 1000;
    bool hints = false;
};

void PrintTo(const Way& way, std::ostream* out) {
    *out << way.name;
}

class WholeGame : public Story, public testing::WithParamInterface<Way> {
  protected:
    void play_chapter(const std::vector<std::string>& story, const std::string& track) {
        ASSERT_TRUE(player.until([&] { return !level().common.is_inmenunow(); }));
        rest();
        while (play_some(GetParam().steps_a_visit, story.back()) && !done(story.back())) {
            const std::size_t reached = steps_done();
            quit_and_come_back(track);
            ASSERT_FALSE(HasFailure());
            ASSERT_GE(steps_done(), reached) << "steps that were done are lost";
        }
        for (const std::string& step : story) ASSERT_TRUE(done(step)) << step << " was never made";
        ASSERT_TRUE(player.until([&] { return level().room.GetCurrent() == "rm_credits"; }));
        ASSERT_TRUE(player.until([&] { return level().room.GetCurrent() == "rm_menu"; }, 300));
        rest();
    }

    /// Starts the program again, which leaves only what has been written to the disk.
    void quit_and_come_back(const std::string& track) {
        game.engine.bus.send(engine::message::APPLICATION_CLOSING);
        game.engine.profiles.save();
        game.engine.profiles.state = Value::object();
        start_program();
        choose_chapter(track);
        ASSERT_TRUE(player.until([&] { return !level().common.is_inmenunow(); }));
        rest();
    }

    void start_program() {
        game.start();
        click("obj_int_dialog_video_skip");
    }
    void choose_chapter(const std::string& track) {
        click("menu_but_play");
        click("dialog_playchoice_" + track + "_button_play");
    }
    void click(const std::string& button) {
        ASSERT_TRUE(player.until([&] { return player.can_click(button); }))
            << "no click reaches " << button;
        player.click(button);
    }
};

TEST_P(WholeGame, can_be_played) {
    const Way& way = GetParam();
    if (*way.platform) game.engine.platform.name = way.platform;
    game.engine.configuration.edition.collectors = way.collectors;
    game.engine.configuration.edition.survey = way.survey;
    game.engine.configuration.set("bot.hint_on_step", way.hints ? "true" : "false");

    start_program();
    ASSERT_TRUE(player.until([&] { return player.can_click("ted_dialog_addprofile"); }));
    player.type("Ada");
    click("dialog_addprofile_button_center");
    click("menu_but_play");
    click("dialog_gamemode_button_center");
    ASSERT_NO_FATAL_FAILURE(play_chapter(MAIN_STORY, "std"));
    click("dialog_common_button_center"); // the message that the story is finished
    rest();
    EXPECT_EQ(player.can_click("menu_but_extra"), way.collectors);
    if (!way.collectors) {
        click("menu_but_play");
        rest();
        EXPECT_FALSE(player.can_click("dialog_playchoice_ext_button_play"));
        return;
    }
    choose_chapter("ext");
    play_chapter(BONUS_STORY, "ext");
}

INSTANTIATE_TEST_SUITE_P(
    Story, WholeGame,
    testing::Values(Way{"in_one_go"}, Way{.name = "with_quitting", .steps_a_visit = 10},
                    Way{.name = "led_by_hints", .hints = true},
                    Way{.name = "plain_edition", .collectors = false},
                    Way{.name = "survey_edition", .collectors = false, .survey = true},
                    Way{"on_a_mac", "mac"}, Way{"on_ios", "ios"}, Way{"on_android", "android"}),
    testing::PrintToStringParamName());

} // namespace
