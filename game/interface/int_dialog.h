// A text in a frame of its size, gone at a click. Beside it that click does its work too, but for
// the one that asks for the same text again.
#pragma once

#include "game/interface/widget.h"

namespace game {

struct GridSide;

class IntDialog : public Widget {
  public:
    explicit IntDialog(const Services& services);

    void Show(const std::string& text_id, Vec at);
    /// Wide and low, along the lower edge of the screen.
    void ShowBelow(const std::string& text_id);
    void Hide();

  private:
    /// Around the text; answers its height.
    double frame(const std::string& text_id, const GridSide& across, const GridSide& down);
    void show_at(Vec at);

    std::string shown_; // the text, once it is fully there
};

} // namespace game
