// Moves things of the menu by keys, a little at a time, and tells where they are: so that they can
// be written down in the scene data.
#pragma once

#include "game/core/module.h"

namespace game {

class ObjectTracker : private Services {
  public:
    explicit ObjectTracker(const Services& services) : Services(services) {}

    void select_next();
    void tell(const std::string& mark) const;
    /// One step of a key, or ten.
    void move(engine::Property property, double by);
    bool coarse = false;

  private:
    std::string selected() const;
    std::size_t selections_ = 0;
};

} // namespace game
