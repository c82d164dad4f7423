// Makes every step of the story once, in its order, in whichever room it lies, and reports every
// name that never existed: a slip in the steps, in the scene data or in the texts.
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/guide_book.h"
#include "game/rules/hint_table.h"
#include "game/rules/ideas.h"
#include "tests/house/eye.h"
#include "tests/house/house.h"
#include "window/media.h"

#include <algorithm>
#include <map>
#include <set>
#include <sstream>

namespace {

class EveryStepTest : public HouseTest, public testing::WithParamInterface<const char*> {
  protected:
    EveryStepTest() : HouseTest(GetParam()) {
        game.engine.journal.on_unknown = [this](std::string_view kind, std::string_view name) {
            if (!may_lack(name) && said_.insert(std::string(kind) + " " + std::string(name)).second)
                ADD_FAILURE() << step_ << ": there is no " << kind << " " << name;
        };
        reload(); // now that unknown names are reported
    }

    ~EveryStepTest() override {
        game.engine.journal.on_unknown = {};
        const std::string name = GetParam();
        if (name == "menu" || name.starts_with("level")) // the small levels have no pictures
            for (const std::string& thing : eye_.unfinished) ADD_FAILURE() << thing;
    }

    /// The module that plays a step: a room, a minigame or the rules of the items.
    std::string owner(const std::string& step) {
        for (const std::string& room : level().tables.room_names)
            if (game.engine.calls.offers(room, step)) return room;
        return game.engine.calls.offers("level_inv", step) ? "level_inv" : "";
    }

    void enter(const std::string& place) {
        if (place == "level_inv" || level().room.GetCurrent() == place) return;
        level().whereabouts.GotoRoom(place, place == "mg_casket");
        rest();
        eye_.look();
    }

    void make(const std::string& step) {
        step_ = step;
        const std::string place = owner(step);
        if (place.empty() || done(step)) return;
        enter(place);
        const game::HintRecord* record = level().hint.find(step);
        const std::string item = record && record->type == "use" ? record->inv_obj : "";
        const auto seen = seen_from_afar(record ? *record : game::HintRecord());
        if (!done(step)) game.engine.calls.call(place, step, {item});
        player.until([&] {
            eye_.look(); // also at the films, which the bot skips
            for (const char* panel : {"int_dialog_character", "int_dialog_story"})
                if (scene.exists(panel) && scene.get(panel, game::input) != 0)
                    game.engine.calls.call(panel, "ContinueClick");
            return done(step);
        });
        rest();
        if (level().whereabouts.IsInSubRoom()) {
            level().whereabouts.CloseSubRoom();
            rest();
        }
        for (const auto& [picture, reached] : seen) { // a picture that is gone now showed the thing
            if (scene.get(picture, game::visible) == 0) {
                EXPECT_EQ(reached, record->zz_gate)
                    << "a click on " << picture << " does not lead to " << step;
            }
        }
    }

    /// What a click in the middle of each picture of the room reaches. A click on a thing that is
    /// seen from afar has to lead to the zone in which it can be taken.
    std::map<std::string, std::string> seen_from_afar(const game::HintRecord& record) {
        std::map<std::string, std::string> reached;
        if (record.type == "use" || !record.zz.starts_with("zz_") ||
            scene.get(record.zz_gate, game::input) == 0)
            return reached;
        scene.set(engine::hub::INTERFACE, game::input, 0); // or a tip could cover a picture
        add_seen(*scene.find(record.room), reached);
        scene.set(engine::hub::INTERFACE, game::input, 1);
        return reached;
    }
    void add_seen(const engine::Object& object, std::map<std::string, std::string>& reached) {
        if (!object.is(game::visible)) return;
        const engine::Object* hit = game.engine.pointer.hit(scene.place(object.name));
        if (object.kind == engine::Kind::picture && hit) reached[object.name] = hit->name;
        for (const engine::Object* child : object.children) add_seen(*child, reached);
    }

    /// To be called after all steps, since some end only together with the next one.
    void expect_ended(const std::string& step) {
        EXPECT_TRUE(owner(step).empty() || done(step)) << step << " has been made, but is not done";
    }

