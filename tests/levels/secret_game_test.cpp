// The secret game, from the extras and back to them.
#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"

namespace {

using namespace game;
using Names = std::vector<std::string>;

class SecretGame : public GameTest {
  protected:
    SecretGame() {
        start_in("menu");
        for (const char* track : {"std", "ext"})
            (*level().profile.track(track))["common"]["gamewin"] = true;
        level().profile.state()["bonusunlock"] = true;
        level().profile.state()["is_scr"] = true;
        level().common.LevelSwitch("menu", "game");
        rest();
    }

    void enter() {
        player.click("spr_extra_button_secretroom");
        rest();
        while (player.can_click("obj_int_tutorial_buttons_left")) read_tip();
    }
    void read_tip() {
        tips.push_back(text("txt_int_tutorial"));
        player.click("obj_int_tutorial_buttons_left");
        player.wait(1);
    }
    void leave() {
        player.click("spr_panelscr_panel_close");
        rest();
        ASSERT_EQ(here(), "rm_extra");
    }

    /// Catches that many things: waits for each one in a room, then walks on to the next room.
    void hunt(int things) {
        while (things > 0 && here() != "rm_extra" && !HasFailure()) {
            if (player.can_click("obj_int_tutorial_buttons_left")) read_tip();
            const std::string step = loose_here();
            if (step.empty()) {
                walk_on();
                continue;
            }
            const std::string sprite = "anm_" + short_name(step);
            ASSERT_TRUE(
                player.until([&] { return scene.get(sprite, alp) == 1 && is_out(sprite); }));
            player.click(sprite);
            ASSERT_TRUE(done(step)) << step;
            player.wait(1);
            --things;
        }
        rest();
    }

    bool is_out(const std::string& sprite) { return scene.get(sprite, playing) != 0; }
    std::string loose_here() {
        for (const auto& [step, record] : level().hint.all())
            if (record.type == "get" && record.room == here() &&
                scene.get(record.get_obj, input) != 0)
                return step;
        return "";
    }
    std::string here() { return level().room.GetCurrent(); }
    std::string text(const char* object) { return scene.get(object, Words::text); }
    Names earned() {
        Names names;
        for (const auto& [name, is] : level().profile.state()["achievements"]["flag"].items())
            if (as_flag(is)) names.push_back(name);
        return names;
    }

    Names tips;

  private:
    void walk_on() {
        static const Names ROUND = {"street",  "entrypoint", "hall",
                                    "cabinet", "hall",       "entrypoint"};
        ASSERT_LT(walked_, 200U) << "no room has anything to catch";
        const std::string gate = "grm_" + short_name(here()) + "_" + ROUND[walked_++ % 6] + "scr";
        if (!scene.exists(gate)) return;
        player.click(gate);
        player.wait(1.2);
    }

    std::size_t walked_ = 0;
};

TEST_F(SecretGame, can_be_won_with_all_its_goals_and_played_again) {
    enter();
    hunt(61);
    ASSERT_EQ(here(), "rm_extra");
    EXPECT_EQ(tips, Names({"str_tutorial_opnscr", "str_tutorial_counterscr",
                           "str_tutorial_timerscr", "str_tutorial_achscr", "str_tutorial_prgbar"}));
    EXPECT_EQ(earned(), Names({"scr_complete_less12", "scr_complete_less6", "scr_complete_nohint",
                               "scr_complete_simple"}));

    enter();
    player.click("dialog_common_button_left");
    rest();
    EXPECT_EQ(here(), "rm_entrypointscr");
    EXPECT_EQ(text("txt_panelscr_ico_panel"), "0/4");
    EXPECT_EQ(text("txt_panelscr_timer"), "00:02");
}

TEST_F(SecretGame, continues_where_it_was_left_and_remembers_the_missed_goals) {
    enter();
    hunt(7);
    player.click("obj_int_button_hint_button");
    player.wait(360);
    if (player.can_click("spr_int_dialog_hint")) player.click("spr_int_dialog_hint");
    rest();
    const std::string room = here();
    leave();
    const Value time = level().profile.track_common()["time"];
    EXPECT_GT(time, 360) << "the clock should count all the time that was played";

    player.click("spr_extra_button_ho"); // a replay in between does not change the clock
    rest();
    player.click("spr_extra_button_playho");
    rest();
    level().dialog.ApplicationClose();
    level().whereabouts.LeaveReplay();
    rest();
    EXPECT_EQ(level().profile.track_common()["time"], time);

    enter();
    EXPECT_EQ(here(), room);
    EXPECT_EQ(text("txt_panelscr_ico_panel"), "3/8");
    hunt(54);
    EXPECT_EQ(earned(), Names({"scr_complete_less12", "scr_complete_simple"}));
}

TEST_F(SecretGame, a_tip_waits_while_a_hint_offers_the_way_to_another_room) {
    constexpr char TIP[] = "obj_int_tutorial_buttons_left", WAY[] = "spr_int_dialog_hint";
    player.click("spr_extra_button_secretroom");
    rest();
    hunt(1); // this does not read all the tips
    EXPECT_TRUE(player.can_click(TIP));
    player.click("obj_int_button_hint_button");
    rest();
    EXPECT_FALSE(player.can_click(TIP));
    ASSERT_TRUE(player.can_click(WAY));
    player.click(WAY);
    rest();
    EXPECT_TRUE(player.can_click(TIP));
}

TEST_F(SecretGame, the_hint_button_stays_in_its_frame_when_the_picture_changes_its_width) {
    enter();
    for (const double width : {1024, 1366}) {
        game.engine.set_width(width);
        EXPECT_EQ(scene.place("obj_int_button_hint_button"), scene.place("spr_panelscr_hint"));
    }
}

TEST_F(SecretGame, a_thing_is_caught_only_while_it_is_seen) {
    enter();
    const std::string step = loose_here(), sprite = "anm_" + short_name(step);
    ASSERT_TRUE(player.until([&] { return scene.get(sprite, frame) > 410; }));
    EXPECT_EQ(scene.get(sprite, alp), 0);
    player.click(sprite);
    EXPECT_FALSE(done(step));
}

TEST_F(SecretGame,
       its_clock_stops_at_twelve_minutes_and_quitting_during_the_last_catch_still_wins) {
    enter();
    player.wait(800);
    EXPECT_EQ(text("txt_panelscr_timer"), "12:00");
    for (const std::string& step : level().tables.progress_names)
        if (step != "get_goodie1scr") level().progress.SetEventDone(step);
    leave();
    enter();
    EXPECT_EQ(here(), "rm_extra");
    EXPECT_EQ(earned(), Names({"scr_complete_nohint", "scr_complete_simple"}));
}

} // namespace
