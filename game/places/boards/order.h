// Places with a piece on each; any two pieces can swap. Piece 1 belongs on the first place and so
// on, but pieces of the same kind are interchangeable.
//
//     using Socks = Order<std::array{3, 1, 4, 2}, std::array{1, 1, 2, 2}>;
//
// Swapping (swapping.h) lets the player swap them.
#pragma once

#include "engine/value.h"

#include <algorithm>
#include <array>
#include <numeric>

namespace game {

template<std::size_t N>
constexpr std::array<int, N> one_to() {
    std::array<int, N> numbers;
    std::iota(numbers.begin(), numbers.end(), 1);
    return numbers;
}

template<std::array START, std::array KINDS = one_to<START.size()>()>
struct Order {
    static constexpr int PLACES = START.size();

    std::array<int, PLACES> pieces = START; // place by place

    static Order sorted() { return {one_to<PLACES>()}; }
    static int kind(int piece) { return KINDS[piece - 1]; }

    /// Places are counted from 0.
    bool right(int place) const { return kind(pieces[place]) == KINDS[place]; }
    bool solved() const { return std::ranges::equal(pieces, KINDS, {}, kind); }
    bool possible() const { return std::ranges::is_permutation(pieces, START); }

    friend bool operator==(const Order&, const Order&) = default;
    friend void to_json(engine::Value& kept, const Order& order) { kept = order.pieces; }
    friend void from_json(const engine::Value& kept, Order& order) { kept.get_to(order.pieces); }
};

} // namespace game
