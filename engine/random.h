// The game's only source of random numbers. The same seed gives the same game.
#pragma once

#include <cstdint>
#include <utility>
#include <vector>

namespace engine {

class Random {
  public:
    explicit Random(std::uint64_t seed = 1) : state_(seed) {}

    /// A whole number from `least` to `most`, both included.
    int whole(int least, int most) {
        return most <= least
                   ? least
                   : least + static_cast<int>(next() %
                                              static_cast<std::uint64_t>(
                                                  static_cast<std::int64_t>(most) - least + 1));
    }

    /// A whole number from 1 to `most`, but not `last`, the one drawn before (0 if there is none).
    /// `most` is 2 or more.
    int another(int last, int most) {
        if (last < 1 || last > most) return whole(1, most);
        const int drawn = whole(1, most - 1);
        return drawn < last ? drawn : drawn + 1;
    }

    /// Any element of a list that is not empty.
    const auto& one_of(const auto& list) {
        return list[static_cast<std::size_t>(whole(0, static_cast<int>(list.size()) - 1))];
    }

    /// At least 0, and less than 1.
    double fraction() { return static_cast<double>(next() >> 11) * 0x1p-53; }

    template<class T>
    std::vector<T> shuffled(std::vector<T> list) {
        for (std::size_t left = list.size(); left > 1; --left)
            std::swap(list[left - 1], list[next() % left]);
        return list;
    }

  private:
    std::uint64_t next() { // splitmix64
        std::uint64_t z = state_ += 0x9e3779b97f4a7c15;
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
        z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
        return z ^ (z >> 31);
    }

    std::uint64_t state_;
};

} // namespace engine
