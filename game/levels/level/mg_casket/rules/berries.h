// Twelve berries of three kinds lie in three rows, and each row wants a kind of its own. Any two
// berries can change places.
#pragma once

#include "engine/value.h"

#include <array>
#include <optional>

namespace game::casket {

struct Berry {
    int kind, number; // the row that wants it, from 1, and which of its kind it is
    friend bool operator==(Berry, Berry) = default;
};
void to_json(engine::Value& kept, Berry berry);
void from_json(const engine::Value& kept, Berry& berry);

struct Berries {
    static constexpr int ROWS = 3, PLACES = 4; // in each row

    std::array<std::array<Berry, PLACES>, ROWS> rows = {{{{{2, 1}, {3, 1}, {2, 2}, {3, 2}}},
                                                         {{{3, 3}, {1, 1}, {3, 4}, {1, 2}}},
                                                         {{{1, 3}, {2, 3}, {1, 4}, {2, 4}}}}};
    static Berries sorted();

    /// Row after row, from 0.
    Berry& operator[](int place);
    Berry operator[](int place) const;

    bool complete(int row) const;
    bool solved() const;
    bool possible() const;
};
void to_json(engine::Value& kept, const Berries& berries);
void from_json(const engine::Value& kept, Berries& berries);

struct Swap {
    int to, from;
};
/// Swap by swap to the kinds of another order, each time making one more place right; none once all
/// are.
std::optional<Swap> next_swap(const Berries& berries, const Berries& wanted);

} // namespace game::casket
