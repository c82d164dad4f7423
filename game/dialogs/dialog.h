// A dialog of the game itself: a window of the scene data with buttons at its foot. The names of
// its objects contain "dialog_<name>"; its window is "wnd_dialog_<name>".
#pragma once

#include "game/core/module.h"

namespace game {

class Dialog : public Module {
  public:
    Dialog(const Services& services, const std::string& dialog_name);

    /// Fills the window, before it opens and whenever what it shows has changed.
    virtual void Open(const std::string& variant) = 0;

    /// Called for a click on a button. Those at the foot are "left", "center" and "right".
    virtual void ButtonMouseDown(const std::string& button, const std::string& parameter);

    /// `button` is the one that closes the dialog; "" for the back key.
    virtual void Close(const std::string& button);
    virtual void Back() { Close(""); }

  protected:
    /// The buttons at the foot: one in the middle, or one at each side.
    enum class Foot { center, sides };
    void ButtonsSet(Foot foot);
};

} // namespace game
