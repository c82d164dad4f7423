// The developers' console, in the build that has one.
#include "tests/house/house.h"

#include "game/levels/common/progress.h"
#include "game/levels/common/remarks.h"
#include "game/shared/profile_state.h"
#include "game/shared/room.h"
#include "game/tables.h"

#include <algorithm>

namespace {

using engine::Words;

constexpr int PAGE_UP = 33, PAGE_DOWN = 34, INSERT = 0, F12 = 123, PLUS = 187;

class CheaterTest : public HouseTest {
  protected:
    CheaterTest() {
        auto& edition = game.engine.configuration.edition;
        edition.cheats = edition.editor = true;
        reload();
    }

    void open_panel() { game.engine.bus.send(engine::message::REVIEW_KEY); }
    bool done(const std::string& step) { return level().progress.IsEventDone(step); }
    bool said(const std::string& line) {
        const auto lines = game.engine.journal.texts("trace");
        return std::ranges::find(lines, line) != lines.end();
    }
    std::string text(const std::string& object) { return scene.get(object, Words::text); }
};

TEST_F(HouseTest, has_no_console_where_cheats_are_off) {
    game.engine.key('Q');
    game.engine.bus.send(engine::message::REVIEW_KEY);
    EXPECT_FALSE(scene.exists("cheater"));
    EXPECT_FALSE(game.engine.calls.loaded("cheater"));
}

TEST_F(CheaterTest, a_click_in_the_list_makes_all_steps_up_to_it_or_takes_them_back) {
    open_panel();
    player.click("spr_cheater_progress_back");
    EXPECT_EQ(text("txt_cheater_progress_1"), "clk_drawer") << "what is done is left out";
    player.click("spr_cheater_progress_4");
    EXPECT_TRUE(done("get_key") && done("get_oil") && done("use_key"));
    EXPECT_FALSE(done("opn_kitchen"));
    EXPECT_TRUE(player.can_click("grm_hall_kitchen")) << "the room shows it at once";
    EXPECT_FALSE(scene.get("cheater_progress_list", game::visible) != 0);

    player.click("spr_cheater_progress_back");
    player.click("spr_cheater_progress_check_back");
    player.click("spr_cheater_progress_2"); // clk_drawer
    rest();
    EXPECT_TRUE(done("clk_drawer"));
    EXPECT_FALSE(done("get_key") || done("use_key"));
    EXPECT_FALSE(player.can_click("grm_hall_kitchen")) << "the chapter has started anew";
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

    game.engine.key(INSERT); // everything that comes before what the hero says he needs
    level().remarks.ShowBbt("need_coal");
    EXPECT_TRUE(done("use_oil_lamp"));
    EXPECT_FALSE(done("use_coal"));
}

TEST_F(CheaterTest, a_command_is_looked_up_and_nothing_else_is_run) {
    open_panel();
    player.click("spr_cheater_execute_back");
    const std::string wrong = "os.remove('x') or q"; // typed letters are no hotkeys
    player.type(wrong);
    game.engine.key('Q');
    game.engine.key(game.engine.ENTER);
    EXPECT_TRUE(said("ERROR console can't execute '" + wrong + "'"));
    EXPECT_FALSE(said("BotLog: BotStop"));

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

TEST_F(CheaterTest, marks_and_notes_last_until_the_screenshot) {
    const auto click_at = [&](engine::Vec at) {
        game.engine.mouse_down(at);
        game.engine.mouse_up(at);
    };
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

    click_at({200, 200}); // nothing is written there
    game.engine.key(F12);
    rest();
    EXPECT_FALSE(scene.exists("obj_cheater_review_field"));
    EXPECT_TRUE(player.can_click("gzz_hall_cupboard"));
}

TEST_F(CheaterTest, a_telephone_has_a_panel_for_fingers) {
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
    player.click("spr_dialog_cheater_progress_5");
    EXPECT_TRUE(done("use_key"));
}

} // namespace
