// Balls that roll along a path, pushed by the newest. Three or more of a colour burst. If the balls
// on both sides of a gap have the same colour, the front part rolls back.
#pragma once

#include "game/levels/levelext/mg_fightext/path.h"

#include <optional>

namespace game::wool {

inline constexpr double BALL_D = 45, BALL_R = BALL_D / 2;

struct Ball {
    int id = 0, type = 0;               // its colour
    double pos = 1;                     // its place on the path
    double speed = 1;                   // in steps a tick
    double r = BALL_R;                  // the room it takes: less while it squeezes in
    bool reverse = false;               // it is drawn back to the one behind
    bool held = false;                  // that pull has set its speed in this tick
    std::optional<Vec> insert_pos = {}; // where it is seen while it squeezes in
};

/// What has happened in a tick, to be shown and heard.
struct Happened {
    std::vector<int> burst, missed; // the ids of the balls
    int knocks = 0;
    double points = 0;
};

class Chain {
  public:
    explicit Chain(const Path& path) : path(&path) {}

    bool has_room() const; // at its start
    void enter(Ball ball);
    /// Moves the chain on. A ball at full speed rolls by `step` pixels.
    void tick(double step, Happened& happened);
    /// Adds a flying ball to the chain if it touches the chain there; false if not.
    bool catches(Ball ball, Vec at, Happened& happened);

    Vec place_of(const Ball& ball) const { return ball.insert_pos.value_or(path->at(ball.pos)); }
    /// How far its head has come, as a share of the path. Above 1 the round is lost.
    double progress() const { return balls.empty() ? 0 : balls.front().pos / path->length(); }

    const Path* path;
    std::vector<Ball> balls; // the head first

  private:
    int size() const { return static_cast<int>(balls.size()); }
    bool touches_next(int ball) const;
    void pull_back(Happened& happened);
    bool burst_around(int ball, double speed, Happened& happened);
    void restack();
    void push();
    void roll(int ball, double step);
};

} // namespace game::wool
