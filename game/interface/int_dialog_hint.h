// Offers the way to another room if a hint leads there. A click beside the dialog closes it.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntDialogHint : public Widget {
  public:
    explicit IntDialogHint(const Services& services);

    void Show(const std::string& to_room);
    void Hide();
    bool CloseByKey() override;

  private:
    void MouseDown();

    std::string to_room_; // "" while it is hidden
};

} // namespace game
