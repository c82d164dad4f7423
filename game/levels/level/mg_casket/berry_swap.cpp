// Three gingerbread men have a row of berries each for buttons, and the berries are mixed up.
#include "game/levels/level/mg_casket/rules/berries.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/presentation/sound.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace game::casket {

namespace {

constexpr int ALL = Berries::ROWS * Berries::PLACES;
constexpr double SWAP_TIME = 0.75;

class BerrySwap : public StageWith<Berries> {
  public:
    using StageWith::StageWith;

    void reset(Action end) override;
    void solve(Action end) override;
    Acts celebration() override;

  private:
    void build() override;
    void show_board() override;
    void smile();

    void click(int place);
    void swap(int one, int other);
    void fly(int from, int to, bool sideways, double bow);
    void choose(std::optional<int> place);
    void sort(const Berries& wanted, Action end);

    std::string place_name(int place) const {
        return part("obj", "get_", place / Berries::PLACES + 1, "_", place % Berries::PLACES + 1);
    }
    std::string berry_on(int place) const {
        return part("spr", "get_", board[place].kind, "_", board[place].number);
    }
    void glow(int place, const char* light, bool on) {
        motion.fade(berry_on(place) + light, on, 0.25);
    }

    std::optional<int> choice_; // clicked first
};

// -- the board

void BerrySwap::build() {
    for (int place = 0; place < ALL; ++place) {
        const std::string here = place_name(place), berry = berry_on(place),
                          picture = "berry" + std::to_string(board[place].kind);
        add_picture(berry, root, picture);
        add_light(berry + "_light", berry, picture + "_light");
        add_light(berry + "_choise", berry, picture + "_detailed");
        on_click(
            here, [this, place] { click(place); },
            [this, place](bool over) { glow(place, "_light", over); });
    }
    smile();
}

void BerrySwap::show_board() {
    for (int place = 0; place < ALL; ++place) {
        scene.set(berry_on(place), pos_xy, scene.get_place(place_name(place)));
        scene.set(berry_on(place), pos_z, 33);
    }
}

/// Whoever has his own berries is happy.
void BerrySwap::smile() {
    for (int row = 0; row < Berries::ROWS; ++row) {
        const std::string idle = "biscuit" + std::to_string(row + 1),
                          man = part("anm", "anm_", idle);
        const bool idles = scene.get(man, Words::function) == idle;
        if (board.complete(row) == !idles) continue;
        if (idles)
            motion.play(man, idle + "_smile",
                        [this, man, idle] { motion.play(man, idle + "_smile_c"); });
        else
            motion.play(man, idle);
    }
}

// -- a move

void BerrySwap::click(int place) {
    if (!begin_move()) return;
    sound.SoundSfx("aud_clk_berry");
    const std::optional<int> other = choice_;
    if (!other || other == place) {
        choose(other ? std::nullopt : std::optional(place));
        locks.Lock(0);
        return;
    }
    choose({});
    glow(place, "_light", false);
    glow(*other, "_light", false);
    swap(place, *other);
    smile();
    timers.StartTimer(SWAP_TIME - 0.1, [this] { sound.SoundSfx("aud_berry_replace"); });
    timers.StartTimer(SWAP_TIME, [this] {
        show_board();
        moved();
    });
}

void BerrySwap::choose(std::optional<int> place) {
    if (choice_) glow(*choice_, "_choise", false);
    if (place) glow(*place, "_choise", true);
    choice_ = place;
}

void BerrySwap::swap(int one, int other) {
    constexpr double BOW = 50;
    const Vec a = scene.get_place(berry_on(one)), b = scene.get_place(berry_on(other));
    const bool sideways = std::abs(a.x - b.x) < std::abs(a.y - b.y);
    fly(one, other, sideways, (sideways ? std::max(a.x, b.x) : std::max(a.y, b.y)) + BOW);
    fly(other, one, sideways, (sideways ? std::min(a.x, b.x) : std::min(a.y, b.y)) - BOW);
    std::swap(board[one], board[other]);
}

/// Past the other one, and nearer to the eye.
void BerrySwap::fly(int from, int to, bool sideways, double bow) {
    const std::string berry = berry_on(from);
    const Vec end = scene.get_place(place_name(to));
    scene.set(berry, pos_z, 44);
    motion.animate(berry, sideways ? pos_x : pos_y,
                   {{SWAP_TIME / 2, 2, bow}, {SWAP_TIME, 3, sideways ? end.x : end.y}});
    motion.animate(berry, sideways ? pos_y : pos_x, {{SWAP_TIME, 3, sideways ? end.y : end.x}});
    motion.animate(berry, scale_xy,
                   {{0, 0, 1, 1}, {SWAP_TIME / 2, 2, 1.5, 1.5}, {SWAP_TIME, 1, 1, 1}});
}

// -- anew, or over

void BerrySwap::reset(Action end) {
    sort({}, [this, end = std::move(end)] {
        board = {}; // one berry may lie where another of its kind did
        show_board();
        end();
    });
}

void BerrySwap::solve(Action end) {
    sort(Berries::sorted(), std::move(end));
}

/// All berries at once.
void BerrySwap::sort(const Berries& wanted, Action end) {
    choose({});
    bool moves = false;
    while (const std::optional<Swap> next = next_swap(board, wanted)) {
        swap(next->to, next->from);
        moves = true;
    }
    smile();
    timers.StartTimer(moves ? SWAP_TIME : 0, std::move(end));
}

// -- won

Acts BerrySwap::celebration() {
    scene.set(root, input, 0);
    // The berries go with the men, whose places are counted from a wide screen's left edge.
    for (int place = 0; place < ALL; ++place) {
        const std::string berry = berry_on(place);
        scene.attach(berry, part("anm", "anm_biscuit", board[place].kind));
        scene.set(berry, pos_x, scene.get(berry, pos_x) + 171);
    }
    return {play(part("anm", "anm_biscuit"), "final", "aud_win_mg_casket")};
}

} // namespace

std::unique_ptr<Stage> berry_swap(const Services& services, Stage::Setting setting) {
    return std::make_unique<BerrySwap>(services, std::move(setting));
}

} // namespace game::casket
