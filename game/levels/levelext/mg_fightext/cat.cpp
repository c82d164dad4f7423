#include "game/levels/levelext/mg_fightext/cat.h"

#include <algorithm>
#include <utility>

namespace game::wool {

using std::to_string;

Vec Cat::place_in(int round) {
    constexpr Vec PLACES[] = {{300, 340}, {760, 320}, {500, 120}};
    return PLACES[round - 1];
}

void Cat::sit_in(int round) {
    scene.set(cat_, pos_xy, place_in(round));
    idle(round);
}

void Cat::idle(int round) {
    motion.play(cat_, "cat" + to_string(round) + "_static" + to_string(engine.random.whole(1, 2)),
                [=, this] { idle(round); });
}

Act Cat::leaps(int from, int to) const {
    constexpr double SECONDS = 1;
    const Vec start = place_in(from), end = place_in(to);
    const double top = std::min(start.y, end.y) - 60;
    return together(
        {play(cat_, "cat" + to_string(from) + "_" + to_string(to)),
         animate(cat_, pos_x, {{SECONDS, ease_in_out, end.x}}),
         animate(cat_, pos_y, {{SECONDS / 2, ease_out, top}, {SECONDS, ease_in, end.y}})});
}

void Cat::flinch() {
    if (!motion.animating(cat_, scale_xy))
        motion.animate(cat_, scale_xy, {{0.06, ease_out, 1.12, 0.86}, {0.25, ease_in_out, 1, 1}});
}

void Cat::laugh() {
    motion.play(cat_, "laughs");
}

void Cat::show_lives(int lives) {
    for (lives_ = Round::LIVES; lives_ > lives; --lives_)
        scene.set(life_ + to_string(lives_), alp, 0);
}

void Cat::lose_lives(int last) {
    if (last >= lives_) return;
    for (int each = std::exchange(lives_, last); each >= last; --each) {
        const std::string life = life_ + to_string(each);
        motion.animate(life, scale_xy, {{0.5, ease_out, 1.8, 1.8}});
        motion.animate(life, alp, {{0.5, linear, 0}});
    }
}

} // namespace game::wool
