#include "game/core/whereabouts.h"

#include "game/core/common.h"
#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/subroom.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/presentation/port.h"
#include "game/presentation/remarks.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/progress.h"

#include <algorithm>

namespace game {

Whereabouts::Whereabouts(const Services& services) : Module(services, "common") {
    offer("GotoRoom", &Whereabouts::GotoRoom);
    offer("CloseSubRoom", &Whereabouts::CloseSubRoom);
    engine.calls.add("common_impl", "Gate_MDown", this, &Whereabouts::Gate_MDown);
    // Ways that are not gates: GotoRm(hall) leads to "rm_hall".
    for (const auto& [operation, kind] :
         {std::pair{"GotoRm", "rm_"}, {"GotoHo", "ho_"}, {"GotoMg", "mg_"}})
        engine.calls.add("common_impl", operation,
                         [this, to = std::string(kind)](const Arguments& given) {
                             GotoRoom(to + as_text(given.at(0)));
                         });
    engine.calls.add("common_impl", "GotoZz",
                     [this](const Arguments& given) { GotoSubRoom("zz_" + as_text(given.at(0))); });
}

// -- where the player is

std::string Whereabouts::GetCurrentRoom() const {
    if (InCube()) return BOX_ROOM;
    return common.is_inmenunow() || places_.empty() ? "" : places_.front();
}

std::string Whereabouts::GetCurrentSubRoom() const {
    return subroom.GetCurrent();
}

bool Whereabouts::InCube() const {
    return room.GetCurrent() == BOX_ROOM;
}

std::string Whereabouts::GetNearest() const {
    const std::string close_up = interface.GetCurrentComplexInv();
    if (!close_up.empty()) return close_up;
    return IsInSubRoom() ? GetCurrentSubRoom() : room.GetCurrent();
}

// -- how the player gets elsewhere

void Whereabouts::Gate_MDown(const std::string& gate, std::optional<Vec> zz_pos_beg) {
    if (!profile.replay().empty()) return LeaveReplay();
    if (InCube()) return GoBack(); // the puzzle box belongs to no room
    const std::string kind = prefix(gate), to = last_piece(gate);
    if (kind == "gzz") GotoSubRoom("zz_" + to, zz_pos_beg);
    if (kind == "grm" || kind == "gmg" || kind == "gho") GotoRoom(kind.substr(1) + "_" + to);
}

void Whereabouts::GotoRoom(const std::string& to, bool dontsave) {
    if (!scene.exists(to)) return engine.journal.trace("no room '" + to + "'");
    close_what_is_open();
    if (!dontsave) places_.clear();
    std::erase(places_, to);
    places_.push_back(to);
    go();
}

std::string Whereabouts::GetWayBack() const {
    if (places_.size() > 1) return places_[places_.size() - 2];
    return common.is_inmenunow() ? "rm_menu" : GetMapRoom();
}

void Whereabouts::GoBack() {
    if (places_.size() < 2) return GotoRoom(GetWayBack());
    close_what_is_open();
    places_.pop_back();
    go();
}

/// To be called before `places_` changes: closing a close-up may make a step that leads elsewhere.
void Whereabouts::close_what_is_open() {
    interface.ComplexInvHide();
    CloseSubRoom();
}

void Whereabouts::OpenScreen(const std::string& screen) {
    if (!scene.exists(screen)) common.LoadRoom("menu", screen);
    GotoRoom(screen, true);
}

/// Goes to the last of `places_`.
void Whereabouts::go() {
    const std::string to = places_.back();
    if (!common.is_inmenunow()) {
        if (places_.size() == 1) Record(to);
        events.CallRoomEventHandlers(to);
    }
    interface.CheaterUpdateRoom(to);
    port.GrmLightOn(to);
    engine.bus.send(message::RESET_ZOOM);
    port.Scale(true);
    port.ClosePopup();
    hint_highlight.DeleteHintFx();
    interface.DialogHintHide();
    if (to.starts_with("mg_"))
        interface.ClearView();
    else
        remarks.EndReply();
    room.Switch(to);
}

void Whereabouts::GotoSubRoom(const std::string& zone, std::optional<Vec> pos_beg) {
    if (subroom.IsShown()) return;
    port.TapDown(0.5);
    engine.bus.send(message::RESET_ZOOM);
    port.Scale(false);
    port.ClosePopup();
    hint_highlight.DeleteHintFx();
    subroom.Open(zone, pos_beg.value_or(engine.pointer.place()), {512, 350});
    interface.CheaterUpdateSubroom(zone);
}

void Whereabouts::CloseSubRoom() {
    if (!IsInSubRoom()) return;
    port.TapDown(0.5);
    port.Scale(true);
    port.ClosePopup();
    subroom.Close();
    interface.CheaterUpdateSubroom("");
}

void Whereabouts::LeaveReplay() {
    const std::string copy = piece(profile.replay(), 2);
    if (progress.CheckRequirements({"win_" + copy})) profile.RenewReplay(copy);
    profile.state()["is_scr"] = true;
    profile.state()["MOD_MASTERSCR_GOTO_ROOM"] = false;
    common.LevelSwitch("menu", "game");
}

// -- what the profile keeps of it

void Whereabouts::GotoStartRoom(const std::string& room_name, bool forcibly) {
    Value& record = profile.track_common();
    const std::string saved = as_text(record["currentroom"]);
    if (forcibly || saved.empty()) return GotoRoom(room_name);
    if (!tables.has_room(GetMapRoom())) {
        record["currentmaproom"] = room_name;
        for (const std::string& first : tables.first_rooms)
            if (progress.IsEventDone("opn_" + short_name(first))) record["currentmaproom"] = first;
    }
    GotoRoom(tables.has_room(saved) ? saved : GetMapRoom());
}

void Whereabouts::Record(const std::string& room_name) {
    Value& record = profile.track_common();
    record["currentroom"] = room_name;
    if (room_name.starts_with("rm_") && tables.has_room(room_name))
        record["currentmaproom"] = room_name;
}

std::string Whereabouts::GetMapRoom() const {
    return as_text(profile.track_common().value("currentmaproom", Value()));
}

} // namespace game
