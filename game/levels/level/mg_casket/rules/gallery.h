// Figures look out of their hiding places. A snowball on a bad one lights a lamp, one on a good one
// puts a lamp out, and all ten have to shine.
#pragma once

#include "engine/value.h"

#include <algorithm>

namespace game::casket {

struct Gallery {
    static constexpr int LAMPS = 10, PLACES = 11;

    int dark = LAMPS; // how many lamps are dark: those with the lowest numbers

    /// How many figures come out at a time: the more lamps shine, the more.
    int figures() const { return (LAMPS - dark) / 2 + 1; }
    void hit(bool good) { dark = std::min(dark + (good ? 1 : -1), LAMPS); }
    bool solved() const { return dark == 0; }
    bool possible() const { return dark >= 1 && dark <= LAMPS; }
};
inline void to_json(engine::Value& kept, const Gallery& gallery) {
    kept = gallery.dark;
}
inline void from_json(const engine::Value& kept, Gallery& gallery) {
    kept.get_to(gallery.dark);
}

} // namespace game::casket
