// The button on the puzzle box in the inventory: it leads into the box and out of it, and shows
// whether there is something to do inside.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntCube : public Widget {
  public:
    explicit IntCube(const Services& services);
    void Init(double pos_z) override;

    /// Checks again whether something can be done in the box, and shows it.
    void Load();

    void MouseDown();

  private:
    enum class State { unknown, active, opened, passive };
    void show(State state);
    bool enabled() const { return state_ == State::active || state_ == State::opened; }
    void MouseEnterAnim();

    State state_ = State::unknown;
};

} // namespace game
