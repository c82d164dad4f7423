// Reading scene data, bindings and texts, and reporting errors in them with file and line.
#include "tests/engine/engine_fixture.h"

#include "engine/data_file.h"
#include "engine/scene_data.h"

#include <functional>

namespace {

class DataTest : public EngineTest {
  protected:
    void load(const std::string& content) {
        load_scene(folder.write("room.xml", content), scene, engine.calls);
    }
    static std::string error_of(const std::function<void()>& work) {
        try {
            work();
        } catch (const DataFault& fault) {
            return fault.what();
        }
        return "";
    }
};

TEST_F(DataTest, objects_are_created_as_the_scene_data_says) {
    engine.calls.add("rm_hall", "take", [&](const Arguments& given) {
        for (const Value& one : given) log.push_back(one.dump());
    });
    load(R"xml(<scene>
        <rm_hall crop="-512 -384 1024 768">
            <!-- the table -->
            <spr_cake at="610 42.5" size="80 60" click="rm_hall.take(inv_cake, 2, $name)" />
            <anm_door functions="open:48 idle:60*" function="idle" playing="1" />
            <vid_cat film="30*" autoplay="1" />
            <vid_dog film="30*" autoplay="0" />
            <gfx_shelf at="100 100" size="40 20" />
            <obj_window kind="spr" color="1 0.5 0" />
        </rm_hall>
        <zz_table />
    </scene>)xml");
    EXPECT_EQ(scene.parent("rm_hall"), ""); // roots are not part of the visible scene
    EXPECT_EQ(scene.children("rm_hall"),
              Names({"spr_cake", "anm_door", "vid_cat", "vid_dog", "gfx_shelf", "obj_window"}));
    EXPECT_EQ(scene.get_place("spr_cake"), (Vec{610, 42.5}));
    EXPECT_EQ(scene.find("obj_window")->kind, Kind::picture);
    scene.attach("rm_hall", hub::LEVEL);
    scene.copy("spr_cake", "spr_second_cake", "rm_hall");
    engine.mouse_down({571, 15});
    EXPECT_EQ(log, Names({"\"inv_cake\"", "2.0", "\"spr_second_cake\""}));
    EXPECT_EQ(pointer.hit({119, 109})->name, "gfx_shelf");
    EXPECT_EQ(scene.get("obj_window", width), 64); // the default for pictures of unknown size
    updates(70);
    EXPECT_EQ(scene.get("anm_door", frame), 10);
    EXPECT_EQ(scene.get("vid_cat", frame), 10);
    EXPECT_EQ(scene.get("vid_dog", frame), 0);
}

TEST_F(DataTest, which_objects_take_input_by_default) {
    load(R"(<scene>
        <obj_group visible="0" />  <gfx_zone />  <gfx_later visible="0" />
        <grm_gate />               <grm_later visible="0" />
        <spr_picture />            <spr_bound click="rm_a.b" />
        <spr_bound_later click="rm_a.b" visible="0" />
        <obj_bound_group click="rm_a.b" visible="0" />
        <txt_words />              <spr_said input="1" visible="0" />
    </scene>)");
    for (const char* name :
         {"obj_group", "obj_bound_group", "gfx_zone", "grm_gate", "spr_bound", "spr_said"})
        EXPECT_EQ(scene.get(name, input), 1) << name;
    for (const char* name :
         {"gfx_later", "grm_later", "spr_picture", "spr_bound_later", "txt_words"})
        EXPECT_EQ(scene.get(name, input), 0) << name;
}

TEST_F(DataTest, errors_name_the_file_and_line) {
    const std::pair<const char*, const char*> cases[] = {
        {"<obj_a><obj_b></obj_a>", "3: Start-end tags mismatch"},
        {"<obj_a at=\"1\" />", "3: <obj_a>: at takes 2 numbers"},
        {"<obj_a at=\"1 2 3\" />", "3: <obj_a>: at takes 2 numbers"},
        {"<obj_a at=\"1 2px\" />", "3: <obj_a>: at takes 2 numbers"},
        {"<obj_a pos_z=\"up\" />", "3: <obj_a>: pos_z=\"up\" is not a number"},
        {"<obj_a pos_z=\"nan\" />", "3: <obj_a>: pos_z=\"nan\" is not a number"},
        {"<obj_a colour=\"1\" />", "3: <obj_a>: no property colour"},
        {"<obj_a kind=\"box\" />", "3: <obj_a>: no kind box"},
        {"<obj_a click=\"take the cake\" />",
         "3: <obj_a>: click=\"take the cake\" names no operation"},
        {"<anm_a functions=\"open\" />", "3: <anm_a>: \"open\" has no length in frames"},
        {"<anm_a functions=\"\" />", "3: <anm_a>: functions is empty"},
        {"<anm_a tag_hand=\"0 1\" />", "3: <anm_a>: \"0 1\" is not a frame, x and y"},
        {"<obj_a/>\n<obj_a/>", "4: <obj_a>: the scene already has an object of this name"},
        {"<obj_a/> cake", "3: <>: there is text between the objects"},
    };
    const std::string file = (folder.path / "room.xml").string() + ":";
    for (const auto& one : cases) {
        engine.reset();
        const std::string content = "<scene>\n<obj_first />\n" + std::string(one.first);
        EXPECT_EQ(error_of([&] { load(content + "</scene>"); }), file + one.second);
    }
    EXPECT_EQ(error_of([&] { load(""); }), file + "1: No document element found");
    EXPECT_EQ(error_of([&] { load("<rm_hall><obj_a /></rm_hall>"); }),
              file + "1: <rm_hall>: the outermost element has to be <scene>");
    EXPECT_EQ(error_of([&] { load_scene(folder.path / "none.xml", scene, engine.calls); }),
              (folder.path / "none.xml").string() + ": cannot be read");
}

TEST_F(DataTest, a_later_text_file_adds_and_replaces_texts) {
    engine.texts.load(
        folder.write("a.xml", R"(<t><text key="a">first</text><text key="b">only</text></t>)"));
    engine.texts.load(
        folder.write("b.xml", R"(<t><text key="a">second</text><text key="c"></text></t>)"));
    const Texts& texts = engine.texts;
    EXPECT_EQ(texts["a"] + "|" + texts["b"] + "|" + texts["c"] + "|" + texts["3/14"],
              "second|only||3/14");
    EXPECT_EQ(
        error_of([&] { engine.texts.load(folder.write("c.xml", "<t>\n<text>x</text></t>")); }),
        (folder.path / "c.xml").string() + ":2: <text>: lacks key");
}

struct Hall {
    void open(std::string_view door, int times, bool loudly) {
        opened = std::string(door) + " " + std::to_string(times) + (loudly ? " loudly" : "");
    }
    std::string opened;
};

TEST_F(DataTest, a_binding_converts_its_arguments_to_the_types_of_the_function) {
    Hall hall;
    engine.calls.add("rm_hall", "open", &hall, &Hall::open);
    const std::pair<const char*, const char*> cases[] = {
        {"rm_hall.open(grey_door, 2, true)", "grey_door 2 loudly"},
        {"rm_hall.open( $name ,2.0)", "obj_a 2"},
        {"rm_hall.open(12)", "12 0"},
        {"rm_hall.open", " 0"},
    };
    for (const auto& [text, opened] : cases) {
        engine.calls.binding(text)({"obj_a"});
        EXPECT_EQ(hall.opened, opened) << text;
    }
}

TEST_F(DataTest, a_binding_names_one_operation_and_is_no_program) {
    engine.calls.add("rm_hall", "open", [&](const Arguments& given) {
        log.push_back("open " + std::to_string(given.size()));
        engine.calls.remove("rm_hall"); // a module may unload itself
    });
    for (const char* text : {"", "rm_hall", "rm_hall.open()()", "rm_hall.open(f(1))", "a.b;c.d"})
        EXPECT_FALSE(engine.calls.binding(text)) << text;
    engine.calls.binding("rm_hall.open")({"obj_a"});
    engine.calls.binding("rm_hall.open(1)")({"obj_a"});
    EXPECT_FALSE(engine.calls.call_if_offered("rm_hall", "open"));
    EXPECT_EQ(log, Names({"open 0"}));
    EXPECT_EQ(engine.journal.texts("trace"), Names({"no operation rm_hall.open"}));
}

} // namespace
