// A text in a frame that fits it. The next click closes it and still does its own work, unless it
// asks for the same text again.
#pragma once

#include "game/interface/widget.h"

namespace game {

struct GridSide;

class IntDialog : public Widget {
  public:
    explicit IntDialog(const Services& services);

    void Show(const std::string& text_id, Vec at);
    /// Shows it wide and low, along the lower edge of the screen.
    void ShowBelow(const std::string& text_id);
    void Hide();
    /// Keeps the text, if there is one, from being closed by the present press.
    void Stay() { stays_ = engine.clock(); }

  private:
    /// Fits the frame to the text, and returns its height.
    double frame(const std::string& text_id, const GridSide& across, const GridSide& down);
    void show_at(Vec at);

    std::string shown_; // the text, also while it appears: if each click began anew, it would flash
    double stays_ = -1; // when a press last left it open
};

} // namespace game
