// A panel at the lower edge of the screen: up, or out of sight below it.
#pragma once

#include "game/interface/widget.h"

namespace game {

class SlidingPanel : public Widget {
  protected:
    static constexpr double SHOWN_Y = 691;
    struct Slide {
        double hidden_y, seconds;
        Easing up, down;
    };
    SlidingPanel(const Services& services, std::string name, const Slide& slide);

    // These start from where the panel is, even if it is half-way in the other direction.
    void slide_up(Action up = {});
    void slide_down(Action down = {});
    void put_up();

    // For a panel that is there only while a scene needs it; it takes clicks once it is up.
    void open();
    void close(Action closed = {});

  private:
    const Slide slide_;
};

} // namespace game
