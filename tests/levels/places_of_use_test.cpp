// The outline of a missing thing invites a click. So each outline that can be seen has to answer,
// and it has to be gone when the thing has been put there.
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/rules/hint_table.h"
#include "game/rules/item_use.h"
#include "tests/house/main_chapter.h"
#include "window/studio.h"

namespace {

using namespace game;

class PlacesOfUse : public ChapterTest, public testing::WithParamInterface<const char*> {
  protected:
    PlacesOfUse() : ChapterTest(GetParam()) {}

    std::filesystem::path outline(const engine::Object& place) {
        return game.engine.asset(place.properties[engine::Words::res] + ".svg");
    }

    /// The steps there that put something where its outline is drawn.
    std::vector<std::string> outlined_in(const HintRecord& here) {
        std::vector<std::string> steps;
        for (const auto& [step, use] : level().hint.all()) {
            if (use.type != "use" || use.room != here.room || use.zz != here.zz) continue;
            const engine::Object* place = scene.find(use.use_place);
            if (place && std::filesystem::exists(outline(*place))) steps.push_back(step);
        }
        return steps;
    }

    void come_there(const std::string& before_step, const HintRecord& there) {
        const bool in_close_up = there.zz.starts_with("inv_");
        const std::string room = in_close_up ? level().room.GetCurrent() : there.room;
        come_to(before_step, room, there.zz.starts_with("zz_") ? there.zz : "");
        if (in_close_up) level().interface.ComplexInvShow(there.zz);
        settle(); // something may move on arrival
    }

    /// Drops one thing of the inventory on another. They may lie too far apart to be seen at once:
    /// then the inventory scrolls while the thing is carried.
    void drop_in_inventory(const std::string& thing, const std::string& holder) {
        level().interface.InventoryOpen();
        level().interface.InventoryShowObject(thing);
        rest();
        const engine::Vec from = game.engine.pointer.reach(thing).value_or(engine::Vec{});
        game.engine.mouse_down(from);
        level().interface.InventoryShowObject(holder);
        rest();
        game.engine.mouse_move(scene.place(holder));
        game.engine.mouse_up(scene.place(holder));
    }

