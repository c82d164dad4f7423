// Every hidden-object scene, won by a player who does what its hints say, and again in its replay.
#include "tests/house/house.h"

#include "game/core/app_messages.h"
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"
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

class HoTest : public HouseTest {
  protected:
    HoTest() : HouseTest("menu") {}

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

    void come_back(const std::string& room) {
        level().whereabouts.GotoRoom(room);
        rest();
    }

    /// Clicks one thing after the other, and waits after each.
    void click(const std::string& start, std::initializer_list<const char*> ends) {
        for (const char* end : ends) {
            player.click(start + end);
            rest();
        }
    }

    int finds() {
        const std::string win = "win_" + game::short_name(level().room.GetCurrent());
        const Value words = level().progress.get(win, "ho_tasks");
        return static_cast<int>(level().progress.get(win, "found").size() +
                                std::count(words.begin(), words.end(), true));
    }
    std::ptrdiff_t heard(const std::string& sound) {
        return std::ranges::count(game.engine.journal.texts("sound"),
                                  "play assets/levels/common/audio/" + sound + " sfx");
    }
};

class HoSceneTest : public HoTest, public testing::WithParamInterface<const char*> {
  protected:
    const std::string ho = GetParam();

    // -- a player who does what the hints say

    void play_on(int at_most = 80) {
        for (int moves = 0; moves < at_most && ends() == 0; ++moves) {
            follow(hint());
            player.wait(5);
        }
    }
    /// Follows the hints to the end, but quits after each find.
    void play_for_days() {
        for (int moves = 0; moves < 80 && ends() == 0; ++moves) {
            const int before = finds();
            play_on(1);
            if (finds() != before && ends() == 0) enter("onescene", ho);
        }
    }
    /// How often the scene has ended.
    std::ptrdiff_t ends() { return heard("aud_win_ho"); }

    /// Adds impossible finds: one a second time, one of a task that does not exist, and one with
    /// the thing of another task.
    void damage_finds() {
        const std::string name = game::short_name(ho), thing = "spr_" + name + "_";
        Value found = level().progress.get("win_" + name, "found");
        if (!found.empty()) found.push_back(found.front());
        for (const char* task : {"zzz", "aaa"})
            found.push_back({{"task", task}, {"object", thing + "lll"}});
        level().progress.set("win_" + name, "found", found);
    }

    void take_prize() {
        ASSERT_EQ(ends(), 1);
        const std::string prize = scene.get("txt_int_dialog_ho_prize", engine::Words::text);
        EXPECT_TRUE(game.engine.texts.has(prize)) << "the prize has no name: " << prize;
        player.click("obj_int_dialog_ho_button");
    }
    bool can_open_something() {
        constexpr const char* WAYS[] = {"obj_int_button_map", "obj_int_button_guide",
                                        "obj_int_button_menu", "spr_int_inventory"};
        return std::ranges::any_of(WAYS, [this](const char* way) { return player.can_click(way); });
    }

    struct Ring {
        std::string object;
        engine::Vec at;
        bool was_there; // false while the object could not be clicked yet
    };
    /// Asks for a hint. Returns the rings that it shows, except those on the panel.
    std::vector<Ring> hint() {
        std::vector<Ring> rings;
        const auto heard = game.engine.bus.subscribe(
            game::Command_Effect_ShowHoHint, [&](const std::string&, const Value& record) {
                for (const Value& spot : record["hint"]) {
                    const std::string object = spot["obj_name"];
                    if (!spot["itempanel"])
                        rings.push_back({object,
                                         {spot["pos_x"], spot["pos_y"]},
                                         scene.get(object, game::input) != 0});
                }
            });
        level().hint_button.ButtonHint_Click(true);
        EXPECT_GT(level().interface.ButtonHintGetTime(), 0) << "the hint should have to recharge";
        if (!level().progress.is_replay()) return rings;
        // The panel shows less than the scene's own hint, which the player still remembers.
        const std::vector<Ring> of_panel = std::exchange(rings, {});
        const bool remembers =
            game.engine.calls.call_if_offered(level().room.GetCurrent(), "clk_hint");
        return remembers ? rings : of_panel;
    }

