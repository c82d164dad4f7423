#include "game/places/hover.h"

namespace game {

void on_hover(const Services& services, const std::string& object, Hover hover) {
    if (hover.light.empty() && services.scene.exists(object + "_focus"))
        hover.light = object + "_focus";
    const auto moves = [&](bool over) {
        return [&cursor = services.cursor, &motion = services.motion, hover, over] {
            cursor.ShCur(over ? hover.shape : CURSOR_DEFAULT);
            if (!hover.light.empty())
                motion.fade(hover.light, over ? hover.strength : 0, hover.seconds);
            if (hover.also) hover.also(over);
        };
    };
    services.scene.set(object, On::mouse_enter, moves(true));
    services.scene.set(object, On::mouse_leave, moves(false));
}

void on_click(const Services& services, const std::string& object, Action click, Hover hover) {
    services.scene.set(object, input, 1);
    services.scene.set(object, On::mouse_down, std::move(click));
    on_hover(services, object, std::move(hover));
}

} // namespace game
