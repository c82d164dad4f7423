// A chapter begins with a film and ends with a battle between films, and the room is not seen
// around them.
//
//     step("clk_end").on_opening().acts({tell({.video = "vid_duel_end"})}).then(credits(name))
#pragma once

#include "game/places/changes.h"

namespace game {

Change darken(std::string room);     // the buttons and the inventory go too
Change begin_dark(std::string room); // the same before anything has been seen: nothing fades
Change light_up(std::string room);
Change credits(std::string room); // the room that is left stays dark
Change put_inventory_away();      // a battle is about to begin where it lies, or has just ended

} // namespace game
