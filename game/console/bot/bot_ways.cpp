// How the bot finds its way. Gates tell which places are connected, and the story in which order
// they are first entered: so each place has a parent, from which it is first entered, and children.
#include "game/console/bot/bot.h"
#include "game/core/names.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"

#include <algorithm>

namespace game {

std::string Bot::BotMakeGate(const std::string& from, const std::string& to) const {
    return "g" + piece(to, 1) + "_" + piece(from, 2) + "_" + piece(to, 2);
}

/// True if the story enters `room1` before `room2`. A minigame has no step for that, and comes
/// last.
bool Bot::BotIsRoomChild(const std::string& room1, const std::string& room2) const {
    const auto opens = [this](const std::string& place) {
        return std::ranges::find(tables.progress_names, "opn_" + piece(place, 2));
    };
    return opens(room1) < opens(room2);
}

bool Bot::BotIsParentRoom(const std::string& of, const std::string& other) const {
    const auto found = run_.places.find(of);
    return found != run_.places.end() && found->second.parent == other;
}

void Bot::BotMakeGateConnections() {
    auto& places = run_.places;
    for (const std::string& here : tables.room_names) {
        if (prefix(here) != "rm") continue;
        places[here];
        for (const std::string& other : tables.room_names) {
            if (scene.exists(BotMakeGate(here, other)) && BotIsRoomChild(here, other)) {
                places[here].childs.push_back(other);
                places[other].parent = here;
            }
            if (scene.exists(BotMakeGate(other, here)) && BotIsRoomChild(other, here))
                places[here].parent = other;
        }
    }
}

/// Adds a zone to the children of its room, before all others.
void Bot::BotMakeZzGateConnections(const std::string& zone) {
    if (prefix(zone) != "zz" || run_.places.contains(zone)) return;
    const auto owner = std::ranges::find_if(tables.room_names, [&](const std::string& here) {
        return prefix(here) == "rm" && scene.exists(BotMakeGate(here, zone));
    });
    if (owner == tables.room_names.end()) return;
    run_.places[zone].parent = *owner;
    auto& childs = run_.places[*owner].childs;
    childs.insert(childs.begin(), zone);
}

/// The neighbour of `current` on the way to the target; "" if there is no way.
std::string Bot::BotGetConnectedZRM(const std::string& current, const std::string& target) {
    std::set<std::string> visited;
    for (const std::string& place : {current, target}) BotMakeZzGateConnections(place);
    return current == target ? target : search(current, target, visited);
}

/// Searches backwards from the target, until it reaches a neighbour of the current place.
std::string Bot::search(const std::string& current, const std::string& target,
                        std::set<std::string>& visited) const {
    const auto found = run_.places.find(target);
    if (found == run_.places.end()) return "";
    std::vector<std::string> neighbours = found->second.childs;
    if (!found->second.parent.empty()) neighbours.push_back(found->second.parent);
    for (const std::string& next : neighbours) {
        if (!visited.insert(next).second) continue;
        if (next == current) return target;
        if (const std::string way = search(current, next, visited); !way.empty()) return way;
    }
    return "";
}

bool Bot::BotExceptionHandler(const std::string& place) {
    return place == BOX_ROOM && whereabouts.GetCurrentRoom() != place &&
           engine.calls.call_if_offered("int_cube", "MouseDown");
}

bool Bot::BotTryGoTo(const std::string& place) {
    if (BotExceptionHandler(place)) return true;
    const std::string here = whereabouts.GetCurrentRoom();
    const std::string close_up = interface.GetCurrentComplexInv(),
                      zone = whereabouts.GetCurrentSubRoom();
    if (place == (close_up.empty() ? zone.empty() ? here : zone : close_up)) return false;
    if (!close_up.empty()) {
        BotInvComplexClose();
    } else if (!zone.empty()) {
        BotZzClose();
    } else if (here == BOX_ROOM) { // its gate leads to where the player came from
        BotTryObjClick("grm_casket_entrypoint", true);
    } else if (prefix(place) == "inv") {
        const std::string item = "inv_" + piece(place, 3);
        if (BotInvObjShow(item)) BotTryObjClick(item);
    } else if (const std::string next = BotGetConnectedZRM(here, place); !next.empty()) {
        BotTryObjClick(BotMakeGate(here, next), BotIsParentRoom(here, next));
    }
    return true;
}

} // namespace game
