// The ways on which the balls of the last battle roll.
#pragma once

#include "engine/geometry.h"

#include <span>
#include <vector>

namespace game::wool {

using engine::Vec;

class Path {
  public:
    /// From the first of these points to the last, in curves round those between.
    explicit Path(std::span<const Vec> bends);

    /// A place is counted in pixels from 1; beyond its ends the path goes straight on.
    Vec at(double place) const;
    double length() const { return static_cast<double>(points_.size()); }

  private:
    void lead_to(Vec to);

    std::vector<Vec> points_; // a pixel apart
};

/// One or two. The pictures of the tracks are drawn through the same bends.
const std::vector<Path>& paths_of(int round);

} // namespace game::wool
