// Objects, their names, their places in the tree, and texts.
#include "tests/engine/engine_fixture.h"

#include <numbers>

namespace {

using SceneTest = EngineTest;

TEST_F(SceneTest, using_a_missing_object_does_nothing) {
    scene.create("obj_a", Kind::group, hub::LEVEL);
    for (const char* none : {"obj_none", ""}) {
        scene.set(none, alp, 0);
        scene.set(none, Words::text, "x");
        scene.set(none, On::drop, note("x"));
        scene.attach(none, "obj_a");
        scene.attach("obj_a", none);
        scene.detach(none);
        scene.remove(none);
        scene.copy(none, "obj_copy");
        motion.stop(none, alp);
        motion.start_timer(none, 0, note("x"));
        pointer.start_drag(none);
        EXPECT_FALSE(scene.exists(none));
        EXPECT_EQ(scene.get(none, input), 0);
        EXPECT_EQ(scene.get(none, Words::text), "");
        EXPECT_FALSE(scene.get(none, On::drop));
        EXPECT_EQ(scene.properties(none), nullptr);
    }
    EXPECT_EQ(scene.parent("obj_a"), hub::LEVEL);
    EXPECT_FALSE(scene.exists("obj_copy"));
    EXPECT_EQ(engine.journal.texts("trace"), Names());
}

TEST_F(SceneTest, names_that_never_existed_are_reported) {
    engine.journal.on_unknown = [&](auto kind, auto name) {
        log.push_back(std::string(kind) + " " + std::string(name));
    };
    square("obj_gone", {0, 0});
    scene.remove("obj_gone");
    scene.create("anm_door", Kind::sprite, hub::LEVEL).media.make().clips = {{"open"}};
    scene.set("obj_gone", alp, 0);
    scene.set("", alp, 0);
    motion.pose("anm_door", "open", 0);
    EXPECT_FALSE(scene.exists("obj_a"));
    EXPECT_EQ(log, Names());

    const std::pair<std::function<void()>, const char*> slips[] = {
        {[&] { scene.set("obj_a", alp, 0); }, "object obj_a"},
        {[&] { scene.remove("obj_b"); }, "object obj_b"},
        {[&] { scene.attach("anm_door", "obj_c"); }, "object obj_c"},
        {[&] { motion.play("anm_door", "close"); }, "function anm_door close"},
        {[&] { motion.pose("anm_door", "shut", 0); }, "function anm_door shut"},
        {[&] { engine.texts["str_a"]; }, "text str_a"},
        {[&] { engine.sounds.play("aud_a", Channel::sfx, false, 0, [] {}); }, "sound length aud_a"},
        {[&] { engine.calls.call("rm_hall", "get_a"); }, "operation rm_hall.get_a"},
    };
    for (const auto& [slip, heard] : slips) {
        log.clear();
        slip();
        EXPECT_EQ(log, Names({heard}));
    }
}

TEST_F(SceneTest, a_new_object_replaces_the_one_with_the_same_name) {
    scene.create("obj_a", Kind::group, hub::LEVEL);
    scene.create("spr_b", Kind::picture, "obj_a");
    scene.set("spr_b", {{pos_x, 5}, {alp, 0.5}});
    scene.create(scene.find("spr_b")->name, Kind::text, "obj_a");
    EXPECT_EQ(scene.get("spr_b", pos_x), 0);
    EXPECT_EQ(scene.get("spr_b", input), 0);
    EXPECT_EQ(scene.children("obj_a"), Names({"spr_b"}));

    scene.set("spr_b", pos_x, 5);
    scene.copy("spr_b", "obj_a", hub::LEVEL); // replaces its own parent
    EXPECT_FALSE(scene.exists("spr_b"));
    EXPECT_EQ(scene.get("obj_a", pos_x), 5);
}

TEST_F(SceneTest, the_tree_keeps_its_order_and_has_no_cycles) {
    for (const char* name : {"obj_a", "obj_b", "obj_c"})
        scene.create(name, Kind::group, hub::LEVEL);
    scene.set("obj_a", pos_xy, {3, 4});
    scene.attach("obj_a", hub::LEVEL);
    EXPECT_EQ(scene.children(hub::LEVEL), Names({"obj_b", "obj_c", "obj_a"}));
    scene.attach("obj_b", "obj_c");
    scene.attach("obj_c", "obj_b");
    scene.attach("obj_c", "obj_c");
    EXPECT_EQ(scene.parent("obj_c"), hub::LEVEL);
    EXPECT_TRUE(scene.is_below("obj_b", hub::TOP));
    scene.detach("obj_a");
    EXPECT_EQ(scene.get_place("obj_a"), (Vec{3, 4}));
    scene.remove("obj_c");
    EXPECT_FALSE(scene.exists("obj_b"));
    EXPECT_EQ(scene.children(hub::LEVEL), Names());
}

TEST_F(SceneTest, depth_orders_siblings) {
    for (const char* name : {"obj_a", "obj_b", "obj_c", "obj_d"})
        scene.create(name, Kind::group, hub::LEVEL);
    const auto drawn = [&] {
        std::string order;
        for (const Object* child : scene.find(hub::LEVEL)->drawn()) order += child->name.back();
        return order;
    };
    scene.set("obj_b", pos_z, 0.5);
    scene.set("obj_a", pos_z, -1);
    EXPECT_EQ(drawn(), "acdb");
    scene.attach("obj_c", hub::LEVEL);
    EXPECT_EQ(drawn(), "adcb");
    scene.remove("obj_d");
    motion.animate("obj_a", pos_z, {{0.1, linear, 9}});
    engine.advance(0.1);
    EXPECT_EQ(drawn(), "cba");
    const Properties copied = *scene.properties("obj_a");
    scene.write("obj_c", copied);
    EXPECT_EQ(drawn(), "bac");
}

TEST_F(SceneTest, places_in_the_field_and_in_other_objects) {
    scene.create("obj_a", Kind::group, hub::LEVEL);
    scene.create("obj_b", Kind::group, "obj_a");
    scene.set("obj_a", {{pos_x, 100}, {pos_y, 100}, {scale_x, 2}, {ang, std::numbers::pi / 2}});
    scene.set("obj_b", pos_xy, {10, 5});
    const Vec there = scene.place("obj_b"); // turned left: right becomes up, down becomes right
    EXPECT_NEAR(there.x, 105, 1e-9);
    EXPECT_NEAR(there.y, 80, 1e-9);
    EXPECT_NEAR(distance(scene.place_in("obj_b", "obj_a"), {10, 5}), 0, 1e-9);
    EXPECT_NEAR(distance(scene.to_object({105, 80}, "obj_b"), {0, 0}), 0, 1e-9);
}

TEST_F(SceneTest, a_property_may_have_any_name) {
    scene.create("obj_a", Kind::group, hub::LEVEL);
    const Property depth = property("posy7");
    EXPECT_EQ(scene.get("obj_a", depth), 0);
    motion.animate("obj_a", depth, {{1, linear, 10}});
    engine.advance(0.5);
    EXPECT_EQ(scene.get("obj_a", property("posy7")), 5);
    EXPECT_EQ(property_name(depth), "posy7");
}

TEST_F(SceneTest, a_text_has_its_size_at_once) {
    folder.write("strings.xml", R"(<texts><text key="key">one {0} {1}</text></texts>)");
    engine.texts.load(folder.path / "strings.xml");
    scene.create("txt_a", Kind::text, hub::LEVEL);
    const auto size = [&] { return Vec{scene.get("txt_a", width), scene.get("txt_a", height)}; };
    scene.set("txt_a", font_size, 10);
    scene.set("txt_a", Words::text, "key");
    EXPECT_EQ(size(), (Vec{25, 12}));         // "one" and the spaces
    scene.set("txt_a", Words::param0, "{1}"); // a player's name is no pattern
    scene.set("txt_a", Words::param1, "ö");
    EXPECT_EQ(engine.texts.line(*scene.properties("txt_a")).text, "one {1} ö");
    EXPECT_EQ(size(), (Vec{45, 12}));
    scene.set("txt_a", wrap, 20);
    EXPECT_EQ(size().y, 36);
    scene.set("txt_a", {{disprawtext, 1}, {wrap, 0}});
    EXPECT_EQ(size(), (Vec{15, 12}));
}

TEST(Texts, no_word_stands_alone_on_the_last_line_if_another_fits) {
    const auto letters = [](std::string_view line) { return static_cast<double>(line.size()); };
    using Lines = std::vector<std::string>;
    EXPECT_EQ(wrapped("here a word is\nlost again", 13, letters),
              (Lines{"here a", "word is", "lost again"}));
    EXPECT_EQ(wrapped("two words remain", 9, letters), (Lines{"two words", "remain"}));
    EXPECT_EQ(wrapped("it is wholly unbelievable", 12, letters),
              (Lines{"it is wholly", "unbelievable"}));
}

} // namespace
