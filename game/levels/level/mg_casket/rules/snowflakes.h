// Four snowflakes whose quarters are mixed up. Each is a ring of four quarters. A ring can be
// turned by a quarter, and two quarters that face the middle of the board can be swapped.
#pragma once

#include "engine/value.h"

#include <array>

namespace game::casket {

struct Quarter {
    int type, id; // the snowflake that it belongs to, and its place in it, from 1
    friend bool operator==(Quarter, Quarter) = default;
};
void to_json(engine::Value& kept, Quarter quarter);
void from_json(const engine::Value& kept, Quarter& quarter);

struct Snowflakes {
    static constexpr int SIZE = 4; // rings, and quarters in a ring

    std::array<std::array<Quarter, SIZE>, SIZE> rings = {{{{{1, 1}, {2, 1}, {3, 1}, {4, 1}}},
                                                          {{{2, 2}, {3, 2}, {4, 2}, {1, 2}}},
                                                          {{{3, 3}, {4, 3}, {1, 3}, {2, 3}}},
                                                          {{{4, 4}, {1, 4}, {2, 4}, {3, 4}}}}};
    static Snowflakes sorted();

    struct Place {
        int ring, position; // from 0
    };
    Place place_of(Quarter quarter) const;
    /// The only quarter of a ring that the player can take.
    Quarter facing_middle(int ring) const { return rings[ring][(ring + 2) % SIZE]; }

    /// 1 if the ring turns counter-clockwise, -1 if it turns clockwise.
    static int way(int ring) { return ring % 2 ? -1 : 1; }
    void turn(int ring);
    void exchange(Quarter one, Quarter other);

    bool complete(int ring) const;
    bool solved() const;
    bool possible() const;
};
void to_json(engine::Value& kept, const Snowflakes& snowflakes);
void from_json(const engine::Value& kept, Snowflakes& snowflakes);

} // namespace game::casket
