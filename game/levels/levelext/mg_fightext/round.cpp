#include "game/levels/levelext/mg_fightext/round.h"

#include <algorithm>

namespace game::wool {

namespace {

// By round.
constexpr double PIXELS_A_TICK[] = {1.5, 1.15, 0.9}, SCORE_TO_WIN[] = {500, 600, 900};
constexpr int COLORS[] = {3, 4, 3};
constexpr Vec AMULETS[] = {{800, 643}, {354, 648}, {512, 643}};

constexpr int TICKS_A_SECOND = 60, CHARGE_TIME = TICKS_A_SECOND / 2;
constexpr double SHOT_RANGE = 1000, SHOT_TIME = 0.8 * TICKS_A_SECOND;

} // namespace

Round::Round(int number, engine::Random chance)
    : number(number), chance(chance), chain(path_of(number)) {
    charged = new_ball();
}

Ball Round::new_ball() {
    return {.id = ++last_id_, .type = chance.whole(1, COLORS[number - 1])};
}

bool Round::shoot(double angle) {
    if (charge() < 1) return false;
    const Vec way{std::cos(angle), -std::sin(angle)};
    shots.push_back({charged, amulet(), way * (SHOT_RANGE / SHOT_TIME)});
    charged = new_ball();
    charging_ = 0;
    return true;
}

/// How far the wool rolls in a tick. It slows down a little as it nears the end of the path.
double Round::step() const {
    return PIXELS_A_TICK[number - 1] * (1 - std::pow(0.35 * chain.progress(), 2));
}

Happened Round::tick() {
    Happened happened;
    ++charging_;
    chain.tick(step(), happened);
    for (Shot& shot : shots) shot.at = shot.at + shot.way;
    std::erase_if(shots, [&](const Shot& shot) {
        if (chain.catches(shot.ball, shot.at, happened)) return true;
        if (distance(shot.at, amulet()) < SHOT_RANGE) return false;
        happened.missed.push_back(shot.ball.id);
        return true;
    });
    if (chain.has_room()) chain.enter(new_ball()); // last: no ball bursts before it has been shown
    score += happened.points;
    return happened;
}

Vec Round::amulet() const {
    return AMULETS[number - 1];
}

double Round::charge() const {
    return std::min(1.0 * charging_ / CHARGE_TIME, 1.0);
}

double Round::energy() const {
    return std::clamp(score / SCORE_TO_WIN[number - 1], 0.0, 1.0);
}

void to_json(engine::Value& kept, const Round& round) {
    kept = round.won() ? std::min(round.number + 1, Round::LAST) : round.number;
}

void from_json(const engine::Value& kept, Round& round) {
    kept.get_to(round.number);
}

} // namespace game::wool
