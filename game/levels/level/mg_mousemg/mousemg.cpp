// The mouse corner of Peter's bedroom. Little Pin has a note for the courier, and hands it over
// when the player has beaten him at dots and boxes.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/levels/level/mg_mousemg/boxes.h"
#include "game/places/angles.h"
#include "game/places/minigame.h"
#include "game/presentation/cursor.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr char PICTURES[] = "assets/levels/level/mg_mousemg/";
constexpr double BOX = 82;

class MgMousemg : public MinigameWith<Boxes> {
  public:
    MgMousemg(const Services& services, const std::string& name)
        : MinigameWith(services, name, {.host = "bedroom", .ambience = "aud_bedroom_env"}) {}

    void Init() override;
    void Open() override;
    void Close() override;

  private:
    using Side = Boxes::Side;
    using Box = Boxes::Box;
    using Owner = Boxes::Owner;
    using enum Boxes::Owner;

    /// A stick, or one half of a cross, and how it lies on the board.
    struct Skewer {
        std::string name;
        Vec at;
        double angle;
    };
    Skewer stick(Side side) const;
    std::array<Skewer, 2> cross(Box box) const;
    void for_each_skewer(const std::function<void(const Skewer&, Owner)>& action) const;

    void show_board() override;
    void show_points();
    void rest(const Skewer& skewer, Owner owner);
    void throw_in(const Skewer& skewer, Owner owner, double seconds, Action end = {});
    bool gather(Owner owner);

    void point_at(Side side, bool over);
    void press(Side side);
    void lay(Side side, Owner owner, double seconds);
    void go_on(Owner owner, bool again);
    void end_game();

    void idle();
    void stop_idling();
    void pin_waits();

    void reset(Action end) override;
    void solve(Action end) override;
    void celebrate(Action end) override;

    Vec place_of(const char* thing) const { return scene.place_in(own(thing), board_); }
    double some_time(int least, int most) { return engine.random.whole(least, most) / 100.0; }
    bool pin_plays() const { return scene.get(pin_, Words::function) == "mouse_1"; }

    const std::string board_ = own("obj_mousemg_board"), pin_ = own("anm_mousemg_anm"),
                      pause_ = own("tmr_mousemg_anm");
};

void MgMousemg::Init() {
    step(own("win_mousemg"))
        .ends(set(board_, input, 0))
        .opens(bring_to_light({own("spr_mousemg_mousemessage")}));
    step("get_mousemessage");

    for (const Side side : Boxes::sides()) {
        const std::string object = stick(side).name;
        scene.copy(own("spr_mousemg_stick"), object, board_);
        scene.set(object, On::mouse_enter, [this, side] { point_at(side, true); });
        scene.set(object, On::mouse_leave, [this, side] { point_at(side, false); });
        scene.set(object, On::mouse_down, [this, side] { press(side); });
    }
    for (const Box box : Boxes::boxes())
        for (const Skewer& half : cross(box))
            scene.copy(own("spr_mousemg_cross"), half.name, board_);
}

void MgMousemg::Open() {
    Minigame::Open();
    idle();
    if (!won() && board.full()) end_game();
}

void MgMousemg::Close() {
    stop_idling();
    Minigame::Close();
}

// -- the board

Vec middle(Boxes::Box box) {
    return Vec{box.column - 0.5, box.row - 0.5} * BOX;
}

std::string numbers(int row, int column) {
    return std::to_string(row) + "_" + std::to_string(column);
}

MgMousemg::Skewer MgMousemg::stick(Side side) const {
    const auto [one, other] = side.boxes();
    return {own("spr_mousemg_stick_") + numbers(side.row, side.column),
            (middle(one) + middle(other)) * 0.5, side.upright() ? 0 : TURN / 4};
}

std::array<MgMousemg::Skewer, 2> MgMousemg::cross(Box box) const {
    const std::string first = own("spr_mousemg_cross_") + numbers(box.row, box.column);
    return {{{first, middle(box), TURN / 8}, {first + "_dop", middle(box), -TURN / 8}}};
}

void MgMousemg::for_each_skewer(const std::function<void(const Skewer&, Owner)>& action) const {
    for (const Side side : Boxes::sides()) action(stick(side), board[side]);
    for (const Box box : Boxes::boxes())
        for (const Skewer& half : cross(box)) action(half, board[box]);
}

void MgMousemg::show_board() {
    for_each_skewer([this](const Skewer& skewer, Owner owner) { rest(skewer, owner); });
    show_points();
}

void MgMousemg::show_points() {
    scene.set(own("txt_mousemg_playerpoint"), Words::text, std::to_string(board.points(PLAYER)));
    scene.set(own("txt_mousemg_enemypoint"), Words::text, std::to_string(board.points(MOUSE)));
}

void MgMousemg::rest(const Skewer& skewer, Owner owner) {
    scene.set(skewer.name, Words::res, PICTURES + std::string(owner == MOUSE ? "1" : "2"));
    scene.set(skewer.name, pos_xy, skewer.at);
    scene.set(skewer.name,
              {{ang, skewer.angle}, {alp, owner != NOBODY}, {blendmode, 0}, {scale_x, 1}});
}

void MgMousemg::throw_in(const Skewer& skewer, Owner owner, double seconds, Action end) {
    const Vec from =
        place_of(owner == MOUSE ? "obj_mousemg_stick_enemy_throw" : "spr_mousemg_stick_player");
    rest(skewer, owner);
    motion.animate(skewer.name, ang, {{0, linear, 0}, {seconds, linear, skewer.angle}});
    motion.animate(skewer.name, pos_xy,
                   {{0, linear, from.x, from.y}, {seconds, linear, skewer.at.x, skewer.at.y}},
                   std::move(end));
}

