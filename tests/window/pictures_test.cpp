// Which pictures an object shows, and the extensions to SVG.
#include "tests/engine/engine_fixture.h"

#include "window/looks.h"
#include "window/studio.h"
#include "window/svg.h"

#include "engine/data_file.h"
#include "engine/scene_data.h"

#include <functional>
#include <set>
#include <tuple>

namespace {

using window::Look;

class PicturesTest : public EngineTest {
  protected:
    PicturesTest() {
        const auto room = folder.write("room.xml", R"(<scene>
            <anm_hall_door functions="knock:10 open:41 creak:10 close:41 turn:601 use_key:41" />
            <anm_hall_lamp functions="flicker:41*" />
            <vid_hall_storm film="61" />
            <vid_hall_thaw film="601" size="1366 768" />
            <vid_hall_elf film="601" size="200 300" />
            <spr_hall_cake />
        </scene>)");
        load_scene(room, scene, engine.calls);
    }

    /// The pictures shown if only those in `painted` exist, with their opacities: "a, b 0.5".
    std::string seen(const std::string& object, const std::set<std::string>& painted) {
        std::string seen;
        for (const Look& look : window::looks_of(*scene.find(object), [&](const std::string& name) {
                 const std::string file = name.substr(name.rfind('/') + 1);
                 return painted.contains(file) ? file : "";
             }))
            seen += (seen.empty() ? "" : ", ") + (look.file.empty() ? "nothing" : look.file) +
                    (look.opacity < 1 ? " " + std::to_string(look.opacity).substr(0, 3) : "");
        return seen;
    }
};

TEST_F(PicturesTest, a_sprite_fades_into_the_picture_of_its_function) {
    const std::set<std::string> painted = {
        "hall_door",        "hall_door.open",   "hall_door.close",  "hall_door.turn.1",
        "hall_door.turn.2", "hall_door.turn.3", "hall_door.use_key"};
    const struct {
        const char* function;
        double frame;
        const char* seen;
    } cases[] = {
        {"knock", 9, "hall_door"},
        {"open", 0, "hall_door"},
        {"open", 16, "hall_door, hall_door.open 0.5"},
        {"open", 20, "hall_door, hall_door.open"},
        {"open", 999, "hall_door.open"},
        {"creak", 5, "hall_door.open"},
        {"close", 0, "hall_door.open"},
        {"close", 999, "hall_door.close"},
        {"turn", 140, "hall_door.turn.1"}, // fades quickly, or there would seem to be two doors
        {"turn", 160, "hall_door.turn.2"},
        {"use_key", 8, "hall_door.turn.3, hall_door.use_key"}, // the player has just put it there
    };
    for (const auto& [function, frame, expected] : cases) {
        motion.pose("anm_hall_door", function, frame);
        EXPECT_EQ(seen("anm_hall_door", painted), expected) << function << " " << frame;
    }
    EXPECT_EQ(seen("anm_hall_door", {}), "");
    motion.pose("anm_hall_door", "open",
                8); // a thing that the player has put there appears at once
    EXPECT_EQ(seen("anm_hall_door", {"hall_door.open"}), "nothing, hall_door.open");
}

TEST_F(PicturesTest, a_function_that_shows_a_dropped_thing_changes_the_picture_at_once) {
    const std::set<std::string> painted = {"hall_door", "hall_door.open"};
    motion.dropped_at = motion.moment();
    motion.play("anm_hall_door", "open");
    updates(8);
    EXPECT_EQ(seen("anm_hall_door", painted), "hall_door, hall_door.open");
    motion.play("anm_hall_door", "open");
    updates(8);
    EXPECT_EQ(seen("anm_hall_door", painted), "hall_door");

    motion.dropped_at = motion.moment();
    motion.play("anm_hall_door", "turn");
    EXPECT_EQ(seen("anm_hall_door", {"hall_door.turn.1", "hall_door.turn.2"}),
              "hall_door.turn.1, hall_door.turn.2 0.0")
        << "the window would have to wait for the second picture";
}

TEST_F(PicturesTest, a_sprite_sways_while_it_plays_a_function_without_a_picture) {
    const auto lean = [this] {
        const auto only_door = [](const std::string& name) {
            return name.ends_with("door") ? name : "";
        };
        return std::abs(window::looks_of(*scene.find("anm_hall_door"), only_door).at(0).lean);
    };
    motion.pose("anm_hall_door", "open", 5);
    EXPECT_EQ(lean(), 0);
    motion.play("anm_hall_door", "open");
    updates(5);
    EXPECT_GT(lean(), 4);
    updates(40);
    EXPECT_EQ(lean(), 0);
}

TEST_F(PicturesTest, a_loop_ends_with_the_picture_it_began_with) {
    for (const auto& [frame, expected] : std::map<double, std::string>{
             {0, "hall_lamp"}, {20, "hall_lamp.flicker"}, {40, "hall_lamp"}}) {
        motion.pose("anm_hall_lamp", "flicker", frame);
        EXPECT_EQ(seen("anm_hall_lamp", {"hall_lamp", "hall_lamp.flicker"}), expected) << frame;
    }
}

TEST_F(PicturesTest, the_pictures_of_a_film_follow_each_other) {
    const std::set<std::string> painted = {"hall_storm",   "hall_storm.1", "hall_storm.2",
                                           "hall_storm.3", "hall_thaw.1",  "hall_thaw.2",
                                           "hall_elf.1",   "hall_elf.2"};
    const std::tuple<const char*, double, std::string> cases[] = {
        {"vid_hall_storm", 0, "hall_storm.1, hall_storm.2 0.0"}, // not seen yet, but prepared
        {"vid_hall_storm", 20, "hall_storm.1, hall_storm.2"},
        {"vid_hall_storm", 30, "hall_storm.2, hall_storm.3 0.0"},
        {"vid_hall_storm", 46, "hall_storm.3"},
        // Even a long film changes quickly, and a small figure more quickly still.
        {"vid_hall_thaw", 270, "hall_thaw.1, hall_thaw.2 0.0"},
        {"vid_hall_thaw", 330, "hall_thaw.2"},
        {"vid_hall_elf", 290, "hall_elf.1, hall_elf.2 0.0"},
        {"vid_hall_elf", 310, "hall_elf.2"}};
    for (const auto& [film, frame, expected] : cases) {
        scene.set(film, Property::frame, frame);
        EXPECT_EQ(seen(film, painted), expected) << film << " at " << frame;
    }
}

TEST_F(PicturesTest, one_picture_serves_a_thing_in_all_its_places) {
    EXPECT_EQ(window::things_in("case_cone2"), Names({"case_cone2", "case_cone", "cone2", "cone"}));
    EXPECT_EQ(window::things_in("cone2.open"), Names({"cone2.open", "cone.open"}));
    const auto places = window::places_of_picture("assets/rm_hall/case_cone2", true);
    EXPECT_EQ(places, Names({"assets/rm_hall/case_cone2", "assets/things/case_cone2",
                             "assets/things/case_cone", "assets/things/cone2", "assets/things/cone",
                             "assets/rm_hall/case_cone", "assets/rm_hall/cone",
                             "assets/figures/case", "assets/figures/cone"}));
    EXPECT_EQ(window::places_of_picture("assets/rm_hall/berta_runs.2", false).back(),
              "assets/figures/runs.2"); // with its number: a single picture of a person is no film
}

TEST_F(PicturesTest, the_extensions_to_svg_are_written_out) {
    folder.write("assets/palette.svg",
                 R"(<svg><linearGradient id="wood"/><linearGradient id="red"/></svg>)");
    folder.write(
        "assets/parts/ball.svg",
        R"xml(<svg viewBox="0 0 20 10" ink="2"><circle r="5" fill="url(#red)"/></svg>)xml");
    const auto drawn = [&](const std::string& content) {
        const auto file = folder.write("a.svg", "<svg viewBox='0 0 9 9'>" + content + "</svg>");
        const std::string all = window::written_out(file, engine.asset("assets/"), {9, 9});
        const auto begin = all.find("<defs");
        return all.substr(begin, all.rfind("</g>") - begin);
    };
    const std::string round = R"(<g stroke-linejoin="round" stroke-linecap="round">)";
    const std::pair<const char*, std::string> cases[] = {
        {R"xml(<defs><path id="nail" d="M0 0"/></defs><use href="#nail" transform="scale(2)"/>)xml",
         "<defs/>" + round + R"xml(<g transform="scale(2)"><path d="M0 0"/></g>)xml"},
        {R"xml(<put src="parts/ball.svg" at="30 40" size="40" turn="9" flip="1"/>)xml",
         R"xml(<defs><linearGradient id="red"/></defs>)xml" + round +
             R"xml(<g transform="translate(30 40) rotate(9) scale(-2 2) translate(-10 -10)">)xml" +
             R"xml(<g stroke="#2b2145" stroke-width="2"><circle r="5" fill="url(#red)"/></g></g>)xml"},
        {R"xml(<soft fill="wood" at="5 6" r="100 50"/>)xml",
         R"xml(<defs><linearGradient id="wood"/></defs>)xml" + round +
             R"xml(<circle r="50" transform="translate(5 6) scale(2 1)" fill="url(#wood)")xml" +
             R"xml( stroke="none"/>)xml"},
    };
    for (const auto& [written, expected] : cases) EXPECT_EQ(drawn(written), expected);
    for (const char* wrong : {"<text/>", "<use href='#none'/>", "<put src='none.svg' at='1 2'/>",
                              "<soft fill='red' at='1' r='2 2'/>", "<path fill='url(#pink)'/>",
                              "<put src='../a.svg' at='1 2'/>",
                              "<defs><g id='me'><use href='#me'/></g></defs><use href='#me'/>"})
        EXPECT_THROW(drawn(wrong), DataFault) << wrong;
}

TEST_F(PicturesTest, a_faulty_picture_is_reported) {
    folder.write("assets/palette.svg", "<svg/>");
    window::Studio studio(folder.path / "assets");
    for (const char* content : {"", "<svg/>", "<svg viewBox='0 0 9 9'><use href=''/></svg>"}) {
        studio.order({folder.write("a.svg", content), 9, 9});
        std::optional<window::Studio::Drawn> drawn;
        while (!drawn) drawn = studio.deliver();
        EXPECT_NE(drawn->fault, "") << content;
    }
}

TEST_F(PicturesTest, dashed_lines_are_cut_into_plain_ones) {
    folder.write("assets/palette.svg", "<svg/>");
    const struct {
        const char *shape, *begins, *ends;
    } cases[] = {
        {"<path d='M0 0h3v5m2 0 1 0' stroke-dasharray='4 2'/>", "M0 0L3 0L3 1M3 3L3 5M5 5", "L6 5"},
        {"<g stroke-dasharray='2' stroke-dashoffset='-1'><path d='M0,0H6'/></g>", "M1 0L3 0M5 0",
         "L6 0"},
        {"<path d='M0 0Q4 4 8 0T16 0' stroke-dasharray='99'/>", "M0 0L0.25 0.2", "-0.242188L16 0"},
        {"<path d='M9 1A4 4 0 1 0 5 5' stroke-dasharray='99'/>", "M9 1L8.9567", "L5 5"},
        {"<rect width='4' height='2' stroke-dasharray='3 6'/>", "M4 0L4 2L3 2M1 0", "L4 0"},
    };
    for (const auto& [shape, begins, ends] : cases) {
        const auto file =
            folder.write("a.svg", std::string("<svg viewBox='0 0 9 9'>") + shape + "</svg>");
        const std::string all = window::written_out(file, engine.asset("assets/"), {9, 9});
        EXPECT_EQ(all.find("dasharray"), all.npos);
        EXPECT_NE(all.find(std::string("d=\"") + begins), all.npos) << all;
        EXPECT_NE(all.find(std::string(ends) + "\" fill=\"none\""), all.npos) << all;
    }
}

TEST(Pictures, all_can_be_drawn) {
    const std::filesystem::path assets = ASSETS;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(assets)) {
        const auto& file = entry.path();
        if (file.extension() != ".svg" || file.filename() == "palette.svg") continue;
        EXPECT_NO_THROW(window::written_out(file, assets, {100, 100})) << file;
    }
}

TEST(Pictures, the_rooms_and_objects_that_they_name_exist) {
    const std::filesystem::path assets = ASSETS;
    std::set<std::string> objects;
    std::vector<window::Backdrop> backdrops;
    const std::function<void(const pugi::xml_node&)> note = [&](const pugi::xml_node& object) {
        objects.insert(object.name());
        for (const pugi::xml_node& child : object.children()) note(child);
    };
    for (const auto& entry : std::filesystem::recursive_directory_iterator(assets / "levels")) {
        const auto& file = entry.path();
        if (file.extension() == ".xml") note(engine::DataFile(file).root());
        if (file.extension() != ".svg") continue;
        if (const auto behind = window::backdrop_of(file)) backdrops.push_back(*behind);
    }
    EXPECT_FALSE(backdrops.empty());
    for (const window::Backdrop& behind : backdrops) {
        EXPECT_TRUE(objects.contains(behind.room))
            << "a picture shows " << behind.room << ", which does not exist";
        for (const std::string& thing : behind.without)
            EXPECT_TRUE(objects.contains(thing))
                << "a picture leaves out " << thing << ", which does not exist";
    }
}

} // namespace
