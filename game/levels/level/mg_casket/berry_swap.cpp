// Three gingerbread men, each with a row of berries for buttons. The berries are mixed up.
#include "game/levels/level/mg_casket/rules/berries.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/places/boards/swapping.h"

namespace game::casket {

namespace {

constexpr int ROWS = 3, IN_A_ROW = Berries::PLACES / ROWS;
constexpr double SWAP_TIME = 0.75;

class BerrySwap : public StageWith<Berries> {
  public:
    using StageWith::StageWith;

    void reset(Action end) override { sort({}, std::move(end)); }
    void solve(Action end) override { sort(Berries::sorted(), std::move(end)); }
    Acts celebration() override;

  private:
    void build() override;
    void show_board() override { berries_.show(); }
    void smile();
    void sort(const Berries& wanted, Action end);

    /// The name of a place ("obj") or of the berry that belongs there ("spr").
    std::string of_place(const char* kind, int place) const {
        return part(kind, "get_", place / IN_A_ROW + 1, "_", place % IN_A_ROW + 1);
    }

    Swapping berries_{*this, board.pieces, [this] {
                          smile();
                          moved();
                      }};
};

// -- the board

void BerrySwap::build() {
    Objects berries;
    for (int place = 0; place < Berries::PLACES; ++place) {
        const std::string berry = berries.emplace_back(of_place("spr", place)),
                          picture = "berry" + std::to_string(place / IN_A_ROW + 1);
        add_picture(berry, root, picture);
        add_light(*this, berry, "_light");
        add_light(*this, berry, "_choise");
        scene.set(berry + "_choise", Words::res, file("chosen"));
        scene.set(berry, pos_xy, scene.get_place(of_place("obj", place)));
        scene.set(berry, pos_z, 33);
    }
    berries_.build({.pieces = berries,
                    .by = Swapping::By::clicks,
                    .seconds = SWAP_TIME,
                    .bow = 50,
                    .grows_to = 1.5,
                    .sound_take = "aud_clk_berry",
                    .sound_put = "aud_clk_berry",
                    .sound_land = "aud_berry_replace"});
    smile();
}

/// Makes the gingerbread men who have their own berries smile.
void BerrySwap::smile() {
    for (int row = 0; row < ROWS; ++row) {
        const std::string idle = "biscuit" + std::to_string(row + 1),
                          man = part("anm", "anm_", idle);
        const bool idles = scene.get(man, Words::function) == idle;
        bool complete = true;
        for (int i = 0; i < IN_A_ROW; ++i) complete &= board.right(row * IN_A_ROW + i);
        if (complete == !idles) continue;
        if (idles)
            motion.play(man, idle + "_smile",
                        [this, man, idle] { motion.play(man, idle + "_smile_c"); });
        else
            motion.play(man, idle);
    }
}

void BerrySwap::sort(const Berries& wanted, Action end) {
    board = wanted;
    smile();
    berries_.fly(SWAP_TIME, std::move(end));
}

// -- won

Acts BerrySwap::celebration() {
    scene.set(root, input, 0);
    // The berries go with the men. There x is counted from the left edge of a wide screen.
    for (int place = 0; place < Berries::PLACES; ++place) {
        const std::string berry = of_place("spr", place);
        scene.attach(berry, part("anm", "anm_biscuit", place / IN_A_ROW + 1));
        scene.set(berry, pos_x, scene.get(berry, pos_x) + 171);
    }
    return {play(part("anm", "anm_biscuit"), "final", "aud_win_mg_casket"),
            together(give_way(0.5))};
}

} // namespace

std::unique_ptr<Stage> berry_swap(const Services& services, Stage::Setting setting) {
    return std::make_unique<BerrySwap>(services, std::move(setting));
}

} // namespace game::casket