/// Makes an owner's skewers fly back to their heap. The halves of a cross stay together, and are
/// put away a little later than the sticks. False if there are none on the board.
bool MgMousemg::gather(Owner owner) {
    const Vec heap =
        place_of(owner == MOUSE ? "spr_mousemg_stick_enemy" : "spr_mousemg_stick_player");
    bool any = false;
    const auto send = [&](const Skewer& skewer, double flight, double turn, Action end = {}) {
        any = true;
        motion.animate(skewer.name, pos_xy, {{flight, linear, heap.x, heap.y}});
        motion.animate(skewer.name, ang, {{turn, linear, 0}}, std::move(end));
    };
    for (const Side side : Boxes::sides()) {
        if (board[side] != owner) continue;
        const double seconds = some_time(30, 80);
        send(stick(side), seconds, seconds, [this, one = stick(side)] { rest(one, NOBODY); });
    }
    for (const Box box : Boxes::boxes()) {
        if (board[box] != owner) continue;
        const auto halves = cross(box);
        const double seconds = some_time(50, 90);
        send(halves[0], seconds, 1.05, [this, halves] {
            for (const Skewer& half : halves) rest(half, NOBODY);
        });
        send(halves[1], seconds, some_time(50, 90));
    }
    return any;
}

// -- move by move

void MgMousemg::point_at(Side side, bool over) {
    const bool free = board[side] == NOBODY;
    cursor.ShCur(free && over ? CURSOR_HAND : CURSOR_DEFAULT);
    if (free)
        scene.set(stick(side).name,
                  {{alp, over}, {blendmode, over ? 2 : 0}, {scale_x, over ? 2 : 1}});
}

void MgMousemg::press(Side side) {
    const auto [object, at, angle] = stick(side);
    if (board[side] == NOBODY) {
        if (locks.Lock(1)) lay(side, PLAYER, 0.4);
    } else if (!motion.animating(object, ang)) {
        sound.SoundSfx("aud_clk_stick");
        motion.animate(
            object, ang,
            {{0.075, linear, angle - 0.1}, {0.225, linear, angle + 0.1}, {0.3, linear, angle}});
    }
}

void MgMousemg::lay(Side side, Owner owner, double seconds) {
    const std::vector<Box> closed = board.lay(side, owner);
    throw_in(stick(side), owner, seconds, [this, owner, closed] {
        sound.SoundSfx("aud_put_skewer");
        if (closed.empty()) return go_on(owner, false);
        for (const Box box : closed)
            for (const Skewer& half : cross(box)) throw_in(half, owner, 0.2);
        timers.StartTimer(0.204, [this, owner] {
            go_on(owner, true);
            sound.SoundSfx("aud_make_cross");
        });
    });
}

/// Goes on after a move, with another one of the same owner if `again`. The board is saved only
/// when it is the player's turn.
void MgMousemg::go_on(Owner owner, bool again) {
    show_points();
    if (board.full()) return end_game();
    if ((owner == PLAYER) == again) {
        pin_waits();
        save();
        locks.Lock(0);
    } else if (again) {
        lay(board.mouse_choice(engine.random), MOUSE, 0.2);
    } else {
        stop_idling();
        motion.play(pin_, "mouse_1");
        timers.StartTimer(0.6, [this] { lay(board.mouse_choice(engine.random), MOUSE, 0.4); });
    }
}

void MgMousemg::end_game() {
    if (board.solved()) return win();
    locks.Lock(1);
    pin_waits();
    lose();
}

// -- Pin

void MgMousemg::idle() {
    const char* function = engine.random.whole(0, 1) ? "mouse_stat1" : "mouse_stat2";
    timers.StartTimer(pause_, some_time(50, 70),
                      [this, function] { motion.play(pin_, function, [this] { idle(); }); });
}

void MgMousemg::stop_idling() {
    timers.StopTimer(pause_);
    motion.pose(pin_, "mouse_stat1", 0);
}

void MgMousemg::pin_waits() {
    if (pin_plays()) motion.play(pin_, "mouse_2", [this] { idle(); });
}

// -- reset, skip and win

void MgMousemg::reset(Action end) {
    const bool of_player = gather(PLAYER), of_mouse = gather(MOUSE);
    board = {};
    show_points();
    if (!of_player && !of_mouse) return end();
    sound.SoundSfx(own("aud_reset_mousemg"));
    timers.StartTimer(1, std::move(end));
}

void MgMousemg::solve(Action end) {
    const auto fill = [this] {
        for_each_skewer([this](const Skewer& skewer, Owner owner) {
            if (owner != PLAYER) throw_in(skewer, PLAYER, some_time(50, 90));
        });
        board = Boxes::all_of_the_player();
    };
    const Act rattle = hear(own("aud_skip_mousemg"));
    run(*this, {rattle, wait(gather(MOUSE) ? 1.1 : 0), rattle, call(fill), wait(1), call([this] {
                    show_points();
                })},
        std::move(end));
}

void MgMousemg::celebrate(Action end) {
    Acts gives_up = {play(pin_, "mouse_final")};
    if (pin_plays()) gives_up.insert(gives_up.begin(), play(pin_, "mouse_2"));
    stop_idling();
    sound.SoundSfx("aud_win_mousemg");
    run(*this, std::move(gives_up), [this, end = std::move(end)] {
        save();
        idle();
        end();
    });
}

const bool known = Modules::with_replay<MgMousemg>("assets/levels/level/mg_mousemg/mod_mousemg");

} // namespace

} // namespace game
