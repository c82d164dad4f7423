// The torn photo on the wall of the study: six pieces, each dragged onto its place.
#pragma once

#include "game/core/services.h"

#include <array>

namespace game {

class PhotoWall : Services {
  public:
    PhotoWall(const Services& services, Action solved)
        : Services(services), solved_(std::move(solved)) {}

    void load();
    /// From the photo that was put up to where they lie.
    void scatter(double seconds);
    void reset();
    void skip();

  private:
    static constexpr int PIECES = 6;
    using Placed = std::array<int, PIECES>; // 1 where the piece is on the wall
    Placed kept() const;

    void bind(int number);
    void show(int number, bool on_wall);
    void grow(int number, double scale, double seconds);
    void drop(int number);
    void move(const Placed& which, int to, Action end);

    const Action solved_;
    Placed placed_ = {};
};

} // namespace game
