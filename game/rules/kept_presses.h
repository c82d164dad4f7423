// Who plays fast loses nothing: what he presses while a move runs is pressed once all locks are
// off, if what it was meant for still lies there.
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
    /// A layer went off.
    void make_next();
    bool any() const { return !kept_.empty(); }

  private:
    struct Press {
        std::vector<std::string> meant; // what lay below the lock
        std::string where;              // the player was
        std::string held;               // in his hand; "" for nothing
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
    double made_ = 0; // when the last one was
};

} // namespace game
