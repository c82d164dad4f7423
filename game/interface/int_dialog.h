// A text in a frame of its size, gone at a click.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntDialog : public Widget {
  public:
    explicit IntDialog(const Services& services);

    void Show(const std::string& text_id, Vec at);
    void Hide();
};

} // namespace game
