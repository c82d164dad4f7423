#include "window/particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace window {

using engine::Rect;
using engine::Vec;

namespace {

constexpr double PI = std::numbers::pi;
constexpr engine::Color WHITE = {1, 1, 1}, GREY = {0.85, 0.85, 0.95}, AMBER = {1, 0.85, 0.5},
                        EMBER = {1, 0.62, 0.25}, GOLD = {1, 0.8, 0.25};

double fraction(double number) {
    return number - std::floor(number);
}

/// One of the particles in an area at a moment.
struct Seed {
    int number;
    const Rect& area;
    double clock;

    /// Between 0 and 1, and always the same for this particle.
    double chance(int which) const {
        return fraction(std::sin(12.9898 * (number + 1) + 78.233 * which) * 43758.5453);
    }
    /// Grows from 0 to 1 in that many seconds, and starts again.
    double age(double seconds) const { return fraction(clock / seconds + chance(0)); }
    double wobble(double pace) const { return std::sin(pace * clock + 7 * chance(1)); }
    Vec at(double x, double y) const { return {area.x + area.w * x, area.y + area.h * y}; }
};

Particle flake(const Seed& seed) {
    const double near = seed.chance(2), age = seed.age(seed.area.h / (28 + 34 * near));
    return {seed.at(seed.chance(3), age) + Vec{9 * seed.wobble(0.9), 0}, 8 + 9 * near,
            std::min(1.0, 5 * std::sin(PI * age)), WHITE};
}

Particle puff(const Seed& seed) {
    const double age = seed.age(4);
    return {seed.at(0.5 + 0.3 * age * seed.wobble(0.7), 1 - age),
            std::min(seed.area.w, seed.area.h) * (0.4 + 0.8 * age), 0.45 * std::sin(PI * age),
            GREY};
}

/// A spark of a fire; the first one is the glow of the flame itself.
Particle ember(const Seed& seed) {
    const double flicker = (seed.wobble(11) + seed.wobble(6.3)) / 2, age = seed.age(1.3);
    if (seed.number == 0)
        return {seed.at(0.5, 0.55), std::max(seed.area.w, seed.area.h) * (1.5 + 0.15 * flicker),
                0.4 + 0.14 * flicker, AMBER};
    return {seed.at(0.5 + (seed.chance(2) - 0.5) * (0.6 - 0.3 * age), 0.7 - 0.8 * age),
            std::min(14.0, seed.area.w / 4) * (1 - age / 2), std::sin(PI * age), EMBER};
}

Particle speck(const Seed& seed) {
    return {seed.at(seed.chance(2), seed.chance(3)) + Vec{seed.wobble(0.3), seed.wobble(0.43)} * 14,
            8 + 6 * seed.chance(4), 0.8 * std::sin(PI * seed.age(6)), AMBER};
}

Particle spark(const Seed& seed) {
    const double turn = 2 * PI * seed.number / 7 + 0.4 * seed.clock;
    const double far = 0.2 + 0.13 * std::sin(3 * turn + seed.clock);
    return {seed.at(0.5 + far * std::cos(turn), 0.5 + far * std::sin(turn)),
            std::min(14.0 + 4 * (seed.number % 3), std::min(seed.area.w, seed.area.h) / 3), 0.7,
            AMBER};
}

/// Lights up, goes out, and appears again elsewhere.
Particle star(const Seed& seed) {
    constexpr double SECONDS = 2.2;
    const double lives = seed.clock / SECONDS + 0.38 * seed.number;
    const int life = static_cast<int>(lives) % 100;
    const double light = std::sin(PI * fraction(lives));
    return {seed.at(seed.chance(2 * life), seed.chance(2 * life + 1)), 52 * light, light, GOLD,
            true};
}

using Effect = Particle (*)(const Seed&);

Effect effect_of(std::string_view name) {
    constexpr std::pair<std::string_view, Effect> WORDS[] = {
        {"sparkles", star}, {"snow", flake},  {"smoke", puff},   {"steam", puff},
        {"fire", ember},    {"flame", ember}, {"candle", ember}, {"dust", speck}};
    // Ignore the name of the place: "fx_snowman_sparks" are sparks, not snow.
    const std::string_view own =
        name.substr(std::min(name.find('_', name.find('_') + 1), name.size()));
    for (const auto& [word, effect] : WORDS)
        if (own.find(word) != own.npos) return effect;
    return spark;
}

int how_many(Effect effect, const Rect& area) {
    const auto one_in = [&](double pixels) { return static_cast<int>(area.w * area.h / pixels); };
    if (effect == flake || effect == speck) return std::clamp(one_in(9000), 7, 110);
    return effect == star ? std::clamp(one_in(2000), 2, 9) : 7;
}

} // namespace

std::vector<Particle> particles_of(std::string_view name, const Rect& area, double clock,
                                   bool few) {
    const Effect effect = effect_of(name);
    const int all = how_many(effect, area);
    clock += 0.37 * static_cast<double>(name.size()); // so that neighbours differ
    std::vector<Particle> particles;
    for (int number = 0; number < (few ? all / 2 : all); ++number)
        particles.push_back(effect({number, area, clock}));
    return particles;
}

} // namespace window
