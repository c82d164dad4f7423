// A panel over everything that tells the story text by text. A click anywhere goes on; a word in
// the corner skips the rest. Nothing behind it can be clicked.
#pragma once

#include "game/interface/skip_caption.h"
#include "game/interface/widget.h"

namespace game {

class StoryPanel : public Widget {
  public:
    /// Shows the next text. With the first one the panel fades in, and its skip caption appears
    /// `skip_delay` seconds later.
    void Show(const std::string& text_id, Action go_on, Action skip, double skip_delay = 0);
    void Hide();

    void ContinueClick();
    void SkipClick();

  protected:
    /// `change_time` is how long one text takes to give way to the next. `sheet` is what fades
    /// then: the text, or also what lies behind it.
    StoryPanel(const Services& services, std::string name, std::string sheet, double change_time);

    void WideScreenUpdate() override { skip_caption_.keep_to_edge(wider()); }

  private:
    void change(const std::string& text_id);
    void write(const std::string& text_id);
    void take_clicks() { scene.set(look, input, 1); }

    const std::string text_, sheet_;
    const double change_time_;
    SkipCaption skip_caption_;
    bool shown_ = false;
    Action go_on_, skip_;
};

} // namespace game
