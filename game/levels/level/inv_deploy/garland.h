// The garland close up: the player carries its lamps about until no wires cross.
#pragma once

#include "game/core/services.h"
#include "game/levels/level/inv_deploy/tangle.h"

#include <string>

namespace game {

class Garland : Services {
  public:
    Garland(const Services& services, Action solved)
        : Services(services), solved_(std::move(solved)) {}

    void load();
    void reset();
    void skip();

  private:
    void add_lamp(int lamp);
    void add_wire(Tangle::Wire wire);
    void show();
    void sparkle(Tangle::Wire one, Tangle::Wire other);
    void light(bool on);

    void take(int lamp);
    void carry();
    void drop();

    void keep() const;
    void change_to(const Tangle& tangle, Action end);

    const Action solved_;
    Tangle tangle_;
    int carried_ = 0;
};

} // namespace game
