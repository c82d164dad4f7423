#include "game/interface/sliding_panel.h"

namespace game {

SlidingPanel::SlidingPanel(const Services& services, std::string name, const Slide& slide)
    : Widget(services, std::move(name)), slide_(slide) {
    scene.set(look, pos_y, slide_.hidden_y);
}

void SlidingPanel::slide_up(Action up) {
    motion.animate(look, pos_y, {{slide_.seconds, slide_.up, SHOWN_Y}}, std::move(up));
}

void SlidingPanel::slide_down(Action down) {
    motion.animate(look, pos_y, {{slide_.seconds, slide_.down, slide_.hidden_y}}, std::move(down));
}

void SlidingPanel::put_up() {
    motion.stop(look, pos_y);
    scene.set(look, pos_y, SHOWN_Y);
}

void SlidingPanel::open() {
    scene.set(name, {{active, 1}, {visible, 1}});
    slide_up([this] { scene.set(name, input, 1); });
}

void SlidingPanel::close(Action closed) {
    scene.set(name, input, 0);
    slide_down([this, closed = std::move(closed)] {
        scene.set(name, {{active, 0}, {visible, 0}});
        if (closed) closed();
    });
}

} // namespace game
