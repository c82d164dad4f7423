// A level keeps only which steps are done, and rebuilds everything else from them. So after any way
// through it, quitting and coming back must show what playing on would have shown.
#include "tests/house/main_chapter.h"

#include "game/core/common.h"
#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/presentation/notes.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/hint_table.h"
#include "game/rules/item_use.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"
#include "game/rules/puzzle_overlay.h"
#include "game/rules/puzzles.h"
#include "game/rules/smart_hint.h"

#include "window/pictures.h"

#include <algorithm>
#include <map>
#include <set>

namespace {

using namespace game;
using engine::Object;
using Names = std::vector<std::string>;

bool fills_screen(const std::string& place) {
    return prefix(place) == "mg" || prefix(place) == "ho";
}

/// A player who makes at random one of the steps that he can make. He quits now and then, and in
/// the middle of every puzzle and scene.
class PlayAndReload : public GameTest {
  protected:
    explicit PlayAndReload(int seed) : chance_(static_cast<std::uint64_t>(seed)) {}

    void play(const StoryAct& act, int steps_a_visit) {
        start_in(act.level);
        items_ = scene.children("level_inv_hub");
        take_up_at(act.first);
        first_room_ = level().room.GetCurrent();
        game.engine.calls.call_if_offered("level", "TutorialDisable");
        settle();
        std::set<std::string> tried;
        for (int turn = 0; !HasFailure() && !done(act.last); ++turn) {
            if (level().overlay.CloseOpen()) settle();
            const Names steps = open_steps();
            if (steps.empty()) break;
            const std::string step = any_of(steps);
            SCOPED_TRACE(step);
            ASSERT_LT(turn, 1000) << "he gets no further";
            go_to(step);
            const bool half_done = prefix(step) == "win" && tried.insert(step).second;
            half_done ? try_some_moves() : make(step);
            settle();
            finish_if_left_open(step);
            if (done(act.last)) break;
            if (half_done || chance_.whole(1, steps_a_visit) == 1) quit_and_come_back(step);
        }
        if (!HasFailure()) expect_all_made(act);
    }

  private:
    /// But for the things that wait for a later act.
    void expect_all_made(const StoryAct& act) {
        const bool chapter_goes_on =
            act.name == std::string("first") || act.name == std::string("second");
        for (const std::string& step : level().tables.progress_names) {
            const HintRecord* record = level().hint.find(step);
            const bool can_wait = chapter_goes_on && record && prefix(record->zz_gate) == "inv";
            ASSERT_TRUE(done(step) || can_wait) << step << " was never made; he is in " << here();
            if (step == act.last) return;
        }
    }

    bool takes_input(const std::string& object) { return scene.get(object, input) != 0; }
    bool carries(const std::string& item) {
        return scene.exists("hub_int_inventory_" + short_name(item));
    }
    std::string any_of(const Names& names) {
        return names[static_cast<std::size_t>(chance_.whole(0, int(names.size()) - 1))];
    }
    std::string here() {
        for (const std::string& place :
             {level().interface.GetCurrentComplexInv(), level().common.GetCurrentSubRoom()})
            if (!place.empty()) return place;
        return level().room.GetCurrent();
    }

    // -- what he can do

    /// Those to which open gates lead.
    std::set<std::string> open_rooms() {
        Names found = {first_room_};
        for (std::size_t i = 0; i < found.size(); ++i)
            for (const std::string& gate : scene.children(found[i]))
                if (const std::string next = "rm_" + piece(gate, 3);
                    prefix(gate) == "grm" && takes_input(gate) && !std::ranges::count(found, next))
                    found.push_back(next);
        return {found.begin(), found.end()};
    }

    bool can_enter(const HintRecord& record, const std::set<std::string>& rooms) {
        if (prefix(record.zz_gate) == "inv") return carries(record.zz_gate);
        if (record.zz == "mg_casket") return carries("inv_casket");
        return rooms.contains(record.room) && (record.zz.empty() || takes_input(record.zz_gate));
    }

