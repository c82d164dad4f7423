#include "game/levels/level/inv_deploy/items.h"

namespace game {

void MainItems::umbrella() {
    in_item("umbrella");
    const std::string closed = "anm_umbrella_anm", opening = "vid_umbrella_vid_goody_umbrella_116",
                      goody = "spr_umbrella_elfumbrella";
    step("use_elf_umbrella")
        .companion_stays()
        .acts({change(attach(opening, "inv_complex_umbrella")), cross_fade(closed, opening, 0.4),
               film("inv_complex_umbrella", opening, "vid_goody_umbrella_116", {.stays = true}),
               cross_fade(opening, goody, 0.4)})
        .ends(remove({closed, opening}))
        .opens(show({goody}));
    step("get_elfumbrella");
}

void MainItems::unfinished_pipe() {
    in_item("pipebillet");
    const std::string pipe = "anm_pipebillet_anm";
    step("use_sandpaper")
        .plays(pipe, "use_sandpaper", "aud_use_sandpaper_pipebillet")
        .ends(swap("inv_pipebillet_back", "inv_pipebillet_tr_1"))
        .opens(show({"gfx_pipebillet_sharpteeth_pipebillet_zone"}));
    step("use_sharpteeth_pipebillet")
        .plays(pipe, "use_sharpteeth", "aud_use_sharpteeth_pipebillet")
        .ends(remove({pipe}))
        .opens(show({"spr_pipebillet_magicpipe"}));
    step("get_magicpipe");
}

void MainItems::casket_of_letters() {
    in_item("letterscasket");
    const std::string casket = "anm_letterscasket_anm";
    const Change empty =
        when({"get_hinrletter", "get_toytrain"}, {show({"gfx_letterscasket_abigailletter_zone"})});
    step("use_casketpart")
        .plays(casket, "use_casketpart", "aud_use_casketpart_letterscasket")
        .ends(swap("inv_letterscasket_closed", "inv_letterscasket_back"),
              reveal({"inv_letterscasket_tr_1"}))
        .opens(bring_to_light({"spr_letterscasket_hinrletter", "spr_letterscasket_toytrain"}));
    step("get_hinrletter").ends(remove({"inv_letterscasket_tr_3"})).opens(empty);
    step("get_toytrain").ends(remove({"inv_letterscasket_tr_2"})).opens(empty);
    step("use_abigailletter")
        .plays(casket, "use_abigailletter", "aud_use_abigailletter_letterscasket")
        .ends(remove({casket}))
        .opens(show({"spr_letterscasket_fullcasket"}));
    step("get_fullcasket");
}

/// The recipe comes first, and then what it asks for, in its order.
void MainItems::baking_tray() {
    in_item("bakingtray");
    const std::string tools[] = {"recipecookies", "humanform", "dough", "sugarspoon", "faceprint"};
    constexpr int LAST = 4;
    const auto look = [](int stage) {
        return "inv_bakingtray_" + (stage ? "tr_" + std::to_string(stage) : "back");
    };
    for (int i = 0; i <= LAST; ++i)
        step("use_" + tools[i])
            .plays("anm_bakingtray_anm", "use_" + tools[i], "aud_use_" + tools[i] + "_bakingtray")
            .ends(swap(look(i), look(i + 1)))
            .opens(show({i < LAST ? "gfx_bakingtray_" + tools[i + 1] + "_zone"
                                  : "spr_bakingtray_ovencookies"}));
    step("get_ovencookies");
}

void MainItems::clockwork_mouse() {
    in_item("clockworkmouse");
    const std::string mouse = "anm_clockworkmouse_anm";
    step("use_smallwheel")
        .plays(mouse, "use_smallwheel", "aud_use_smallwheel_clockworkmouse")
        .ends(swap("inv_clockworkmouse_back", "inv_clockworkmouse_tr_1"))
        .opens(show({"gfx_clockworkmouse_mousekey_zone"}));
    step("use_mousekey")
        .plays(mouse, "use_mousekey", "aud_use_mousekey_clockworkmouse")
        .ends(remove({mouse}), swap("inv_clockworkmouse_tr_1", "inv_clockworkmouse_tr2"))
        .opens(show({"spr_clockworkmouse_mouseready"}));
    step("get_mouseready");
}

void MainItems::oval_frame() {
    in_item("ovalframe");
    step("use_oldphoto")
        .plays("anm_ovalframe_anm", "use_photo", "aud_use_oldphoto_ovalframe")
        .ends(remove({"anm_ovalframe_anm"}), swap("inv_ovalframe_back", "inv_ovalframe_tr"))
        .opens(show({"spr_ovalframe_photoboy"}));
    step("get_photoboy");
}

/// The truck closes its flap when the thing behind it has been taken.
void MainItems::toy_truck() {
    in_item("childrenstruck");
    const std::string truck = "anm_childrenstruck_anm";
    step("use_nippers_childrenstruck")
        .plays(truck, "use_nippers", "aud_use_nippers_childrenstruck")
        .plays(truck, "open_cap")
        .ends(swap("inv_childrenstruck_back", "inv_childrenstruck_tr1"))
        .opens(bring_to_light({"spr_childrenstruck_stovepart"}));
    step("get_stovepart")
        .comes(Step::Comes::at_start)
        .plays(truck, "close_cap", "aud_truck_close")
        .ends(remove({truck}), swap("inv_childrenstruck_tr1", "inv_childrenstruck_tr2"))
        .opens(when({"get_truck"}, {}, {show({"spr_childrenstruck_truck"})}));
    step("get_truck");
}

} // namespace game
