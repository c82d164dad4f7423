// Four knots, each of three of the eight laces. The player tells which three, and how each of them
// lies. From one knot to the next the laces stay as they have been turned.
#pragma once

#include "engine/value.h"

#include <array>
#include <vector>

namespace game {

struct Laces {
    static constexpr int COUNT = 8, KNOTS = 4;
    struct Lace {
        int number;   // from 1
        int quarters; // clockwise, 0 to 3
    };
    using Knot = std::array<Lace, 3>;

    int knot = 1; // the one to undo now
    std::array<int, COUNT> quarters = {};
    std::vector<int> chosen;

    const Knot& wanted() const;
    bool is_chosen(int lace) const;
    int still_to_choose() const;

    void turn(int lace);
    /// Chooses a lace, or lets go of one that is chosen. False if it would be one too many.
    bool choose(int lace);

    bool match() const;
    bool possible() const;
};
void to_json(engine::Value& kept, const Laces& laces);
void from_json(const engine::Value& kept, Laces& laces);

} // namespace game