  private:
    /// Does what a hint shows: drags one thing onto the other, or clicks each.
    void follow(const std::vector<Ring>& rings) {
        for (const auto& [part, from, is_there] : rings)
            for (const auto& [place, to, is_open] : rings)
                if (part != place && scene.get(part, game::drag) != 0 && player.can_click(part)) {
                    player.drag(part, place);
                    EXPECT_NE(game.engine.cursors.current(), game::CURSOR_NULL)
                        << "the pointer should be shown again after a drag";
                    return look_at(rings);
                }
        for (const Ring& ring : rings) {
            player.click(ring.at);
            look_at(rings);
        }
    }
    void look_at(const std::vector<Ring>& rings) {
        rest();
        for (const auto& [object, at, was_there] : rings) {
            const bool gone =
                scene.get(object, game::input) == 0 || scene.get(object, game::alp) == 0;
            EXPECT_FALSE(was_there && gone && scene.exists("pfx_int_effects_ho_hint_" + object))
                << "the ring is still there, but " << object << " is gone";
        }
    }
};

TEST_P(HoSceneTest, is_won_by_its_hints_with_a_restart_in_between) {
    enter("onescene", ho);
    play_on(3);
    hint();
    leave();
    EXPECT_EQ(scene.children("int_effects_impl").size(), 0)
        << "the rings of the hint should go when the player leaves";
    come_back(ho);
    play_on(5);
    const int before = finds();
    damage_finds();
    enter("onescene", ho);
    EXPECT_EQ(finds(), before);
    play_on();
    take_prize();
    EXPECT_TRUE(player.until([this] { return can_open_something(); }));
    EXPECT_TRUE(level().room.GetCurrent().starts_with("rm_"))
        << "the player can open something before the way out of the scene, which would close it";
}

TEST_P(HoSceneTest, is_won_though_the_profile_has_lost_every_other_find) {
    const std::string win = "win_" + game::short_name(ho);
    enter("onescene", ho);
    play_on(3);
    level().progress.set(win, "state", {});
    enter("onescene", ho);
    play_on(8);
    const Value found = level().progress.get(win, "found");
    Value half = Value::array();
    for (std::size_t i = 1; i < found.size(); i += 2) half.push_back(found[i]);
    level().progress.set(win, "found", half);
    enter("onescene", ho);
    play_for_days();
    take_prize();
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
    play_on();
    take_prize();
    rest();
    EXPECT_TRUE(level().common.is_inmenunow());
    EXPECT_EQ(state["progress"]["scr"]["win_" + name], (Value{{"done", 0}, {"start", 0}}));
    EXPECT_EQ(state["progress"]["scr"]["opn_" + name]["done"], 0);
    EXPECT_EQ(state["progress"]["std"], before);
}

INSTANTIATE_TEST_SUITE_P(All, HoSceneTest,
                         testing::Values("ho_sledge", "ho_painthoext", "ho_knightho",
                                         "ho_pearlsext", "ho_underfirtreeho", "ho_elfho",
                                         "ho_musicansho", "ho_jewelryho", "ho_winterbalcony",
                                         "ho_train", "ho_icearbour", "ho_portalext",
                                         "ho_prizesext"),
                         [](const auto& test) { return std::string(test.param); });

// -- the rules that a player who follows the hints never meets

TEST_F(HoTest, notes_and_cards_can_be_clicked) {
    enter("onescene", "ho_sledge");
    EXPECT_TRUE(player.can_click("spr_sledge_note_small"));
    enter("onescene", "ho_underfirtreeho");
    click("spr_underfirtreeho_", {"card_small", "card_big", "card2_small"});
    EXPECT_TRUE(player.can_click("spr_underfirtreeho_card2_big"));
}

