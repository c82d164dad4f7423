#include "game/places/pulses.h"

namespace game {

std::vector<engine::Keys> Liquid(double time, int count, double overlap) {
    const double length = time / ((1 - overlap) * count + overlap);
    std::vector<engine::Keys> pulses;
    for (int i = 0; i < count; ++i) {
        const double start = i * length * (1 - overlap);
        pulses.push_back({{0, ease_in_out, 0},
                          {start + 0.01, ease_in_out, 0},
                          {start + length / 2, ease_in_out, 1},
                          {start + length, ease_in_out, 0}});
    }
    return pulses;
}

engine::Keys Blinks(double time, int count, double strength) {
    engine::Keys keys;
    for (int beat = 0; beat <= 2 * count; ++beat)
        keys.push_back({time * beat / (2 * count), linear, beat % 2 * strength});
    return keys;
}

engine::Keys Glow(double time, double strength) {
    return {{0, linear, 0},
            {time / 2, linear, strength},
            {time, linear, strength},
            {1.5 * time, linear, 0},
            {1.8 * time, linear, 0}};
}

} // namespace game