    Names open_steps() {
        const auto rooms = open_rooms();
        Names steps = level().tables.progress_names;
        std::erase_if(steps, [&](const std::string& step) {
            const HintRecord* record = level().hint.find(step);
            if (done(step)) return true;
            if (!record) return !rooms.contains("rm_" + short_name(step));
            return !can_enter(*record, rooms) ||
                   (record->type != "win" && !level().smart_hint.IsOpen(*record));
        });
        return steps;
    }

    // -- how he gets there

    void go_to(const std::string& step) {
        const HintRecord* record = level().hint.find(step);
        if (!record) return go_to_room("rm_" + short_name(step));
        if (here() != (record->zz.empty() ? record->room : record->zz)) enter(*record);
        const bool opens_over_zone = prefix(step) == "win" && level().puzzles.current_mg.empty() &&
                                     player.can_click(record->use_place);
        if (opens_over_zone) click(record->use_place);
    }

    void go_to_room(const std::string& room) {
        level().interface.ComplexInvHide();
        level().common.CloseSubRoom();
        settle();
        if (level().interface.InCube()) level().interface.CubeGoOut();
        settle();
        if (here() != room) level().common.GotoRoom(room);
        settle();
        level().common.CloseSubRoom(); // a first entry may have led him into one
        settle();
    }

    void enter(const HintRecord& record) {
        const bool carried = prefix(record.zz_gate) == "inv", box = record.zz == "mg_casket";
        if (record.zz == "mg_fight") return go_to_room(record.zz); // only a film leads there
        go_to_room(carried || box ? first_room_ : record.room);
        if (carried || box) bring_into_view(box ? "inv_casket" : record.zz_gate);
        if (!record.zz.empty()) click(box ? "obj_int_cube_button" : record.zz_gate);
    }

    void bring_into_view(const std::string& item) {
        if (item == COMPANION) return;
        level().interface.InventoryOpen();
        level().interface.InventoryShowObject(item);
        player.until([&] { return player.can_click(item); }, 4);
        player.wait(0.5);
    }

    // -- what he does there

    /// Puzzles and scenes are won by their rules where they are tested by themselves.
    void make(const std::string& step) {
        const HintRecord* record = level().hint.find(step);
        if (!record || done(step)) return;
        const std::string& thing = record->type == "get" ? record->get_obj : record->use_place;
        if (!player.can_click(thing) && level().notes.NoteHide() > 0) settle();
        if (record->type == "use") {
            bring_into_view(record->inv_obj);
            return player.drag(record->inv_obj, record->use_place);
        }
        if (prefix(here()) == "ho") return level().hidden_objects.DialogHo_Show();
        if (prefix(step) == "win" && level().puzzles.Skip()) return;
        const bool answers = player.can_click(thing) && scene.get(thing, On::mouse_down);
        answers ? player.click(thing) : try_some_moves();
    }

    /// What has only been unfolded counts with the next step, and is not kept before it.
    void finish_if_left_open(const std::string& step) {
        if (prefix(step) != "clk" || done(step)) return;
        const Names& story = level().tables.progress_names;
        const auto next = std::ranges::find(story, step) + 1;
        if (next == story.end() || !std::ranges::count(open_steps(), *next)) return;
        make(*next);
        settle();
    }

    /// Without sense, on the pieces of a puzzle or the things of a scene.
    void try_some_moves() {
        const std::string place = here();
        for (int move = 0; move < 6 && here() == place; ++move) {
            Names things;
            add_things(*scene.find(place), things);
            if (things.empty()) return;
            const std::string thing = any_of(things);
            scene.get(thing, drag) != 0 ? player.drag(thing, any_of(things)) : player.click(thing);
            settle();
        }
    }
    void add_things(const Object& object, Names& things) {
        const bool answers = object.is(drag) || object.properties[On::mouse_down];
        if (answers && prefix(object.name) != "grm" && player.can_click(object.name))
            things.push_back(object.name);
        for (const Object* child : object.children) add_things(*child, things);
    }

    void click(const std::string& object) {
        player.click(object);
        settle();
    }

