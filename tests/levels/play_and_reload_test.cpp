// A level keeps only which steps are done, and rebuilds everything else from them. So after any way
// through it, quitting and coming back must show what playing on would have shown.
#include "tests/levels/any_order.h"

#include "game/core/events.h"
#include "window/pictures.h"

#include <map>

namespace {

using namespace game;
using engine::Object;
using Names = std::vector<std::string>;

bool fills_screen(const std::string& place) {
    return prefix(place) == "mg" || prefix(place) == "ho";
}

/// A player who makes the open steps at random, and quits now and then and in the middle of every
/// puzzle and scene.
class PlayAndReload : public AnyOrderTest {
  protected:
    using AnyOrderTest::AnyOrderTest;

    void play(const StoryAct& act, int steps_a_visit) {
        start_in(act.level);
        items_ = scene.children("level_inv_hub");
        take_up(act);
        for (int turn = 0; !HasFailure() && !done(act.last); ++turn) {
            ASSERT_LT(turn, 1000) << "the story is stuck; the player is in " << here();
            const auto made = make_any_step();
            if (!made || done(act.last)) break;
            SCOPED_TRACE(made->step);
            if (made->half_done || chance.whole(1, steps_a_visit) == 1)
                quit_and_come_back(made->step);
        }
        if (!HasFailure()) expect_all_made(act);
    }

  private:
    /// Expects all steps to be made, except for things that can wait for a later act.
    void expect_all_made(const StoryAct& act) {
        const bool chapter_goes_on =
            act.name == std::string("first") || act.name == std::string("second");
        for (const std::string& step : level().tables.progress_names) {
            const HintRecord* record = level().hint.find(step);
            const bool can_wait = chapter_goes_on && record && prefix(record->zz_gate) == "inv";
            ASSERT_TRUE(done(step) || can_wait)
                << step << " was never made; the player is in " << here();
            if (step == act.last) return;
        }
    }

    // -- what the player sees

    using Looks = std::map<std::string, std::string>;

    void quit_and_come_back(const std::string& step) {
        const auto seen_again = [&] {
            go_to_room(first_room);
            if (!done(step)) go_to(step);
            return looks();
        };
        Looks played = seen_again();
        reload();
        settle();
        Looks loaded = seen_again();
        for (const auto& [name, look] : played) loaded.try_emplace(name);
        for (const auto& [name, look] : loaded)
            EXPECT_EQ(played[name], look) << name << " has changed by the reload";
    }

    /// The looks of every place that can be entered, and of the things in the inventory. A game is
    /// laid out only when the player comes to it.
    Looks looks() {
        const Services& now = level();
        for (const auto& room : now.tables.room_names) now.events.CallRoomEventHandlers(room);
        const auto rooms = open_rooms();
        std::set<std::string> places = rooms;
        for (const auto& [step, record] : now.hint.all())
            if (!record.zz.empty() && can_enter(record, rooms)) places.insert(record.zz);
        for (const auto& [step, record] : now.hint.all())
            if (fills_screen(record.zz) || (prefix(step) == "win" && !done(step)))
                places.erase(record.zz);
        places.insert(here());

        Looks all;
        for (const std::string& place : places)
            for (const Object* child : scene.find(place)->children)
                fills_screen(place) ? add_pieces(*child, all) : add_looks(*child, all);
        for (const std::string& item : items_)
            if (carries(item)) all[item] = scene.get(item, drag) != 0 ? "can be used" : "is kept";
        return all;
    }

    /// Adds all that a person could notice about a thing: where and how it stands, and whether it
    /// takes clicks. Idling and pulsing do not count, and where a loose pane of glass lies is not
    /// kept.
    void add_looks(const Object& object, Looks& looks) {
        if (object.name.starts_with("spr_mirrorext_glass") && object.name.ends_with("_mmg")) return;
        if (takes_clicks(object)) looks[object.name + " takes clicks"] = place_of(object);
        if (!object.is(visible) || object[alp] == 0 || object.name.ends_with("_focus")) return;
        if (object.kind == Kind::picture || object.kind == Kind::sprite)
            looks[object.name] = place_of(object) + " " + picture_of(object);
        for (const Object* child : object.children) add_looks(*child, looks);
    }

    /// Adds only the pieces of a game that fills the screen. Three things are not kept: which piece
    /// was chosen, where the statue's loose parts lie, and which elf looks out in the gallery.
    static void add_pieces(const Object& object, Looks& looks) {
        for (const char* loose : {"spr_statuemg_deer_", "spr_seedmg_goody_", "spr_seedmg_baady_",
                                  "spr_casket_mmg5_arrow_"})
            if (object.name.starts_with(loose)) return;
        if (takes_clicks(object))
            looks[object.name] = place_of(object) + " " + object.properties[Words::res];
        for (const Object* child : object.children) add_pieces(*child, looks);
    }

    static bool takes_clicks(const Object& object) {
        return object.is(input) && object.is(active) && !engine::Scene::input_area(object).empty();
    }
    static std::string place_of(const Object& object) {
        return as_text(std::round(object[pos_x])) + " " + as_text(std::round(object[pos_y]));
    }
    std::string picture_of(const Object& object) {
        if (object.is(playing)) return "moves";
        const auto painted = pictures_.looks_of(object);
        if (!painted.empty()) return painted.back().file;
        return object.properties[Words::function] + " " + as_text(object[frame]);
    }

    Names items_;
    window::Owned<SDL_Surface> screen_{SDL_CreateRGBSurface(0, 1, 1, 32, 0, 0, 0, 0)};
    window::Owned<SDL_Renderer> renderer_{SDL_CreateSoftwareRenderer(screen_.get())};
    window::Pictures pictures_{*renderer_, game.engine};
};

struct InTheSmallHouse : testing::WithParamInterface<int>, PlayAndReload {
    InTheSmallHouse() : PlayAndReload(GetParam()) {}
};

TEST_P(InTheSmallHouse, a_reload_changes_nothing_that_the_player_sees) {
    start_in("house");
    const Names story = level().tables.progress_names;
    play({"house", "house", story.front().c_str(), "" /* until nothing is left */}, 3);
}

INSTANTIATE_TEST_SUITE_P(PlayAndReload, InTheSmallHouse, testing::Range(1, 20));

struct InAnAct : testing::WithParamInterface<ActAndSeed>, PlayAndReload {
    InAnAct() : PlayAndReload(std::get<1>(GetParam())) {}
};

TEST_P(InAnAct, a_reload_changes_nothing_that_the_player_sees) {
    const auto& [act, seed] = GetParam();
    if (seed % 2 == 0) game.engine.platform.application_width = 1024;
    play(act, 8);
}

INSTANTIATE_TEST_SUITE_P(PlayAndReload, InAnAct,
                         testing::Combine(testing::ValuesIn(ACTS), testing::Range(1, 5)),
                         act_and_seed);

} // namespace
