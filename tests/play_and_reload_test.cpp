// A level keeps only which steps are done, and rebuilds everything else from them. So after any way
// through it, quitting and coming back must show what playing on would have shown.
#include "tests/house/house.h"

#include "game/interface/interface.h"
#include "game/levels/common/hint_table.h"
#include "game/levels/common/locks.h"
#include "game/levels/common/progress.h"
#include "game/shared/common.h"
#include "game/shared/events.h"
#include "game/shared/profile_state.h"
#include "game/shared/room.h"
#include "game/tables.h"

#include <algorithm>
#include <map>

namespace {

using engine::Object;
using engine::Words;

const std::vector<std::string> STORY_PANELS = {"int_dialog_character", "int_dialog_story"};

class PlayAndReload : public HouseTest, public testing::WithParamInterface<int> {
  protected:
    /// All that a person could tell apart of a thing: whether it is there, seen, open to clicks,
    /// and how it stands.
    std::string look(const Object& object) const {
        const bool plays = object.is(game::playing);
        std::string text = object.parent ? object.parent->name : "off the scene";
        for (const auto flag : {game::visible, game::active, game::input, game::drag})
            text += object.is(flag) ? " 1" : " 0";
        if (!object.is(game::visible)) return text;
        return text + " " + object.properties[Words::function] +
               (plays ? " moves" : " " + std::to_string(int(object[game::frame])));
    }

    using Looks = std::map<std::string, std::string>;
    void add_looks(const Object& object, Looks& looks) const {
        if (object.kind == engine::Kind::video) return; // figures idle as they like
        looks[object.name] = look(object);
        for (const Object* child : object.children) add_looks(*child, looks);
    }

    /// Of all places as they look when they are entered, and of what the player carries.
    Looks looks() {
        Looks all;
        const game::Services& now = level();
        std::vector<std::string> places = now.tables.room_names;
        for (const auto& place : places) now.events.CallRoomEventHandlers(place);
        for (const auto& [step, record] : now.hint.all())
            if (!record.zz.empty()) places.push_back(record.zz);
        for (const std::string& place : places)
            if (const Object* root = scene.find(place))
                for (const Object* child : root->children) add_looks(*child, all);
        for (const std::string& item : scene.children("level_inv_hub")) all[item] = "not found yet";
        return all;
    }

    /// What the player could do next with the mouse.
    std::vector<std::function<void()>> choices() {
        std::vector<std::function<void()>> found;
        const auto click = [&](const std::string& name) {
            if (player.can_click(name)) found.push_back([this, name] { player.click(name); });
        };
        for (const std::string& panel : STORY_PANELS) {
            click("obj_" + panel + "_input");
            click("obj_" + panel + "_skip");
        }
        if (!found.empty()) return found;
        const std::string zone = level().common.GetCurrentSubRoom();
        const std::string here = zone.empty() ? level().room.GetCurrent() : zone;
        for (const std::string& name : scene.children(here))
            if (name.starts_with("g") && name[3] == '_' && !name.starts_with("gfx")) click(name);
        if (!zone.empty()) found.push_back([this] { level().common.CloseSubRoom(); });
        for (const auto& [step, record] : level().hint.all()) {
            if (level().progress.IsEventDone(step)) continue;
            if (record.type == "get")
                click(record.get_obj);
            else if (record.type == "click")
                click(record.use_place);
            else if (player.can_click(record.inv_obj) && player.can_click(record.use_place))
                found.push_back([this, item = record.inv_obj, place = record.use_place] {
                    player.drag(item, place);
                });
        }
        return found;
    }

    /// Then nothing is kept of it yet.
    bool in_a_story() {
        return std::ranges::any_of(STORY_PANELS, [this](const std::string& panel) {
            return player.can_click("obj_" + panel + "_input");
        });
    }

    bool busy() {
        return scene.get("vid_cellar_dawn", game::playing) != 0 ||
               scene.get("obj_int_lock", game::input) != 0 ||
               scene.get("obj_int_lock_room", game::input) != 0 || level().locks.IsAnyCustomNow();
    }
};

TEST_P(PlayAndReload, agree) {
    engine::Random chance(static_cast<std::uint64_t>(GetParam()));
    for (int turn = 0; turn < 60; ++turn) {
        const auto possible = choices();
        ASSERT_FALSE(possible.empty()) << "nothing left to do in " << level().room.GetCurrent();
        possible[static_cast<std::size_t>(
            chance.whole(0, static_cast<int>(possible.size()) - 1))]();
        player.wait(1);
        ASSERT_TRUE(player.until([&] { return !busy(); })) << "the game takes no more input";
        player.wait(1);
        if (chance.whole(0, 4) != 0 || in_a_story()) continue;
        const Looks played = looks();
        reload();
        const Looks loaded = looks();
        for (const auto& [name, look] : played) {
            const auto found = loaded.find(name);
            EXPECT_EQ(look, found == loaded.end() ? "gone" : found->second) << name;
        }
        for (const auto& [name, look] : loaded)
            EXPECT_TRUE(played.contains(name)) << name << " is back: " << look;
        ASSERT_FALSE(HasFailure()) << "after turn " << turn;
    }
}

INSTANTIATE_TEST_SUITE_P(Ways, PlayAndReload, testing::Range(1, 20));

} // namespace
