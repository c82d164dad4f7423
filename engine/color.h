// Red, green and blue from 0 to 1. The picture of an object is multiplied by its colour.
#pragma once

namespace engine {

struct Color {
    double r = 1, g = 1, b = 1;

    friend bool operator==(const Color&, const Color&) = default;
};

/// A colour from parts between 0 and 255, as paint programs show them.
constexpr Color rgb(int r, int g, int b) {
    return {r / 255.0, g / 255.0, b / 255.0};
}

} // namespace engine
