// Twelve berries of three kinds in three rows. Each row has to get the berries of its own kind;
// any two can be swapped.
#pragma once

#include "game/places/boards/order.h"

namespace game::casket {

using Berries = Order<std::array{5, 9, 6, 10, 11, 1, 12, 2, 3, 7, 4, 8},
                      std::array{1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3}>;

} // namespace game::casket
