#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/levels/level/inv_deploy/items.h"

namespace game {

void MainItems::peters_diary() {
    in_item("piterdiary");
    const std::string book = "anm_piterdiary_anim", panel = "obj_piterdiary_panel",
                      dust = "pfx_complex_piterdiary_pm", charm = "spr_piterdiary_amuletelf4";
    offer("piterdiary_preopen", [this] { diary_.open(); });
    offer("piterdiary_preclose", [this] { diary_.close(); });
    offer("piterdiary_close", [this] {
        if (progress.IsEventDone("get_amuletelf4") && room.GetCurrent() == "rm_workshop")
            engine.calls.call("rm_workshop", "clk_workshopbertagoldvid");
    });
    step("use_diarykey")
        .acts({meanwhile({change(show({dust})), fade(dust, 0, 1, 0.3)})})
        .plays(book, "anim_open_book", "aud_use_diarykey_piterdiary")
        .ends(show({dust}), [this] { diary_.show_stage(); })
        .opens(show({"gfx_piterdiary_win_flashback_zone"}))
        .then([this, panel] {
            if (interface.GetCurrentComplexInv().empty()) return; // the back key has closed it
            diary_.open();
            run(*this, {fade(panel, 0, 1, 0.4)});
        });
    step("win_flashback")
        .hints([this] { diary_.hint(); })
        .acts({change(reveal({charm})), together({fade(panel, 1, 0, 0.4), fade(charm, 0, 1, 0.4)})})
        .ends(pose(book, "anim_list_5"), remove({panel}), [this] { diary_.show_stage(); })
        .opens(show({charm}))
        .then(say("win_flashback"));
    step("get_amuletelf4");
}

void MainItems::broken_figurine() {
    in_item("choppedfigure");
    const std::string figurine = "anm_choppedfigure_anm";
    step("use_firurepart")
        .plays(figurine, "use_firurepart", "aud_use_firurepart_choppedfigure")
        .ends(swap("inv_choppedfigure_back", "inv_choppedfigure_tr1"))
        .opens(show({"gfx_choppedfigure_glue_zone"}));
    step("use_glue")
        .plays(figurine, "use_glue", "aud_use_glue_choppedfigure")
        .ends(remove({figurine}), swap("inv_choppedfigure_tr1", "inv_choppedfigure_tr2"))
        .opens(show({"spr_choppedfigure_figure"}));
    step("get_figure");
}

/// Goody takes the duster and puts on an apron. She stays in the inventory until there is something
/// to dust.
void MainItems::feather_duster() {
    in_item("panicleofeathers");
    const std::string duster = "anm_panicleofeathers_anm",
                      goody = "spr_panicleofeathers_elfcleaner_1",
                      in_apron = "spr_panicleofeathers_elfcleaner",
                      taking = "vid_panicleofeathers_vid_goodie_get_panicle_81",
                      dressing = "vid_panicleofeathers_vid_goodie_cleaner_51",
                      close_up = "inv_complex_panicleofeathers";
    step("use_elf_panicleofeathers")
        .companion_stays()
        .acts({change(attach(taking, close_up)), cross_fade(duster, taking, 0.5),
               hear("aud_use_elf_panicleofeathers"), watch(taking), cross_fade(taking, goody, 0.2)})
        .ends(remove({duster, taking}), reveal({goody}),
              swap("inv_panicleofeathers_back", "inv_panicleofeathers_tr_1"))
        .opens(show({"gfx_panicleofeathers_apron_zone"}));
    step("use_apron")
        .begins(remove({goody}), attach(dressing, close_up))
        .acts({hear("aud_use_apron_panicleofeathers"), watch(dressing),
               cross_fade(dressing, in_apron, 0.2)})
        .ends(remove({dressing}), swap("inv_panicleofeathers_tr_1", "inv_panicleofeathers_tr_2"))
        .opens(show({in_apron}));
    step("get_elfcleaner");
}

void MainItems::mouse_message() {
    in_item("mousemessage");
    const std::string message = "anm_mousemessage_anim", list = "spr_mousemessage_list";
    step("clk_hoof2")
        .plays(message, "click_1", "aud_clk_hoof")
        .ends(swap("inv_mousemessage_back", "inv_mousemessage_st_1"))
        .opens(show({"gfx_mousemessage_clk_hoof_zone"}));
    step("clk_hoof")
        .plays(message, "click_2", "aud_clk_hoof")
        .ends(swap("inv_mousemessage_st_1", "inv_mousemessage_st_2"))
        .opens(bring_to_light({"spr_mousemessage_hoof"}));
    step("get_hoof")
        .ends(swap("inv_mousemessage_st_2", "inv_mousemessage_st_3"))
        .opens(show({"gfx_mousemessage_clk_loupe_zone"}));
    step("clk_loupe")
        .plays(message, "click_3", "aud_clk_hoof")
        .ends(swap("inv_mousemessage_st_3", "inv_mousemessage_st_4"))
        .opens(show({"gfx_mousemessage_loupe_zone"}));
    step("use_loupe")
        .plays(message, "anim_magnifier", "aud_use_loupe_mousemessage")
        .acts({change(reveal({list})), fade(list, 0, 1, 0.3)})
        .ends(remove({message}), swap("inv_mousemessage_st_4", "inv_mousemessage_st_5"))
        .opens(show({list}));
    step("get_list");
}

void MainItems::dog_collar() {
    in_item("collar");
    step("use_rope")
        .plays("anm_collar_anm", "use_rope", "aud_use_rope_collar")
        .ends(remove({"anm_collar_anm"}), swap("inv_collar_back", "inv_collar_st1"))
        .opens(show({"spr_collar_lead"}));
    step("get_lead");
}

void MainItems::tin_of_sweets() {
    in_item("candyprize");
    step("clk_candyprizeopen")
        .plays("anm_candyprize_anm", "open_candy", "aud_clk_candyprizeopen")
        .ends(swap("inv_candyprize_back", "inv_candyprize_tr1"),
              reveal({"inv_candyprize_tr2", "inv_candyprize_tr3"}))
        .opens(bring_to_light({"spr_candyprize_candy4", "spr_candyprize_wolf"}));
    step("get_candy4").ends(remove({"inv_candyprize_tr3"}));
    step("get_wolf").ends(remove({"inv_candyprize_tr2"}));
}

/// The scraps are put in place one by one, in their order.
void MainItems::torn_diploma() {
    in_item("torneddiplom");
    const std::string diploma = "anm_torneddiplom_anim";
    const auto scrap = [](int number) {
        return "gfx_torneddiplom_clk_diplomant_" + std::to_string(number) + "_zone";
    };
    step("use_diplompart")
        .plays(diploma, "use_diplom_piece", "aud_use_diplompart_torneddiplom")
        .ends(swap("inv_torneddiplom_back", "inv_torneddiplom_tr2"))
        .opens(show({scrap(1)}));
    constexpr int SCRAPS = 5;
    for (int i = 1; i <= SCRAPS; ++i) {
        const std::string number = std::to_string(i);
        Step& click = step("clk_diplomant_" + number)
                          .plays(diploma, "click_" + number, "aud_clk_diplom_piece_" + number);
        if (i < SCRAPS)
            click.opens(show({scrap(i + 1)}));
        else
            click.ends(swap("inv_torneddiplom_tr2", "inv_torneddiplom_tr3"))
                .opens(show({"gfx_torneddiplom_frame_zone"}));
    }
    step("use_frame")
        .plays(diploma, "use_frame", "aud_use_frame_torneddiplom")
        .ends(remove({diploma}), swap("inv_torneddiplom_tr3", "inv_torneddiplom_tr4"))
        .opens(show({"spr_torneddiplom_diplom"}));
    step("get_diplom");
}

/// Feather, ruby and bells in any order; the thread holds the feather and the bells.
void MainItems::plain_hat() {
    in_item("hatbase");
    const Requirements decorations = {"use_feather", "use_ruby", "use_bells", "use_needlthreads"};
    const Change finished = when(decorations, {show({"spr_hatbase_carnivalhat"})}),
                 to_sew =
                     when({"use_bells", "use_feather"}, {show({"gfx_hatbase_needlthreads_zone"})});
    const std::string feather = "anm_hatbase_anim_use_feathaer", ruby = "anm_hatbase_anim_use_ruby",
                      bells = "anm_hatbase_anim_use_bells",
                      thread = "anm_hatbase_anim_use_needle_thread";

    // Something lives in the hat, and stirs at a click until the first decoration is on.
    const Act stirs =
        if_untouched(decorations, {play("anm_hatbase_anim_idle", "click", "aud_xx_onthewall")});
    step("use_feather")
        .refuses({stirs})
        .plays(feather, "use_feathaer", "aud_use_feather_hatbase")
        .ends(reveal({"inv_hatbase_tr4"}))
        .opens(to_sew, finished);
    step("use_ruby")
        .refuses({stirs})
        .plays(ruby, "use_ruby", "aud_use_ruby_hatbase")
        .ends(reveal({"inv_hatbase_tr2"}))
        .opens(finished);
    step("use_bells")
        .refuses({stirs})
        .plays(bells, "use_bells", "aud_use_bells_hatbase")
        .ends(reveal({"inv_hatbase_tr3"}))
        .opens(to_sew, finished);
    step("use_needlthreads")
        .begins(swap(bells, thread))
        .plays(thread, "use_needle_thread", "aud_use_needlandtread_hatbase")
        .opens(finished);
    step("get_carnivalhat").ends(remove({feather, ruby, thread, "spr_hatbase_hat"}));
}

} // namespace game
