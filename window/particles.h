// The look of particles. A word in the object's name says what they are, and their places follow
// from the clock, so nothing is kept between frames.
#pragma once

#include "engine/color.h"
#include "engine/geometry.h"

#include <string_view>
#include <vector>

namespace window {

/// A soft dot, or a star of them.
struct Particle {
    engine::Vec at;
    double size, opacity;
    engine::Color color;
    bool has_rays = false;
};

/// `few` halves their number, for slow machines.
std::vector<Particle> particles_of(std::string_view name, const engine::Rect& area, double clock,
                                   bool few);

} // namespace window
