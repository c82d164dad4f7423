// What happens in the rooms of the first act besides the steps themselves.
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/places/sequence.h"
#include "game/presentation/cursor.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_button.h"
#include "game/rules/hint_table.h"
#include "game/rules/smart_hint.h"
#include "tests/house/main_chapter.h"

#include <algorithm>
#include <array>

namespace {

using namespace game;

class RoomsTest : public MainChapterTest {
  protected:
    HintRecord record(const std::string& step) { return *level().hint.find(step); }
    void come_to_place_of(const std::string& step) {
        come_to(step, record(step).room, record(step).zz);
    }
    void use(const std::string& step) {
        const HintRecord where = record(step);
        level().interface.InventoryOpen();
        level().interface.InventoryShowObject(where.inv_obj);
        rest();
        ASSERT_TRUE(player.can_click(where.inv_obj));
        player.drag(where.inv_obj, where.use_place);
    }
    bool somebody_talks() { return scene.get("int_dialog_character", input) != 0; }
};

TEST_F(RoomsTest, a_used_thing_is_back_if_the_player_quits_during_the_conversation) {
    for (const char* step : {"use_thermos", "use_paper", "use_alexnote", "use_girlsdoll",
                             "use_goodbrooch", "use_moneybag"}) {
        SCOPED_TRACE(step);
        come_to_place_of(step);
        for (const char* time : {"at first", "after quitting"}) {
            use(step);
            EXPECT_TRUE(player.until([this] { return somebody_talks(); })) << time;
            EXPECT_FALSE(done(step)) << time;
            enter(record(step).room, record(step).zz);
        }
    }
}

TEST_F(RoomsTest, the_inventory_stays_away_while_a_film_leads_to_the_next_scene) {
    const struct {
        std::string step, film, next;
    } cases[] = {{"use_moneybag", "vid_entrypoint_vid_outro", "dlg_entrypoint_jack1"},
                 {"use_elf_sewingtable", "vid_workshop_outro", "dlg_workshop_jack2"},
                 {"use_jackalbum", "vid_newyard_jack_abigel", "vid_fight_vid_berta_turn"}};
    const auto shown = [this](const std::string& object) { return !scene.parent(object).empty(); };
    for (const auto& turn : cases) {
        SCOPED_TRACE(turn.step);
        come_to_place_of(turn.step);
        game.engine.calls.call(record(turn.step).room, turn.step);
        ASSERT_TRUE(player.until([&] { return shown(turn.film); }));
        rest();
        double seen = 0;
        EXPECT_TRUE(player.until([&] {
            seen = std::max(seen, scene.get("int_inventory", alp));
            return shown(turn.next);
        }));
        EXPECT_EQ(seen, 0);
    }
}

TEST_F(RoomsTest, a_place_says_what_it_needs_and_then_that_the_player_has_it) {
    const struct {
        std::string next_step, use, remark, asked_again;
    } cases[] = {{"get_cake", "use_cake", "need_cake", "need_cake"},
                 // the frozen Goody answers first
                 {"use_cake", "use_cake", "need_cake", "need_cake"},
                 // needs Goody, who is always there
                 {"use_elf_window", "use_elf_window", "need_elf_window", "need_elf_window"},
                 // the player has only three of the four pieces
                 {"get_lockpart4", "use_lockpart", "need_lockpart", "need_lockpart"},
                 {"use_lockpart", "use_lockpart", "need_lockpart", "have_it"}};
    for (const auto& [next_step, use, remark, asked_again] : cases) {
        SCOPED_TRACE(next_step);
        come_to(next_step, record(use).room, record(use).zz);
        for (const std::string& answer : {remark, asked_again, remark}) {
            player.click(record(use).use_place);
            rest();
            const std::string said = scene.get("txt_int_blackbartext", Words::text);
            EXPECT_TRUE(said.starts_with("bbt_" + answer)) << said;
        }
        EXPECT_EQ(game.engine.cursors.current(), CURSOR_USE)
            << "the pointer should show that the place answers";
        EXPECT_TRUE(player.can_click("obj_int_frame_subroom_button"));
    }
}

TEST_F(RoomsTest, an_open_note_makes_way_for_the_gift_and_the_knife) {
    come_to("use_giftknife_gift", "rm_hall");
    for (const char* thing : {"spr_hall_gift_small", "inv_gift"}) {
        player.click(thing);
        rest();
    }
    use("use_giftknife_gift");
    settle();
    EXPECT_TRUE(done("use_giftknife_gift"));
}

TEST_F(RoomsTest, the_name_of_a_thing_disappears_when_it_is_used) {
    come_to_place_of("use_cake");
    use("use_cake");
    EXPECT_FALSE(player.until([this] { return scene.get("int_popup", visible) != 0; }, 2));
}

TEST_F(RoomsTest, people_who_wait_answer_a_click) {
    for (const auto& [step, room, who, remark] :
         {std::array{"use_paints", "rm_shop", "obj_shop_michael_fig_broken", "michael_waits"},
          std::array{"use_scarf", "rm_mansion", "obj_mansion_alexwait1", "alex_waits"}}) {
        come_to(step, room);
        player.click(who);
        rest();
        EXPECT_EQ(scene.get("txt_int_blackbartext", Words::text), std::string("bbt_") + remark);
    }
}

TEST_F(RoomsTest, the_mansion_is_neither_heard_nor_seen_once_the_sled_has_left) {
    come_to_place_of("use_sled");
    use("use_sled");
    player.wait(3);
    for (const char* ambience : {"aud_mansion_env", "aud_alex_calls_chloe_env"})
        EXPECT_FALSE(game.engine.sounds.playing(Sound::path(ambience))) << ambience;
    ASSERT_TRUE(player.until([this] { return done("use_sled"); }));
    EXPECT_EQ(scene.get("rm_mansion", color_r), 0);
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_river");
    EXPECT_EQ(scene.get("rm_mansion", color_r), 1)
        << "the mansion should not stay dark for the way back";
}

TEST_F(RoomsTest, a_click_on_the_garland_does_not_lead_into_the_open_shop_below_it) {
    come_to("opn_shop", "rm_nearshop");
    (*level().profile.track("std"))["get_garland"] = {};
    enter("rm_nearshop", "");
    player.click(scene.place("spr_nearshop_garland"));
    rest();
    EXPECT_TRUE(player.can_click("spr_shopdoor_garland"));
}

TEST_F(RoomsTest, a_hint_knows_of_the_hungry_mouse_after_a_load_at_the_river) {
    come_to("use_bread", "rm_river");
    EXPECT_TRUE(level().smart_hint.IsOpen(record("use_bread")));
}

TEST_F(RoomsTest, a_hint_does_not_close_the_postcard_that_it_points_at) {
    come_to("clk_giftletter", "rm_hall");
    level().interface.ComplexInvShow("inv_complex_gift");
    rest();
    player.click("spr_gift_postal_11");
    rest();
    level().hint_button.ButtonHint_Click(true);
    rest();
    EXPECT_TRUE(player.can_click("gfx_gift_clk_giftletter_zone"));
}

TEST_F(RoomsTest, the_closed_puzzle_box_can_be_neither_skipped_nor_reset) {
    come_to("use_amuletelf1", "rm_entrypoint");
    for (const char* button : {"Skip", "Reset"}) game.engine.calls.call("mg_casket", button);
    rest();
    EXPECT_FALSE(done("win_casket1"));
}

TEST_F(RoomsTest, the_map_keeps_the_room_behind_the_credits) {
    come_to("win_citymg", "rm_cabinet");
    level().whereabouts.OpenScreen("rm_credits");
    rest();
    EXPECT_EQ(level().profile.track_common()["currentmaproom"], "rm_cabinet");
}

TEST_F(RoomsTest, a_remark_on_a_wrong_use_does_not_follow_the_player) {
    come_to("get_monogram", "rm_hall");
    level().remarks.WrongApply();
    rest();
    level().whereabouts.GotoRoom("rm_entrypoint");
    rest();
    EXPECT_EQ(scene.get("int_blackbartext_impl", alp), 0);
}

TEST_F(RoomsTest, a_new_task_makes_way_for_a_scene_and_for_a_game) {
    come_to("get_monogram", "rm_hall");
    for (const char* place : {"ho_sledge", "mg_citymg"}) {
        level().interface.SetTask("leveltask_1");
        player.wait(1);
        level().whereabouts.GotoRoom(place);
        rest();
        EXPECT_EQ(scene.get("obj_int_dialog_task", alp), 0) << place;
    }
}

TEST_F(RoomsTest, a_film_that_follows_another_at_once_is_seen_and_can_be_skipped) {
    come_to("get_monogram", "rm_hall");
    bool over = false;
    run(level(),
        {tell({.video = "vid_entrypoint_vid_outro"}), tell({.video = "vid_entrypoint_teleport"}),
         unlock()},
        [&] {
            over = true;
            EXPECT_EQ(scene.get("vid_entrypoint_teleport", engine::Property::color_r), 0)
                << "the film should be black by the time the room changes";
        });
    for (int film = 0; film < 2; ++film) {
        player.wait(1.5);
        player.click("obj_int_dialog_video_skip");
    }
    player.wait(0.5);
    EXPECT_TRUE(over);
}

TEST_F(RoomsTest, what_follows_a_skipped_film_waits_while_the_game_is_paused) {
    come_to("get_monogram", "rm_hall");
    bool over = false;
    run(level(), {tell({.video = "vid_entrypoint_vid_outro"}), unlock()}, [&] { over = true; });
    player.wait(1.5);
    player.click("obj_int_dialog_video_skip", 1);
    game.engine.to_background();
    game.engine.to_foreground();
    player.wait(1);
    EXPECT_FALSE(over) << "the story should wait behind the pause screen";
    player.click("obj_int_pause_pause");
    player.wait(1);
    EXPECT_TRUE(over);
}

} // namespace
