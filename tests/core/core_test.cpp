// Rooms, saves, events and levels: what everything else relies on.
#include "tests/house/house.h"

#include "game/core/events.h"
#include "game/core/hooks.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/rules/progress.h"

using game::Value;
using Log = std::vector<std::string>;

namespace {

class CoreTest : public HouseTest {
  protected:
    /// Logs whenever one of these places opens or closes, and each save.
    void watch(const std::vector<std::string>& places) {
        for (const std::string step : {"PreOpen", "Open", "PreClose", "Close"})
            for (const std::string& place : places)
                level().hooks.ZRMeventAdd(step + "Before", place, [this, step, place] {
                    log.push_back(step + " " + place);
                    at.push_back(game.engine.clock());
                });
        game.engine.journal.on_entry = [this](const auto& entry) {
            if (entry.kind == "save") log.push_back("save");
        };
    }

    Log log;
    std::vector<double> at;
};

TEST_F(CoreTest, a_change_of_rooms_saves_between_closing_one_and_opening_the_other) {
    watch({"rm_hall", "rm_kitchen"});
    level().whereabouts.GotoRoom("rm_kitchen");
    EXPECT_EQ(level().room.GetCurrent(), "rm_hall");
    player.wait(2);
    EXPECT_EQ(log, (Log{"PreClose rm_hall", "Close rm_hall", "save", "PreOpen rm_kitchen",
                        "Open rm_kitchen"}));
    EXPECT_NEAR(at[1] - at[0], 0.5, 1e-9);
    EXPECT_NEAR(at[3] - at[2], 0.5, 1e-9);
    game.engine.profiles.load();
    EXPECT_EQ(level().profile.track_common()["currentroom"], "rm_kitchen");
}

TEST_F(CoreTest, of_requests_during_a_change_of_rooms_the_last_one_counts) {
    watch({"rm_hall", "rm_kitchen"});
    level().whereabouts.GotoRoom("rm_kitchen");
    player.wait(0.7);
    level().whereabouts.GotoRoom("rm_kitchen");
    level().whereabouts.GotoRoom("rm_hall");
    player.wait(3);
    EXPECT_EQ(log, (Log{"PreClose rm_hall", "Close rm_hall", "save", "PreOpen rm_kitchen",
                        "Open rm_kitchen", "PreClose rm_kitchen", "Close rm_kitchen", "save",
                        "PreOpen rm_hall", "Open rm_hall"}));
    EXPECT_TRUE(player.can_click("gzz_hall_cupboard"));
}

TEST_F(CoreTest, handlers_wait_for_their_room_and_run_in_the_order_of_the_queue) {
    auto& events = level().events;
    const auto note = [this](const std::string& what) {
        return [this, what] { log.push_back(what); };
    };
    events.AddSubscriber("use_key", note("anywhere"));
    events.AddSubscriber("use_key", note("kitchen"), "rm_kitchen");
    events.AddSubscriber("use_key", note("hall"), "rm_hall");
    events.CallEventHandler("use_key");
    events.CallEventHandler("use_key");
    EXPECT_EQ(log, (Log{"anywhere", "hall", "anywhere", "hall"}));
    level().whereabouts.GotoRoom("rm_kitchen");
    EXPECT_EQ(log, (Log{"anywhere", "hall", "anywhere", "hall", "kitchen", "kitchen"}));
}

TEST_F(CoreTest, an_event_announced_by_a_handler_is_handled_before_it_returns) {
    auto& events = level().events;
    const auto note = [this](const std::string& what) {
        return [this, what] { log.push_back(what); };
    };
    // "other" is first in the queue but waits for the kitchen, until the inner pass runs that
    // room's handlers.
    events.AddSubscriber("a", note("other"), "rm_kitchen");
    events.AddSubscriber(
        "a",
        [this, &events] {
            log.push_back("outer");
            events.CallEventHandler("b", "rm_kitchen");
            log.push_back("outer ends");
        },
        "rm_hall");
    events.AddSubscriber("a", note("next"), "rm_hall");
    events.AddSubscriber("a", note("last"), "rm_hall");
    events.AddSubscriber("b", note("inner"));
    events.CallEventHandler("a");
    EXPECT_EQ(log, (Log{"outer", "other", "inner", "outer ends", "next", "last"}));
}

TEST_F(CoreTest, a_level_is_restored_from_the_steps_that_are_done) {
    level().progress.SetEventDone("get_key");
    level().progress.SetEventDone("use_key");
    level().profile.state()["progress"]["std"]["get_forgotten"] = {{"done", 1}, {"start", 0}};
    reload();
    EXPECT_EQ(scene.get("anm_hall_door", engine::Words::function), "open");
    EXPECT_EQ(scene.get("grm_hall_kitchen", game::visible), 1);
    EXPECT_FALSE(scene.exists("gfx_hall_key_zone"));
    EXPECT_TRUE(level().progress.has_record("opn_cellar"));
}

TEST_F(CoreTest, a_change_of_level_keeps_unsaved_progress_and_drops_old_handlers) {
    bool called = false;
    scene.create("tmr_old", engine::Kind::timer, engine::hub::LEVEL);
    game.engine.motion.start_timer("tmr_old", 0.2, [&] { called = true; });
    level().events.AddSubscriber("use_key", [&] { called = true; });
    level().profile.state()["gamemode"] = 2;
    level().progress.set("use_key", "state", {1, 2});
    reload();
    EXPECT_EQ(level().profile.GetGameMode(), 2);
    EXPECT_EQ(level().progress.get("use_key", "state"), Value({1, 2}));
    level().events.CallEventHandler("use_key");
    EXPECT_FALSE(called);
    EXPECT_FALSE(scene.exists("tmr_old"));
}

TEST_F(CoreTest, an_open_zone_is_shown_whole) {
    level().whereabouts.GotoSubRoom("zz_cupboard");
    EXPECT_EQ(scene.get("zz_cupboard", game::croprect_w), 600);
    EXPECT_EQ(scene.get("zz_cupboard", game::croprect_h), 420);
}

TEST_F(CoreTest, a_room_keeps_its_changed_miniature_until_the_chapter_is_reset) {
    const auto miniature = [this] { return level().profile.Miniature("rm_hall", "std"); };
    level().profile.SetMinibackPostfixForRoom("rm_hall", "_night", "std");
    reload();
    EXPECT_TRUE(miniature().ends_with("/miniback_night"));
    level().profile.ProgressReset("std");
    reload();
    EXPECT_TRUE(miniature().ends_with("/miniback"));
}

TEST_F(CoreTest, a_saved_room_that_no_longer_exists_does_not_trap_the_player) {
    level().profile.track_common()["currentroom"] = "rm_torn_down";
    reload();
    EXPECT_EQ(level().room.GetCurrent(), "rm_hall");
    EXPECT_EQ(level().profile.Miniature("rm_hall", "std"), "assets/levels/house/rm_hall/miniback");
    EXPECT_EQ(level().profile.Miniature("rm_torn_down", "std"), "");
}

} // namespace
