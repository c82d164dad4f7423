#include "game/levels/levelext/rm_corridorext/sewing_case.h"

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_highlight.h"

namespace game {

namespace {

constexpr double PAUSE = 0.5; // after the third button

std::string picture(int button) {
    return "spr_sofaext_button_" + std::to_string(button);
}

} // namespace

void SewingCase::build() {
    for (int button = 1; button <= board.buttons(); ++button)
        on_click(*this, picture(button), [this, button] { press(button); });
}

void SewingCase::show_board() {
    for (int button = 1; button <= board.buttons(); ++button) {
        const bool up = !board.is_down(button);
        scene.set(picture(button), {{visible, up}, {input, up}});
    }
}

void SewingCase::show_hint() {
    hint_highlight.HintShowAnm(picture(board.missing().front()));
}

void SewingCase::press(int button) {
    if (!begin_move()) return;
    sound.SoundSfx("aud_press_button4");
    board.press(button);
    show_board();
    if (!board.wrong()) return moved();
    board.release_all();
    timers.StartTimer(PAUSE, [this] {
        sound.SoundSfx("aud_depress_button4");
        show_board();
        moved();
    });
}

void SewingCase::celebrate(Action end) {
    timers.StartTimer(PAUSE, std::move(end));
}

} // namespace game
