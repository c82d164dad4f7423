// Flights between scene, inventory and pointer, each with an action at its end.
#include "tests/engine/engine_fixture.h"

namespace {

class TransporterTest : public EngineTest {
  protected:
    void SetUp() override {
        scene.set(hub::INTERFACE, {{pos_x, 10}, {scale_x, 2}, {scale_y, 2}});
        square("itm_cake", {100, 100});
        square("obj_slot", {50, 350}, hub::INTERFACE); // at 110, 700 in the field
        engine.mouse_move({500, 500});
    }
    Transporter& transporter = engine.transporter;
};

TEST_F(TransporterTest, things_fly_to_where_their_target_is_now) {
    pointer.start_drag("itm_cake");
    transporter.scene_to_inventory("itm_cake", "obj_slot", note("taken"));
    EXPECT_EQ(pointer.dragged(), "");
    EXPECT_EQ(scene.place("itm_cake"), (Vec{500, 500})); // starts from the pointer
    scene.set("obj_slot", pos_x, 145);                   // now at 300, 700
    engine.advance(0.25);
    EXPECT_EQ(scene.place("itm_cake"), (Vec{400, 600}));
    EXPECT_EQ(transporter.flying(), Names({"itm_cake"}));
    engine.advance(0.25);
    EXPECT_EQ(log, Names({"taken"}));
    EXPECT_EQ(scene.parent("itm_cake"), "");

    transporter.inventory_to_cursor("itm_cake", note("in hand"));
    engine.advance(0.1);
    EXPECT_EQ(log.back(), "in hand");
    engine.mouse_move({600, 400});
    updates(1);
    EXPECT_EQ(scene.place("itm_cake"), (Vec{600, 400}));
    EXPECT_EQ(transporter.flying(), Names({"itm_cake"}));

    transporter.cursor_to_inventory("itm_cake", "obj_slot", 0.5, note("home"));
    engine.advance(0.2);
    EXPECT_EQ(log.back(), "home");
    EXPECT_EQ(scene.parent("itm_cake"), "obj_slot");
    EXPECT_EQ(scene.get_place("itm_cake"), (Vec{0, 0}));
    EXPECT_EQ(scene.get("itm_cake", scale_y), 0.5);
    EXPECT_EQ(transporter.flying(), Names());
}

TEST_F(TransporterTest, a_thing_that_no_longer_follows_the_pointer_stays_where_it_is) {
    for (const double when : {0.05, 0.5}) {
        log.clear();
        transporter.inventory_to_cursor("itm_cake", note("in hand"));
        engine.advance(when);
        const Vec there = scene.place("itm_cake");
        transporter.stop_to_cursor("itm_cake");
        engine.mouse_move({900, 100});
        engine.advance(1);
        EXPECT_EQ(scene.place("itm_cake"), there);
        EXPECT_EQ(log.size(), when < 0.1 ? 0u : 1u);
        engine.mouse_move({500, 500});
    }
}

TEST_F(TransporterTest, flights_to_the_inventory_run_their_action_whatever_happens_to_the_object) {
    scene.remove("itm_cake");
    transporter.scene_to_inventory("itm_cake", "obj_slot", note("missing"));
    transporter.cursor_to_inventory("itm_cake", "obj_slot", 1, note("missing"));
    engine.advance(0.5);
    EXPECT_EQ(log.size(), 2u);

    square("itm_cake", {100, 100});
    transporter.scene_to_inventory("itm_cake", "obj_slot", note("deleted on the way"));
    engine.advance(0.2);
    square("itm_cake", {100, 100}); // a new object of that name does not fly
    engine.advance(0.3);
    EXPECT_EQ(log.back(), "deleted on the way");
    EXPECT_EQ(scene.place("itm_cake"), (Vec{100, 100}));

    transporter.scene_to_inventory("itm_cake", "obj_slot", note("replaced"));
    transporter.inventory_to_cursor("itm_cake", note("in hand"));
    engine.advance(0.5);
    EXPECT_EQ(log.back(), "replaced");
    EXPECT_EQ(scene.place("itm_cake"), (Vec{500, 500}));

    scene.attach("itm_cake", hub::LEVEL); // moved elsewhere, it no longer follows the pointer
    scene.set("itm_cake", pos_xy, {7, 7});
    updates(1);
    EXPECT_EQ(scene.place("itm_cake"), (Vec{7, 7}));

    transporter.cursor_to_inventory("itm_cake", "obj_slot", 1, note("home gone"));
    scene.remove("obj_slot");
    engine.advance(0.2);
    EXPECT_EQ(log.back(), "home gone");
    EXPECT_EQ(scene.parent("itm_cake"), "");
}

/// An item from the press to its return: the engine drags the item while its holder flies to the
/// pointer and back.
TEST_F(TransporterTest, an_item_is_dragged_while_its_holder_follows) {
    square("inv_cake", {0, 0}, "itm_cake");
    scene.attach("itm_cake", "obj_slot");
    scene.set("itm_cake", pos_xy, {0, 0});
    square("gfx_table", {500, 300});
    watch("gfx_table");
    scene.set("inv_cake", {{drag, 1}, {realdrag, 0}});
    scene.set("inv_cake", On::drag_start,
              [&] { transporter.inventory_to_cursor("itm_cake", note("in hand")); });
    scene.set("inv_cake", On::drop, [&] {
        if (pointer.dropped_on("inv_cake", "gfx_table")) log.push_back("used");
        transporter.stop_to_cursor("itm_cake");
        transporter.cursor_to_inventory("itm_cake", "obj_slot", 1, note("back"));
    });
    engine.mouse_down({110, 700});
    engine.mouse_up({110, 700});
    engine.advance(0.2);
    EXPECT_EQ(transporter.flying(), Names({"itm_cake"}));
    engine.mouse_move({500, 300});
    updates(1);
    engine.mouse_down({500, 300});
    engine.mouse_up({500, 300});
    engine.advance(0.2);
    EXPECT_EQ(log, Names({"in hand", "gfx_table enter", "used", "back"}));
    EXPECT_EQ(scene.place("inv_cake"), (Vec{110, 700}));
    EXPECT_EQ(pointer.hit({110, 700})->name, "inv_cake");
}

} // namespace
