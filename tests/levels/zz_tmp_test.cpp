#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/rules/hud_clicks.h"
#include "tests/house/main_chapter.h"
namespace {
using namespace game;
struct Tmp : MainChapterTest {};
TEST_F(Tmp, end) {
    for (auto [l, st, rm] : {std::tuple{"level", "clk_outro3", "mg_fight"},
                             {"levelext", "clk_outroext", "mg_fightext"}}) {
        go_on_in(l);
        do_steps_before(st);
        level().progress.SetEventDone(st);
        level().profile.track_common()["currentroom"] = rm;
        reload();
        rest();
        player.wait(3);
        EXPECT_EQ(level().room.GetCurrent(), "rm_credits");
        EXPECT_TRUE(level().profile.won(level().progress.current));
        player.wait(3);
        player.click("obj_credits_btn_quit");
        player.wait(4);
        EXPECT_EQ(level().room.GetCurrent(), "rm_menu");
    }
}
TEST_F(Tmp, away) {
    for (const char* l : {"level", "levelext"}) {
        go_on_in(l);
        for (auto rm : std::vector(level().tables.room_names)) {
            if (rm.starts_with("rm_") || rm == "mg_casket") continue;
            come_to("win_" + rm.substr(3), rm);
            player.wait(3);
            auto hud = [&] {
                std::string s = level().room.GetCurrent();
                for (auto o :
                     {"spr_int_inventory", "obj_int_button_hint_button",
                      "obj_int_button_skip_button", "obj_int_button_map", "obj_int_button_menu",
                      "obj_int_button_info", "obj_simon_cursor_drag", "obj_int_button_guide"})
                    s += scene.exists(o) && player.can_click(o) ? '1' : '0';
                return s + std::to_string(scene.get("int_inventory", visible));
            };
            auto before = hud();
            for (std::string k : {"rm_achievements", "rm_collectibles", "rm_credits"}) {
                level().common.OpenScreen(k);
                player.wait(2);
                level().common.GotoRoom(level().common.GetCurrentRoom());
                player.wait(4);
                EXPECT_EQ(hud(), before) << k;
            }
        }
    }
}
} // namespace
