// Morgana as a cat: where she sits in each round, and her nine lives above the field.
#pragma once

#include "game/levels/levelext/mg_fightext/round.h"
#include "game/places/sequence.h"

#include <string>

namespace game::wool {

class Cat : Services {
  public:
    /// The pictures of her lives are named `life` plus a number.
    Cat(const Services& services, std::string cat, std::string life)
        : Services(services), cat_(std::move(cat)), life_(std::move(life)) {}

    static Vec place_in(int round);
    void sit_in(int round);
    /// Makes her leap from her place in one round to that in another.
    Act leaps(int from, int to) const;
    void flinch();
    void laugh(); // until she sits again

    void show_lives(int lives);
    /// Takes her lives down to that one, and that one too; none if she has no more than that.
    void lose_lives(int last);

  private:
    void idle(int round);

    const std::string cat_, life_;
    int lives_ = Round::LIVES;
};

} // namespace game::wool
