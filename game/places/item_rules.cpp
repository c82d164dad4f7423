#include "game/places/item_rules.h"

#include "game/interface/interface.h"
#include "game/presentation/port.h"

namespace game {

ItemRules::ItemRules(const Services& services) : Steps(services, "level_inv", Seen::everywhere) {}

void ItemRules::name_things() {
    constexpr char THINGS[] = "level_inv_hub";
    for (const std::string& item : scene.children(THINGS))
        scene.set(item, On::mouse_enter, [this, item] { interface.PopupShow("pop_" + item); });
    port.InventoryPopupInit(THINGS);
}

Act ItemRules::watch(const std::string& film) {
    return [=](const Services& s, Action next) { s.motion.play_video(film, std::move(next)); };
}

} // namespace game
