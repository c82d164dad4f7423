#include "game/rules/item_pieces.h"

#include "game/core/names.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/presentation/port.h"
#include "game/rules/plus_markers.h"

#include <algorithm>

namespace game {

std::string ItemPieces::item_of(const std::string& step) const {
    if (const auto other = others_.find(step); other != others_.end()) return other->second;
    const std::string part = short_name(step), thing = without_number(part);
    return part == thing || scene.exists("inv_" + part) ? "" : "inv_" + thing;
}

void ItemPieces::Arrived(const std::string& item) {
    scene.set(item, frame, scene.get(item, frame) + 1);
    ++arrived_[item];
    if (whole(item) && !scene.exists("inv_complex_" + short_name(item))) {
        scene.set(item, drag, 1);
        scene.set(item, On::mouse_down, [this, item] {
            interface.PopupShow("pop_" + item + "_all");
            port.ShowPopUp();
        });
    }
    plus_markers.CheckInvPlus();
}

bool ItemPieces::whole(const std::string& item) const {
    const auto arrived = arrived_.find(item);
    return arrived != arrived_.end() &&
           arrived->second == std::ranges::count_if(tables.progress_names, [&](const auto& step) {
               return (prefix(step) == "get" || others_.contains(step)) && item_of(step) == item;
           });
}

} // namespace game
