// One of the three rounds against the cat: the wool rolls, the amulet throws balls into it, and the
// balls that burst give points until there are enough.
#pragma once

#include "engine/random.h"
#include "engine/value.h"
#include "game/levels/levelext/mg_fightext/chain.h"

#include <utility>

namespace game::wool {

struct Round {
    static constexpr int LAST = 3, LIVES = 9, LIVES_A_ROUND = LIVES / LAST;
    Round() : Round(1) {}
    explicit Round(int lvl, engine::Random chance = engine::Random());

    /// Throws the charged ball: 0 is to the right, a quarter turn up. False while it still charges.
    bool shoot(double angle);
    Happened tick();

    /// The lives that the cat has when the round begins.
    int lives() const { return LIVES - LIVES_A_ROUND * (lvl - 1); }
    Vec amulet() const;
    double charge() const; // of its ball, from 0 to 1
    double energy() const; // from 0 to 1
    bool won() const { return energy() == 1; }
    bool lost() const { return chain.progress() > 1; }
    bool possible() const { return lvl >= 1 && lvl <= LAST; }

    struct Shot {
        Ball ball;
        Vec at, way;
    };
    /// How long it flies on if it hits nothing, and where to.
    std::pair<double, Vec> rest_of(const Shot& shot) const;

    int lvl;
    engine::Random chance;
    Chain chain;
    Ball charged;
    std::vector<Shot> shots; // the oldest first
    double score = 0;

  private:
    Ball new_ball(); // of a colour of this round
    double step() const;

    int balls_id_max_ = 0; // the id of the last new ball
    int charging_ = 0;     // ticks since the last shot
};

// The profile keeps only the number of the round, or of the next one as soon as it is won, and
// nothing in the first. After a load the round starts over.
void to_json(engine::Value& kept, const Round& round);
void from_json(const engine::Value& kept, Round& round);

} // namespace game::wool
