// A player who makes the steps of a story in any order that it allows.
#pragma once

#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/notes.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/hint_table.h"
#include "game/rules/item_use.h"
#include "game/rules/locks.h"
#include "game/rules/puzzles.h"
#include "game/rules/smart_hint.h"
#include "tests/house/main_chapter.h"

#include <algorithm>
#include <optional>
#include <set>

class AnyOrderTest : public GameTest {
  protected:
    using Names = std::vector<std::string>;

    explicit AnyOrderTest(int seed) : chance(static_cast<std::uint64_t>(seed)) {}

    void take_up(const StoryAct& act) {
        take_up_at(act.first);
        first_room = level().room.GetCurrent();
        game.engine.calls.call_if_offered("level", "TutorialDisable");
        settle();
    }

    struct Turn {
        std::string step;
        bool half_done; // only some moves have been tried
    };
    /// Makes one of the steps that are open now, if there is any. The first turn at a puzzle or
    /// scene only tries some moves.
    std::optional<Turn> make_any_step() {
        // A puzzle that is open over its zone covers the place that opens it.
        const std::string close = "obj_int_frame_subroom_button";
        if (!level().puzzles.current_mg.empty() && player.can_click(close)) click(close);
        const Names steps = open_steps();
        if (steps.empty()) return {};
        const std::string step = any_of(steps);
        SCOPED_TRACE(step);
        go_to(step);
        const bool half_done = game::prefix(step) == "win" && tried_.insert(step).second;
        half_done ? try_some_moves() : make(step);
        settle();
        finish_if_left_open(step);
        if (const game::HintRecord* record = level().hint.find(step); record && done(step)) {
            EXPECT_FALSE(scene.exists(record->get_obj + "_shadow"))
                << "the thing is gone, but not its shadow";
        }
        return Turn{step, half_done};
    }

    bool takes_input(const std::string& object) { return scene.get(object, game::input) != 0; }
    bool carries(const std::string& item) {
        return scene.exists("hub_int_inventory_" + game::short_name(item));
    }
    std::string any_of(const Names& names) { return chance.one_of(names); }
    std::string here() { return level().whereabouts.GetNearest(); }

    // -- what can be done

    /// The rooms to which open gates lead.
    std::set<std::string> open_rooms() {
        Names found = {first_room};
        for (std::size_t i = 0; i < found.size(); ++i)
            for (const std::string& gate : scene.children(found[i]))
                if (const std::string next = "rm_" + game::piece(gate, 3);
                    game::prefix(gate) == "grm" && takes_input(gate) &&
                    !std::ranges::count(found, next))
                    found.push_back(next);
        return {found.begin(), found.end()};
    }

    bool can_enter(const game::HintRecord& record, const std::set<std::string>& rooms) {
        if (game::prefix(record.zz_gate) == "inv") return carries(record.zz_gate);
        if (record.zz == "mg_casket") return carries("inv_casket");
        return rooms.contains(record.room) && (record.zz.empty() || takes_input(record.zz_gate));
    }

    Names open_steps() {
        const auto rooms = open_rooms();
        Names steps = level().tables.progress_names;
        std::erase_if(steps, [&](const std::string& step) {
            const game::HintRecord* record = level().hint.find(step);
            if (done(step) || overlooked.contains(step)) return true;
            if (!record) return !rooms.contains("rm_" + game::short_name(step));
            return !can_enter(*record, rooms) ||
                   (record->type != "win" && !level().smart_hint.IsOpen(*record));
        });
        return steps;
    }

    // -- the way there

    void go_to(const std::string& step) {
        const game::HintRecord* record = level().hint.find(step);
        if (!record) return go_to_room("rm_" + game::short_name(step));
        if (here() != (record->zz.empty() ? record->room : record->zz)) enter(*record);
        const bool opens_over_zone = game::prefix(step) == "win" &&
                                     level().puzzles.current_mg.empty() &&
                                     player.can_click(record->use_place);
        if (opens_over_zone) click(record->use_place);
    }

    void go_to_room(const std::string& room) {
        level().interface.ComplexInvHide();
        level().whereabouts.CloseSubRoom();
        settle();
        if (level().whereabouts.InCube()) level().whereabouts.GoBack();
        settle();
        if (here() != room) level().whereabouts.GotoRoom(room);
        settle();
        level().whereabouts.CloseSubRoom(); // a first entry may have opened a zone
        settle();
    }

    void enter(const game::HintRecord& record) {
        const bool carried = game::prefix(record.zz_gate) == "inv", box = record.zz == "mg_casket";
        if (record.zz == "mg_fight") return go_to_room(record.zz); // only a film leads there
        go_to_room(carried || box ? first_room : record.room);
        if (carried || box) bring_into_view(box ? "inv_casket" : record.zz_gate);
        if (!record.zz.empty()) click(box ? "obj_int_cube_button" : record.zz_gate);
    }

