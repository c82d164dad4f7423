// The lid of the box on Ella's work table. Each ray of the sun pulls the moon in its own direction
// and by its own distance. The box opens when the moon is in the middle.
#pragma once

#include "game/places/puzzle.h"

#include <array>
#include <cmath>

namespace game {

struct Moon {
    using Way = std::array<int, 2>; // to the right and down
    static constexpr Way RAYS[] = {{0, -9}, {-9, 9}, {2, -2}, {-6, -6},
                                   {0, 6},  {6, 6},  {-6, 0}, {9, 0}};
    static constexpr double RIM = 12.65; // of the sky

    Way at = {5, -8};

    Moon pulled(Way ray) const { return {{at[0] + ray[0], at[1] + ray[1]}}; }
    bool possible() const { return std::hypot(at[0], at[1]) < RIM; }
    bool solved() const { return at == Way{0, 0}; }
    friend void to_json(Value& kept, const Moon& moon) { kept = moon.at; }
    friend void from_json(const Value& kept, Moon& moon) { kept.get_to(moon.at); }
};

class MoonAndRays : public PuzzleWith<Moon> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override { glide_to({}, std::move(end)); }
    void solve(Action end) override { glide_to({{0, 0}}, std::move(end)); }
    void celebrate(Action end) override;

    void click(const std::string& ray, Moon::Way way);
    void glide_to(Moon moon, Action end);
};

} // namespace game
