// The picture of two angels on the bedroom door. Its eight pieces are mixed up.
#pragma once

#include "game/places/boards/order.h"
#include "game/places/boards/swapping.h"
#include "game/places/puzzle.h"
#include "game/presentation/sound.h"

namespace game {

using AngelPicture = Order<std::array{3, 6, 1, 7, 8, 4, 5, 2}>;

class Angels : public PuzzleWith<AngelPicture> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    static constexpr char DROP[] = "aud_drop_note";

    void build() override {
        pieces_.build({.pieces = numbered("spr_doortobedroom_", AngelPicture::PLACES),
                       .sound_take = "aud_drag_note",
                       .sound_put = DROP});
    }
    void show_board() override { pieces_.show(); }
    void reset(Action end) override { lay({}, std::move(end)); }
    void solve(Action end) override { lay(AngelPicture::sorted(), std::move(end)); }

    void lay(const AngelPicture& picture, Action end) {
        board = picture;
        pieces_.fly(0.5, std::move(end), "aud_skip_doortobedroom");
    }

    Swapping pieces_{*this, board.pieces, [this] {
                         if (!board.solved()) sound.SoundSfx(DROP); // the other piece
                         moved();
                     }};
};

} // namespace game
