#include "game/places/pulses.h"

namespace game {

std::vector<engine::Keys> Liquid(double time, int count, double overlap) {
    const double length = time / ((1 - overlap) * count + overlap);
    std::vector<engine::Keys> pulses;
    for (int i = 0; i < count; ++i) {
        const double start = i * length * (1 - overlap);
        pulses.push_back(
            {{0, 3, 0}, {start + 0.01, 3, 0}, {start + length / 2, 3, 1}, {start + length, 3, 0}});
    }
    return pulses;
}

engine::Keys Blinks(double time, int count, double strength) {
    engine::Keys keys;
    for (int beat = 0; beat <= 2 * count; ++beat)
        keys.push_back({time * beat / (2 * count), 0, beat % 2 * strength});
    return keys;
}

} // namespace game
