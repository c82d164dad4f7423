// A fast player loses no move: one that is made while the previous one is still running counts,
// too. And a slow double click counts once where a second click would undo the first.
#include "game/core/room.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/rules/hint_table.h"
#include "game/rules/locks.h"
#include "tests/house/main_chapter.h"

namespace {

using engine::Action;

struct Move {
    std::string thing, onto = {}; // a click, or a drag
};
struct TwoMoves {
    const char *chapter, *step, *room, *zone, *opens;
    Move first, second;
};
void PrintTo(const TwoMoves& moves, std::ostream* out) {
    *out << moves.step;
}

class QuickHandsTest : public ChapterTest {
  protected:
    using ChapterTest::ChapterTest;

    /// Makes a move by its places, since no thing can be reached while something moves.
    void make(engine::Vec from, engine::Vec to) {
        game.engine.mouse_move(from);
        game.engine.mouse_down(from);
        player.wait(0.1);
        game.engine.mouse_move(to);
        game.engine.mouse_up(to);
        player.wait(0.05);
    }
    void press_twice(const std::string& button, double seconds_apart) {
        const engine::Vec at = scene.place(button);
        for (int press = 0; press < 2; ++press) {
            make(at, at);
            player.wait(seconds_apart - 0.15);
        }
    }
};

struct InAHurry : QuickHandsTest {
    InAHurry() : QuickHandsTest("level") {}
};

TEST_F(InAHurry, two_things_go_into_one_place_though_the_inventory_closes_their_gaps) {
    come_to("use_figurboy", "rm_shop", "zz_showcase");
    level().interface.InventoryOpen();
    level().interface.InventoryShowObject("inv_figurboy");
    rest();
    for (const std::string figure : {"figurboy", "figurwomen"}) {
        const engine::Vec from = scene.place("inv_" + figure);
        make(from, from); // many players click on a thing before they drag it
        make(from, scene.place("gfx_showcase_" + figure + "_zone"));
    }
    settle();
    EXPECT_TRUE(done("use_figurboy"));
    EXPECT_TRUE(done("use_figurwomen"));
}

TEST_F(InAHurry, a_double_click_opens_a_thing_and_does_not_close_it_again) {
    come_to("dlg_mansion_alex1", "rm_mansion");
    level().interface.InventoryOpen();
    level().interface.InventoryShowObject("inv_balerina");
    rest();
    const engine::Vec at = scene.place("inv_balerina");
    for (int click = 0; click < 2; ++click) make(at, at);
    rest();
    EXPECT_EQ(level().interface.GetCurrentComplexInv(), "inv_complex_balerina");
}

TEST_F(InAHurry, a_click_before_a_change_of_rooms_does_not_count_after_it) {
    come_to("use_mouseready", "rm_floor", "zz_chair");
    level().interface.InventoryOpen();
    level().interface.InventoryShowObject("inv_mouseready");
    rest();
    const engine::Vec menu = scene.place("obj_int_button_menu");
    player.drag("inv_mouseready", level().hint.find("use_mouseready")->use_place);
    while (level().room.GetCurrent() != "mg_labyrinth") make(menu, menu);
    rest();
    EXPECT_TRUE(player.can_click("spr_labyrinth_play"));
}

TEST_F(InAHurry, a_double_click_during_a_lock_counts_once) {
    come_to("win_cerber", "rm_newhall", "zz_cerber");
    const engine::Vec note = scene.place("obj_cerber_mmg_button_1");
    int level_of_first_head = 3;
    for (const bool waits_for_both : {true, false}) {
        level().locks.Lock(1);
        make(note, note);
        if (waits_for_both) make(note, note);
        level().locks.Lock(0);
        if (!waits_for_both) make(note, note);
        settle();
        EXPECT_EQ(level().progress.get("win_cerber", "state")[0], --level_of_first_head);
    }
}

TEST_F(InAHurry, a_button_can_be_pressed_again_while_it_is_still_moving) {
    come_to("win_cerber", "rm_newhall", "zz_cerber");
    press_twice("obj_cerber_mmg_button_1", 0.3);
    settle();
    EXPECT_EQ(level().progress.get("win_cerber", "state"), engine::Value({1, 1, 3}));
}

TEST_F(InAHurry, a_slow_double_click_does_not_undo_what_it_has_done) {
    come_to("use_postalcheck", "rm_entrypoint", "zz_mailbox");
    press_twice("gfx_mailbox_postalcheck_zone", 0.4);
    rest();
    EXPECT_EQ(scene.get("txt_int_blackbartext", game::Words::text), "bbt_need_postalcheck")
        << "the player has not read it yet";

    come_to("win_sound", "rm_workshop", "zz_doortostreet");
    press_twice("spr_doorstreet_mmg_bell_1", 0.4);
    rest();
    EXPECT_EQ(scene.get("spr_doorstreet_mmg_bell_1_choise", game::alp), 1);

    come_to("win_code", "rm_jewelryshop", "zz_jewelryshowcase");
    press_twice("obj_jewelryshowcase_click_1", 0.4);
    settle();
    EXPECT_EQ(level().progress.get("win_code", "state"), engine::Value({1}));

    come_to("win_cerber", "rm_newhall", "zz_cerber");
    press_twice("obj_int_button_info", 0.4);
    rest();
    EXPECT_EQ(scene.get("int_dialog", game::visible), 1);
    level().dialog.DialogWindowShow("options", "game");
    rest();
    press_twice("dialog_options_cursor", 0.4);
    EXPECT_TRUE(game.engine.settings.is(engine::Setting::system_cursor));
}

TEST_F(InAHurry, after_a_click_that_came_too_early_the_next_one_counts) {
    come_to("get_emerald", "rm_mansion", "zz_burrow");
    const engine::Vec emerald = scene.place("spr_burrow_emerald");
    enter("rm_mansion", "");
    level().whereabouts.GotoSubRoom("zz_burrow");
    player.wait(0.2); // it is still opening
    for (int click = 0; click < 2; ++click) {
        make(emerald, emerald);
        player.wait(0.25);
    }
    rest();
    EXPECT_TRUE(done("get_emerald"));
}

TEST_F(InAHurry, two_things_double_clicked_during_a_lock_are_both_taken) {
    come_to("get_emerald", "rm_mansion", "zz_burrow");
    level().locks.Lock(1);
    for (const char* thing : {"spr_burrow_emerald", "spr_burrow_magnet"})
        for (int click = 0; click < 2; ++click) make(scene.place(thing), scene.place(thing));
    level().locks.Lock(0);
    rest();
    EXPECT_TRUE(done("get_emerald"));
    EXPECT_TRUE(done("get_magnet"));
}

TEST_F(InAHurry, a_click_is_forgotten_if_the_lock_lasts_too_long) {
    come_to("get_emerald", "rm_mansion", "zz_burrow");
    const engine::Vec emerald = scene.place("spr_burrow_emerald");
    level().locks.Lock(1);
    for (int click = 0; click < 2; ++click) make(emerald, emerald);
    player.wait(4);
    level().locks.Lock(0);
    rest();
    EXPECT_FALSE(done("get_emerald"));
}

TEST_F(InAHurry, a_button_clicked_during_a_lock_works_however_long_it_lasts) {
    const auto press_early = [this](const char* button) {
        const engine::Vec at = scene.place(button);
        level().locks.Lock(1);
        make(at, at);
        player.wait(4.5);
        level().locks.Lock(0);
        rest();
    };
    come_to("win_labyrinth", "mg_labyrinth");
    press_early("grm_labyrinth_floor");
    EXPECT_EQ(level().whereabouts.GetNearest(), "rm_floor");
    level().whereabouts.GotoSubRoom("zz_chair");
    rest();
    press_early("obj_int_frame_subroom_button");
    EXPECT_EQ(level().whereabouts.GetNearest(), "rm_floor");
    press_early("obj_int_button_menu");
    EXPECT_TRUE(player.can_click("dialog_options_button_left"));
}

TEST_F(InAHurry, food_that_the_player_holds_while_the_hare_eats_is_eaten_too) {
    come_to("win_winterbalcony", "ho_winterbalcony");
    const auto food = [this](const char* key) {
        return *game.engine.pointer.reach(std::string("spr_winterbalcony_") + key);
    };
    const engine::Vec hare = scene.place("obj_winterbalcony_hare");
    const engine::Vec first = food("aaa"), second = food("bbb"), third = food("ddd");
    make(first, hare);
    make(second, hare);
    game.engine.mouse_move(third);
    game.engine.mouse_down(third);
    EXPECT_TRUE(player.until([this] { return scene.get("obj_int_lock", game::input) == 0; }));
    game.engine.mouse_move(hare);
    game.engine.mouse_up(hare);
    player.wait(4);
    EXPECT_EQ(scene.get("txt_winterbalcony_taskpanel", game::Words::param0), "9");
}

class QuickHands : public QuickHandsTest, public testing::WithParamInterface<TwoMoves> {
  protected:
    QuickHands() : QuickHandsTest(GetParam().chapter) {}

