// Changes around the films at the beginning and the end of a chapter: the room is not to be seen
// before and after them.
//
//     step("clk_end").on_opening().acts({tell({.video = "vid_duel_end"})}).then(credits(name))
#pragma once

#include "game/places/changes.h"

namespace game {

Change darken(std::string room);     // the buttons and the inventory go too
Change begin_dark(std::string room); // the same before anything has been seen: nothing fades
Change light_up(std::string room);
Change credits(std::string room); // the room under them stays dark
Change put_inventory_away();      // before a battle, which needs its space, and after it

} // namespace game
