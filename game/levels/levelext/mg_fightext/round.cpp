#include "game/levels/levelext/mg_fightext/round.h"

#include <algorithm>

namespace game::wool {

namespace {

// By round.
constexpr double BALL_PIX_PER_TICK[] = {1.5, 1.15, 0.9}, SCORE_LVL[] = {500, 600, 900};
constexpr int RANDOM_RANGE[] = {3, 4, 3};
constexpr Vec AMULET_POS[] = {{800, 643}, {354, 648}, {512, 643}};

constexpr int TICKS_A_SECOND = 60, AMULET_CHARGE_TIME = TICKS_A_SECOND / 2;
constexpr double AMULET_SHOOT_FLY_LEN = 1000, AMULET_SHOOT_FLY_TIME = 0.8 * TICKS_A_SECOND;

} // namespace

Round::Round(int lvl, engine::Random chance) : lvl(lvl), chance(chance), chain(path_of(lvl)) {
    charged = new_ball();
}

Ball Round::new_ball() {
    return {.id = ++balls_id_max_, .type = chance.whole(1, RANDOM_RANGE[lvl - 1])};
}

bool Round::shoot(double angle) {
    if (charge() < 1) return false;
    const Vec way{std::cos(angle), -std::sin(angle)};
    shots.push_back({charged, amulet(), way * (AMULET_SHOOT_FLY_LEN / AMULET_SHOOT_FLY_TIME)});
    charged = new_ball();
    charging_ = 0;
    return true;
}

std::pair<double, Vec> Round::rest_of(const Shot& shot) const {
    const Vec end = amulet() + shot.way * AMULET_SHOOT_FLY_TIME;
    return {distance(shot.at, end) / AMULET_SHOOT_FLY_LEN * AMULET_SHOOT_FLY_TIME / TICKS_A_SECOND,
            end};
}

/// How far the wool rolls in a tick. It slows down a little as it nears the end of the path.
double Round::step() const {
    return BALL_PIX_PER_TICK[lvl - 1] * (1 - std::pow(0.35 * chain.progress(), 2));
}

Happened Round::tick() {
    Happened happened;
    ++charging_;
    chain.tick(step(), happened);
    for (Shot& shot : shots) shot.at = shot.at + shot.way;
    std::erase_if(shots, [&](const Shot& shot) {
        if (chain.catches(shot.ball, shot.at, happened)) return true;
        if (distance(shot.at, amulet()) < AMULET_SHOOT_FLY_LEN) return false;
        happened.missed.push_back(shot.ball.id);
        return true;
    });
    if (chain.has_room()) chain.enter(new_ball()); // last: no ball bursts before it has been shown
    score += happened.points;
    return happened;
}

Vec Round::amulet() const {
    return AMULET_POS[lvl - 1];
}

double Round::charge() const {
    return std::min(1.0 * charging_ / AMULET_CHARGE_TIME, 1.0);
}

double Round::energy() const {
    return std::clamp(score / SCORE_LVL[lvl - 1], 0.0, 1.0);
}

void to_json(engine::Value& kept, const Round& round) {
    const int next = round.won() ? std::min(round.lvl + 1, Round::LAST) : round.lvl;
    if (next > 1) kept = next;
}

void from_json(const engine::Value& kept, Round& round) {
    kept.get_to(round.lvl);
}

} // namespace game::wool