    void bring_into_view(const std::string& item) {
        if (item == game::COMPANION) return;
        level().interface.InventoryOpen();
        level().interface.InventoryShowObject(item);
        player.until([&] { return player.can_click(item); }, 4);
        player.wait(0.5);
    }

    // -- the step itself

    /// Makes a step. Puzzles and scenes are skipped: their own tests win them by the rules.
    void make(const std::string& step) {
        const game::HintRecord* record = level().hint.find(step);
        if (!record || done(step)) return;
        const std::string& thing = record->type == "get" ? record->get_obj : record->use_place;
        if (!player.can_click(thing) && level().notes.NoteHide() > 0) settle();
        if (record->type == "use") {
            bring_into_view(record->inv_obj);
            return player.drag(record->inv_obj, record->use_place);
        }
        if (record->type == "get" && player.can_click(thing)) {
            EXPECT_EQ(game.engine.pointer.hit(scene.place(thing))->name, thing)
                << "something covers the middle of " << thing;
        }
        if (game::prefix(here()) == "ho") return level().hidden_objects.DialogHo_Show();
        const bool plays = game::prefix(step) == "win";
        if (plays && level().puzzles.Skip()) return;
        if (plays && record->hint) { // it has no skip
            level().hint_highlight.DeleteHintFx();
            record->hint();
            player.wait(1);
            return follow_rings();
        }
        const bool answers = player.can_click(thing) && scene.get(thing, engine::On::mouse_down);
        answers ? player.click(thing) : try_some_moves();
    }

    void follow_rings() {
        for (const engine::Vec& ring : rings()) {
            player.click(ring);
            player.wait(0.5);
        }
    }
    /// The rings of a hint: first the one round the thing to be used, then the one round the place.
    std::vector<engine::Vec> rings() {
        using engine::Object;
        std::vector<engine::Vec> carried, other;
        const auto look = [&](const auto& self, const Object& object) -> void {
            if (object.name.starts_with("spr_obj_hint_") && object.name.ends_with("_ring"))
                (object.name.starts_with("spr_obj_hint_inv_") ||
                         object.name.find(game::COMPANION) != std::string::npos
                     ? carried
                     : other)
                    .push_back(scene.place(object.name));
            for (const Object* child : object.children) self(self, *child);
        };
        look(look, scene.top());
        carried.insert(carried.end(), other.begin(), other.end());
        return carried;
    }

    /// Also makes the next step if this one counts only together with it, such as unfolding a note.
    void finish_if_left_open(const std::string& step) {
        if (game::prefix(step) != "clk" || done(step)) return;
        const Names& story = level().tables.progress_names;
        const auto next = std::ranges::find(story, step) + 1;
        if (next == story.end() || !std::ranges::count(open_steps(), *next)) return;
        make(*next);
        settle();
    }

    /// Makes random moves with the pieces of a puzzle or the things of a scene.
    void try_some_moves() {
        const std::string place = here();
        for (int move = 0; move < 6 && here() == place; ++move) {
            Names things;
            add_things(*scene.find(place), things);
            if (things.empty()) return;
            const std::string thing = any_of(things);
            scene.get(thing, game::drag) != 0 ? player.drag(thing, any_of(things))
                                              : player.click(thing);
            settle();
        }
    }
    void add_things(const engine::Object& object, Names& things) {
        const bool answers = object.is(game::drag) || object.properties[engine::On::mouse_down];
        if (answers && game::prefix(object.name) != "grm" && player.can_click(object.name))
            things.push_back(object.name);
        for (const engine::Object* child : object.children) add_things(*child, things);
    }

    void click(const std::string& object) {
        player.click(object);
        settle();
    }

    /// Waits until the player has been free to act for two seconds.
    void settle() {
        int quiet = 0;
        const auto at_rest = [&] { return (quiet = busy() ? 0 : quiet + 1) > 130; };
        ASSERT_TRUE(player.until(at_rest, 300))
            << "the game has taken no input for 300 s in " << here();
    }

    /// True while the game keeps the player busy. Goes on with conversations and films or skips
    /// them, and puts away a thing that the player holds.
    bool busy() {
        for (const char* kind : {"character", "story", "video", "ho"}) {
            const std::string panel = std::string("int_dialog_") + kind;
            if (!takes_input(panel)) continue;
            const std::string button = "obj_" + panel + any_of({"_input", "_skip", "_button"});
            if (player.can_click(button)) player.click(button);
            return true;
        }
        // A click on a dialog that was just closing may have opened the guide, whose button lies
        // there.
        if (level().interface.WidgetClose(game::InterfaceWidget_StrategyGuide)) return true;
        const bool holds = !game.engine.pointer.dragged().empty();
        if (holds) player.click(engine::Vec{512, 760});
        return holds || takes_input("obj_int_lock") || takes_input("obj_int_lock_room") ||
               level().locks.IsAnyCustomNow() || scene.get("vid_cellar_dawn", game::playing) != 0;
    }

    engine::Random chance;
    std::string first_room;
    std::set<std::string> overlooked; // steps that the player does not notice

  private:
    std::set<std::string> tried_;
};
