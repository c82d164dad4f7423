#include "game/rules/gates.h"

#include "game/core/app_messages.h"
#include "game/core/common.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/subroom.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"
#include "game/presentation/remarks.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

/// "zz" of "gzz_hall_cupboard".
std::string kind(const std::string& gate) {
    return gate.starts_with('g') ? prefix(gate).substr(1) : std::string();
}

} // namespace

Gates::Gates(const Services& services) : Module(services, "common_impl") {
    offer("Gate_MDown", &Gates::Gate_MDown);
    offer("Gate_MEnter", &Gates::Gate_MEnter);
    offer("Gate_MLeave", &Gates::Gate_MLeave);
    listen(Command_Game_Mode, [this](const auto&, const Value& record) {
        sparkles_ = record.at("mode") == 0;
        Sparkle();
    });
    offer("GateMouseEnter", &Gates::GateMouseEnter);
    offer("GateMouseLeave", &Gates::GateMouseLeave);
    for (const auto& [operation, to] :
         {std::pair{"GotoRm", "rm_"}, {"GotoHo", "ho_"}, {"GotoMg", "mg_"}, {"GotoZz", "zz_"}})
        engine.calls.add(name, operation, [this, to = std::string(to)](const Arguments& given) {
            const std::string place = to + as_text(given.at(0));
            to == "zz_" ? common.GotoSubRoom(place) : common.GotoRoom(place);
        });
}

// -- the player at a gate

void Gates::Gate_MDown(const std::string& gate, std::optional<Vec> zz_pos_beg) {
    if (!profile.replay().empty()) return go_back();
    if (interface.InCube()) return interface.CubeGoOut();
    const std::string to = kind(gate);
    const std::string target = to + "_" + last_piece(gate);
    if (to == "zz") common.GotoSubRoom(target, zz_pos_beg);
    if (to == "rm" || to == "mg" || to == "ho") common.GotoRoom(target);
}

void Gates::Gate_MEnter(const std::string& gate) {
    const std::string to = kind(gate);
    if (to == "rm" && profile.replay().empty()) {
        // The puzzle box stands in no room of its own: out of it is where the player came from.
        const bool in_cube = room.GetCurrent() == BOX_ROOM;
        const std::string origin = as_text(profile.track_common().value("currentroom", Value()));
        PopupShow(original(last_piece(in_cube ? origin : gate)));
    }
    Light(gate, true);
    cursor.ShCur(to == "rm"                               ? CURSOR_UP
                 : to == "zz" || to == "mg" || to == "ho" ? CURSOR_LOUPE
                                                          : CURSOR_DEFAULT);
    if (to == "zz") interface.SimonEnterZone(last_piece(gate));
}

void Gates::Gate_MLeave(const std::string& gate) {
    GateMouseLeave();
    interface.SimonLeaveZone();
    Light(gate, false);
}

void Gates::GateMouseEnter(int shape, const std::string& name) {
    engine.cursors.set(shape == CURSOR_NULL ? CURSOR_DEFAULT : shape);
    PopupShow(name);
}

void Gates::GateMouseLeave() {
    PopupHide();
    engine.cursors.set(CURSOR_DEFAULT);
}

void Gates::Light(const std::string& gate, bool on) {
    const std::string focus = gate + "_focus";
    if (!scene.exists(focus)) return;
    const double lit = scene.get(focus, alp);
    motion.animate(focus, alp, {{on ? std::sqrt(1 - lit) / 3 : lit, 2, double(on)}});
}

void Gates::Sparkle() {
    const std::string& place = room.GetCurrent();
    if (!place.starts_with("rm_")) return;
    for (const std::string& gate : scene.children(place)) {
        const std::string to = kind(gate), sparks = "fx_" + gate + "_sparkles";
        if (to != "zz" && to != "ho" && to != "mg") continue;
        const double size = to == "zz" ? 60 : 130;
        scene.create(sparks, Kind::particles, gate);
        scene.set(sparks, pos_xy, scene.to_object(where_to_click(engine, gate), gate));
        scene.set(sparks, {{width, size}, {height, size}, {visible, sparkles_}, {input, 0}});
    }
}

void Gates::go_back() {
    const std::string copy = piece(profile.replay(), 2);
    if (progress.CheckRequirements({"win_" + copy})) profile.RenewReplay(copy);
    profile.state()["is_scr"] = true;
    profile.state()["MOD_MASTERSCR_GOTO_ROOM"] = false;
    common.LevelSwitch("menu", "game");
}

void Gates::PopupShow(const std::string& name) {
    interface.PopupShow("pop_" + name);
}

void Gates::PopupHide() {
    interface.PopupHide();
}

// -- on every way

void Gates::GotoRoom(const std::string& to) {
    hint_highlight.DeleteHintFx();
    interface.DialogHintHide();
    if (to.starts_with("mg_"))
        interface.BBTHide(); // a game needs the whole picture
    else
        remarks.EndReply();
    // The map shows the player in the room from which he entered a scene or a minigame.
    if (to.starts_with("rm_") && !common.is_inmenunow() &&
        std::ranges::count(tables.room_names, to) > 0)
        profile.track_common()["currentmaproom"] = to;
}

void Gates::GotoSubRoom(const std::string& zone, std::optional<Vec> pos_beg) {
    hint_highlight.DeleteHintFx();
    subroom.Open(zone, pos_beg.value_or(engine.pointer.place()), {512, 350});
}

} // namespace game
