#include "game/levels/levelext/mg_fightext/chain.h"

#include <algorithm>
#include <utility>

namespace game::wool {

namespace {

constexpr double D_LEN = 2;            // balls with a gap as narrow as this still touch
constexpr double GROWTH = 0.4 * D_LEN; // of a ball that squeezes in
constexpr double PULL = 0.08;          // by which a speed changes in a tick
constexpr double CREEP = 0.000001;     // instead of 0, which means that a ball waits for a push
constexpr int SMALLEST_GROUP = 3;

} // namespace

bool Chain::touches_next(int ball) const {
    if (ball < 0 || ball + 1 >= size()) return false;
    const Ball &ahead = balls[ball], &behind = balls[ball + 1];
    return ahead.pos - behind.pos <= ahead.r + behind.r + D_LEN;
}

// -- balls come

bool Chain::has_room() const {
    if (balls.empty()) return true;
    const double tail = balls.back().pos;
    return tail > 1 && distance(path->at(1), path->at(tail)) >= BALL_D;
}

/// Adds a ball. If it touches the tail it is put exactly behind it, or else the whole chain would
/// twitch back to meet it.
void Chain::enter(Ball ball) {
    if (!balls.empty() && balls.back().pos - BALL_D <= ball.pos + D_LEN)
        ball.pos = balls.back().pos - BALL_D;
    balls.push_back(ball);
}

bool Chain::catches(Ball ball, Vec at, Happened& happened) {
    const auto far = [&](double place) { return distance(path->at(place), at); };
    const auto touched = [&](const Ball& one) {
        return one.pos > BALL_R && far(one.pos) <= BALL_D;
    };
    auto hit = std::ranges::find_if(balls, touched);
    if (hit == balls.end()) return false;
    if (const auto next = hit + 1;
        next != balls.end() && touched(*next) && far(next->pos) < far(hit->pos))
        hit = next;

    const bool ahead = far(hit->pos + D_LEN) < far(hit->pos - D_LEN);
    ball.r = 2 * D_LEN;
    ball.pos = hit->pos + (ahead ? 1 : -1) * (hit->r + ball.r);
    ball.speed = hit->speed;
    ball.insert_pos = at;
    const auto joined = balls.insert(ahead ? hit : hit + 1, ball);
    ++happened.knocks;
    if (!burst_around(static_cast<int>(joined - balls.begin()), 1, happened)) restack();
    return true;
}

// -- balls go

/// Bursts the group of one colour around a ball, if it is large enough. The harder the knock that
/// brought the balls together, the more points they are worth.
bool Chain::burst_around(int ball, double speed, Happened& happened) {
    const auto close = [&](int one) {
        return balls[one].pos - balls[one + 1].pos <= BALL_D + D_LEN;
    };
    const int color = balls[ball].type;
    int first = ball, last = ball;
    while (last + 1 < size() && balls[last + 1].type == color && close(last)) ++last;
    while (first > 0 && balls[first - 1].type == color && close(first - 1)) --first;
    const int count = last - first + 1;
    if (count < SMALLEST_GROUP) return false;

    for (int one = first; one <= last; ++one) happened.burst.push_back(balls[one].id);
    happened.points += count + count * (count + 1) / 2.0 + count * std::abs(speed - 1);
    balls.erase(balls.begin() + first, balls.begin() + last + 1);
    if (first == 0) return true;

    const int ahead = first - 1;
    balls[ahead].speed = 0;
    for (int one = ahead - 1; one >= 0 && close(one); --one) balls[one].speed = 0;
    if (first < size() && balls[first].type == balls[ahead].type) balls[ahead].reverse = true;
    return true;
}

// -- a tick

void Chain::tick(double step, Happened& happened) {
    pull_back(happened);
    if (balls.empty()) return;
    restack();
    push();
    for (int ball = size() - 1; ball >= 0; --ball) roll(ball, step);
}

void Chain::pull_back(Happened& happened) {
    std::vector<std::pair<int, double>> impacts; // which ball, and how fast it came
    for (int one = size() - 2; one >= 0; --one) {
        Ball& ball = balls[one];
        const bool alike = ball.type == balls[one + 1].type;
        if (!ball.reverse) {
            ball.reverse = alike && !touches_next(one);
        } else if (touches_next(one)) {
            ++happened.knocks;
            impacts.emplace_back(ball.id, ball.speed);
            ball.reverse = false;
            ball.speed = std::copysign(std::pow(std::abs(ball.speed), 0.75), ball.speed);
            for (int next = one; touches_next(next); ++next) balls[next + 1].speed = ball.speed;
        } else {
            ball.speed += alike ? -PULL : PULL;
            if (!alike && ball.speed < 0) {
                ball.speed = 0;
                ball.reverse = false;
            }
            ball.held = ball.reverse;
            for (int ahead = one - 1; touches_next(ahead); --ahead) {
                balls[ahead].speed = ball.speed;
                balls[ahead].held = ball.held;
            }
        }
    }
    for (const auto& [id, speed] : impacts)
        if (const auto ball = std::ranges::find(balls, id, &Ball::id); ball != balls.end())
            burst_around(static_cast<int>(ball - balls.begin()), speed, happened);
}

/// Lays touching balls exactly side by side: the one ahead gives way, or follows.
void Chain::restack() {
    double behind_was = balls.back().pos;
    for (int one = size() - 2; one >= 0; --one) {
        Ball& ball = balls[one];
        const Ball& behind = balls[one + 1];
        const double room = ball.r + behind.r;
        const double gap = ball.pos - std::max(behind.pos, std::exchange(behind_was, ball.pos));
        if (gap < room + D_LEN) ball.pos = behind.pos + room;
    }
}

/// Sets the speeds. Only the balls that are connected with the tail go forward.
void Chain::push() {
    int gap = size() - 2;
    while (touches_next(gap)) --gap;
    for (int one = gap; one >= 0; --one) balls[one].speed = std::min(balls[one].speed, 0.0);

    for (int one = size() - 1; one > 0; --one)
        if (balls[one].speed > 0 && balls[one - 1].speed == 0)
            for (int ahead = one - 1; touches_next(ahead); --ahead)
                balls[ahead].speed = balls[one].speed;

    if (Ball& tail = balls.back(); tail.speed == 0 && tail.pos < 1) tail.speed = CREEP;
    if (balls.front().pos < 0) // knocked out of sight, they hurry back
        for (Ball& ball : balls) ball.speed = std::max(ball.speed, 1 + CREEP) + 4 * PULL;
    if (std::ranges::all_of(balls, [](const Ball& ball) { return ball.speed == 0; }))
        for (Ball& ball : balls) ball.speed = 1;
}

void Chain::roll(int one, double step) {
    Ball& ball = balls[one];
    if (!std::exchange(ball.held, false) && ball.speed != 0) {
        ball.speed = ball.speed > 1 ? ball.speed - PULL : std::min(ball.speed + PULL, 1.0);
        if (ball.speed == 0) ball.speed = CREEP;
    }
    ball.pos += step * ball.speed;
    if (!ball.insert_pos) return;

    ball.r = std::min(ball.r + GROWTH, BALL_R);
    if (ball.r == BALL_R) return ball.insert_pos.reset();
    ball.pos += touches_next(one) ? GROWTH : -GROWTH;
    Vec& seen = *ball.insert_pos;
    seen = seen + (path->at(ball.pos) - seen) * (ball.r / BALL_R);
}

} // namespace game::wool
