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

Act ItemRules::cross_fade(const std::string& before, const std::string& after, double seconds) {
    return [=](const Services& s, Action next) {
        run(s,
            {change(reveal({after})),
             meanwhile({animate(before, alp, {{0, linear, 1}, {seconds, ease_in, 0}})}),
             animate(after, alp, {{0, linear, 0}, {seconds, ease_out, 1}})},
            std::move(next));
    };
}

Act ItemRules::watch(const std::string& film) {
    return [=](const Services& s, Action next) { s.motion.play_video(film, std::move(next)); };
}

} // namespace game