TEST_F(HoTest, no_film_of_grumpy_is_asked_for_once_he_has_gone) {
    enter("onescene", "ho_elfho");
    Value found;
    for (char task = 'a'; task < 'l'; ++task)
        found.push_back({{"item", "spr_elfho_" + std::string(3, task)}});
    level().progress.set("win_elfho", "found", found);
    enter("onescene", "ho_elfho");
    player.wait(10);
    EXPECT_TRUE(player.can_click("spr_elfho_lll"));
    for (const std::string& trace : game.engine.journal.texts("trace"))
        EXPECT_FALSE(trace.starts_with("no video to play")) << trace;
}

TEST_F(HoTest, the_next_thing_can_be_taken_when_the_snowball_has_hit_grumpy) {
    const auto is_visible = [this] {
        return std::ranges::any_of(scene.children("obj_elfho_enemy"), [](const std::string& child) {
            return child.starts_with("vid_");
        });
    };
    enter("onescene", "ho_elfho");
    player.click("spr_elfho_aaa");
    for (int moment = 0; moment < 60; ++moment) {
        player.wait(0.05);
        EXPECT_TRUE(is_visible()) << "he is missing at moment " << moment;
        EXPECT_EQ(player.can_click("spr_elfho_ccc"), finds() == 1);
    }
    EXPECT_EQ(finds(), 1);
}

TEST_F(HoTest, each_piece_of_armour_fits_its_own_side_only) {
    const std::string thing = "spr_knightho_", place = "obj_knightho_";
    enter("onescene", "ho_knightho");
    player.drag(thing + "ddd", place + "ccc_place");
    rest();
    EXPECT_EQ(finds(), 0);
    player.drag(thing + "ddd", place + "ddd_place");
    rest();
    EXPECT_EQ(finds(), 1);
}

TEST_F(HoTest, the_musicians_open_a_list_with_the_fifth_find_and_keep_it_open) {
    const std::string thing = "spr_musicansho_";
    enter("onescene", "ho_musicansho");
    EXPECT_EQ(scene.get("int_inventory", game::visible), 0);
    click(thing, {"sss", "ttt", "uuu", "vvv"});
    EXPECT_EQ(scene.get("txt_musicansho_counter_2", game::Words::text), "4/5");
    EXPECT_FALSE(player.can_click(thing + "mmm"));
    EXPECT_FALSE(player.can_click("obj_musicansho_ooo_unmark"));

    click(thing, {"www"});
    enter("onescene", "ho_musicansho"); // the player quits before the piano is mended
    click(thing, {"www"});
    player.wait(3);
    enter("onescene", "ho_musicansho");
    EXPECT_EQ(finds(), 6);
    EXPECT_FALSE(scene.exists(thing + "piano_brouken"));
    EXPECT_FALSE(player.can_click(thing + "ggg"));
    EXPECT_EQ(scene.get(thing + "ooo", game::input), 0);
    click("obj_musicansho_", {"ooo_unmark"});
    click(thing, {"ooo", "mmm"});
    EXPECT_EQ(finds(), 8);
    leave();
    EXPECT_EQ(scene.get("int_inventory", game::visible), 1);
}

TEST_F(HoTest, what_the_musicians_keep_locked_rattles_at_a_click) {
    enter("onescene", "ho_musicansho");
    click("spr_musicansho_", {"box", "piano"});
    EXPECT_EQ(heard("aud_xx_inv_box_and_keys"), 2);
}

TEST_F(HoTest, a_hint_asked_for_while_the_musicians_open_a_list_comes_afterwards) {
    enter("onescene", "ho_musicansho");
    click("spr_musicansho_", {"sss", "ttt", "uuu", "vvv"});
    const engine::Vec button = scene.place("obj_int_button_hint_button");
    int hints = 0;
    const auto subscription = game.engine.bus.subscribe(game::Command_Effect_ShowHoHint,
                                                        [&](const auto&, const auto&) { ++hints; });
    player.click("spr_musicansho_www");
    player.click(button);
    player.wait(5);
    EXPECT_EQ(hints, 1);
}

