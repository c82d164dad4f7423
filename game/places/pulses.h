// Lights that pulse, alone or one after the other.
#pragma once

#include "engine/motion.h"

#include <vector>

namespace game {

/// One pulse from 0 to 1 and back for each of `count` lights. They follow each other, or overlap by
/// the share `overlap` of their length, and the last one ends at `time`.
std::vector<engine::Keys> Liquid(double time, int count, double overlap = 0);

/// A light that comes up to `strength` and goes out again, `count` times within `time`.
engine::Keys Blinks(double time, int count, double strength = 1);

/// A light that comes up to `strength`, stays and goes, each in half of `time`, and then rests for
/// a moment.
engine::Keys Glow(double time, double strength = 1);

} // namespace game
