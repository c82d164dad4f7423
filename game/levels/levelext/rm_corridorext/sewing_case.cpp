#include "game/levels/levelext/rm_corridorext/sewing_case.h"

#include "game/places/sequence.h"

namespace game {

namespace {
constexpr double PAUSE = 0.5; // after the third button
}

void SewingCase::show_button(int button, bool down) {
    scene.set(handle(button), {{visible, !down}, {input, !down}});
}

void SewingCase::move_button(int, bool, Action end) {
    run(*this, {hear("aud_press_button4")}, std::move(end));
}

void SewingCase::let_up(const std::vector<int>&, Action end) {
    run(*this, {wait(PAUSE), hear("aud_depress_button4")}, std::move(end));
}

void SewingCase::celebrate(Action end) {
    run(*this, {wait(PAUSE)}, std::move(end));
}

} // namespace game
