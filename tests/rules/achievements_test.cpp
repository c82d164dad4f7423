// How the player's pace, hints and skips count for achievements.
#include "tests/house/main_chapter.h"

#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/rules/achievement_record.h"

namespace {

using namespace game;
using Names = std::vector<std::string>;

class Achievements : public MainChapterTest {
  protected:
    AchievementTracker& tracker() { return level().achievements.tracker; }
    Value& record() { return level().profile.state()["achievements"]; }
    Names earned() {
        Names names;
        for (const auto& [name, is] : record()["flag"].items())
            if (as_flag(is)) names.push_back(name);
        return names;
    }
    /// The scene or minigame that this step wins; empty for any other step.
    std::string place_won_by(const std::string& step) {
        for (const std::string& place : level().tables.room_names)
            if (prefix(place) != "rm" && step == "win_" + short_name(place)) return place;
        return "";
    }
    int successes() {
        double sum = 0;
        for (const char* chapter : {"counter_std", "counter_ext"})
            for (const char* count : {"ho_without_hint", "mg_without_skip"})
                sum += as_number(record()[chapter][count]);
        return static_cast<int>(sum);
    }
    void find(int things, double seconds_between) {
        for (int i = 0; i < things; ++i) {
            tracker().CountTaskHoAchievement();
            player.wait(seconds_between);
        }
    }
};

TEST_F(Achievements, finding_three_five_or_ten_things_in_as_many_seconds_counts) {
    const struct {
        int finds;
        double pause;
        Names earned;
    } cases[] = {{10, 1.6, {}},
                 {10, 1.3, {"ho_complete_task_3"}},
                 {10, 1.2, {"ho_complete_task_3", "ho_complete_task_5"}},
                 {10, 1.1, {"ho_complete_task_10", "ho_complete_task_3", "ho_complete_task_5"}}};
    come_to("win_sledge", "ho_sledge");
    for (const auto& [finds, pause, expected] : cases) {
        tracker().StartHoAchievements("sledge");
        find(finds, pause);
        EXPECT_EQ(earned(), expected) << "with pauses of " << pause << " s";
    }
}

TEST_F(Achievements, times_run_only_in_their_scene_and_go_on_after_a_restart) {
    come_to("win_sledge", "ho_sledge");
    level().whereabouts.GotoRoom("rm_street");
    player.wait(700);
    EXPECT_EQ(earned(), Names());

    level().whereabouts.GotoRoom("ho_sledge");
    player.wait(400);
    level().dialog.ApplicationClose();
    reload();
    player.wait(190);
    EXPECT_EQ(earned(), Names());
    player.wait(15);
    tracker().StopHoAchievements();
    EXPECT_EQ(earned(), Names({"ho_more_10min"}));
    EXPECT_EQ(record()["counter_std"]["ho_less_3min"], 0);

    tracker().StartHoAchievements("sledge"); // the chance to win it within a minute is gone
    tracker().StopHoAchievements();
    EXPECT_EQ(earned(), Names({"ho_more_10min"}));
}

TEST_F(Achievements, a_hint_and_a_skip_spoil_only_the_counts_of_wins_without_them) {
    come_to("win_sledge", "ho_sledge");
    player.click("obj_int_button_hint_button");
    for (const char* thing : {"spr_sledge_bbb", "spr_sledge_ccc", "spr_sledge_fff"})
        player.click(thing);
    win_at_once();
    rest();
    const Names quick = {"ho_complete_task_3", "ho_less_1min"};
    EXPECT_EQ(earned(), quick);

    enter("mg_seedmg", "");
    level().interface.ButtonSkipReload(0);
    player.until([&] { return player.can_click("obj_int_button_skip_button"); });
    player.click("obj_int_button_skip_button");
    ASSERT_TRUE(player.until([&] { return done("win_seedmg"); }));
    EXPECT_EQ(earned(), quick);
    EXPECT_EQ(record()["counter_std"],
              Value({{"ho_without_hint", 0}, {"mg_without_skip", 0}, {"ho_less_3min", 1}}));
}

TEST_F(Achievements, each_scene_and_minigame_of_both_chapters_counts_once) {
    for (const char* chapter : {"level", "levelext"}) {
        go_on_in(chapter);
        for (const std::string& win : Names(level().tables.progress_names)) {
            const std::string place = place_won_by(win);
            if (place.empty() || place == "mg_casket") continue;
            SCOPED_TRACE(place);
            come_to(win, place);
            const int before = successes();
            for (const std::string& badge : earned())
                EXPECT_FALSE(badge.starts_with(prefix(place)) && badge.ends_with("_all"))
                    << badge << " was earned before all were won";
            win_at_once();
            EXPECT_TRUE(player.until([&] { return successes() > before; }));
            rest();
            EXPECT_EQ(successes(), before + 1);
        }
    }
    EXPECT_EQ(record()["counter"]["ho_without_hint"], 10);
    EXPECT_EQ(record()["counter"]["ho_less_3min"], 10);
    EXPECT_EQ(record()["counter"]["mg_without_skip"], 10);
    EXPECT_EQ(earned(), Names({"ho_less_1min", "ho_without_hint_all", "mg_less_1min",
                               "mg_without_skip_all"}));
}

TEST_F(Achievements, the_plain_edition_has_none_and_nothing_to_collect) {
    game.engine.configuration.edition.collectors = false;
    come_to("win_sledge", "ho_sledge");
    find(10, 0.1);
    tracker().StopHoAchievements();
    EXPECT_EQ(earned(), Names());
    EXPECT_FALSE(scene.exists("spr_puzzle_11") || scene.exists("anm_morphcollect_1"));
    EXPECT_TRUE(level().profile.has_puzzle_piece(11));
}

} // namespace