    Action hand(const Move& move) {
        const auto from = game.engine.pointer.reach(move.thing);
        EXPECT_TRUE(from) << move.thing;
        const engine::Vec to = move.onto.empty() ? *from : scene.place(move.onto);
        return [this, from = *from, to] { make(from, to); };
    }
    /// Makes both moves, and returns the board after them.
    engine::Value play(bool fast) {
        const TwoMoves& moves = GetParam();
        do_steps_before(moves.step);
        level().progress.set(moves.step, "state", {});
        enter(moves.room, moves.zone);
        if (*moves.opens) player.click(moves.opens);
        settle();
        const Action first = hand(moves.first), second = hand(moves.second);
        first();
        if (!fast) settle();
        after_one_ = level().progress.get(moves.step, "state");
        second();
        settle();
        return level().progress.get(moves.step, "state");
    }

    engine::Value after_one_;
};

TEST_P(QuickHands, lose_no_move) {
    const engine::Value slowly = play(false);
    EXPECT_NE(slowly, after_one_);
    EXPECT_EQ(play(true), slowly);
}

/// One for each kind of board that several games share, and one in which the board makes moves of
/// its own.
INSTANTIATE_TEST_SUITE_P(Boards, QuickHands,
                         testing::Values(TwoMoves{"level",
                                                  "win_angels",
                                                  "rm_secondfloor",
                                                  "zz_doortobedroom",
                                                  "",
                                                  {"spr_doortobedroom_1", "spr_doortobedroom_2"},
                                                  {"spr_doortobedroom_3", "spr_doortobedroom_4"}},
                                         TwoMoves{"level",
                                                  "win_showcase",
                                                  "rm_shop",
                                                  "zz_showcase",
                                                  "gfx_showcase_win_showcase_zone",
                                                  {"anm_showcase_anim_1"},
                                                  {"anm_showcase_anim_3"}},
                                         TwoMoves{"level",
                                                  "win_photowall",
                                                  "rm_cabinet",
                                                  "zz_photowall",
                                                  "",
                                                  {"spr_photowall_1", "spr_photowall_place_1"},
                                                  {"spr_photowall_2", "spr_photowall_place_2"}},
                                         TwoMoves{"level",
                                                  "win_code",
                                                  "rm_jewelryshop",
                                                  "zz_jewelryshowcase",
                                                  "",
                                                  {"obj_jewelryshowcase_click_1"},
                                                  {"obj_jewelryshowcase_click_2"}},
                                         TwoMoves{"levelext",
                                                  "win_tobalconyext",
                                                  "rm_seconfloorext",
                                                  "zz_tobalconyext",
                                                  "",
                                                  {"spr_tobalconyext_arrow_up_1"},
                                                  {"spr_tobalconyext_arrow_left_1"}},
                                         TwoMoves{"levelext",
                                                  "win_onboxext",
                                                  "mg_onboxext",
                                                  "",
                                                  "",
                                                  {"spr_onboxext_blue_22_7"},
                                                  {"spr_onboxext_blue_22_6"}}),
                         [](const auto& test) { return std::string(test.param.step); });

} // namespace
