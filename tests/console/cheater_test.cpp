// The developers' console, in the build that has one.
#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/presentation/remarks.h"

#include <algorithm>
#include <fstream>

namespace {

using engine::Words;

constexpr int ALT = 18, PAGE_UP = 33, PAGE_DOWN = 34, DELETE = 46, INSERT = 0, F12 = 123,
              PLUS = 187;

class CheaterTest : public HouseTest {
  protected:
    CheaterTest() {
        auto& edition = game.engine.configuration.edition;
        edition.cheats = edition.editor = true;
        reload();
    }

    void open_panel() { game.engine.bus.send(engine::message::PANEL_KEY); }
    bool said(const std::string& line) {
        const auto lines = game.engine.journal.texts("trace");
        return std::ranges::find(lines, line) != lines.end();
    }
    std::string text(const std::string& object) { return scene.get(object, Words::text); }
};

TEST_F(HouseTest, has_no_console_where_cheats_are_off_whatever_the_players_files_say) {
    const engine::Value wish = {{"cheats", true}, {"edition", {{"cheats", true}}}};
    level().profile.state().update(wish);
    reload();
    for (const char* file : {"settings.json", "configuration.json"})
        std::ofstream(game.engine.folders.player / file) << wish;
    game::Game next_day(game.engine.folders);
    next_day.start();
    EXPECT_FALSE(next_day.engine.calls.loaded("cheater"));

    game.engine.key('Q');
    game.engine.bus.send(engine::message::PANEL_KEY);
    EXPECT_FALSE(scene.exists("cheater"));
    EXPECT_FALSE(game.engine.calls.loaded("cheater"));
}

TEST_F(CheaterTest, a_click_in_the_list_makes_all_steps_up_to_it_or_takes_them_back) {
    open_panel();
    player.click("spr_cheater_progress_back");
    EXPECT_EQ(text("txt_cheater_progress_1"), "clk_drawer")
        << "the list should leave out what is done";
    player.click("spr_cheater_progress_4");
    EXPECT_TRUE(done("get_key") && done("get_oil") && done("use_key"));
    EXPECT_FALSE(done("opn_kitchen"));
    EXPECT_TRUE(player.can_click("grm_hall_kitchen")) << "the room should show it at once";
    EXPECT_FALSE(scene.get("cheater_progress_list", game::visible) != 0);

    player.click("spr_cheater_progress_back");
    player.click("spr_cheater_progress_check_back");
    player.click("spr_cheater_progress_2"); // clk_drawer
    rest();
    EXPECT_TRUE(done("clk_drawer"));
    EXPECT_FALSE(done("get_key") || done("use_key"));
    EXPECT_FALSE(player.can_click("grm_hall_kitchen")) << "the chapter should start anew";
}

TEST_F(CheaterTest, a_long_list_has_pages_of_five_columns) {
    auto& steps = level().tables.progress_names;
    for (int extra = 1; extra <= 200; ++extra) steps.push_back("get_extra" + std::to_string(extra));
    for (const std::string& step : steps)
        (*level().profile.track("std"))[step] = {{"done", 0}, {"start", 0}};
    open_panel();
    player.click("spr_cheater_progress_back");
    EXPECT_FALSE(player.can_click("obj_cheater_progress_arrow_left"));
    EXPECT_TRUE(player.can_click("spr_cheater_progress_175"));
    EXPECT_FALSE(player.can_click("spr_cheater_progress_176"));
    player.click("obj_cheater_progress_arrow_right");
    EXPECT_TRUE(player.can_click("spr_cheater_progress_176"));
    EXPECT_FALSE(player.can_click("spr_cheater_progress_35"));
    player.click("obj_cheater_progress_arrow_left");
    EXPECT_TRUE(player.can_click("spr_cheater_progress_35"));
}

TEST_F(CheaterTest, a_click_on_a_room_leads_there) {
    open_panel();
    player.click("spr_cheater_room_back");
    player.click("spr_cheater_room_2");
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_kitchen");
    EXPECT_EQ(text("txt_cheater_current_room"), "rm_kitchen");
}

TEST_F(CheaterTest, keys_make_steps_and_take_them_back) {
    game.engine.key(PAGE_DOWN);
    game.engine.key(PAGE_DOWN);
    EXPECT_TRUE(done("clk_drawer") && done("get_key"));
    game.engine.key(PAGE_UP);
    EXPECT_TRUE(done("clk_drawer") && !done("get_key"));
    game.engine.key(PAGE_UP);
    EXPECT_FALSE(done("clk_drawer"));

    // From now on, a remark that the hero needs a thing makes all steps before its use.
    game.engine.key(INSERT);
    level().remarks.ShowBbt("need_coal");
    EXPECT_TRUE(done("use_oil_lamp"));
    EXPECT_FALSE(done("use_coal"));
}

TEST_F(CheaterTest, a_key_makes_all_steps_before_those_of_the_current_room) {
    level().whereabouts.GotoRoom("rm_kitchen");
    rest();
    game.engine.key(DELETE);
    EXPECT_TRUE(done("use_key") && done("use_oil_clock"));
    EXPECT_FALSE(done("get_coal")) << "the first step in the kitchen should still be open";
}

TEST_F(CheaterTest, the_menu_has_no_steps_to_make) {
    level().common.LevelSwitch("menu", "game");
    rest();
    game.engine.journal.clear();
    for (const int key : {PAGE_DOWN, PAGE_UP, DELETE}) game.engine.key(key);
    game.engine.calls.call("cheater", "Step");
    EXPECT_EQ(game.engine.journal.texts("trace").size(), 3u)
        << "only the three keys should be logged";
}

TEST_F(CheaterTest, a_tool_is_chosen_by_its_number_or_its_line) {
    game.engine.key('5');
    EXPECT_EQ(scene.get("gzz_hall_clock", game::visible), 1);
    for (const int key : {ALT, int('5'), int('6')}) game.engine.key(key);
    EXPECT_EQ(scene.get("gzz_hall_clock", game::visible), 0);
    EXPECT_EQ(text("txt_cheater_text_for_copy"), "");

    open_panel();
    player.click("spr_cheater_but");
    player.click("spr_cheater_but_tressel_Show_count_ho_without_hint");
    EXPECT_EQ(text("txt_cheater_text_for_copy"), "ho wh:all 0.nil,std 0,ext 0");
    player.click("spr_cheater_but_tressel_Get_all_puzzles");
    EXPECT_TRUE(level().profile.has_puzzle_piece(36));
}

TEST_F(CheaterTest, lists_what_has_ended_to_help_with_the_timing_of_sounds) {
    player.click("gzz_hall_cupboard");
    rest();
    player.click("gfx_cupboard_clk_drawer_zone");
    rest();
    level().remarks.ShowBbt("need_key");
    level().remarks.ShowBbt("need_nothing");
    EXPECT_EQ(text("txt_cheater_soundhelper_AnimPlay_1_1"), "open > 0.49");
    EXPECT_EQ(text("txt_cheater_soundhelper_ActionsDone_2_1"), "clk_drawer");
    EXPECT_EQ(text("txt_cheater_soundhelper_UsePlace_3_1"), "use_key");
    level().remarks.ReplyNeed("coal", true);
    level().remarks.ShowBbt("need_key");
    level().remarks.ReplyNeed("coal", true);
    EXPECT_EQ(text("txt_cheater_soundhelper_UsePlace_3_1"), "use_coal")
        << "the step should be listed even if the hero says that he has the thing already";
}

TEST_F(CheaterTest, a_command_is_looked_up_and_nothing_else_is_run) {
    open_panel();
    player.click("spr_cheater_execute_back");
    const std::string wrong = "os.remove('x') or q"; // typed letters are no hotkeys
    player.type(wrong);
    game.engine.key('Q');
    game.engine.key('I');
    game.engine.key(game.engine.ENTER);
    EXPECT_TRUE(said("ERROR console can't execute '" + wrong + "'"));
    EXPECT_TRUE(game.engine.pointer.drags_allowed) << "a typed Q should not start the bot";
    EXPECT_FALSE(level().profile.won("std"));

    player.click("spr_cheater_console_clear");
    player.type("rm_hall.clk_nothingя");
    player.click("spr_cheater_console_keyboard");
    player.click("spr_cheater_console_keyboard_keys_1_11", 1);
    player.click("spr_cheater_console_keyboard_keys_3_9");
    EXPECT_TRUE(said("ERROR console can't execute 'rm_hall.clk_nothing'"));
    EXPECT_FALSE(said("Code executed: rm_hall.clk_nothing"));

    player.click("spr_cheater_console_clear");
    player.type("rm_hall.clk_drawer(");
    player.click("spr_cheater_console_keyboard");
    player.click("spr_cheater_console_keyboard_keys_4_1");
    player.click("spr_cheater_console_keyboard_keys_2_6");
    EXPECT_EQ(text("ted_cheater_execute"), "rm_hall.clk_drawer()");
    player.click("spr_cheater_console_keyboard_keys_3_9");
    rest();
    EXPECT_TRUE(said("Code executed: rm_hall.clk_drawer()"));
    EXPECT_TRUE(done("clk_drawer"));
}

TEST_F(CheaterTest, the_marks_and_notes_of_a_review_last_until_its_screenshot) {
    const auto click_at = [&](engine::Vec at) {
        game.engine.mouse_down(at);
        game.engine.mouse_up(at);
    };
    open_panel();
    player.click("spr_cheater_execute_back"); // an open command line gets no letters of a note
    game.engine.key(F12);
    click_at({600, 300});
    player.type("a door");
    click_at({200, 200}); // one note after the other
    game.engine.key(game.engine.ENTER);
    EXPECT_EQ(text("txt_cheater_review_field_text_1"), "a door");
    EXPECT_EQ(scene.place("spr_cheater_review_field_back_1").x, 414);
    EXPECT_FALSE(scene.exists("spr_cheater_review_field_mark_2"));

    game.engine.mouse_down({600, 300});
    game.engine.mouse_move({500, 600});
    game.engine.key(PLUS);
    game.engine.mouse_up({500, 600});
    EXPECT_EQ(scene.place("spr_cheater_review_field_mark_1").y, 600);
    EXPECT_EQ(scene.get("spr_cheater_review_field_mark_1", game::scale_x), 1.1);

    click_at({200, 200}); // a note that stays empty
    game.engine.key(F12);
    rest();
    EXPECT_FALSE(scene.exists("obj_cheater_review_field"));
    EXPECT_TRUE(player.can_click("gzz_hall_cupboard"));
}

TEST_F(CheaterTest, a_telephone_has_a_touch_panel) {
    game.engine.platform.name = "android";
    reload();
    player.click("spr_dialog_cheater_visible");
    player.click("wnd_dialog_cheater_next");
    EXPECT_TRUE(done("clk_drawer"));
    player.wait(0.2);
    player.click("wnd_dialog_cheater_progress");
    player.wait(0.2);
    for (const char* letter : {"o", "i", "l"})
        player.click("wnd_cheater_ios_keyboard_" + std::string(letter));
    EXPECT_EQ(text("txt_dialog_cheater_keyboard_info"), "Found: 3");
    EXPECT_FALSE(player.can_click("spr_dialog_cheater_progress_21"))
        << "a row below the frame should take no clicks";
    player.click("spr_dialog_cheater_progress_3");
    EXPECT_TRUE(done("get_key"));

    level().whereabouts.GotoRoom("rm_kitchen");
    rest();
    player.click("wnd_dialog_cheater_progress");
    player.wait(0.2);
    player.drag("spr_dialog_cheater_scroll", "spr_dialog_cheater_visible");
    EXPECT_TRUE(player.can_click("spr_dialog_cheater_progress_21"));
    player.click("spr_dialog_cheater_progress_15");
    EXPECT_TRUE(player.can_click("grm_kitchen_cellar")) << "the room should show it at once";
}

} // namespace
