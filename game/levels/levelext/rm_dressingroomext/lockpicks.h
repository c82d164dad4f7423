// The lock of the wardrobe: two picks, each turned about its own base until it shines. Nothing of
// it is saved: whenever the level is loaded, both are as they were at first.
#pragma once

#include "game/places/puzzle.h"

namespace game {

class Lockpicks : public Puzzle {
  public:
    using Puzzle::Puzzle;

    /// Shows a hint at the first pick that does not shine yet.
    void point_out();

    static constexpr char ROOT[] = "obj_wardrobeext_logic_case_creator_root";

  private:
    PuzzleButtons buttons() const override { return PuzzleButtons::skip; }
    void set_up(const Value& kept) override;
    Value state() const override { return {}; }
    bool solved() const override { return shines(1) && shines(2); }
    void reset(Action end) override { end(); }

    bool shines(int pick) const;
    void grab(int pick);
    void turn();
    void let_go();

    int held_ = 1;
};

} // namespace game
