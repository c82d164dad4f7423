#include "game/rules/gates.h"

#include "game/core/app_messages.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/smart_hint.h"

#include <cmath>

namespace game {

namespace {

/// "zz" of "gzz_hall_cupboard".
std::string kind(const std::string& gate) {
    return gate.starts_with('g') ? prefix(gate).substr(1) : std::string();
}

} // namespace

Gates::Gates(const Services& services) : Module(services, "common_impl") {
    offer("Gate_MEnter", &Gates::Gate_MEnter);
    offer("Gate_MLeave", &Gates::Gate_MLeave);
    listen(Command_Game_Mode, [this](const auto&, const Value& record) {
        sparkles_ = record.at("mode") == Mode::casual;
        Sparkle();
    });
    offer("GateMouseEnter", &Gates::GateMouseEnter);
    offer("GateMouseLeave", &Gates::GateMouseLeave);
}

void Gates::Gate_MEnter(const std::string& gate) {
    const std::string to = kind(gate);
    if (to == "rm" && profile.replay().empty()) {
        // The puzzle box belongs to no room: its gate leads back to where the player came from.
        const bool in_cube = whereabouts.InCube();
        PopupShow(original(last_piece(in_cube ? whereabouts.GetWayBack() : gate)));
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
    motion.animate(focus, alp, {{on ? std::sqrt(1 - lit) / 3 : lit, ease_out, double(on)}});
}

void Gates::Sparkle() {
    const std::string& place = room.GetCurrent();
    if (!place.starts_with("rm_") || scene.get(place, input) == 0) return;
    smart_hint.SmartHint_Refresh();
    for (const std::string& gate : scene.children(place)) {
        const std::string to = kind(gate), sparks = "fx_" + gate + "_sparkles";
        if (to != "zz" && to != "ho" && to != "mg") continue;
        const std::string behind = to + "_" + last_piece(gate);
        const bool shown = sparkles_ && !smart_hint.SmartHint_GetNearestPrg_Behind(behind).empty();
        const double size = to == "zz" ? 60 : 130;
        if (!scene.exists(sparks)) {
            scene.create(sparks, Kind::particles, gate);
            scene.set(sparks, alp, 0);
        }
        scene.set(sparks, pos_xy, scene.to_object(where_to_click(engine, gate), gate));
        scene.set(sparks, {{width, size}, {height, size}, {input, 0}});
        motion.fade(sparks, shown, 0.5);
    }
}

void Gates::PopupShow(const std::string& name) {
    interface.PopupShow("pop_" + name);
}

void Gates::PopupHide() {
    interface.PopupHide();
}

} // namespace game
