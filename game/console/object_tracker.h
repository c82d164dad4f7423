// Moves things of the menu by keys, a little at a time, and logs where they are, so that their new
// places can be written into the scene data.
#pragma once

#include "game/core/module.h"

namespace game {

class ObjectTracker : private Services {
  public:
    explicit ObjectTracker(const Services& services) : Services(services) {}

    void select_next();
    void tell(const std::string& mark) const;
    /// Moves the selected thing by one step, or by ten if `coarse`.
    void move(engine::Property property, double by);
    bool coarse = false;

  private:
    std::string selected() const;
    std::size_t selections_ = 0;
};

} // namespace game
