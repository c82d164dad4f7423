#include "game/rules/smart_hint.h"

#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/rules/hint_table.h"
#include "game/rules/item_use.h"
#include "game/rules/progress.h"

#include <algorithm>

namespace game {

// -- what is left to do

void SmartHint::SmartHint_Init() {
    std::set<std::string> connected;
    for (const std::string& step : tables.progress_names) {
        const HintRecord* record = hint.find(step);
        if (!record) continue;
        const bool in_room = record->zz.empty();
        const std::string& place = in_room ? record->room : record->zz;
        if (!progress.IsEventDone(step)) smart_hint[place].push_back(step);
        const bool known = tables.has_room(record->room);
        if (!in_room && known && connected.insert(place).second)
            smart_hint_connections[record->room].push_back(place);
    }
}

void SmartHint::SmartHint_Refresh() {
    for (auto& [place, steps] : smart_hint)
        steps.erase(steps.begin(), std::ranges::find_if_not(steps, [this](const std::string& step) {
                        return progress.IsEventDone(step);
                    }));
    std::erase_if(smart_hint, [](const auto& entry) { return entry.second.empty(); });
}

// -- where the player is

std::string SmartHint::SmartHint_GetNearestPrg() {
    SmartHint_Refresh();
    const std::string close_up = interface.GetCurrentComplexInv();
    const std::string zone = whereabouts.GetCurrentSubRoom(), here = room.GetCurrent();
    if (close_up.empty() && zone.empty() && !here.starts_with("rm_"))
        return SmartHint_GetNearestPrg_InMgHo(here);
    const std::string step = close_up.empty() ? in_zone(zone) : first_possible(close_up);
    return step.empty() ? SmartHint_GetNearestPrg_InRoom(here) : step;
}

std::string SmartHint::in_zone(const std::string& zone) const {
    return gate_is_open(zone) ? first_possible(zone) : "";
}

std::string SmartHint::SmartHint_GetNearestPrg_InMgHo(const std::string& place) const {
    if (!gate_is_open(place)) return "";
    const std::string step = first_possible(place), win = "win_" + short_name(place);
    if (!step.empty()) return step;
    // No single step can be made there: what remains is to play the scene or minigame itself.
    const HintRecord* record = hint.find(win);
    return record && !progress.IsEventDone(win) && scene.get(record->zz_gate, input) != 0 ? win
                                                                                          : "";
}

std::string SmartHint::SmartHint_GetNearestPrg_Behind(const std::string& place) const {
    return place.starts_with("zz_") ? in_zone(place) : SmartHint_GetNearestPrg_InMgHo(place);
}

/// Steps in the room itself come first, then those behind its gates in the order of the story.
std::string SmartHint::SmartHint_GetNearestPrg_InRoom(const std::string& in_room) const {
    if (const std::string step = first_possible(in_room); !step.empty()) return step;
    const auto places = smart_hint_connections.find(in_room);
    if (places == smart_hint_connections.end()) return "";
    std::set<std::string> found;
    for (const std::string& place : places->second)
        found.insert(SmartHint_GetNearestPrg_Behind(place));
    const auto first = std::ranges::find_if(
        tables.progress_names, [&](const std::string& step) { return found.contains(step); });
    return first == tables.progress_names.end() ? "" : *first;
}

std::string SmartHint::SmartHint_GetNearestPrg_Full(const std::string& from) const {
    std::set<std::string> entered;
    return outwards(from, entered);
}

/// Looks into all neighbours before any room behind them.
std::string SmartHint::outwards(const std::string& from, std::set<std::string>& entered) const {
    entered.insert(from);
    if (const std::string step = SmartHint_GetNearestPrg_InRoom(from); !step.empty()) return step;
    Names next = neighbours(from);
    std::erase_if(next, [&](const std::string& other) { return entered.contains(other); });
    for (const std::string& other : next)
        if (const std::string step = SmartHint_GetNearestPrg_InRoom(other); !step.empty())
            return step;
    for (const std::string& other : next) {
        if (entered.contains(other)) continue;
        if (const std::string step = outwards(other, entered); !step.empty()) return step;
    }
    return "";
}

std::vector<std::string> SmartHint::neighbours(const std::string& of) const {
    Names rooms;
    for (const std::string& gate : scene.children(of))
        if (gate.starts_with("grm_") && scene.get(gate, input) != 0)
            rooms.push_back("rm_" + piece(gate, 3));
    return rooms;
}

// -- what can be done now

/// A click or a puzzle that has been begun counts as possible, even if its place takes no clicks.
std::string SmartHint::first_possible(const std::string& place) const {
    const auto steps = smart_hint.find(place);
    if (steps == smart_hint.end()) return "";
    const auto possible = std::ranges::find_if(steps->second, [&](const std::string& step) {
        if (progress.IsEventDone(step)) return false;
        const HintRecord& record = *hint.find(step);
        const bool begun =
            (record.type == "click" || record.type == "win") && progress.IsEventStart(step);
        return begun || IsOpen(record);
    });
    return possible == steps->second.end() ? "" : *possible;
}

bool SmartHint::IsOpen(const HintRecord& record) const {
    const auto takes_input = [this](const std::string& object) {
        return scene.get(object, input) != 0;
    };
    if (record.type == "get") return takes_input(record.get_obj);
    if (record.type == "use")
        return takes_input(record.use_place) && SmartHint_IsInvItemUsable(record.inv_obj);
    return (record.type == "click" || record.type == "win") && takes_input(record.use_place);
}

/// True if the gate that leads to the first step left in the place takes clicks.
bool SmartHint::gate_is_open(const std::string& place) const {
    const auto steps = smart_hint.find(place);
    return steps != smart_hint.end() &&
           scene.get(hint.find(steps->second.front())->zz_gate, input) != 0;
}

bool SmartHint::SmartHint_IsInvItemUsable(const std::string& item) const {
    if (item == COMPANION) return scene.exists(item) && scene.get(item, visible) != 0;
    return scene.exists("hub_int_inventory_" + short_name(item)) && scene.get(item, drag) != 0;
}

} // namespace game
