// A tip in a frame, with arrows that bob beside what it explains. What its buttons do is decided in
// HudClicks.
#pragma once

#include "game/interface/interface.h"
#include "game/interface/widget.h"

namespace game {

class IntTutorial : public Widget {
  public:
    explicit IntTutorial(const Services& services);

    /// Shows a tip as soon as the present one has gone. Of several that wait, only the last one
    /// appears.
    void Show(const std::string& text_id, bool block_input, Vec at,
              const std::vector<Arrow>& arrows);
    /// Does nothing while the tip is still appearing, so that the player sees it.
    void Hide();
    /// Like a click on its left button.
    bool CloseByKey() override;

  private:
    void MouseDown(const std::string& button_id);
    void ArrowShow(const Arrow& arrow);

    enum class State { closed, showing, shown, closing } state_ = State::closed;
    bool blocks_ = false; // the clicks beside it
    std::vector<std::string> arrows_;
    Action next_; // shows the tip that waits
};

} // namespace game
