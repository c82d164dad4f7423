#include "game/levels/levelext/mg_fightext/path.h"

#include <algorithm>

namespace game::wool {

namespace {

constexpr Vec ROUND_1[] = {{195, 357}, {195, 545}, {60, 545},  {45, 300},  {60, 85},   {500, 110},
                           {940, 75},  {940, 175}, {700, 190}, {440, 170}, {440, 265}, {700, 275},
                           {940, 255}, {940, 350}, {700, 365}, {440, 345}, {440, 440}, {700, 450},
                           {940, 430}, {940, 530}, {620, 540}, {310, 525}};
constexpr Vec ROUND_2[] = {{865, 357}, {865, 545}, {975, 545}, {985, 300}, {970, 88},  {506, 94},
                           {42, 88},   {42, 151},  {456, 157}, {870, 151}, {870, 215}, {456, 221},
                           {42, 215},  {42, 278},  {333, 284}, {625, 278}, {625, 342}, {333, 348},
                           {42, 342},  {42, 405},  {333, 411}, {625, 405}, {625, 469}, {333, 475},
                           {42, 469},  {42, 532},  {408, 538}, {775, 532}};
constexpr Vec ROUND_3[] = {{352, 90},  {352, 280}, {672, 280}, {672, 90},  {772, 90}, {772, 385},
                           {252, 385}, {252, 90},  {152, 90},  {152, 495}, {512, 495}};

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

const Path& path_of(int round) {
    static const Path PATHS[] = {Path(ROUND_1), Path(ROUND_2), Path(ROUND_3)};
    return PATHS[round - 1];
}

} // namespace game::wool
