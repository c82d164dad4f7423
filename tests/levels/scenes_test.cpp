// Every hidden-object scene, won by a player who does what its hints say, and again by itself.
#include "tests/house/house.h"

#include "game/core/app_messages.h"
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/rules/hint_button.h"
#include "game/rules/progress.h"

namespace game {

namespace {

/// A chapter that has nothing but one scene.
class OneScene : public Module {
  public:
    explicit OneScene(const Services& services) : Module(services, "onescene") {
        offer("Start", &OneScene::Start);
    }

  private:
    void Start(const std::string& scene_name) {
        interface.AddChapterWidgets();
        const std::string ho = short_name(scene_name);
        const bool bonus = ho.ends_with("ext");
        tables = {};
        tables.room_names = {scene_name};
        tables.progress_names = {"opn_" + ho, "win_" + ho};
        common.LevelLoad(bonus ? "levelext" : "level", bonus ? "ext" : "std", scene_name);
        scene.create(tables.exitroom[scene_name], Kind::group, hub::ROOM);
    }
};

const bool known = Modules::at<OneScene>("assets/levels/onescene/mod_onescene");

} // namespace

} // namespace game

namespace {

using game::Value;

struct Scene {
    const char* ho;
    int finds;
};

class HoSceneTest : public HouseTest, public testing::WithParamInterface<Scene> {
  protected:
    HoSceneTest() : HouseTest("menu") {}

    const std::string ho = GetParam().ho;

    void enter(const std::string& level_name, const std::string& room) {
        level().profile.state()["MOD_MASTERSCR_GOTO_ROOM"] = room; // for a replay
        level().common.LevelSwitch(level_name, room);
        rest();
        ASSERT_EQ(level().room.GetCurrent(), room);
    }

    void leave() {
        for (const std::string& way : scene.children(level().room.GetCurrent()))
            if (way.starts_with("grm_")) player.click(way);
        rest();
    }

    // -- a player who does what the hints say

    void play_on(int at_most = 80) {
        for (int moves = 0; moves < at_most && ends() == 0; ++moves) {
            const auto objects = hint();
            if (objects.empty())
                look_around();
            else if (finds() + 1 == GetParam().finds)
                press_twice(objects.front());
            else
                follow(objects);
            player.wait(5);
        }
    }
    int finds() {
        const std::string win = "win_" + game::short_name(level().room.GetCurrent());
        return static_cast<int>(level().progress.get(win, "found").size());
    }
    /// How often the scene has come to its end.
    std::ptrdiff_t ends() {
        return std::ranges::count(game.engine.journal.texts("sound"),
                                  "play assets/levels/common/audio/aud_win_ho sfx");
    }

    /// Finds the pairs under the fir tree: in their replay no hint opens a box.
    void open_presents() {
        const std::string thing = "spr_" + game::short_name(level().room.GetCurrent()) + "_";
        for (char letter = 'a'; letter <= 'l'; ++letter) {
            const std::string one = thing + std::string(3, letter) + "1",
                              other = thing + std::string(3, letter) + "2";
            while (!player.can_click(one) || !player.can_click(other))
                click_at(player.can_click(one) ? other : one);
            player.click(one);
            player.click(other);
            rest();
        }
    }

  private:
    /// Where a hint sparkles, other than on the panel.
    std::vector<std::string> hint() {
        std::vector<std::string> objects;
        const auto heard = game.engine.bus.subscribe(
            game::Command_Effect_ShowHoHint, [&](const std::string&, const Value& record) {
                for (const Value& spot : record["hint"])
                    if (!spot["itempanel"]) objects.push_back(spot["obj_name"]);
            });
        level().hint_button.ButtonHint_Click(true);
        return objects;
    }
    /// One thing belongs on the other, or each wants a click.
    void follow(const std::vector<std::string>& objects) {
        for (const std::string& part : objects)
            for (const std::string& place : objects)
                if (part != place && scene.get(part, game::drag) != 0)
                    return player.drag(part, place);
        for (const std::string& object : objects) click_at(object);
    }
    /// Or on what lies over it.
    void click_at(const std::string& object) {
        const engine::Vec place = scene.place(object);
        game.engine.mouse_down(place);
        game.engine.mouse_up(place);
        rest();
    }
    void press_twice(const std::string& object) {
        for (int press = 0; press < 2; ++press) game.engine.mouse_down(scene.place(object));
    }
    /// What has come to light without a hint.
    void look_around() {
        for (const std::string& thing : scene.children(level().room.GetCurrent()))
            if (thing.find("_pearl_") != std::string::npos && player.can_click(thing))
                return player.click(thing);
    }
};

TEST_P(HoSceneTest, is_won_by_its_hints_with_a_night_between) {
    enter("onescene", ho);
    play_on(8);
    const int before = finds();
    enter("onescene", ho);
    EXPECT_EQ(finds(), before);
    play_on();
    ASSERT_EQ(ends(), 1);
    player.click("obj_int_dialog_ho_button");
    rest();
    rest();
    EXPECT_TRUE(level().room.GetCurrent().starts_with("rm_"));
}

TEST_P(HoSceneTest, is_won_in_its_replay_which_changes_nothing) {
    Value& state = level().profile.state();
    const Value before = state["progress"]["std"];
    const std::string copy = ho + "scr", name = game::short_name(copy);
    enter("levelscr", copy);
    play_on(3);
    const int kept = finds();
    leave();
    EXPECT_TRUE(level().common.is_inmenunow());
    enter("levelscr", copy);
    EXPECT_EQ(finds(), kept);
    if (ho == "ho_underfirtreeho") open_presents();
    play_on();
    ASSERT_EQ(ends(), 1);
    player.click("obj_int_dialog_ho_button");
    rest();
    EXPECT_TRUE(level().common.is_inmenunow());
    EXPECT_EQ(state["progress"]["scr"]["win_" + name], (Value{{"done", 0}, {"start", 0}}));
    EXPECT_EQ(state["progress"]["scr"]["opn_" + name]["done"], 0);
    EXPECT_EQ(state["progress"]["std"], before);
}

INSTANTIATE_TEST_SUITE_P(All, HoSceneTest,
                         testing::Values(Scene{"ho_sledge", 12}, Scene{"ho_painthoext", 12},
                                         Scene{"ho_knightho", 12}, Scene{"ho_pearlsext", 12},
                                         Scene{"ho_underfirtreeho", 25}, Scene{"ho_elfho", 12}),
                         [](const auto& test) { return std::string(test.param.ho); });

} // namespace
