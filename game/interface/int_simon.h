// The companion: a small character who joins the player and is used like an item. He waits at the
// left edge of the screen. The player picks him up, an arrow points to the place where he is
// needed, and there he jumps off, does something, and comes back.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntSimon : public Widget {
  public:
    explicit IntSimon(const Services& services);
    void Init(double pos_z) override;

    // -- in his place

    void SimonFirstVid();
    void SimonStaticStart(); // waits
    void SimonVidStart();    // waves
    void SimonVidEnd();
    /// Hides him while he has stayed behind somewhere, and shows him when he is back.
    void SimonSetVisible(bool flag);
    /// Gives him his present form: elf, mouse or fairy. With "simon" he is the elf again.
    void LoadAnotherPrg(const std::string& person = "");

    // -- carried

    void SimonActiveCursor();
    void SimonCursorEnterZone(); // he can do something here
    void SimonCursorLeaveZone();
    void SimonDeActiveCursor(); // he is not needed there: back to his place
    bool drag_simon = false;

    // -- at work

    void SimonJump(Action func); // off to do something; then `func`
    void SimonReturn(bool flew); // out of stars, unless he was seen flying to his place

  private:
    void show(const std::string& film, Action end = {});
    void put_back();
    void play_form_sound(const std::string& name);
    void SimonDrag();
    std::string place_that_needs_him() const;

    std::string film_; // the film shown now; "" while he is invisible
};

} // namespace game
