// Changes around films. At the beginning of a chapter the room is not shown before the first film,
// and at the end not after the last one.
//
//     step("clk_end").on_opening().acts({tell({.video = "vid_duel_end"})}).then(credits(name))
#pragma once

#include "game/places/changes.h"

namespace game {

Change hide_hud(); // for what follows a film at once: each film shows the HUD at its end
Change show_hud();

Change darken(std::string room);     // the buttons and the inventory go too
Change begin_dark(std::string room); // the same at the start of a chapter: nothing fades out
Change light_up(std::string room);
Change credits(std::string room); // the room under them stays dark
Change put_inventory_away();      // for a battle, which needs the space, and for the films after it

} // namespace game
