// One of the three rounds against the cat: the chains roll, the amulet throws balls into them, and
// what bursts is counted until it is enough.
#pragma once

#include "engine/random.h"
#include "engine/value.h"
#include "game/levels/levelext/mg_fightext/chain.h"

namespace game::wool {

struct Round {
    static constexpr int LAST = 3;
    Round() : Round(1) {}
    explicit Round(int lvl, engine::Random chance = engine::Random());

    Ball new_ball(); // of a colour of this round
    /// From the amulet; the angle is that of the scene.
    void shoot(Ball ball, double angle);
    Happened tick();

    Vec amulet() const;
    double energy() const; // from 0 to 1
    bool won() const { return energy() == 1; }
    bool lost() const;
    bool possible() const { return !chains.empty(); }

    struct Shot {
        Ball ball;
        Vec at, way;
    };

    int lvl;
    engine::Random chance;
    std::vector<Chain> chains;
    std::vector<Shot> shots; // the oldest first
    double score = 0;

  private:
    double step() const;

    int balls_id_max_ = 0;
};

// Only its number is kept: after a load a round begins anew.
void to_json(engine::Value& kept, const Round& round);
void from_json(const engine::Value& kept, Round& round);

} // namespace game::wool
