// Nine lamps on a ring of wires. The garland is lit when no two wires cross.
#pragma once

#include "engine/geometry.h"
#include "engine/value.h"

#include <array>
#include <optional>

namespace game {

struct Tangle {
    using Vec = engine::Vec;
    static constexpr int LAMPS = 9;

    std::array<Vec, LAMPS> lamps = {{{548, 270},
                                     {365, 480},
                                     {693, 419},
                                     {443, 177},
                                     {501, 501},
                                     {308, 355},
                                     {332, 239},
                                     {682, 289},
                                     {497, 450}}};
    static Tangle untangled();

    struct Wire {
        int from, to; // lamps, from 0
    };
    static constexpr std::array<Wire, LAMPS> WIRES = {
        {{0, 8}, {0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}, {5, 6}, {6, 7}, {7, 8}}};

    /// True if the place is on the table and not too close to the other lamps.
    bool has_room(int lamp, Vec at) const;
    std::optional<Vec> crossing(Wire one, Wire other) const;
    bool solved() const; // it is lit
    bool possible() const;
};
void to_json(engine::Value& kept, const Tangle& tangle);
void from_json(const engine::Value& kept, Tangle& tangle);

} // namespace game
