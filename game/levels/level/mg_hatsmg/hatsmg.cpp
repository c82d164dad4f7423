// The hat shelf of Peter's dressing room. When each bust wears its own hat, the niche of the
// carnival hat begins to turn, and brings one prize after the other.
#include "game/core/modules.h"
#include "game/places/boards/order.h"
#include "game/places/boards/swapping.h"
#include "game/places/hover.h"
#include "game/places/minigame.h"
#include "game/presentation/effects.h"
#include "game/rules/locks.h"

namespace game {

namespace {

using Hats = Order<std::array{3, 4, 2, 5, 1, 7, 6, 8}>;
constexpr int CARNIVAL_HAT = 2;

class MgHatsmg : public MinigameWith<Hats> {
  public:
    MgHatsmg(const Services& services, const std::string& name)
        : MinigameWith(services, name, {.host = "dressroom", .ambience = "aud_dressroom_env"}) {}

    void Init() override;

  private:
    void show_board() override;
    void light_the_right_ones();
    void swapped();

    void reset(Action end) override;
    void solve(Action end) override;
    void celebrate(Action end) override;

    std::string hat(int number) const { return own("spr_hatsmg_hat") + std::to_string(number); }

    Swapping hats_{*this, board.pieces, [this] { swapped(); }};
};

void MgHatsmg::Init() {
    const std::string wheel = own("anm_hatsmg_anm");
    step(own("win_hatsmg"))
        .begins(hide({hat(CARNIVAL_HAT)}), set(own("obj_hatsmg_hats"), input, 0))
        .plays(wheel, "circle1", "aud_win_hatsmg")
        .opens(bring_to_light({own("spr_hatsmg_camisole1")}));
    step("get_camisole1")
        .comes(Step::Comes::at_start)
        .plays(wheel, "circle2", "aud_wheel_rotate")
        .opens(bring_to_light({own("spr_hatsmg_confectioner")}));
    step("get_confectioner")
        .comes(Step::Comes::at_start)
        .plays(wheel, "circle3", "aud_wheel_rotate")
        .opens(bring_to_light({own("spr_hatsmg_goldenthreads")}));
    step("get_goldenthreads").ends(pose(wheel, "circle4"));

    // In a replay hats shine under the pointer. Their stars would say that they are right.
    if (replayed())
        for (int number = 1; number <= Hats::PLACES; ++number) add_light(*this, hat(number));
    hats_.build({.pieces = numbered(own("spr_hatsmg_hat"), Hats::PLACES),
                 .lift = 10,
                 .sound_take = "aud_get_hat",
                 .sound_put = "aud_put_hat",
                 .lit_by_pointer = false});
}

void MgHatsmg::show_board() {
    if (won()) board = Hats::sorted();
    hats_.show();
}

/// Lights up the hats that are on the right bust, once the player has moved one; a replay does
/// without this help.
void MgHatsmg::light_the_right_ones() {
    if (replayed()) return;
    for (int place = 0; place < Hats::PLACES; ++place)
        motion.fade(hat(board.pieces[place]) + "_light", board.right(place), 1 / 3.0);
}

void MgHatsmg::swapped() {
    light_the_right_ones();
    if (board.solved()) return win();
    save();
    locks.Lock(0);
}

void MgHatsmg::reset(Action end) {
    // A hat that leaves its bust no longer shines.
    if (std::exchange(board, {}) != Hats()) light_the_right_ones();
    hats_.fly(0.5, std::move(end));
}

void MgHatsmg::solve(Action end) {
    board = Hats::sorted();
    hats_.fly(0.5, std::move(end));
}

void MgHatsmg::celebrate(Action end) {
    for (const int number : board.pieces) effects.Sparkle(hat(number));
    end();
}

const bool known = Modules::with_replay<MgHatsmg>("assets/levels/level/mg_hatsmg/mod_hatsmg");

} // namespace

} // namespace game
