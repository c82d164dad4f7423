// The rooms of the first act, where more happens than one step after the other.
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/smart_hint.h"
#include "tests/house/main_chapter.h"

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

TEST_F(RoomsTest, who_quits_while_a_thing_is_answered_for_has_it_again) {
    for (const char* step : {"use_thermos", "use_paper", "use_alexnote", "use_girlsdoll",
                             "use_goodbrooch", "use_moneybag"}) {
        SCOPED_TRACE(step);
        come_to_place_of(step);
        for (const char* time : {"at first", "after he has quit"}) {
            use(step);
            EXPECT_TRUE(player.until([this] { return somebody_talks(); })) << time;
            EXPECT_FALSE(level().progress.IsEventDone(step)) << time;
            enter(record(step).room, record(step).zz);
        }
    }
}

TEST_F(RoomsTest, the_door_shows_what_it_wants) {
    for (const std::string thing : {"cake", "thermos"}) {
        come_to_place_of("use_" + thing);
        player.click("gfx_housedoor_" + thing + "_zone");
        rest();
        EXPECT_EQ(scene.get("txt_int_blackbartext", Words::text), "bbt_need_" + thing);
        EXPECT_TRUE(player.can_click("obj_int_frame_subroom_button"));
    }
}

TEST_F(RoomsTest, the_mansion_is_neither_heard_nor_seen_once_the_sled_is_off) {
    come_to_place_of("use_sled");
    use("use_sled");
    player.wait(3);
    for (const char* ambience : {"aud_mansion_env", "aud_alex_calls_chloe_env"})
        EXPECT_FALSE(game.engine.sounds.playing(Sound::path(ambience))) << ambience;
    ASSERT_TRUE(player.until([this] { return level().progress.IsEventDone("use_sled"); }));
    EXPECT_EQ(scene.get("rm_mansion", color_r), 0);
    rest();
    EXPECT_EQ(level().room.GetCurrent(), "rm_river");
    EXPECT_EQ(scene.get("rm_mansion", color_r), 1) << "for his way back";
}

TEST_F(RoomsTest, a_hint_knows_of_the_hungry_mouse_after_a_load_at_the_river) {
    come_to("use_bread", "rm_river");
    EXPECT_TRUE(level().smart_hint.IsOpen(record("use_bread")));
}

} // namespace
