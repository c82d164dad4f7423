// Three gingerbread men, each with a row of berries for buttons. The berries are mixed up.
#include "game/levels/level/mg_casket/rules/berries.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/places/boards/swapping.h"

#include <cmath>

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
    void cross(int one, int other);

    /// The name of a place ("obj") or of the berry that belongs there ("spr").
    std::string of_place(const char* kind, int place) const {
        return part(kind, "get_", place / IN_A_ROW + 1, "_", place % IN_A_ROW + 1);
    }

    Swapping berries_{*this, board.pieces, [this] { moved(); }};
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
                    .sound_take = "aud_clk_berry",
                    .sound_leave = "aud_clk_berry",
                    .sound_put = "aud_clk_berry",
                    .cross = [this](int one, int other) {
                        cross(one, other);
                        smile();
                        timers.StartTimer(SWAP_TIME - 0.1,
                                          [this] { sound.SoundSfx("aud_berry_replace"); });
                    }});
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

// -- berries fly

/// Only berries of a wrong kind move: those of one kind look alike.
void BerrySwap::sort(const Berries& wanted, Action end) {
    auto& pieces = board.pieces;
    const auto fits = [&](int berry, int place) {
        return Berries::kind(berry) == Berries::kind(wanted.pieces[place]);
    };
    double time = 0;
    berries_.choose({});
    for (int place = 0; place < Berries::PLACES; ++place) {
        if (fits(pieces[place], place)) continue;
        int other = 0;
        while (fits(pieces[other], other) || !fits(pieces[other], place)) ++other;
        std::swap(pieces[place], pieces[other]);
        cross(pieces[other], pieces[place]);
        time = SWAP_TIME;
    }
    smile();
    timers.StartTimer(time, [this, wanted, end = std::move(end)] {
        board = wanted;
        show_board();
        end();
    });
}

/// Lets two berries fly to their new places, round each other: to the right and left of both places
/// if the way is rather upright, and otherwise below and above them.
void BerrySwap::cross(int one, int other) {
    constexpr double HALF = SWAP_TIME / 2, BEYOND = 50, LARGE = 1.5;
    for (const auto& [berry, side] : {std::pair(one, 1), {other, -1}}) {
        int place = 0;
        while (board.pieces[place] != berry) ++place;
        const std::string name = of_place("spr", berry - 1);
        const Vec from = scene.get_place(name), to = scene.get_place(of_place("obj", place)),
                  middle = (from + to) * 0.5, way = to - from;
        Keys x = {{SWAP_TIME, ease_in_out, to.x}}, y = {{SWAP_TIME, ease_in_out, to.y}};
        if (std::abs(way.x) < std::abs(way.y))
            x.insert(x.begin(), {HALF, ease_out, middle.x + side * (std::abs(way.x) / 2 + BEYOND)});
        else
            y = {{HALF, ease_out, middle.y + side * (std::abs(way.y) / 2 + BEYOND)},
                 {SWAP_TIME, ease_in, to.y}};
        scene.set(name, pos_z, 44);
        motion.animate(name, pos_x, std::move(x));
        motion.animate(name, pos_y, std::move(y));
        motion.animate(name, scale_xy,
                       {{HALF, ease_out, LARGE, LARGE}, {SWAP_TIME, ease_in, 1, 1}});
    }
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
