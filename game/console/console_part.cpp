#include "game/console/console_part.h"

#include "game/presentation/cursor.h"

namespace game {

void ConsolePart::bind_hand(const std::string& object, Action over, Action left) {
    scene.set(object, On::mouse_enter, [this, over = std::move(over)] {
        cursor.ShCur(CURSOR_HAND);
        if (over) over();
    });
    scene.set(object, On::mouse_leave, [this, left = std::move(left)] {
        cursor.ShCur(CURSOR_DEFAULT);
        if (left) left();
    });
}

void ConsolePart::bind_button(const std::string& back, Action click, double red) {
    scene.set(back, On::mouse_down, std::move(click));
    bind_hand(
        back, [=, this] { scene.set(back, color_r, 0); },
        [=, this] { scene.set(back, color_r, red); });
}

} // namespace game
