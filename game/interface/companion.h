// The companion, as rooms and rules speak to him. He joins the player in the middle of a chapter.
#pragma once

#include "game/interface/widget.h"

namespace game {

class Companion : public Widget {
  public:
    using Widget::Widget;

    virtual void SimonGet() = 0;                 // he is there, and can be taken along
    virtual void SimonSetVisible(bool flag) = 0; // away, or back
    virtual void SimonJump(Action func) = 0;     // off to do something; then `func`
    virtual void SimonReturn() = 0;
    virtual void SimonDeActiveCursor() = 0; // nobody has use for him there: back into his place
    virtual void SimonFirstVid() = 0;
    virtual void SimonVidStart() = 0; // he wants to be noticed
    virtual void SimonVidEnd() = 0;
    virtual void SimonCursorEnterZone() = 0; // he can be dropped here
    virtual void SimonCursorLeaveZone() = 0;

    bool drag_simon = false;
};

} // namespace game
