// The map of the way to the chapel, under fog. An arrow walks the courier to the next marker that
// lies that way, and the fog clears where he passes.
#pragma once

#include "game/places/puzzle.h"
#include "game/places/sequence.h"

#include <array>
#include <optional>

namespace game {

/// Markers are counted from 1.
struct Journey {
    static constexpr int MARKERS = 25, GOAL = 21, SQUARES = 29, HAZARDS = 5;

    Journey() { fogOfWar.fill(true); }
    bool solved() const { return pos == GOAL; }
    bool possible() const { return pos >= 1 && pos <= MARKERS; }

    int pos = 1;
    std::array<bool, SQUARES> fogOfWar;
    std::array<bool, HAZARDS> LockAnims = {}; // which have happened; each happens once

    NLOHMANN_DEFINE_TYPE_INTRUSIVE(Journey, pos, fogOfWar, LockAnims)
};

class SnowPath : public PuzzleWith<Journey> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override;
    void celebrate(Action end) override;

    std::optional<int> next_marker(Vec direction) const;
    void go(Vec direction);
    Act walk_to(int marker);
    Act hazard_at(int marker);
    void clear_fog();
    void keep_fog();

    Vec standing_on(int marker) const;
    Act leap_to(int marker) const;
};

} // namespace game
