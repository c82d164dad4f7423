// The story in the castle of ice: a strip of pictures in which a girl walks to her friend. In some
// of them she needs a thing from the row below; in the others a click sends her on.
#pragma once

#include "game/places/puzzle.h"

namespace game {

struct Tale {
    int stage = 1;

    bool possible() const;
    bool solved() const;
    friend void to_json(Value& kept, const Tale& tale) { kept = Value::array({tale.stage}); }
    friend void from_json(const Value& kept, Tale& tale) { kept.at(0).get_to(tale.stage); }
};

class IceStory : public PuzzleWith<Tale> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    void build() override;
    void show_board() override;
    void solve(Action end) override;
    void celebrate(Action end) override;

    void give(const std::string& token);
    void walk();
    void move();
};

} // namespace game