    /// Until he has had his hands free for two seconds.
    void settle() {
        int quiet = 0;
        const auto at_rest = [&] { return (quiet = busy() ? 0 : quiet + 1) > 130; };
        ASSERT_TRUE(player.until(at_rest, 300)) << "the game takes no more input in " << here();
    }

    /// Meanwhile he listens to whoever speaks, or skips it, and puts away what he holds.
    bool busy() {
        for (const char* kind : {"character", "story", "video", "ho"}) {
            const std::string panel = std::string("int_dialog_") + kind;
            if (!takes_input(panel)) continue;
            const std::string button = "obj_" + panel + any_of({"_input", "_skip", "_button"});
            if (player.can_click(button)) player.click(button);
            return true;
        }
        // The guide's button lies where that of a dialog has just gone.
        if (level().interface.WidgetClose(InterfaceWidget_StrategyGuide)) return true;
        const bool holds = !game.engine.pointer.dragged().empty();
        if (holds) player.click(Vec{512, 760});
        return holds || takes_input("obj_int_lock") || takes_input("obj_int_lock_room") ||
               level().locks.IsAnyCustomNow() || scene.get("vid_cellar_dawn", playing) != 0;
    }

    // -- what he sees

    using Looks = std::map<std::string, std::string>;

    void quit_and_come_back(const std::string& step) {
        const auto seen_again = [&] {
            go_to_room(first_room_);
            if (!done(step)) go_to(step);
            return looks();
        };
        Looks played = seen_again();
        reload();
        settle();
        Looks loaded = seen_again();
        for (const auto& [name, look] : played) loaded.try_emplace(name);
        for (const auto& [name, look] : loaded) EXPECT_EQ(played[name], look) << name;
    }

    /// Of every place that he can enter, and of what he carries. A game is only laid out when he
    /// comes to it.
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

    /// All that a person could tell apart of a thing: where and how it stands, and whether it takes
    /// clicks. Figures idle and lights pulse as they like; where a loose pane of glass lies is not
    /// kept.
    void add_looks(const Object& object, Looks& looks) {
        if (object.name.starts_with("spr_mirrorext_glass") && object.name.ends_with("_mmg")) return;
        if (takes_clicks(object)) looks[object.name + " takes clicks"] = place_of(object);
        if (!object.is(visible) || object[alp] == 0 || object.name.ends_with("_focus")) return;
        if (object.kind == Kind::picture || object.kind == Kind::sprite)
            looks[object.name] = place_of(object) + " " + picture_of(object);
        for (const Object* child : object.children) add_looks(*child, looks);
    }

    /// Of a game that fills the screen only its pieces. Which one was chosen is not kept, nor where
    /// the statue's loose parts lie, nor which elf peeps out in the gallery.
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

    engine::Random chance_;
    std::string first_room_;
    Names items_;
    window::Owned<SDL_Surface> screen_{SDL_CreateRGBSurface(0, 1, 1, 32, 0, 0, 0, 0)};
    window::Owned<SDL_Renderer> renderer_{SDL_CreateSoftwareRenderer(screen_.get())};
    window::Pictures pictures_{*renderer_, game.engine};
};

struct InTheSmallHouse : testing::WithParamInterface<int>, PlayAndReload {
    InTheSmallHouse() : PlayAndReload(GetParam()) {}
};

TEST_P(InTheSmallHouse, both_agree) {
    start_in("house");
    const Names story = level().tables.progress_names;
    play({"house", "house", story.front().c_str(), "" /* until nothing is left */}, 3);
}

INSTANTIATE_TEST_SUITE_P(PlayAndReload, InTheSmallHouse, testing::Range(1, 20));

struct InAnAct : testing::WithParamInterface<ActAndSeed>, PlayAndReload {
    InAnAct() : PlayAndReload(std::get<1>(GetParam())) {}
};

TEST_P(InAnAct, both_agree) {
    const auto& [act, seed] = GetParam();
    if (seed % 2 == 0) game.engine.platform.application_width = 1024;
    play(act, 8);
}

INSTANTIATE_TEST_SUITE_P(PlayAndReload, InAnAct,
                         testing::Combine(testing::ValuesIn(ACTS), testing::Range(1, 5)),
                         act_and_seed);

} // namespace