    /// All objects of the interface, of the rooms, also if they are not shown, of the zones and
    /// close-ups, and the items.
    std::vector<const engine::Object*> objects() {
        std::set<std::string> roots = {scene.top().name, std::string(engine::hub::ROOM),
                                       "level_inv_hub"};
        for (const auto& [step, record] : level().hint.all()) roots.insert(record.zz);
        std::vector<const engine::Object*> found;
        for (const std::string& name : roots)
            if (const engine::Object* root = scene.find(name)) found.push_back(root);
        for (std::size_t i = 0; i < found.size(); ++i)
            found.insert(found.end(), found[i]->children.begin(), found[i]->children.end());
        return found;
    }
    /// The calls that the scene data binds to clicks and other events.
    std::set<std::string> bindings() {
        std::set<std::string> found;
        for (const engine::Object* object : objects())
            for (int event = 0; event < int(engine::On::count); ++event)
                if (const std::string call = object->properties[engine::On(event)].binding();
                    !call.empty())
                    found.insert(call);
        return found;
    }
    void expect_offered(const std::set<std::string>& calls) {
        for (const std::string& call : calls) {
            const std::size_t dot = call.find('.'), given = call.find('(');
            const std::string operation = call.substr(dot + 1, given - dot - 1);
            EXPECT_TRUE(game.engine.calls.offers(call.substr(0, dot), operation))
                << "the scene data calls " << call << ", which does not exist";
            if (operation != "ShowBbt") continue;
            const std::string remark = "bbt_" + call.substr(given + 1, call.size() - given - 2);
            EXPECT_TRUE(game.engine.texts.has(remark)) << "there is no " << remark;
        }
    }

  private:
    /// True for names that need not exist: numbers, which are shown as they are; points of a frame
    /// and badges of items, which not all of them have; the inventory, which not every level has.
    static bool may_lack(std::string_view name) {
        return name.find_first_not_of("0123456789") == name.npos || name.starts_with("pnt_") ||
               name.ends_with("_plus") || name == "fake" || name == "int_inventory";
    }

    Eye eye_{game.engine};
    std::string step_ = "the start";
    std::set<std::string> said_;
};

TEST_P(EveryStepTest, uses_only_names_that_exist) {
    const std::vector<std::string> story = level().tables.progress_names;
    for (const auto& [step, record] : level().hint.all()) {
        if (record.type.empty()) continue; // a collectible
        EXPECT_EQ(std::ranges::count(story, step), 1)
            << step << " has to be in the list of steps once";
    }
    const auto bound = bindings();
    for (const std::string& step : story) make(step);
    for (const std::string& step : story) expect_ended(step);
    expect_offered(bound); // some widgets come with a step
}

const auto level_name = [](const auto& test) { return std::string(test.param); };

INSTANTIATE_TEST_SUITE_P(Levels, EveryStepTest,
                         testing::Values("house", "garden", "loft", "smithy", "village", "level",
                                         "levelext"),
                         level_name);

/// Checks what the steps themselves do not need: a way to each room, its place on the map, the
/// rules of a game.
class EveryPlace : public EveryStepTest {
  protected:
    /// Puzzles without a button for their rules.
    const std::set<std::string> WITHOUT_RULES = {"flashback", "code", "sofaext", "wardrobeext1"};

