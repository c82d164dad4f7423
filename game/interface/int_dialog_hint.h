// The way to another room, offered where a hint leads there. A click beside the dialog leaves it.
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
