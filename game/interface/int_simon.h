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
    void SimonVidStart();    // wants to be noticed
    void SimonVidEnd();
    /// Away, where he has stayed behind for a while, or back.
    void SimonSetVisible(bool flag);
    /// Looks what he is now: an elf, a mouse or a fairy; as "simon" he is the elf again.
    void LoadAnotherPrg(const std::string& person = "");

    // -- carried

    void SimonActiveCursor();
    void SimonCursorEnterZone(); // he can be dropped here
    void SimonCursorLeaveZone();
    void SimonDeActiveCursor(); // nobody has use for him there: back into his place
    bool drag_simon = false;

    // -- at work

    void SimonJump(Action func); // off to do something; then `func`
    void SimonReturn();

  private:
    void show(const std::string& film, Action end = {});
    void put_back();
    void sound_of_form(const std::string& name);
    void SimonDrag();
    std::string place_that_needs_him() const;

    std::string film_; // what he does now; "" while he is not to be seen
};

} // namespace game
