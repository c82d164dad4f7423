// The torn photo on the wall of the study: six pieces, each dragged onto its place.
#pragma once

#include "game/places/puzzle.h"

#include <algorithm>
#include <array>

namespace game {

struct Photo {
    static constexpr int PIECES = 6;
    std::array<int, PIECES> placed = {}; // 1 where the piece is on the wall

    bool possible() const {
        return std::ranges::all_of(placed, [](int on) { return on == 0 || on == 1; });
    }
    bool solved() const { return std::ranges::count(placed, 0) == 0; }
    friend void to_json(Value& kept, const Photo& photo) { kept = photo.placed; }
    friend void from_json(const Value& kept, Photo& photo) { kept.get_to(photo.placed); }
};

class PhotoWall : public PuzzleWith<Photo> {
  public:
    using PuzzleWith::PuzzleWith;

    /// From the photo that was put up to where they lie.
    void scatter(double seconds);

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override { move_all(0, std::move(end)); }
    void solve(Action end) override { move_all(1, std::move(end)); }

    void bind(int number);
    void show(int number, bool on_wall);
    void grow(int number, double scale, double seconds);
    void drop(int number);
    void move_all(int to, Action end);
};

} // namespace game
