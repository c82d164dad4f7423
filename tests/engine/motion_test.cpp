// Animations, films and timers: when they end, in which order, and what pauses them.
#include "tests/engine/engine_fixture.h"

#include <functional>

namespace {

class MotionTest : public EngineTest {
  protected:
    void SetUp() override { scene.create("obj_root", Kind::group, hub::LEVEL); }

    void sprite(const std::string& name, std::vector<Clip> functions,
                std::string_view parent = "obj_root") {
        scene.create(name, Kind::sprite, parent).media.make().clips = std::move(functions);
    }
    void film(const std::string& name, double frames, bool loops = false) {
        scene.create(name, Kind::video, "obj_root").media.make().clips = {{"", frames, loops}};
    }
    void timer(const std::string& name) { scene.create(name, Kind::timer, "obj_root"); }
};

// -- when and in which order

TEST_F(MotionTest, end_actions_run_in_the_order_in_which_they_fall_due) {
    sprite("anm_door", {{"open", 30}});
    timer("tmr_bell");
    motion.animate("obj_root", pos_x, {{0, linear, 0}, {0.5, linear, 70}}, [this] {
        EXPECT_EQ(scene.get_place("obj_root"), (Vec{70, 90}))
            << "all values should have arrived before the first action runs";
        log.push_back("x");
    });
    motion.play("anm_door", "open", note("door"));
    motion.start_timer("tmr_bell", 0.5, note("bell"));
    motion.animate("obj_root", alp, {{0.499, linear, 0}}, note("alpha"));
    motion.animate("obj_root", pos_y, {{0, linear, 0}, {0.5, linear, 90}}, note("y"));
    updates(29);
    EXPECT_EQ(log, Names());
    updates(1);
    EXPECT_EQ(log, Names({"alpha", "x", "door", "bell", "y"}));
}

TEST_F(MotionTest, what_starts_in_an_update_ends_in_the_next_one_at_the_earliest) {
    timer("tmr_tick");
    const Action again = [&] {
        log.push_back("tick");
        motion.start_timer("tmr_tick", 0, again);
    };
    again();
    motion.animate("obj_root", alp, {{0, linear, 0.25}}, note("end"));
    EXPECT_EQ(scene.get("obj_root", alp), 0.25);
    EXPECT_EQ(log, Names({"tick"}));
    updates(3);
    EXPECT_EQ(log, Names({"tick", "tick", "end", "tick", "tick"}));
}

TEST_F(MotionTest, a_chain_of_animations_loses_no_time) {
    int links = 0;
    const Action next = [&] {
        if (++links <= 100) motion.animate("obj_root", ang, {{0.021, linear, 0}}, next);
    };
    next();
    while (links <= 100) updates(1);
    EXPECT_NEAR(engine.clock(), 2.1, 1.0 / 60);
}

TEST_F(MotionTest, a_time_scale_changes_the_number_of_updates) {
    motion.animate("obj_root", alp, {{1, linear, 0}}, note("end"));
    engine.set_time_scale(2.5);
    engine.advance(0.39);
    EXPECT_EQ(log, Names());
    engine.advance(0.02);
    EXPECT_EQ(log, Names({"end"}));
    engine.set_time_scale({});
    const double before = engine.clock();
    engine.advance(1);
    EXPECT_DOUBLE_EQ(engine.clock(), before + 1);
}

// -- properties

TEST_F(MotionTest, a_property_goes_through_its_keys) {
    const struct {
        const char* what;
        Keys keys;
        double at, value;
    } cases[] = {
        {"evenly", {{0, linear, 10}, {1, linear, 20}}, 0.25, 12.5},
        {"from where it is", {{1, linear, 20}}, 0.5, 12},
        {"speeding up", {{0, linear, 0}, {1, ease_in, 100}}, 0.5, 25},
        {"slowing down", {{0, linear, 0}, {1, ease_out, 100}}, 0.5, 75},
        {"both", {{0, linear, 0}, {1, ease_in_out, 100}}, 0.25, 15.625},
        {"shaped by the key at the end",
         {{0, ease_in, 0}, {1, linear, 100}, {2, ease_in, 0}},
         0.5,
         50},
        {"past a key", {{0, linear, 0}, {1, linear, 100}, {2, linear, 0}}, 1.5, 50},
        {"with a jump",
         {{0, linear, 0}, {1, linear, 10}, {1, linear, 50}, {2, linear, 60}},
         1.5,
         55},
        {"to its end", {{0, linear, 0}, {0.99, ease_in_out, 0.1}}, 1, 0.1},
    };
    for (const auto& one : cases) {
        scene.set("obj_root", pos_x, 4);
        motion.animate("obj_root", pos_x, one.keys);
        engine.advance(one.at);
        EXPECT_DOUBLE_EQ(scene.get("obj_root", pos_x), one.value) << one.what;
    }
}

TEST_F(MotionTest, a_loop_starts_over_at_its_last_key) {
    motion.loop("obj_root", pos_x, {{0, linear, 0}, {0.11, linear, 11}});
    engine.advance(1);
    EXPECT_NEAR(scene.get("obj_root", pos_x), 1, 1e-9); // 9 times 0.11 s, and a hundredth
}

TEST_F(MotionTest, an_animation_replaces_only_the_one_of_the_same_property) {
    motion.animate("obj_root", pos_x, {{0, linear, 0}, {1, linear, 100}}, note("x"));
    motion.animate("obj_root", pos_xy, {{0, linear, 5, 5}, {0.5, linear, 6, 6}}, note("xy"));
    engine.advance(0.25);
    EXPECT_EQ(scene.get_place("obj_root"),
              (Vec{5.5, 5.5})); // the animation that started later wins
    motion.animate("obj_root", pos_xy, {{0.1, linear, 9, 9}}, note("new xy"));
    engine.advance(1);
    EXPECT_EQ(log, Names({"new xy", "x"}));

    motion.animate("obj_root", alp, {{1, linear, 0}}, note("never"));
    engine.advance(0.5);
    scene.set("obj_root", alp, 0.7); // writing a property does not stop its animation
    EXPECT_TRUE(motion.animating("obj_root", alp));
    motion.stop("obj_root", alp);
    engine.advance(1);
    EXPECT_EQ(scene.get("obj_root", alp), 0.7);
    EXPECT_EQ(log.size(), 2u);
}

// -- actions that change the scene

TEST_F(MotionTest, an_action_may_change_anything_that_runs) {
    for (const char* name : {"obj_a", "obj_b", "obj_c"})
        scene.create(name, Kind::group, "obj_root");
    sprite("anm_a", {{"open", 6}, {"close", 6}});
    timer("tmr_late");
    timer("tmr_stopped");
    motion.animate("obj_a", alp, {{0.1, linear, 0}}, [&] {
        log.push_back("a");
        scene.remove("obj_a");
        motion.stop("obj_b", alp);
        motion.animate("obj_c", alp, {{0.1, linear, 1}}, note("new c"));
        motion.play("anm_a", "close", note("close"));
        motion.set_time("tmr_late", 0.1);
        scene.set("tmr_stopped", playing, 0);
    });
    motion.animate("obj_b", alp, {{0.1, linear, 0}}, note("b"));
    motion.animate("obj_c", alp, {{0.1, linear, 0}}, note("c"));
    motion.play("anm_a", "open", note("open"));
    motion.start_timer("tmr_late", 0.1, note("late"));
    motion.start_timer("tmr_stopped", 0.1, note("stopped"));
    updates(6); // all of them end in the last update
    EXPECT_EQ(log, Names({"a"}));
    updates(6);
    EXPECT_EQ(log, Names({"a", "new c", "close", "late"}));
}

TEST_F(MotionTest, of_a_deleted_object_only_a_sprite_function_still_runs_its_action) {
    sprite("anm_a", {{"go", 30}});
    film("vid_a", 30);
    timer("tmr_a");
    motion.play("anm_a", "go", note("sprite"));
    motion.play_video("vid_a", note("film"));
    motion.start_timer("tmr_a", 0.5, note("timer"));
    motion.animate("anm_a", alp, {{0.5, linear, 0}}, note("property"));
    updates(10);
    scene.remove("obj_root");
    updates(19);
    EXPECT_EQ(log, Names());
    updates(1);
    EXPECT_EQ(log, Names({"sprite"}));
}

TEST_F(MotionTest, animations_of_missing_objects_still_run_their_actions) {
    scene.create("anm_empty", Kind::sprite, "obj_root");
    engine.pause_level(true); // these actions run even in a pause, since they may be what ends it
    for (int i = 0; i < 2; ++i) {
        motion.animate("obj_none", alp, {{0, linear, 0}, {0.3, linear, 1}}, note("property"));
        motion.play("anm_none", "go", note("sprite"));
        motion.play_video("vid_none", note("film"));
    }
    engine.advance(0.3);
    EXPECT_EQ(log, Names({"property", "property"}));
    engine.advance(0.7);
    EXPECT_EQ(log.size(), 6u);
    EXPECT_EQ(engine.journal.texts("trace").size(), 3u);

    engine.pause_level(false);
    motion.play("anm_empty", "go", note("no such function"));
    engine.advance(1);
    EXPECT_EQ(log.back(), "no such function");
}

// -- pauses

TEST_F(MotionTest, only_a_pause_stops_time) {
    const auto inactive = [](Engine& e) { e.scene.set("obj_root", active, 0); };
    const auto in_interface = [](Engine& e) { e.scene.attach("obj_root", hub::INTERFACE); };
    const auto pause = [](Engine& e) { e.pause_level(true); };
    const auto hub_off = [](Engine& e) { e.scene.set(hub::LEVEL, active, 0); };
    const struct {
        const char* what;
        std::vector<std::function<void(Engine&)>> states;
        bool runs;
    } cases[] = {
        {"shown", {}, true},
        {"inactive", {inactive}, true},
        {"hidden", {[](Engine& e) { e.scene.set("obj_root", visible, 0); }}, true},
        {"transparent", {[](Engine& e) { e.scene.set("obj_root", alp, 0); }}, true},
        {"detached", {[](Engine& e) { e.scene.detach("obj_root"); }}, true},
        {"parked", {[](Engine& e) { e.scene.attach("obj_root", hub::ROOM); }}, true},
        {"paused", {pause}, false},
        {"paused and parked",
         {pause, [](Engine& e) { e.scene.attach("obj_root", hub::ROOM); }},
         false},
        {"level hub inactive", {hub_off}, false},
        {"interface, inactive", {in_interface, inactive}, true},
        {"interface in a pause", {in_interface, pause}, true},
        {"interface in a pause, inactive", {in_interface, pause, inactive}, false},
        {"interface, level hub inactive", {in_interface, hub_off, inactive}, true},
    };
    for (const auto& one : cases) {
        engine.reset();
        log.clear();
        SetUp();
        sprite("anm_a", {{"go", 30}});
        film("vid_a", 30);
        timer("tmr_a");
        scene.create("obj_a", Kind::group, "obj_root");
        motion.play("anm_a", "go", note("sprite"));
        motion.play_video("vid_a", note("film"));
        motion.start_timer("tmr_a", 0.5, note("timer"));
        motion.animate("obj_a", alp, {{0.5, linear, 0}}, note("property"));
        updates(20);
        for (const auto& state : one.states) state(engine);
        updates(60);
        EXPECT_EQ(log.size(), one.runs ? 4u : 0u) << one.what;
        engine.pause_level(false);
        scene.set(hub::LEVEL, active, 1);
        updates(9);
        EXPECT_EQ(log.size(), one.runs ? 4u : 0u) << one.what;
        updates(1); // paused things continue where they stopped
        EXPECT_EQ(log, Names({"sprite", "film", "timer", "property"})) << one.what;
    }
}

TEST_F(MotionTest, a_sprite_deleted_from_the_interface_runs_its_action_even_in_a_pause) {
    engine.pause_level(true);
    for (const auto side : {hub::LEVEL, hub::INTERFACE}) {
        sprite("anm_a", {{"go", 30}}, side);
        motion.play("anm_a", "go", note(std::string(side)));
        scene.remove("anm_a");
    }
    engine.advance(2);
    EXPECT_EQ(log, Names({std::string(hub::INTERFACE)}));
    engine.pause_level(false);
    engine.advance(2);
    EXPECT_EQ(log.size(), 2u);
}

// -- animated sprites

TEST_F(MotionTest, a_sprite_plays_once_and_stands_on_its_last_frame) {
    sprite("anm_a", {{"open", 30}, {"close", 10}, {"idle", 20, true}});
    motion.play("anm_a", "open", note("open"));
    updates(10);
    EXPECT_EQ(scene.get("anm_a", frame), 10);
    scene.set("anm_a", frame, 3); // goes back, but does not end later
    updates(20);
    EXPECT_EQ(log, Names({"open"}));
    EXPECT_EQ(scene.get("anm_a", frame), 29);
    EXPECT_EQ(scene.get("anm_a", playing), 0);

    scene.set("anm_a", Words::function, "close");
    EXPECT_EQ(scene.get("anm_a", frame), 9);
    motion.play("anm_a", "open", note("dropped by the next function"));
    motion.play("anm_a", "idle", note("one pass"));
    updates(50);
    EXPECT_EQ(log, Names({"open", "one pass"}));
    EXPECT_EQ(scene.get("anm_a", frame), 10);

    motion.play("anm_a", "open", note("dropped by a pose"));
    motion.pose("anm_a", "open", 999);
    updates(60);
    EXPECT_EQ(scene.get("anm_a", frame), 29);
    EXPECT_EQ(log.size(), 2u);

    motion.pose("anm_a", "idle", 5);
    scene.set("anm_a", playing, 1);
    updates(10);
    EXPECT_EQ(scene.get("anm_a", frame), 15);
}

// -- films

TEST_F(MotionTest, a_film_runs_its_action_unless_it_is_stopped_restarted_or_removed) {
    const struct {
        const char* what;
        std::function<void(Engine&)> done_halfway;
        int updates_left; // 0 if its action is never called
    } cases[] = {
        {"nothing", [](Engine&) {}, 30},
        {"attached", [](Engine& e) { e.scene.attach("vid_a", hub::ROOM); }, 30},
        {"new picture", [](Engine& e) { e.scene.set("vid_a", Words::res, "other"); }, 30},
        {"earlier frame", [](Engine& e) { e.scene.set("vid_a", frame, 10); }, 50},
        {"parent detached", [](Engine& e) { e.scene.detach("obj_root"); }, 30},
        {"paused",
         [](Engine& e) {
             e.motion.pause_video("vid_a");
             e.advance(5);
             e.motion.resume_video("vid_a");
         },
         30},
        {"stopped", [](Engine& e) { e.motion.stop_video("vid_a"); }, 0},
        {"played anew", [](Engine& e) { e.motion.play_video("vid_a"); }, 0},
        {"detached", [](Engine& e) { e.scene.detach("vid_a"); }, 0},
        {"deleted", [](Engine& e) { e.scene.remove("vid_a"); }, 0},
    };
    for (const auto& one : cases) {
        film("vid_a", 60);
        log.clear();
        motion.play_video("vid_a", note("end"));
        updates(30);
        one.done_halfway(engine);
        if (one.updates_left > 0) updates(one.updates_left - 1);
        EXPECT_EQ(log, Names()) << one.what;
        updates(one.updates_left > 0 ? 1 : 120);
        EXPECT_EQ(log.size(), one.updates_left > 0 ? 1u : 0u) << one.what;
        scene.attach("obj_root", hub::LEVEL);
    }
}

TEST_F(MotionTest, a_film_goes_on_from_its_frame_unless_it_was_over) {
    film("vid_a", 60);
    scene.set("vid_a", frame, 40);
    motion.play_video("vid_a", note("end"));
    updates(20);
    EXPECT_EQ(log, Names({"end"}));
    EXPECT_EQ(scene.get("vid_a", frame), 59);
    motion.resume_video("vid_a"); // it has ended, so it cannot resume
    EXPECT_EQ(scene.get("vid_a", playing), 0);
    motion.play_video("vid_a", note("again"));
    updates(30);
    EXPECT_EQ(scene.get("vid_a", frame), 30);
    motion.stop_video("vid_a");
    motion.play_video("vid_a", note("from the start"));
    updates(59);
    EXPECT_EQ(log, Names({"end"}));
    updates(1);
    EXPECT_EQ(log, Names({"end", "from the start"}));

    film("vid_loop", 30, true);
    scene.set("vid_loop", frame, 20);
    motion.play_video("vid_loop", note("one pass"));
    updates(65);
    EXPECT_EQ(log.size(), 3u);
    EXPECT_EQ(scene.get("vid_loop", frame), 25);
}

// -- timers

TEST_F(MotionTest, a_stopped_timer_keeps_its_remaining_time_and_its_action) {
    timer("tmr_a");
    motion.start_timer("tmr_a", 1, note("first"));
    updates(30);
    scene.set("tmr_a", playing, 0);
    updates(60);
    EXPECT_DOUBLE_EQ(motion.time_left("tmr_a"), 0.5);
    scene.set("tmr_a", playing, 1);
    motion.set_time("tmr_a", 0.2);
    updates(12);
    EXPECT_EQ(log, Names({"first"}));
    EXPECT_EQ(motion.time_left("tmr_a"), 0);
    EXPECT_EQ(scene.get("tmr_a", playing), 0);

    motion.set_time("tmr_a", 0.1);
    scene.set("tmr_a", playing, 1);
    updates(6);
    EXPECT_EQ(log, Names({"first", "first"}));

    motion.set_time("tmr_a", 0.1);
    motion.set_timer_end("tmr_a", note("second"));
    scene.set("tmr_a", playing, 1);
    updates(6);
    EXPECT_EQ(log, Names({"first", "first", "second"}));
}

TEST_F(MotionTest, a_timer_may_be_started_again_or_deleted_by_its_action) {
    timer("tmr_a");
    int runs = 0;
    motion.start_timer("tmr_a", 0.025, [&] {
        EXPECT_EQ(scene.get("tmr_a", playing), 0);
        if (++runs == 40) return scene.remove("tmr_a");
        motion.set_time("tmr_a", 0.025);
        EXPECT_DOUBLE_EQ(motion.time_left("tmr_a"), 0.025);
        scene.set("tmr_a", playing, 1);
    });
    updates(59);
    EXPECT_EQ(runs, 39);
    updates(1);
    EXPECT_EQ(runs, 40);
    EXPECT_FALSE(scene.exists("tmr_a"));
}

TEST_F(MotionTest, a_clock_counts_up) {
    timer("tmr_clock");
    scene.find("tmr_clock")->media.make().counts_up = true;
    motion.set_time("tmr_clock", 65);
    scene.set("tmr_clock", playing, 1);
    engine.advance(10);
    scene.set("tmr_clock", playing, 0);
    engine.advance(10);
    EXPECT_DOUBLE_EQ(motion.time_left("tmr_clock"), 75);
}

TEST_F(MotionTest, particles_vanish_at_once_or_burn_out) {
    scene.create("fx_a", Kind::particles, "obj_root");
    motion.stop_emitting("fx_a");
    engine.advance(0.5);
    EXPECT_EQ(scene.get("fx_a", playing), 0.5);
    motion.restart_particles("fx_a");
    engine.advance(1);
    EXPECT_EQ(scene.get("fx_a", playing), 1);
    motion.stop_particles("fx_a");
    EXPECT_EQ(scene.get("fx_a", playing), 0);
}

TEST_F(MotionTest, pending_lists_what_has_an_action_still_to_run) {
    sprite("anm_a", {{"go", 30}});
    film("vid_a", 30);
    motion.play("anm_a", "go", note(""));
    motion.play_video("vid_a");
    motion.animate("obj_root", alp, {{1, linear, 0}}, note(""));
    motion.animate("obj_none", alp, {{1, linear, 0}}, note(""));
    engine.sounds.play("aud_theme", Channel::soundtrack);
    EXPECT_EQ(motion.pending(), Names({"obj_root alp", "anm_a", "obj_none"}));
    engine.advance(1);
    EXPECT_EQ(motion.pending(), Names());
}

} // namespace
