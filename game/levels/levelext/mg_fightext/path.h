// The way on which the balls roll in each round of the last battle.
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

/// The picture of its track is drawn through the same bends.
const Path& path_of(int round);

} // namespace game::wool
