#include "game/levels/level/rm_jewelryshop/code_lock.h"

#include "game/presentation/sound.h"

namespace game {

namespace {

std::string key(int button) {
    return "spr_jewelryshowcase_key_" + std::to_string(button);
}

double y_of(int button, bool down) {
    constexpr int IN_A_ROW = 5;
    constexpr double UPPER_ROW = 86, LOWER_ROW = 132, SINKS = 6;
    return (button <= IN_A_ROW ? UPPER_ROW : LOWER_ROW) + (down ? SINKS : 0);
}

double brightness(bool down) {
    return down ? 0.6 : 1;
}

} // namespace

CodeLock::CodeLock(const Services& services)
    : PressPuzzle(services, "obj_jewelryshowcase_click_",
                  {.buttons = 10, .right = {2, 5, 8}, .order = Presses::Order::any}) {}

void CodeLock::stay_open() {
    show_solved();
    save();
}

void CodeLock::show_button(int button, bool down) {
    const double light = brightness(down);
    scene.set(key(button),
              {{pos_y, y_of(button, down)}, {color_r, light}, {color_g, light}, {color_b, light}});
}

void CodeLock::move_button(int button, bool down, Action end) {
    constexpr double TIME = 0.2;
    const double light = brightness(down);
    sound.SoundSfx(down ? "aud_press_button" : "aud_depress");
    motion.animate(key(button), color, {{TIME, linear, light, light, light}});
    motion.animate(key(button), pos_y, {{TIME, linear, y_of(button, down)}}, std::move(end));
}

} // namespace game
