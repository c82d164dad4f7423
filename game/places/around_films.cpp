#include "game/places/around_films.h"

#include "game/core/whereabouts.h"
#include "game/interface/interface.h"

namespace game {

Change hide_hud() {
    return [](const Services& s) { s.interface.HudSetVisible(false); };
}

Change show_hud() {
    return [](const Services& s) { s.interface.HudSetVisible(true); };
}

Change darken(std::string room) {
    return [=](const Services& s) {
        s.scene.set_color(room, {0, 0, 0});
        hide_hud().make(s);
    };
}

Change begin_dark(std::string room) {
    return [=](const Services& s) {
        darken(room).make(s);
        for (const std::string& widget : Interface::HUD)
            s.interface.WidgetSetVisible(widget, false, false);
    };
}

Change light_up(std::string room) {
    return [=](const Services& s) { s.scene.set_color(room, {1, 1, 1}); };
}

Change credits(std::string room) {
    return [=](const Services& s) {
        darken(room).make(s);
        s.whereabouts.OpenScreen("rm_credits");
    };
}

Change put_inventory_away() {
    return [](const Services& s) {
        s.interface.WidgetSetInput(InterfaceWidget_Inventory, false);
        s.interface.WidgetSetVisible(InterfaceWidget_Inventory, false);
    };
}

} // namespace game
