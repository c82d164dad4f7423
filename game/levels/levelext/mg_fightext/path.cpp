#include "game/levels/levelext/mg_fightext/path.h"

#include <algorithm>
#include <array>

namespace game::wool {

namespace {

constexpr Vec ROUND_1[] = {{195, 357}, {195, 545}, {60, 545},  {45, 300},  {60, 85},   {500, 110},
                           {940, 75},  {940, 175}, {700, 190}, {440, 170}, {440, 265}, {700, 275},
                           {940, 255}, {940, 350}, {700, 365}, {440, 345}, {440, 440}, {700, 450},
                           {940, 430}, {940, 530}, {620, 540}, {310, 525}};
constexpr Vec ROUND_2[] = {{865, 357}, {865, 545}, {975, 545}, {985, 300}, {970, 85},  {520, 110},
                           {90, 75},   {90, 175},  {350, 190}, {620, 170}, {620, 265}, {350, 275},
                           {90, 255},  {90, 350},  {350, 365}, {620, 345}, {620, 440}, {350, 450},
                           {90, 430},  {90, 530},  {420, 540}, {750, 525}};
constexpr Vec ROUND_3[] = {{385, 95},  {200, 105}, {40, 85},  {40, 185}, {220, 195}, {400, 175},
                           {400, 270}, {220, 280}, {40, 260}, {40, 355}, {260, 365}, {480, 345},
                           {480, 440}, {260, 450}, {40, 430}, {40, 530}, {260, 540}, {455, 525}};

std::vector<Vec> mirrored(std::span<const Vec> bends) {
    std::vector<Vec> other;
    for (const Vec bend : bends) other.push_back({1024 - bend.x, bend.y});
    return other;
}

Vec between(Vec a, Vec b, double part = 0.5) {
    return a + (b - a) * part;
}

} // namespace

Path::Path(std::span<const Vec> bends) : points_{bends.front()} {
    constexpr int STRETCHES = 40; // of a curve
    for (std::size_t i = 1; i + 1 < bends.size(); ++i) {
        const Vec bend = bends[i], in = between(bends[i - 1], bend),
                  out = between(bend, bends[i + 1]);
        for (int stretch = 0; stretch < STRETCHES; ++stretch) {
            const double part = 1.0 * stretch / STRETCHES;
            lead_to(between(between(in, bend, part), between(bend, out, part), part));
        }
    }
    lead_to(bends.back());
}

void Path::lead_to(Vec to) {
    for (double far; (far = distance(points_.back(), to)) >= 1;)
        points_.push_back(between(points_.back(), to, 1 / far));
}

Vec Path::at(double place) const {
    const double before = std::clamp(std::floor(place), 1.0, length() - 1);
    const auto next = static_cast<std::size_t>(before);
    return between(points_[next - 1], points_[next], place - before);
}

const std::vector<Path>& paths_of(int round) {
    static const std::array<std::vector<Path>, 3> PATHS = {
        {{Path(ROUND_1)}, {Path(ROUND_2)}, {Path(ROUND_3), Path(mirrored(ROUND_3))}}};
    return PATHS[round - 1];
}

} // namespace game::wool
