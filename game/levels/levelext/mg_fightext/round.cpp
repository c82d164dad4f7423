#include "game/levels/levelext/mg_fightext/round.h"

#include <algorithm>

namespace game::wool {

namespace {

// By round.
constexpr double BALL_PIX_PER_TICK[] = {1.5, 1.15, 0.9}, SCORE_LVL[] = {500, 600, 900};
constexpr int RANDOM_RANGE[] = {3, 4, 3};
constexpr Vec AMULET_POS[] = {{800, 643}, {354, 648}, {512, 643}};

constexpr double AMULET_SHOOT_FLY_LEN = 1000, AMULET_SHOOT_FLY_TIME = 0.8, TICKS_A_SECOND = 60;

} // namespace

Round::Round(int lvl, engine::Random chance) : lvl(lvl), chance(chance) {
    if (lvl < 1 || lvl > LAST) return;
    for (const Path& path : paths_of(lvl)) chains.emplace_back(path);
}

Ball Round::new_ball() {
    return {.id = ++balls_id_max_, .type = chance.whole(1, RANDOM_RANGE[lvl - 1])};
}

void Round::shoot(Ball ball, double angle) {
    constexpr double SPEED = AMULET_SHOOT_FLY_LEN / AMULET_SHOOT_FLY_TIME / TICKS_A_SECOND;
    shots.push_back({ball, amulet(), Vec{std::cos(angle), -std::sin(angle)} * SPEED});
}

/// All slow down a little as one nears its end.
double Round::step() const {
    double slowest = 1;
    for (const Chain& chain : chains)
        slowest = std::min(slowest, 1 - std::pow(0.35 * chain.come(), 2));
    return BALL_PIX_PER_TICK[lvl - 1] * slowest;
}

Happened Round::tick() {
    Happened happened;
    for (Chain& chain : chains) {
        const double pixels = step();
        if (chain.has_room()) chain.enter(new_ball());
        chain.tick(pixels, happened);
    }
    for (Shot& shot : shots) shot.at = shot.at + shot.way;
    std::erase_if(shots, [&](const Shot& shot) {
        for (Chain& chain : chains)
            if (chain.catches(shot.ball, shot.at, happened)) return true;
        if (distance(shot.at, amulet()) < AMULET_SHOOT_FLY_LEN) return false;
        happened.missed.push_back(shot.ball.id);
        return true;
    });
    score += happened.points;
    return happened;
}

Vec Round::amulet() const {
    return AMULET_POS[lvl - 1];
}

double Round::energy() const {
    return std::clamp(score / SCORE_LVL[lvl - 1], 0.0, 1.0);
}

bool Round::lost() const {
    return std::ranges::any_of(chains, [](const Chain& chain) { return chain.come() > 1; });
}

void to_json(engine::Value& kept, const Round& round) {
    kept = round.lvl;
}

void from_json(const engine::Value& kept, Round& round) {
    round = Round(kept.get<int>());
}

} // namespace game::wool
