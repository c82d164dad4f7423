// The way on which the balls roll in each round of the last battle.
#pragma once

#include "engine/geometry.h"

#include <span>
#include <vector>

namespace game::wool {

using engine::Vec;

class Path {
  public:
    /// Leads from the first of these points to the last, in curves around those between.
    explicit Path(std::span<const Vec> bends);

    /// The point at a place, counted in pixels from 1. Beyond its ends the path goes straight on.
    Vec at(double place) const;
    double length() const { return static_cast<double>(points_.size()); }

  private:
    void lead_to(Vec to);

    std::vector<Vec> points_; // a pixel apart
};

/// The path of that round. The picture of the track is drawn through the same bends.
const Path& path_of(int round);

} // namespace game::wool
