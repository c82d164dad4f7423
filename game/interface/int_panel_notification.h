// A panel that slides in for some seconds to tell of an achievement or a collected piece. What
// comes meanwhile waits for its turn.
#pragma once

#include "game/interface/interface.h"
#include "game/interface/widget.h"

#include <deque>

namespace game {

/// What stands for an achievement or a collectible, wherever it is shown.
std::string badge_picture(const std::string& key);
std::string mouse_picture(int number);

class IntPanelNotification : public Widget {
  public:
    explicit IntPanelNotification(const Services& services);

    void Show(const Notification& notification);
    void Hide();

  private:
    void next();
    void SetExtended(const Notification& notification);
    void MouseDown();

    std::deque<Notification> queue_;
    std::string type_nfction_; // "achievement", "puzzle" or "morphing": where its button leads
    enum { HIDDEN, SHOWING, SHOWN, HIDING } state_ = HIDDEN;
};

} // namespace game
