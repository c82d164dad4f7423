// The lock of the balcony door: a picture of nine tiles, whose rows and columns are pushed until it
// is whole. Two of the tiles are cubes that have to be found first.
#pragma once

#include "game/places/boards/rows.h"
#include "game/places/puzzle.h"

namespace game {

/// A tile's number gives the row and the column in which it belongs.
using MosaicTiles = Rows<Square<3>{{{31, 23, 11}, {22, 32, 12}, {33, 21, 13}}},
                         Square<3>{{{11, 12, 13}, {21, 22, 23}, {31, 32, 33}}}>;

class Mosaic : public PuzzleWith<MosaicTiles> {
  public:
    using PuzzleWith::PuzzleWith;

    /// Shakes the tiles: as long as the cubes are missing, they only rattle.
    void rattle(Action end);
    /// Makes the cubes fly into their gaps, and the arrows flash.
    void put_in_cubes(double seconds);

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override { slide_to({}, std::move(end)); }
    void solve(Action end) override { slide_to(MosaicTiles::sorted(), std::move(end)); }

    void push(Push push);
    void slide(const std::string& tile, Push::Cell from, Push::Cell to, Action end = {});
    void slide_to(const MosaicTiles& tiles, Action end);
};

} // namespace game
