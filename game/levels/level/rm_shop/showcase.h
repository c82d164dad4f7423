// The showcase in the toy shop: three figures on its lid, whose arms, legs and heads are turned, a
// click a pose, until they stand as they should. Then it opens.
#pragma once

#include "game/core/services.h"

#include <array>

namespace game {

class Showcase : Services {
  public:
    Showcase(const Services& services, Action solved)
        : Services(services), solved_(std::move(solved)) {}

    void load();
    void reset();
    void skip();

    // The box comes along into the puzzle's view, and goes back.
    void open();
    void close();
    void put_back(); // at once: its zone has closed

    static constexpr char BOX[] = "anm_showcase_anim_base";

  private:
    static constexpr std::size_t PARTS = 10;
    using Poses = std::array<int, PARTS>;
    static const Poses START, WON;
    Poses kept() const;

    void show();
    void turn(std::size_t part, Action turned);
    void turn_to(std::size_t part, const Poses& goal, const Action& end);
    void turn_all(const Poses& goal, Action end);
    void click(std::size_t part);

    const Action solved_;
    Poses poses_ = {};
    int turning_ = 0;
};

} // namespace game
