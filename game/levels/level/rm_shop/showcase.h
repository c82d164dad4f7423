// The showcase in the toy shop: three figures on its lid, whose arms, legs and heads are turned, a
// click a pose, until they stand as they should. Then it opens.
#pragma once

#include "game/places/puzzle.h"

#include <array>

namespace game {

struct Poses {
    static constexpr std::size_t PARTS = 10;
    std::array<int, PARTS> of = {0, 4, 0, 0, 0, 0, 0, 0, 0, 0};

    bool possible() const;
    bool solved() const;
    friend void to_json(Value& kept, const Poses& poses) { kept = poses.of; }
    friend void from_json(const Value& kept, Poses& poses) { kept.get_to(poses.of); }
};

class Showcase : public PuzzleWith<Poses> {
  public:
    using PuzzleWith::PuzzleWith;

    // The box comes along into the puzzle's view, and goes back.
    void open();
    void close();
    void put_back(); // at once: its zone has closed

    static constexpr char BOX[] = "anm_showcase_anim_base";

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override;
    void solve(Action end) override;

    void turn(std::size_t part, Action turned);
    void turn_to(std::size_t part, const Poses& goal, const Action& end);
    void turn_all(const Poses& goal, Action end);
    void click(std::size_t part);

    int turning_ = 0;
};

} // namespace game
