// Parts that a click turns to their next pose, round and round, until all show the right one. A
// double click turns a part twice; with an odd number of poses, even double clicks reach each pose.
//
//     class Dials : public PosePuzzle {
//       public:
//         explicit Dials(const Services& services)
//             : PosePuzzle(services, {{.handle = "spr_safe_1", .poses = 5, .start = 0, .goal = 3},
//                                     {.handle = "spr_safe_2", .poses = 5, .start = 2, .goal = 1}})
//                                     {}
//       private:
//         void show_pose(int part, int pose) override;
//         void turn(int part, int from, int to, Action end) override;
//     };
//
// Parts and poses are counted from 0.
#pragma once

#include "game/places/hover.h"
#include "game/places/puzzle.h"

namespace game {

class PosePuzzle : public Puzzle {
  public:
    struct Part {
        std::string handle; // takes the click
        int poses, start, goal;
        Hover hover = {};
    };
    /// How the parts go back to the start, or to the goal.
    enum class Turn {
        together,
        together_through_each_pose,
        one_after_the_other,
    };
    PosePuzzle(const Services& services, std::vector<Part> parts, Turn all = Turn::together)
        : Puzzle(services), parts_(std::move(parts)), all_(all) {}

  protected:
    virtual void show_pose(int part, int pose) = 0; // without animation
    virtual void turn(int part, int from, int to, Action end) = 0;
    /// Called only for the player's own clicks, not for a reset or a skip: to play a sound.
    virtual void clicked() {}
    void set_up(const Value& kept) override;

  private:
    using Poses = std::vector<int>;
    using Which = int Part::*;

    Value state() const override { return poses_; }
    bool solved() const override { return poses_ == all(&Part::goal); }
    void reset(Action end) override { turn_all(&Part::start, std::move(end)); }
    void solve(Action end) override { turn_all(&Part::goal, std::move(end)); }

    int count() const { return static_cast<int>(parts_.size()); }
    Poses all(Which which) const;
    bool possible(const Value& kept) const;
    int next_pose(int part) const { return (poses_[part] + 1) % parts_[part].poses; }

    void click(int part);
    void go(int part, int pose, Action end);
    void go_all_the_way(int part, int pose, Action end);
    void turn_all(Which which, Action end);

    const std::vector<Part> parts_;
    const Turn all_;
    Poses poses_;
};

} // namespace game
