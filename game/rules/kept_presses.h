// Remembers what a fast player presses while the previous move still runs, and carries it out when
// all locks are off, if its target is still there.
#pragma once

#include "game/core/services.h"

#include <deque>
#include <optional>

namespace game {

class KeptPresses : Services {
  public:
    explicit KeptPresses(const Services& services) : Services(services) {}

    /// Keeps what is pressed on this layer.
    void keep_from(const std::string& layer);
    /// To be called when a layer goes off.
    void make_next();
    bool any() const { return !kept_.empty(); }

  private:
    struct Press {
        std::vector<std::string> meant; // what lay below the lock
        std::string where;              // the place that the player was in
        std::string held;               // what the pointer carried; "" for nothing
        Vec at;
        double time;
        std::optional<Vec> release = {}; // none while the button is down
    };
    void keep();
    std::vector<std::string> lying_below(Vec at);
    bool is_turn_of_next() const;
    void make(const Press& press);

    std::string layer_;
    std::deque<Press> kept_;
    double made_ = 0; // when the last press was made
};

} // namespace game
