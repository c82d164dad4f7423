// The inner door of the wardrobe: a small wheel offers six foods, a big one takes them one after
// the other and carries them round, each to the animal that likes it.
#pragma once

#include "game/places/boards/presses.h"
#include "game/places/puzzle.h"

#include <algorithm>

namespace game {

/// The foods are numbered as they lie on the small wheel, the animals as they sit round the big
/// one.
struct Feeding {
    static constexpr int FOODS = 6;
    static inline const std::vector<int> LIKED = {6, 4, 1, 2, 5, 3}; // animal by animal

    int small = 0; // turns of the small wheel
    Presses served{{.buttons = FOODS, .right = LIKED}};

    int offered() const { return (FOODS - small) % FOODS + 1; }
    int on_big_wheel() const { return static_cast<int>(served.pressed().size()); }
    /// How far the big wheel has turned: by one after each food but the last.
    int big() const { return std::min(on_big_wheel(), FOODS - 1); }
    /// True if the food that the animal likes is in front of it, even if only in passing.
    bool pleased(int animal) const {
        const int holder = (animal + big()) % FOODS;
        return holder < on_big_wheel() && served.pressed()[holder] == LIKED[animal - 1];
    }

    bool possible() const { return small >= 0 && small < FOODS && served.possible(); }
    bool solved() const { return served.solved(); }

    friend void to_json(Value& kept, const Feeding& board) {
        kept = {{"small", board.small}, {"check", board.served}};
    }
    friend void from_json(const Value& kept, Feeding& board) {
        kept.at("small").get_to(board.small);
        kept.at("check").get_to(board.served);
    }
};

class FoodWheels : public PuzzleWith<Feeding> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override;
    void solve(Action end) override;
    void celebrate(Action end) override;

    void place_foods();
    bool light_up();
    void turn(const std::string& wheel, Action end);
    void turn_small();
    void serve();
    void end_move();
    void rearrange(Action end);

    std::vector<std::string> foods_, lights_;
};

} // namespace game
