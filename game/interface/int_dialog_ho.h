// The dialog at the end of a hidden-object scene: it shows what the player has won there.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntDialogHo : public Widget {
  public:
    explicit IntDialogHo(const Services& services);

    void Show(const std::string& picture);

  private:
    void MouseDown();

    std::string picture_;
};

} // namespace game