    bool is_led_to(const std::string& place) {
        const auto& rooms = level().tables.room_names;
        return std::ranges::any_of(rooms, [&](const std::string& from) {
            const std::string gate = "g" + place.substr(0, 2) + "_" + game::short_name(from) + "_" +
                                     game::short_name(place);
            return from != place && scene.exists(gate);
        });
    }
};

TEST_P(EveryPlace, has_what_a_player_needs) {
    const auto& rooms = level().tables.room_names;
    for (const std::string& place : rooms) {
        const std::string room = game::short_name(place);
        const bool needs_gate = place != game::BOX_ROOM && place != rooms.front();
        EXPECT_TRUE(!needs_gate || is_led_to(place)) << "no gate leads to " << place;
        if (!place.starts_with("rm_")) continue;
        EXPECT_TRUE(scene.exists("spr_map_impl_" + room)) << place << " is not on the map";
        const std::string picture =
            level().profile.Miniature(place, level().profile.current_track());
        EXPECT_NE(window::find_picture(game.engine, picture), "")
            << place << " has no small picture";
    }
    for (const std::string& step : level().tables.progress_names) {
        const std::string place = game::short_name(step);
        const bool is_scene = std::ranges::count(rooms, "ho_" + place) > 0;
        if (step.starts_with("tutorial_") || step == game::BOX_STEP || is_scene) continue;
        EXPECT_NE(owner(step), "") << "no room of the level offers the step " << step;
        const bool needs_rules = step.starts_with("win_") && !WITHOUT_RULES.contains(place);
        EXPECT_TRUE(!needs_rules || game.engine.texts.has("ifo_" + place))
            << step << " has no rules";
        EXPECT_TRUE(!step.starts_with("use_") || game.engine.texts.has("bbt_need_" + place))
            << step << ": no text says what is needed there";
    }
}

/// A player who is stuck looks things up in the guide, by the names that the game shows.
TEST_P(EveryPlace, is_in_the_guide_and_so_is_every_item) {
    std::vector<std::string> pages;
    std::string steps;
    const auto book = game::read_guide_book(game.engine.asset("assets/guide/book_en.xml"));
    for (const auto& chapter : book.chapters)
        for (const auto& page : chapter.pages) {
            pages.push_back(page.place);
            for (const std::string& step : page.to_do) steps += step + '\n';
        }
    const auto name = [this](const std::string& object) {
        return game.engine.texts["pop_" + object];
    };
    const auto expect_page = [&](const std::string& place) {
        EXPECT_TRUE(std::ranges::any_of(pages, [&](auto& page) { return place.ends_with(page); }))
            << "the guide has no page for: " << place;
    };
    for (const std::string& room : level().tables.room_names)
        if (room.starts_with("rm_")) expect_page(name(game::short_name(room)));
    for (const std::string& thing : scene.children("level_inv_hub"))
        EXPECT_NE(steps.find(name(thing)), steps.npos)
            << "the guide does not mention " << name(thing);
    // "(one from the Attic, two from the Back Yard)" says on which pages to look.
    for (auto from = steps.find('('); from != steps.npos; from = steps.find('(', from + 1)) {
        std::istringstream bracket(steps.substr(from + 1, steps.find(')', from) - from - 1));
        for (std::string place; std::getline(bracket, place, ',');) expect_page(place);
    }
}

/// Checks the names in the remarks on ideas of the player (game/rules/ideas.h). All names of the
/// bonus chapter contain "ext", and no others do.
TEST_P(EveryPlace, that_the_remark_on_an_idea_names_exists) {
    const auto there = objects();
    for (const game::Idea& idea : game::ideas(game.engine.texts)) {
        const bool in_bonus = idea.remark.find("ext") != idea.remark.npos;
        if (in_bonus != (GetParam() == std::string("levelext"))) continue;
        for (const std::string& thing : idea.things) {
            const bool is_companion =
                std::ranges::count(level().tables.companions, thing, &game::Companion::name) > 0;
            EXPECT_TRUE(is_companion || scene.exists("inv_" + thing))
                << idea.remark << " names the item " << thing << ", which does not exist";
        }
        for (const std::string& place : idea.places) {
            const game::Idea only_there{{}, {}, {place}};
            EXPECT_TRUE(std::ranges::any_of(
                there,
                [&](const engine::Object* object) { return only_there.is_about(object->name); }))
                << idea.remark << " names " << place << ", which does not exist";
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Chapters, EveryPlace, testing::Values("level", "levelext"), level_name);

/// The menu and the replays have no story to play. Here all their places are entered.
class EveryStepOutsideTheStory : public EveryStepTest {};

TEST_P(EveryStepOutsideTheStory, uses_only_names_that_exist) {
    expect_offered(bindings());
    for (const std::string& place : scene.children(engine::hub::ROOM)) enter(place);
}

INSTANTIATE_TEST_SUITE_P(Levels, EveryStepOutsideTheStory, testing::Values("menu", "levelscr"),
                         level_name);

} // namespace
