// What a click hits, the order of the events, and dragging.
#include "tests/engine/engine_fixture.h"

#include <functional>
#include <numbers>

namespace {

class PointerTest : public EngineTest {
  protected:
    std::string hit(Vec at) const {
        const Object* found = pointer.hit(at);
        return found ? found->name : "";
    }
    void click(Vec at) {
        engine.mouse_down(at);
        engine.mouse_up(at);
    }
    Names take_log() { return std::exchange(log, {}); }
};

// -- what is hit

TEST_F(PointerTest, the_black_bars_take_no_press_and_nothing_is_dropped_there) {
    for (const auto& [name, y] : {std::pair{"obj_lowered", 800.0}, {"obj_part", 400.0}}) {
        scene.create(name, Kind::picture, hub::LEVEL);
        scene.set(name, {{pos_x, 500},
                         {pos_y, y},
                         {width, 90},
                         {height, 90},
                         {input, 1},
                         {drag, 1},
                         {stays, 1}});
    }
    engine.mouse_down({500, 800});
    EXPECT_EQ(pointer.dragged(), "");
    engine.mouse_up({500, 800});
    engine.mouse_down({500, 400});
    engine.mouse_up({500, -300});
    EXPECT_EQ(scene.get_place("obj_part"), (Vec{500, 0}));
}

TEST_F(PointerTest, the_topmost_object_that_takes_input_is_hit) {
    const auto set = [](const char* name, Property property, double value) {
        return [=](Scene& scene) { scene.set(name, property, value); };
    };
    const struct {
        const char* what;
        std::function<void(Scene&)> change;
        const char* hit;
    } cases[] = {
        {"the later of two", [](Scene&) {}, "obj_lid"},
        {"moved up", [](Scene& s) { s.attach("obj_box", "obj_room"); }, "obj_box"},
        {"closer", set("obj_box", pos_z, 0.5), "obj_box"},
        {"farther", set("obj_lid", pos_z, -1), "obj_box"},
        {"no input", set("obj_lid", input, 0), "obj_box"},
        {"inactive", set("obj_lid", active, 0), "obj_box"},
        {"detached", [](Scene& s) { s.detach("obj_lid"); }, "obj_box"},
        {"hidden itself", set("obj_lid", visible, 0), "obj_lid"},
        {"transparent", set("obj_room", alp, 0), "obj_lid"},
        {"outside its clipped parent", set("obj_room", croprect_init, 1), "obj_lid"},
        {"parent hidden", set("obj_room", visible, 0), "scene_top"},
        {"parent without input", set("obj_room", input, 0), "scene_top"},
        {"parent inactive", set("obj_room", active, 0), "scene_top"},
        {"parent parked", [](Scene& s) { s.attach("obj_room", hub::ROOM); }, "scene_top"},
        {"rectangle off: a group has no size", set("obj_lid", inputrect_init, 0), "obj_box"},
        {"children lie over their parent",
         [](Scene& s) {
             s.attach("obj_lid", "obj_box");
             s.set("obj_lid", {{pos_x, 0}, {pos_y, 0}, {pos_z, -5}});
         },
         "obj_lid"},
    };
    for (const auto& one : cases) {
        engine.reset();
        scene.create("obj_room", Kind::group, hub::LEVEL);
        square("obj_box", {100, 100}, "obj_room");
        square("obj_lid", {105, 100}, "obj_room");
        one.change(scene);
        EXPECT_EQ(hit({104, 104}), one.hit) << one.what;
    }
}

TEST_F(PointerTest, input_areas_follow_place_scale_and_angle_of_all_above) {
    constexpr double QUARTER = std::numbers::pi / 2;
    scene.create("obj_room", Kind::group, hub::LEVEL);
    scene.create("anm_arm", Kind::sprite, "obj_room").media.make().tags = {
        {"hand", {{0, {0, 0}}, {10, {100, 50}}}}};
    const struct {
        const char* what;
        std::function<void(Scene&)> change;
        Vec inside, outside;
    } cases[] = {
        {"as it is", [](Scene&) {}, {138, 118}, {142, 118}},
        {"scaled", [](Scene& s) { s.set("obj_room", scale_xy, {2, 1}); }, {178, 118}, {138, 118}},
        {"mirrored", [](Scene& s) { s.set("obj_room", scale_xy, {-1, 1}); }, {62, 118}, {138, 118}},
        {"turned left: what was right is now above",
         [=](Scene& s) { s.set("obj_room", ang, QUARTER); },
         {118, 62},
         {118, 138}},
        {"turned about itself",
         [=](Scene& s) { s.set("obj_box", {{ang, QUARTER / 2}}); },
         {142, 110},
         {138, 118}},
        {"tied to the place only",
         [](Scene& s) {
             s.set("obj_room", {{scale_x, 3}, {scale_y, 3}, {ang, 1}});
             s.attach_place("obj_box", "obj_room");
         },
         {138, 118},
         {142, 118}},
        {"tied to a moving point",
         [](Scene& s) {
             s.attach_to_tag("obj_box", "anm_arm", "hand");
             s.set("anm_arm", frame, 5);
         },
         {188, 143},
         {138, 118}},
        {"and untied",
         [](Scene& s) {
             s.attach_to_tag("obj_box", "anm_arm", "hand");
             s.set("anm_arm", frame, 5);
             s.attach("obj_box", "anm_arm");
         },
         {138, 118},
         {188, 143}},
    };
    for (const auto& one : cases) {
        scene.set("obj_room", {{pos_x, 100}, {pos_y, 100}, {scale_x, 1}, {scale_y, 1}, {ang, 0}});
        square("obj_box", {30, 10}, "obj_room");
        one.change(scene);
        EXPECT_EQ(hit(one.inside), "obj_box") << one.what;
        EXPECT_EQ(hit(one.outside), "scene_top") << one.what;
    }
    scene.set("obj_room", scale_x, 0);
    EXPECT_EQ(hit({100, 110}), "scene_top");
}

TEST_F(PointerTest, only_pictures_are_hit_where_they_are_drawn) {
    scene.picture_sizes["assets/big"] = {100, 50};
    for (const Kind kind : {Kind::group, Kind::particles, Kind::picture}) {
        scene.create("obj_a", kind, hub::LEVEL);
        scene.set("obj_a", pos_xy, {200, 200});
        EXPECT_EQ(hit({200, 200}), "scene_top");
        scene.set("obj_a", Words::res, "assets/big");
        EXPECT_EQ(hit({249, 224}), kind == Kind::picture ? "obj_a" : "scene_top");
    }
    scene.set("obj_a", drawoff_x, 100);
    EXPECT_EQ(hit({349, 224}), "obj_a");
}

// -- events

TEST_F(PointerTest, events_arrive_in_the_order_of_the_players_movements) {
    square("obj_a", {100, 100});
    square("obj_b", {200, 100});
    watch("obj_a");
    watch("obj_b");
    engine.mouse_down({100, 100});
    engine.mouse_up({200, 100});
    EXPECT_EQ(take_log(),
              Names({"obj_a enter", "obj_a down", "obj_a leave", "obj_b enter", "obj_a up"}));
    scene.set("obj_b", pos_x, 300); // it moves away from under the mouse
    updates(1);
    engine.mouse_move({300, 100});
    engine.mouse_leave();
    EXPECT_EQ(take_log(), Names({"obj_b leave", "obj_b enter", "obj_b leave"}));
}

TEST_F(PointerTest, a_deleted_object_gets_its_leave_event_and_may_change_anything_in_it) {
    square("obj_zone", {100, 100});
    square("obj_button", {0, 0}, "obj_zone");
    watch("obj_button");
    scene.set("obj_button", On::mouse_down, [&] { scene.remove("obj_zone"); });
    scene.set("obj_button", On::mouse_leave, [&](const Event& event) {
        log.push_back("leave");
        EXPECT_TRUE(scene.exists(event.sender));
        scene.remove("obj_zone");
    });
    click({100, 100});
    EXPECT_EQ(take_log(), Names({"obj_button enter", "leave"}));
    EXPECT_FALSE(scene.exists("obj_button"));

    square("obj_zone", {100, 100});
    watch("obj_zone");
    updates(1);
    scene.set("obj_zone", On::mouse_leave, [&] { engine.mouse_move({101, 100}); });
    scene.remove("obj_zone");
    updates(1);
    EXPECT_EQ(take_log(), Names({"obj_zone enter", "obj_zone enter"}));
}

TEST_F(PointerTest, a_double_click_is_one_click_except_where_each_press_counts) {
    square("obj_below", {100, 100});
    square("obj_thing", {100, 100});
    scene.set("obj_below", On::mouse_down, note("below"));
    scene.set("obj_thing", On::mouse_down, [&] { scene.remove("obj_thing"); });
    scene.set("obj_thing", drag, 1); // even if a drag could begin
    const auto double_click = [&](int pause) {
        for (const double x : {100, 109}) {
            click({x, 100});
            updates(pause);
        }
        return take_log();
    };
    EXPECT_EQ(double_click(27), Names()) << "a slow one does not reach what lay below, either";
    EXPECT_EQ(double_click(12), Names({"below"}));
    EXPECT_EQ(double_click(18), Names({"below", "below"})) << "these are two quick clicks";
    scene.set("obj_below", toggles, 1);
    EXPECT_EQ(double_click(27), Names({"below"})) << "the second would undo the first";
    scene.set("obj_below", repeats, 1);
    EXPECT_EQ(double_click(12), Names({"below", "below"}));
}

TEST_F(PointerTest, a_click_made_by_a_handler_runs_at_once) {
    square("obj_a", {100, 100});
    square("obj_b", {200, 100});
    watch("obj_b");
    scene.set("obj_b", drag, 1);
    scene.set("obj_a", On::mouse_down, [&] {
        click({200, 100});
        log.push_back("after");
    });
    click({100, 100});
    EXPECT_EQ(take_log(), Names({"obj_b enter", "obj_b down", "obj_b drag start", "obj_b up",
                                 "obj_b drop", "after", "obj_b leave"}));
}

TEST_F(PointerTest, a_text_edit_takes_what_is_typed_while_it_can_be_hit) {
    scene.create("ted_name", Kind::text_edit, hub::LEVEL);
    scene.set("ted_name", On::enter_key, note("enter"));
    engine.type("Zoë");
    engine.key(Engine::BACKSPACE);
    engine.key(Engine::ENTER);
    EXPECT_EQ(scene.get("ted_name", Words::text), "Zo");
    EXPECT_EQ(scene.get("ted_name", width), 20); // it is as wide as its text
    scene.set(hub::LEVEL, input, 0);
    engine.type("x");
    engine.key(Engine::ENTER);
    EXPECT_EQ(scene.get("ted_name", Words::text), "Zo");
    EXPECT_EQ(log, Names({"enter"}));
}

// -- dragging

class DragTest : public PointerTest {
  protected:
    void SetUp() override {
        scene.create("obj_room", Kind::group, hub::LEVEL);
        scene.set("obj_room", {{pos_x, 50}, {scale_x, 2}, {scale_y, 2}});
        square("obj_tile", {100, 100}, "obj_room"); // at 250, 200 in the field
        scene.set("obj_tile", drag, 1);
        watch("obj_tile");
        updates(30); // or the next press would count as a double click
    }
};

TEST_F(DragTest, a_tile_follows_the_pointer_and_goes_back) {
    engine.mouse_down({255, 205});
    EXPECT_EQ(scene.place("obj_tile"), (Vec{250, 200})); // until the pointer moves
    engine.mouse_move({300, 300});
    updates(1);
    EXPECT_EQ(scene.place("obj_tile"), (Vec{300, 300}));
    EXPECT_EQ(scene.get_place("obj_tile"), (Vec{100, 100}));
    engine.mouse_up({400, 300});
    EXPECT_EQ(scene.place("obj_tile"), (Vec{250, 200}));
    EXPECT_EQ(take_log(),
              Names({"obj_tile enter", "obj_tile down", "obj_tile drag start", "obj_tile drag",
                     "obj_tile drag", "obj_tile up", "obj_tile drop", "obj_tile leave"}));
}

TEST_F(DragTest, a_double_click_that_is_held_drags_the_tile) {
    for (const bool released : {true, false}) {
        scene.set("obj_tile", realdrag, released);
        click({250, 200});
        updates(9);
        engine.mouse_down({250, 200});
        engine.mouse_move({300, 300});
        EXPECT_EQ(pointer.dragged(), "obj_tile");
        take_log();
        engine.mouse_up({400, 300});
        EXPECT_EQ(std::ranges::count(take_log(), "obj_tile drop"), 1);
        updates(15);
    }
}

TEST_F(DragTest, the_drop_handler_decides_where_a_tile_lies) {
    const struct {
        const char* what;
        std::function<void(Engine&)> on_drop;
        Vec place; // in the field, a second later
    } cases[] = {
        {"untouched", [](Engine& e) { e.scene.set("obj_tile", pos_z, 3); }, {250, 200}},
        {"stays", [](Engine& e) { e.scene.set("obj_tile", stays, 1); }, {400, 300}},
        {"moved", [](Engine& e) { e.scene.set("obj_tile", pos_xy, {10, 20}); }, {70, 40}},
        {"moved, though it would stay",
         [](Engine& e) { e.scene.set("obj_tile", {{stays, 1}, {pos_x, 10}, {pos_y, 20}}); },
         {70, 40}},
        {"attached, with its own numbers",
         [](Engine& e) { e.scene.attach("obj_tile", hub::LEVEL); },
         {100, 100}},
        {"attached, though it would stay",
         [](Engine& e) {
             e.scene.set("obj_tile", stays, 1);
             e.scene.attach("obj_tile", hub::LEVEL);
         },
         {100, 100}},
        {"animated, halfway from where it was dropped",
         [](Engine& e) { e.motion.animate("obj_tile", pos_xy, {{2, linear, 0, 0}}); },
         {225, 150}},
        {"detached", [](Engine& e) { e.scene.detach("obj_tile"); }, {100, 100}},
        {"deleted", [](Engine& e) { e.scene.remove("obj_tile"); }, {0, 0}},
    };
    for (const auto& one : cases) {
        engine.reset();
        SetUp();
        scene.set("obj_tile", On::drop, [&] { one.on_drop(engine); });
        engine.mouse_down({250, 200});
        engine.mouse_up({400, 300});
        EXPECT_EQ(pointer.dragged(), "") << one.what;
        engine.advance(1);
        EXPECT_EQ(scene.place("obj_tile"), one.place) << one.what;
    }
}

TEST_F(DragTest, dropped_on_takes_account_of_a_move_by_the_drop_handler) {
    square("obj_slot", {400, 300});
    bool there = true, moved_there = false;
    scene.set("obj_tile", On::drop, [&] {
        there = pointer.dropped_on("obj_tile", "obj_slot");
        scene.set("obj_tile", pos_xy, scene.place_in("obj_slot", "obj_room"));
        moved_there = pointer.dropped_on("obj_tile", "obj_slot");
    });
    engine.mouse_down({250, 200});
    engine.mouse_up({600, 300});
    EXPECT_FALSE(there);
    EXPECT_TRUE(moved_there);
}

TEST_F(DragTest, handlers_may_refuse_a_drag_or_move_the_tile_to_another_parent) {
    for (const On event : {On::mouse_down, On::drag_start}) {
        scene.attach("obj_tile", "obj_room");
        scene.set("obj_tile", event, [&] { scene.attach("obj_tile", hub::LEVEL); });
        engine.mouse_down({255, 205});
        EXPECT_EQ(scene.place("obj_tile"), (Vec{250, 200}));
        engine.mouse_move({300, 300});
        EXPECT_EQ(scene.place("obj_tile"), (Vec{300, 300}));
        engine.mouse_up({300, 300});
        EXPECT_EQ(scene.place("obj_tile"), (Vec{100, 100}));
        updates(15);
    }
    scene.set("obj_tile", On::mouse_down, [&] { scene.set("obj_tile", drag, 0); });
    engine.mouse_down({100, 100});
    EXPECT_EQ(pointer.dragged(), "");
}

TEST_F(DragTest, what_drops_an_item) {
    enum Input { press, release, far, near, code_start, window_opens, window_closes };
    const struct {
        const char* what;
        double real_drag;
        std::vector<Input> inputs;
        int drops;
    } cases[] = {
        {"a real drag: the release", 1, {press, release}, 1},
        {"a real drag started by code: not a release", 1, {code_start, far, release}, 0},
        {"a real drag started by code: the next press", 1, {code_start, far, press}, 1},
        {"a click picks up", 0, {press, near, release}, 0},
        {"a click picks up, the next press drops", 0, {press, release, far, press}, 1},
        {"moved far, the release drops", 0, {press, far, release}, 1},
        {"far and back is a drag too", 0, {press, far, near, release}, 1},
        {"a window takes the press", 0, {press, release, window_opens, far, press, release}, 0},
        {"a window takes the release", 0, {press, window_opens, far, release}, 0},
        {"a window has closed",
         0,
         {press, window_opens, far, release, press, release, window_closes, press},
         1},
        {"a real drag ends over a window too", 1, {press, window_opens, far, release}, 1},
    };
    pointer.above_drags = {"int_window"};
    for (const auto& one : cases) {
        engine.reset();
        SetUp();
        scene.set("obj_tile", realdrag, one.real_drag);
        square("obj_below", {400, 300});
        watch("obj_below");
        scene.create("int_window", Kind::group, hub::INTERFACE);
        take_log();
        Vec at{250, 200};
        for (const Input next : one.inputs) switch (next) {
            case press:
                engine.mouse_down(at);
                break;
            case release:
                engine.mouse_up(at);
                break;
            case far:
                engine.mouse_move(at = {400, 300});
                break;
            case near:
                engine.mouse_move(at = {260, 206});
                break;
            case code_start:
                pointer.start_drag("obj_tile");
                break;
            case window_opens:
                square("obj_button", {400, 300}, "int_window");
                break;
            case window_closes:
                scene.remove("obj_button");
                updates(30);
                break;
            }
        EXPECT_EQ(std::ranges::count(log, "obj_tile drop"), one.drops) << one.what;
        EXPECT_EQ(pointer.dragged(), one.drops ? "" : "obj_tile") << one.what;
        EXPECT_EQ(std::ranges::count(log, "obj_below down"), 0) << one.what;
    }
}

TEST_F(DragTest, places_below_a_dragged_tile_notice_the_pointer) {
    square("obj_slot", {400, 300});
    scene.attach("obj_room", hub::LEVEL); // over it
    watch("obj_slot");
    engine.mouse_down({250, 200});
    take_log();
    engine.mouse_move({400, 300});
    scene.set("obj_tile", input, 0); // this does not end the drag
    engine.mouse_move({500, 300});
    EXPECT_EQ(take_log(),
              Names({"obj_tile drag", "obj_slot enter", "obj_tile drag", "obj_slot leave"}));
    scene.set("obj_tile", {{input, 1}, {stays, 1}});
    engine.mouse_up({400, 300}); // it still lies under the pointer
    updates(1);
    EXPECT_EQ(take_log(), Names({"obj_tile drag", "obj_slot enter", "obj_tile up", "obj_tile drop",
                                 "obj_slot leave"}));
}

TEST_F(DragTest, what_ends_a_drag_without_a_drop) {
    const std::function<void()> ends[] = {
        [&] { pointer.end_drag(); }, [&] { scene.detach("obj_tile"); },
        [&] { scene.remove("obj_tile"); }, [&] { scene.remove("obj_room"); },
        [&] { pointer.start_drag("obj_other"); }};
    for (const auto& end : ends) {
        engine.reset();
        SetUp();
        square("obj_other", {0, 0});
        engine.mouse_down({250, 200});
        engine.mouse_move({300, 300});
        scene.set("obj_tile", On::drag_end, note("obj_tile drag end"));
        take_log();
        end();
        EXPECT_NE(pointer.dragged(), "obj_tile");
        engine.mouse_up({300, 300});
        updates(1);
        EXPECT_EQ(std::ranges::count(log, "obj_tile leave"), 1);
        EXPECT_EQ(std::ranges::count(log, "obj_tile drag end"), 1);
        EXPECT_EQ(std::ranges::count(log, "obj_tile drop"), 0);
    }
}

TEST_F(DragTest, a_drag_started_by_code_puts_the_tile_under_the_pointer_at_once) {
    engine.mouse_move({400, 300});
    pointer.start_drag("obj_tile");
    EXPECT_EQ(scene.place("obj_tile"), (Vec{400, 300}));
}

TEST_F(DragTest, a_drop_handler_may_start_the_next_drag) {
    square("obj_other", {0, 0});
    scene.set("obj_tile", On::drop, [&] {
        scene.remove("obj_tile");
        pointer.start_drag("obj_other");
    });
    engine.mouse_down({250, 200});
    engine.mouse_up({400, 300});
    EXPECT_EQ(pointer.dragged(), "obj_other");
}

TEST_F(DragTest, drags_started_by_code_can_be_switched_off) {
    pointer.drags_allowed = false;
    pointer.start_drag("obj_tile");
    EXPECT_EQ(pointer.dragged(), "");
    engine.mouse_down({250, 200});
    EXPECT_EQ(pointer.dragged(), "obj_tile");
}

// -- one thing on another

TEST_F(PointerTest, dropped_on_needs_only_a_place_but_overlap_needs_an_area) {
    square("obj_slot", {100, 100});
    const struct {
        const char* what;
        Vec at;
        double own_rectangle;
        bool dropped, overlaps;
    } cases[] = {
        {"its place counts", {109, 100}, 0, true, false},
        {"its place lies beside", {111, 100}, 0, false, false},
        {"its rectangle reaches it", {119, 100}, 1, true, true},
        {"its rectangle lies beside", {121, 100}, 1, false, false},
    };
    square("obj_key", {0, 0});
    for (const auto& one : cases) {
        scene.set("obj_key", pos_xy, one.at);
        scene.set("obj_key", inputrect_init, one.own_rectangle);
        EXPECT_EQ(pointer.dropped_on("obj_key", "obj_slot"), one.dropped) << one.what;
        EXPECT_EQ(pointer.overlap("obj_key", "obj_slot"), one.overlaps) << one.what;
    }
    scene.set("obj_key", pos_xy, {100, 100});
    scene.set("obj_slot", {{input, 0}, {visible, 0}, {active, 0}}); // flags do not matter here
    EXPECT_TRUE(pointer.dropped_on("obj_key", "obj_slot"));
    scene.attach("obj_slot", hub::ROOM);
    EXPECT_FALSE(pointer.dropped_on("obj_key", "obj_slot"));
}

} // namespace
