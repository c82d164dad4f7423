// The story in the castle of ice: a strip of pictures in which a girl walks to her friend. At some
// she needs a thing from the row below, at others a click sends her on.
#pragma once

#include "game/core/services.h"

namespace game {

class IceStory : Services {
  public:
    IceStory(const Services& services, Action solved)
        : Services(services), solved_(std::move(solved)) {}

    void load();
    void reset();
    void skip();

  private:
    int kept() const;
    void show(int stage);
    void give(const std::string& token);
    void walk();
    void move();
    void arrive();
    void end();

    const Action solved_;
    int stage_ = 1;
};

} // namespace game
