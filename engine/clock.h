// Game time, in whole numbers, so that the lengths of consecutive animations add up exactly.
#pragma once

#include <cmath>
#include <cstdint>

namespace engine {

/// Sixtieths of a microsecond.
using Moment = std::int64_t;

/// The length of an update, 1/60 s. It never varies.
inline constexpr Moment STEP = 1'000'000;
inline constexpr Moment SECOND = 60 * STEP;

inline Moment moments(double seconds) {
    return std::llround(seconds * static_cast<double>(SECOND));
}

constexpr double in_seconds(Moment time) {
    return static_cast<double>(time) / static_cast<double>(SECOND);
}

} // namespace engine
