// Sixteen tiles of four colours. Each column has to get the tiles of its own colour.
#pragma once

#include "game/places/boards/rows.h"

namespace game::casket {

using Tiles = Rows<Square<4>{{{1, 3, 3, 4}, {2, 2, 2, 3}, {4, 1, 4, 1}, {1, 2, 4, 3}}},
                   Square<4>{{{1, 2, 3, 4}, {1, 2, 3, 4}, {1, 2, 3, 4}, {1, 2, 3, 4}}}>;

} // namespace game::casket