TEST_F(HoTest, a_jewel_waits_for_its_twin_only_while_both_are_in_view) {
    const std::string thing = "spr_jewelryho_";
    enter("onescene", "ho_jewelryho");
    click(thing,
          {"aaa", "bbb", "aaa1", "aaa1", "aaa", "arrow_down_left", "arrow_down_right", "aaa1"});
    EXPECT_EQ(finds(), 0); // after a wrong one, the same one, and a turn away
    click(thing, {"aaa1", "ddd", "arrow_down_left", "ddd1"});
    EXPECT_EQ(finds(), 1);
    enter("onescene", "ho_jewelryho");
    EXPECT_TRUE(player.can_click(thing + "eee1"));
    EXPECT_FALSE(scene.exists(thing + "ddd1"));
}

TEST_F(HoTest, each_animal_eats_its_own_food_and_gives_its_pieces_in_their_order) {
    enter("onescene", "ho_winterbalcony");
    for (const auto& [food, animal] : {std::pair{"aaa", "fox"},
                                       {"ggg", "hare"},
                                       {"fff", "hare"},
                                       {"lll", "fox"},
                                       {"aaa", "hare"}}) {
        player.drag(std::string("spr_winterbalcony_") + food,
                    std::string("obj_winterbalcony_") + animal);
        rest();
    }
    EXPECT_EQ(heard("aud_feed_fox_wrong"), 1);
    EXPECT_EQ(heard("aud_feed_rabbit_wrong"), 1);
    enter("onescene", "ho_winterbalcony");
    std::vector<int> pieces;
    for (int piece = 1; piece <= 12; ++piece)
        if (scene.get("spr_winterbalcony_seastar_2_p" + std::to_string(piece), game::visible) != 0)
            pieces.push_back(piece);
    EXPECT_EQ(pieces, (std::vector{7, 8, 12}));
    EXPECT_EQ(scene.get("txt_winterbalcony_taskpanel", game::Words::param0), "9");
}

TEST_F(HoTest, the_wagon_takes_back_what_the_player_holds_when_it_closes) {
    const std::string head = "spr_train_aaa";
    enter("onescene", "ho_train");
    ASSERT_TRUE(player.until([&] { return player.can_click("spr_train_closed"); }, 11));
    EXPECT_FALSE(player.can_click(head));
    click("spr_train_", {"closed"});
    game.engine.mouse_down(scene.place(head));
    EXPECT_EQ(game.engine.pointer.dragged(), head);
    player.wait(9);
    EXPECT_EQ(game.engine.pointer.dragged(), "");
    EXPECT_FALSE(player.can_click(head));
    EXPECT_FALSE(player.can_click("spr_train_eee")); // no bow without a head
}

TEST_F(HoTest, the_hint_to_wait_for_the_wagon_does_not_cover_it) {
    constexpr char WAGON[] = "spr_train_closed";
    Value found;
    for (const std::string task : {"bbb", "ccc", "ddd", "fff", "ggg", "hhh", "iii", "kkk"})
        found.push_back({{"task", task}, {"object", "spr_train_" + task}});
    enter("onescene", "ho_train");
    level().progress.set("win_train", "found", found);
    enter("onescene", "ho_train");
    level().hint_button.ButtonHint_Click(true);
    ASSERT_TRUE(player.until([&] { return scene.get(WAGON, game::input) != 0; }, 11));
    EXPECT_TRUE(player.can_click("grd_int_dialog")) << "the hint should stay until a click";
    EXPECT_EQ(game.engine.pointer.hit(scene.place(WAGON))->name, WAGON);
}

TEST_F(HoTest, the_train_and_a_paw_on_its_way_stop_when_the_player_leaves) {
    enter("onescene", "ho_train");
    ASSERT_TRUE(player.until([&] { return heard("aud_train_stop_305") == 1; }));
    player.drag("spr_train_iii", "spr_train_bear_body");
    leave();
    player.wait(40);
    EXPECT_EQ(heard("aud_train_start_200"), 0);
    come_back("ho_train");
    EXPECT_EQ(finds(), 0);
    player.drag("spr_train_iii", "spr_train_bear_body");
    rest();
    EXPECT_EQ(finds(), 1);
}

