// Numbered stars, lit one after the other.
#pragma once

#include "engine/value.h"

namespace game::casket {

struct Stars {
    static constexpr int COUNT = 29;

    int next = 1; // the stars before it are lit

    bool lit(int star) const { return star < next; }
    bool solved() const { return next > COUNT; }
    bool possible() const { return next >= 1 && next <= COUNT; }
};
inline void to_json(engine::Value& kept, const Stars& stars) {
    kept = stars.next;
}
inline void from_json(const engine::Value& kept, Stars& stars) {
    kept.get_to(stars.next);
}

} // namespace game::casket
