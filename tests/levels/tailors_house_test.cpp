// The tailor's house: its four puzzles, played by their rules with the mouse, and the mice.
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/levels/level/rm_secondfloor/cross.h"
#include "game/levels/level/rm_workshop/bells.h"
#include "game/presentation/character_dialog.h"
#include "game/presentation/cursor.h"
#include "game/rules/item_use.h"
#include "game/rules/puzzles.h"
#include "tests/house/main_chapter.h"

namespace {

using engine::Value;
using engine::Vec;

class TailorsHouse : public MainChapterTest {
  protected:
    Value kept(const std::string& step) { return level().progress.get(step, "state"); }
    void click(const std::string& thing) {
        player.click(thing);
        settle();
    }
    void slide(int tile, Vec by) {
        const Vec from = scene.place("spr_phonetable_" + std::to_string(tile));
        player.click(from, 1); // a click just before the drag
        game.engine.mouse_down(from);
        game.engine.mouse_up(from + by);
        settle();
    }
};

TEST_F(TailorsHouse, bells_of_the_same_tone_are_interchangeable) {
    come_to("win_sound", "rm_workshop", "zz_doortostreet");
    const auto swap = [this](int one, int other) {
        click(game::Bells::bell(one));
        click(game::Bells::bell(other));
    };
    swap(2, 2);
    EXPECT_EQ(kept("win_sound"), Value(game::Tune()))
        << "a second click on the same bell should not count as a move";
    swap(2, 13);
    enter("rm_workshop", "zz_doortostreet");
    for (const auto& [one, other] :
         {std::pair(6, 2), {12, 4}, {15, 5}, {8, 7}, {10, 8}, {1, 11}, {1, 12}}) {
        EXPECT_FALSE(done("win_sound"));
        swap(one, other);
    }
    EXPECT_TRUE(done("win_sound"));
    EXPECT_TRUE(player.can_click("grm_workshop_citystreets"));
}

TEST_F(TailorsHouse, the_angels_are_put_together) {
    come_to("win_angels", "rm_secondfloor", "zz_doortobedroom");
    const auto piece = [](int number) { return "spr_doortobedroom_" + std::to_string(number); };
    const Vec home = scene.place(piece(1));
    player.drag(piece(1), "anm_doortobedroom_anm_handle_idle");
    settle();
    EXPECT_EQ(scene.place(piece(1)), home) << "a piece dropped beside the picture should go back";
    player.drag(piece(1), piece(8));
    EXPECT_GT(scene.get(piece(1), game::pos_z), scene.get(piece(8), game::pos_z))
        << "the piece from the hand should not slip behind the other";
    settle();
    level().puzzles.ButtonReset_Click();
    settle();
    EXPECT_EQ(scene.place(piece(1)), home);
    for (const auto& [one, other] : {std::pair(1, 3), {2, 6}, {4, 7}, {5, 8}, {6, 7}, {7, 8}}) {
        EXPECT_FALSE(done("win_angels"));
        player.drag(piece(one), piece(other));
        settle();
        if (one == 4) enter("rm_secondfloor", "zz_doortobedroom");
    }
    EXPECT_TRUE(done("win_angels"));
    EXPECT_TRUE(player.can_click("gfx_doortobedroom_clk_doortobedroom_zone"));
}

TEST_F(TailorsHouse, the_figurines_open_their_box) {
    come_to("win_figures", "rm_secondfloor", "zz_floorshelfs");
    click("obj_floorshelfs_mmg_3");
    EXPECT_EQ(kept("win_figures"), Value({2, 1, 1, 1}));
    level().puzzles.ButtonReset_Click();
    settle();
    for (const char* figurine : {"1", "1", "2", "3", "3", "4"}) {
        EXPECT_FALSE(player.can_click("spr_floorshelfs_bulb"));
        click(std::string("obj_floorshelfs_mmg_") + figurine);
    }
    EXPECT_TRUE(player.can_click("spr_floorshelfs_bulb"));
}

TEST_F(TailorsHouse, tiles_slide_along_one_line_as_far_as_they_have_room) {
    come_to("win_tag", "rm_secondfloor", "zz_phonetable");
    click("gfx_phonetable_win_tag_zone");
    const Value start = game::Cross();
    for (const auto& [tile, by] :
         {std::pair<int, Vec>(1, {3, 3}), {1, {200, -100}}, {5, {73, 0}}, {4, {0, 100}}}) {
        slide(tile, by);
        EXPECT_EQ(kept("win_tag"), start) << "tile " << tile << " should not have moved";
    }
    const Vec up{0, -146}, down{0, 146}, left{-146, 0}, right{146, 0}, far_left{-400, 30};
    for (const auto& [tile, by] : {std::pair(5, down),
                                   {1, up},
                                   {2, up},
                                   {4, far_left},
                                   {3, down},
                                   {2, right},
                                   {5, right},
                                   {4, up},
                                   {3, left}}) {
        EXPECT_FALSE(done("win_tag"));
        slide(tile, by);
    }
    EXPECT_TRUE(player.can_click("spr_phonetable_pliers"));
}

TEST_F(TailorsHouse, each_puzzle_can_be_reset_and_skipped) {
    const struct {
        std::string step, room, zone;
        std::function<void()> move;
    } puzzles[] = {{"win_angels", "rm_secondfloor", "zz_doortobedroom",
                    [this] { player.drag("spr_doortobedroom_1", "spr_doortobedroom_8"); }},
                   {"win_figures", "rm_secondfloor", "zz_floorshelfs",
                    [this] { click("obj_floorshelfs_mmg_2"); }},
                   {"win_sound", "rm_workshop", "zz_doortostreet",
                    [this] {
                        click(game::Bells::bell(1));
                        click(game::Bells::bell(2));
                    }},
                   {"win_tag", "rm_secondfloor", "zz_phonetable", [this] {
                        click("gfx_phonetable_win_tag_zone");
                        slide(5, {0, 146});
                    }}};
    for (const auto& [step, room, zone, move] : puzzles)
        check_reset_and_skip(step, room, zone, move);
}

TEST_F(TailorsHouse, goody_and_hem_take_what_their_list_asks_for) {
    come_to("use_whitethreads", "rm_workshop", "zz_sewingtable");
    for (const auto& [thing, onto] :
         {std::pair("whitethreads", "obj_sewingtable_goody_action_zone"),
          {"goldenbuttons", "obj_sewingtable_bbt_hem"}}) {
        const std::string item = std::string("inv_") + thing;
        level().interface.InventoryOpen();
        level().interface.InventoryShowObject(item);
        rest();
        player.drag(item, onto);
        settle();
        EXPECT_TRUE(done(std::string("use_") + thing));
    }
}

TEST_F(TailorsHouse, goody_comes_back_once_when_the_coat_is_finished) {
    come_to("use_elf_sewingtable", "rm_workshop", "zz_sewingtable");
    player.drag(game::COMPANION, "gfx_sewingtable_elf_sewingtable_zone");
    ASSERT_TRUE(player.until([this] { return scene.parent("dlg_workshop_jack2") != ""; }, 30));
    rest();
    level().character_dialog.ContinueClick();
    EXPECT_TRUE(player.until([this] { return done("opn_newyard"); }));
    EXPECT_EQ(level().cursor.companion().form, game::Cursor::ELF);
    EXPECT_EQ(std::ranges::count_if(game.engine.journal.texts("sound"),
                                    [](const std::string& sound) {
                                        return sound.find("aud_doreturn") != sound.npos;
                                    }),
              1);
}

TEST_F(TailorsHouse, the_list_can_be_laid_down_again_if_the_player_quits_before_pin_comes) {
    come_to("use_list", "rm_workshop", "zz_sewingtable");
    game.engine.calls.call("rm_workshop", "use_list", {"inv_list"});
    ASSERT_TRUE(player.until([this] { return scene.parent("dlg_workshop_goody2") != ""; }));
    enter("rm_workshop", "zz_sewingtable");
    EXPECT_FALSE(done("use_list") || done("get_bell2"));
    EXPECT_TRUE(player.can_click("gfx_sewingtable_list_zone"));
    EXPECT_EQ(level().cursor.companion().form, game::Cursor::ELF);
}

TEST_F(TailorsHouse, the_mouse_stops_running_when_the_bedroom_is_left) {
    come_to("get_glue", "rm_bedroom");
    const std::string mouse = "anm_bedroom_anm_mouse";
    const Vec start = scene.get_place(mouse);
    const auto runs = [&] { return scene.get_place(mouse) != start; };
    EXPECT_TRUE(player.until(runs, 11));
    level().whereabouts.GotoRoom("rm_secondfloor");
    rest();
    EXPECT_FALSE(player.until(runs, 40));
}

} // namespace
