#include "game/levels/level/mg_casket/rules/snowflakes.h"

#include <algorithm>
#include <utility>

namespace game::casket {

Snowflakes Snowflakes::sorted() {
    Snowflakes snowflakes;
    for (int ring = 0; ring < SIZE; ++ring)
        for (int i = 0; i < SIZE; ++i) snowflakes.rings[ring][i] = {ring + 1, i + 1};
    return snowflakes;
}

Snowflakes::Place Snowflakes::place_of(Quarter quarter) const {
    Place place{};
    while (rings[place.ring][place.position] != quarter)
        if (++place.position == SIZE) place = {place.ring + 1, 0};
    return place;
}

void Snowflakes::turn(int ring) {
    auto& quarters = rings[ring];
    if (way(ring) > 0)
        std::rotate(quarters.begin(), quarters.begin() + 1, quarters.end());
    else
        std::rotate(quarters.begin(), quarters.end() - 1, quarters.end());
}

void Snowflakes::exchange(Quarter one, Quarter other) {
    const Place a = place_of(one), b = place_of(other);
    std::swap(rings[a.ring][a.position], rings[b.ring][b.position]);
}

bool Snowflakes::complete(int ring) const {
    return rings[ring] == sorted().rings[ring];
}

bool Snowflakes::solved() const {
    return rings == sorted().rings;
}

/// True if no quarter is missing.
bool Snowflakes::possible() const {
    for (const auto& snowflake : sorted().rings)
        for (const Quarter quarter : snowflake)
            if (std::ranges::none_of(rings, [&](const auto& ring) {
                    return std::ranges::find(ring, quarter) != ring.end();
                }))
                return false;
    return true;
}

void to_json(engine::Value& kept, Quarter quarter) {
    kept = {{"type", quarter.type}, {"id", quarter.id}};
}

void from_json(const engine::Value& kept, Quarter& quarter) {
    kept.at("type").get_to(quarter.type);
    kept.at("id").get_to(quarter.id);
}

void to_json(engine::Value& kept, const Snowflakes& snowflakes) {
    kept = snowflakes.rings;
}

void from_json(const engine::Value& kept, Snowflakes& snowflakes) {
    kept.get_to(snowflakes.rings);
}

} // namespace game::casket
