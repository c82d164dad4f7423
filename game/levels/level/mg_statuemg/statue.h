// A wooden reindeer in six parts. It is put together from the pedestal up, and then painted.
#pragma once

#include "engine/value.h"

#include <array>

namespace game {

// Parts, regions and colours are numbered from 1; colour 0 is none.
struct Statue {
    static constexpr int PARTS = 6, REGIONS = 5, COLORS = 3;

    std::array<bool, PARTS> parts = {true}; // true for those that stand in their place
    std::array<int, REGIONS> colors{};
    int brush = 0;

    bool stands(int part) const { return parts[part - 1]; }
    /// True if a part will hold in its place: the head needs the neck, and the antlers the head.
    bool holds(int part) const { return part <= 4 || stands(part - 1); }
    bool complete() const;

    int color(int region) const { return colors[region - 1]; }
    bool solved() const;
    bool possible() const;
};
void to_json(engine::Value& kept, const Statue& statue);
void from_json(const engine::Value& kept, Statue& statue);

} // namespace game