TEST_F(HoTest, the_tasks_behind_the_portal_come_in_order_and_quitting_undoes_a_half_done_one) {
    const std::string key = "obj_portalext_taskpanel_bbb", lock = "obj_portalext_bbb_zone";
    enter("onescene", "ho_portalext");
    EXPECT_FALSE(player.can_click("obj_portalext_ccc"));
    EXPECT_FALSE(player.can_click(key));
    click("", {"obj_portalext_aaa", "spr_portalext_aaa"});
    const engine::Vec home = scene.place(key);
    player.drag(key, "obj_portalext_ddd_zone");
    EXPECT_NE(scene.place(key), home) << "it should fly back, not jump";
    rest();
    EXPECT_EQ(scene.place(key), home);
    player.drag(key, lock);
    rest();
    EXPECT_TRUE(player.can_click("spr_portalext_bbb"));
    enter("onescene", "ho_portalext");
    EXPECT_FALSE(player.can_click("spr_portalext_bbb"));
    EXPECT_TRUE(player.can_click(key));
    EXPECT_EQ(scene.get("fx_portalext_task_1", game::visible), 1);
    EXPECT_EQ(scene.get("fx_portalext_task_2", game::visible), 0);
}

TEST_F(HoTest, a_hit_target_waits_for_its_twin_while_its_own_drum_shows_it) {
    const std::string thing = "spr_prizesext_";
    enter("onescene", "ho_prizesext");
    click(thing, {"fff", "ddd", "lll", "focus_3", "focus_3", "fff", "fff"});
    EXPECT_EQ(finds(), 0); // after a wrong one, a turn away, and the same one
    click(thing, {"ddd", "focus_3", "jjj"});
    EXPECT_EQ(finds(), 1);
    enter("onescene", "ho_prizesext");
    EXPECT_TRUE(player.can_click(thing + "kkk"));
    EXPECT_FALSE(scene.exists(thing + "jjj"));
}

TEST_F(HoTest, a_slow_double_click_picks_the_half_of_a_pair_once) {
    const std::tuple<const char*, std::vector<const char*>> pairs[] = {
        {"jewelryho", {"ddd", "arrow_down_left", "ddd1"}},
        {"underfirtreeho", {"box_1_cover", "box_5_cover", "kkk2", "kkk1"}},
        {"prizesext", {"ddd", "focus_3", "jjj"}}};
    for (const auto& [ho, things] : pairs) {
        enter("onescene", std::string("ho_") + ho);
        for (const std::string thing : things) {
            const engine::Vec at = scene.place("spr_" + (ho + ("_" + thing)));
            player.click(at, 1);
            player.wait(0.25);
            player.click(at, 1);
            rest();
        }
        EXPECT_GT(finds(), 0) << ho;
    }
}

TEST_F(HoTest, the_aiming_mark_replaces_the_pointer_where_the_player_can_shoot) {
    enter("onescene", "ho_prizesext");
    for (const auto& [place, shoots] : {std::pair{"spr_prizesext_2", true},
                                        {"grm_prizesext_nearcastleext", false},
                                        {"spr_prizesext_fff", true},
                                        {"obj_int_button_menu", false},
                                        {"spr_prizesext_2", true}}) {
        player.hover(place);
        EXPECT_EQ(scene.get("spr_prizesext_aim", game::visible), shoots) << place;
        EXPECT_EQ(game.engine.cursors.current() == game::CURSOR_NULL, shoots) << place;
    }
}

TEST_F(HoTest, the_mistletoe_of_the_painting_can_be_used_only_with_that_of_the_sofa) {
    for (const bool has_other : {false, true}) {
        start_in("levelext");
        take_up_at("opn_painthoext");
        (*level().profile.track("ext"))["get_mistletoeext1"]["done"] = int{has_other};
        reload();
        click("gho_corridorext_", {"painthoext"});
        for (char letter = 'a'; letter <= 'l'; ++letter)
            player.click("spr_painthoext_" + std::string(3, letter));
        rest();
        click("obj_int_dialog_ho_", {"button"});
        rest();
        EXPECT_EQ(scene.get("inv_mistletoeext", game::drag), has_other);
    }
}

} // namespace