    /// The first point of an outline, if any, at which a click does not reach its place.
    std::optional<engine::Vec> silent_point(const engine::Object& place) {
        constexpr int GRAIN = 10;
        const engine::Rect sized = engine::Scene::drawn_area(place),
                           area = sized.empty() ? engine::Scene::input_area(place) : sized;
        const auto drawn = window::draw({outline(place), int(area.w / GRAIN), int(area.h / GRAIN)},
                                        game.engine.folders.assets);
        for (int y = 0; y < drawn->h; ++y)
            for (int x = 0; x < drawn->w; ++x) {
                const auto* pixel = static_cast<Uint8*>(drawn->pixels) + y * drawn->pitch + 4 * x;
                const engine::Vec at = engine::Scene::transform(place)(
                    {area.x + (x + 0.5) * GRAIN, area.y + (y + 0.5) * GRAIN});
                if (pixel[3] > 0 && !answers(game.engine.pointer.hit(at))) return at;
            }
        return {};
    }
    static bool answers(const engine::Object* hit) {
        return hit && (hit->is(drag) || hit->properties[On::mouse_down]);
    }
};

TEST_P(PlacesOfUse, answer_where_their_outlines_are_seen) {
    const std::vector<std::string> story = level().tables.progress_names;
    std::set<std::string> known;
    for (const std::string& step : story) {
        const HintRecord* found = level().hint.find(step);
        if (!found || outlined_in(*found).empty()) continue;
        // At the first visit, and whenever the player comes back with something for the place.
        if (!known.insert(found->room + found->zz).second && found->type != "use") continue;
        const HintRecord here = *found;
        come_there(step, here);
        for (const std::string& use : outlined_in(here)) {
            const engine::Object* place = scene.find(level().hint.find(use)->use_place);
            if (!place || !place->is(visible)) continue;
            EXPECT_FALSE(done(use))
                << use << " is done, but its outline can still be seen before " << step;
            const auto silent = silent_point(*place);
            EXPECT_FALSE(silent) << place->name << " does not answer a click at " << silent->x
                                 << " " << silent->y << " before " << step;
        }
    }
    EXPECT_FALSE(known.empty()) << "no outline has been found";
}

TEST_P(PlacesOfUse, answer_the_right_thing_used_too_early_and_a_sensible_idea) {
    const struct {
        std::string chapter, story_at, thing, step, answer;
    } cases[] = {
        // in the order of the story
        {"level", "use_silverwing", "inv_butterfly", "use_silverwing",
         "idea_butterfly_on_cupboard_silverwing_or_cupboard_goldenwing"},
        {"level", "use_snowqueen", COMPANION, "use_snowqueen",
         "idea_elf_on_icecastle_snowqueen_or_showcase"},
        {"level", "use_fishingline", "inv_needlthreads", "use_fishingline",
         "idea_needlthreads_on_shield_or_magnet"},
        {"level", "use_firtree", COMPANION, "use_elf_smallwindow", "early_use_elf_smallwindow"},
        {"level", "use_feather", "inv_needlthreads", "use_needlthreads", "early_use_needlthreads"},
        {"levelext", "use_hotmulledwineext", "inv_towelext", "use_towelext", "early_use_towelext"}};
    for (const auto& [chapter, story_at, thing, step, answer] : cases) {
        if (chapter != GetParam()) continue;
        const HintRecord use = *level().hint.find(step);
        come_there(story_at, use);
        if (thing != COMPANION) level().interface.InventoryItemAdd(thing);
        level().interface.InventoryShowObject(thing);
        level().interface.InventoryOpen();
        rest();
        player.drag(thing, use.use_place);
        rest();
        EXPECT_EQ(scene.get("txt_int_blackbartext", engine::Words::text), "bbt_" + answer);
        EXPECT_FALSE(done(step));
    }
}

/// If two places look the same, either thing fits either place, and stays there.
TEST_P(PlacesOfUse, keep_whichever_of_two_things_was_put_there) {
    const struct {
        std::string chapter, thing;
    } pairs[] = {{"level", "snowflake"}, {"level", "dragon"}, {"levelext", "mousefigureext"}};
    for (const auto& [chapter, thing] : pairs) {
        if (chapter != GetParam()) continue;
        SCOPED_TRACE(thing);
        const std::string first = "use_" + thing + "2", second = "use_" + thing + "1";
        const HintRecord here = *level().hint.find(first), left = *level().hint.find(second);
        const auto put = [&](const std::string& item) {
            level().interface.InventoryShowObject(item);
            rest();
            player.drag(item, left.use_place);
            settle();
        };
        come_there(second, here);
        const engine::Vec free = scene.place(here.use_place);
        put(here.inv_obj);
        EXPECT_TRUE(done(first));
        EXPECT_FALSE(done(second));
        EXPECT_EQ(scene.place(left.use_place), free);
        enter(here.room, here.zz);
        EXPECT_EQ(scene.place(left.use_place), free);
        put(left.inv_obj);
        EXPECT_TRUE(done(second));
    }
}

/// A thing that is dropped on the item in whose close-up it is used opens that close-up: from a
/// room, from a zone and from another close-up.
TEST_P(PlacesOfUse, open_when_the_right_thing_is_dropped_on_their_item) {
    const std::vector<std::string> story = level().tables.progress_names;
    std::string other_close_up;
    int tried = 0;
    for (const std::string& step : story) {
        const HintRecord* found = level().hint.find(step);
        if (!found || found->type != "use" || found->inv_obj == COMPANION) continue;
        const HintRecord use = *found;
        const std::string holder = use.zz == BOX_ROOM ? BOX_ITEM : use.zz_gate;
        if (prefix(holder) != "inv") continue;
        do_steps_before(step);
        reload();
        settle();
        if (scene.get(use.use_place, input) == 0) continue; // something else comes first
        const std::string room = level().room.GetCurrent();
        if (++tried % 3 == 1)
            for (const std::string& gate : scene.children(room))
                if (prefix(gate) == "gzz" && scene.get(gate, input) != 0)
                    level().whereabouts.Gate_MDown(gate);
        if (tried % 3 == 2 && scene.exists("hub_int_inventory_" + piece(other_close_up, 3)))
            level().interface.ComplexInvShow(other_close_up);
        settle();
        const std::string before = level().whereabouts.GetNearest();
        drop_in_inventory(use.inv_obj, holder);
        settle();
        if (before == use.zz) { // the close-up is open already: then the thing is used
            EXPECT_TRUE(done(step)) << step;
            continue;
        }
        EXPECT_EQ(level().whereabouts.GetNearest(), use.zz) << step;
        EXPECT_EQ(level().whereabouts.GetWayBack(), room) << step;
        if (prefix(use.zz) == "inv") other_close_up = use.zz;
    }
    EXPECT_GT(tried, 5);
}

INSTANTIATE_TEST_SUITE_P(Chapters, PlacesOfUse, testing::Values("level", "levelext"),
                         [](const auto& test) { return std::string(test.param); });

} // namespace
