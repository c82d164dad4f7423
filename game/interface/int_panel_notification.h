// A panel that slides in for some seconds to announce an achievement or a collected piece. Each
// notification waits for its turn, and until nothing covers the scene: those that are left at the
// end of a chapter are shown in the menu.
#pragma once

#include "game/interface/interface.h"
#include "game/interface/widget.h"

namespace game {

/// The picture of an achievement or a collectible, wherever it is shown.
std::string badge_picture(const std::string& key);
std::string mouse_picture(int number);

class IntPanelNotification : public Widget {
  public:
    explicit IntPanelNotification(const Services& services);

    void Init(double pos_z) override;
    void Show(const Notification& notification);
    void Hide();

  private:
    Value& news() const;
    enum class Player { free, locked, busy };
    Player player() const;
    void check_news();
    void check_soon();
    void next();
    void dismiss();
    void SetExtended(const Notification& notification);
    void MouseDown();

    std::string type_nfction_; // "achievement", "puzzle" or "morphing": where its button leads
    std::optional<int> find_;  // to which piece or mouse there
    enum { HIDDEN, SHOWING, SHOWN, HIDING } state_ = HIDDEN;
};

} // namespace game
