// Fourteen six-sided biscuits, and a box with a place for each. The nuts on their corners leave
// only one way to lay them all.
#include "game/levels/level/mg_casket/rules/plates.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/presentation/effects.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::casket {

namespace {

constexpr int COUNT = Plates::COUNT;
constexpr double PLATE_AREA = 108;
constexpr double SOCKET_REACH = 26; // how far from the middle of a socket a plate can be dropped

class HexPlates : public StageWith<Plates> {
  public:
    using StageWith::StageWith;

    void reset(Action end) override;
    void solve(Action end) override;
    void finish(Action end) override;
    Acts celebration() override { return {wait(0.7)}; } // until all have fallen out of sight

  private:
    void build() override;
    void show_board() override;
    void glow(int plate, bool on);

    void take(int plate);
    void drop(int plate);
    int socket_below(int plate) const;
    double fly_to_socket(int plate, int socket);
    double fly_home(int plate);
    void fly(int plate, Vec to, double time);

    std::string plate_name(int plate) const { return part("spr", plate); }
    std::string socket_name(int socket) const { return part("obj", socket + 1, "_place"); }

    std::array<Vec, COUNT> homes_; // beside the box
};

// -- the board

void HexPlates::build() {
    for (int socket = 0; socket < COUNT; ++socket) {
        const auto [row, column] = Plates::cell_of(socket);
        const std::string object = socket_name(socket);
        scene.create(object, Kind::group, root);
        scene.set(object, pos_xy, Vec{178 + 55.5 * column, 188 + 32.5 * row});
        scene.set(object, input, 0);
    }
    for (int plate = 1; plate <= COUNT; ++plate) {
        const std::string object = plate_name(plate);
        homes_[plate - 1] = scene.get_place(object);
        scene.set(object, {{inputrect_init, 1},
                           {inputrect_x, -PLATE_AREA / 2},
                           {inputrect_y, -PLATE_AREA / 2},
                           {inputrect_w, PLATE_AREA},
                           {inputrect_h, PLATE_AREA}});
        scene.set(object, {{input, 1}, {drag, 1}, {realdrag, 1}});
        scene.set(object, On::mouse_enter, [this, plate] { glow(plate, true); });
        scene.set(object, On::mouse_leave, [this, plate] { glow(plate, false); });
        scene.set(object, On::drag_start, [this, plate] { take(plate); });
        scene.set(object, On::drop, [this, plate] { drop(plate); });
        add_light(*this, object);
    }
}

void HexPlates::show_board() {
    for (int socket = 0; socket < COUNT; ++socket) {
        const int plate = board.sockets[socket];
        if (plate == 0) continue;
        scene.set(plate_name(plate), pos_xy, scene.get_place(socket_name(socket)));
        scene.set(plate_name(plate), scale_xy, Vec{0.95, 0.95});
    }
}

/// Lights a plate up, but not while the player carries one.
void HexPlates::glow(int plate, bool on) {
    if (!engine.pointer.dragged().empty()) return;
    const std::string object = plate_name(plate);
    if (!motion.animating(object, pos_xy)) scene.set(object, pos_z, on); // else it flies in front
    motion.fade(object + "_focus", on, 0.15);
}

// -- a plate is carried

void HexPlates::take(int plate) {
    sound.SoundSfx("aud_drag_ball");
    if (const int socket = board.socket_of(plate); socket >= 0) board.sockets[socket] = 0;
    scene.set(plate_name(plate), pos_z, 33);
}

void HexPlates::drop(int plate) {
    locks.Lock(1);
    scene.set(plate_name(plate), pos_xy, scene.place_in(plate_name(plate), root));
    glow(plate, false);
    const int socket = socket_below(plate);
    const bool fits = socket >= 0 && board.fits(plate, socket);
    sound.SoundSfx(fits ? "aud_placing_ball" : "aud_wrong");
    if (fits) board.sockets[socket] = plate;
    timers.StartTimer(fits ? fly_to_socket(plate, socket) : fly_home(plate), [this] { moved(); });
}

/// The first empty socket within reach, up and down or across; -1 if there is none.
int HexPlates::socket_below(int plate) const {
    const Vec at = scene.get_place(plate_name(plate));
    for (int socket = 0; socket < COUNT; ++socket) {
        const Vec away = scene.get_place(socket_name(socket)) - at;
        if (board.sockets[socket] == 0 &&
            std::max(std::abs(away.x), std::abs(away.y)) <= SOCKET_REACH)
            return socket;
    }
    return -1;
}

// Both return how long the flight takes.

double HexPlates::fly_to_socket(int plate, int socket) {
    const Vec to = scene.get_place(socket_name(socket));
    const double time = std::sqrt(engine::distance(scene.get_place(plate_name(plate)), to) / 2000);
    fly(plate, to, time);
    return time;
}

double HexPlates::fly_home(int plate) {
    const Vec to = homes_[plate - 1];
    const double time =
        std::pow(engine::distance(scene.get_place(plate_name(plate)), to) / 3500, 0.65);
    fly(plate, to, time);
    return time;
}

void HexPlates::fly(int plate, Vec to, double time) {
    const std::string object = plate_name(plate);
    scene.set(object, pos_z, 2);
    motion.animate(object, pos_xy, {{time, ease_out, to.x, to.y}},
                   [this, object] { scene.set(object, pos_z, 0); });
}

// -- reset and skip

void HexPlates::reset(Action end) {
    double longest = 0;
    for (const int plate : board.sockets)
        if (plate) longest = std::max(longest, fly_home(plate));
    board = {};
    timers.StartTimer(longest, std::move(end));
}

void HexPlates::solve(Action end) {
    sound.SoundSfx("aud_skip_balls");
    board = Plates::sorted();
    double longest = 0;
    for (int socket = 0; socket < COUNT; ++socket)
        longest = std::max(longest, fly_to_socket(board.sockets[socket], socket));
    timers.StartTimer(longest, std::move(end));
}

void HexPlates::finish(Action end) {
    constexpr double TIME = 0.35;
    const auto glow_all = [this](bool on) {
        for (int plate = 1; plate <= COUNT; ++plate)
            motion.fade(plate_name(plate) + "_focus", on, TIME);
    };
    glow_all(true);
    timers.StartTimer(TIME, [this, glow_all, end = std::move(end)] {
        make({show({reward})}, *this);
        constexpr double OFF_SCREEN = 1400;
        effects.Fall(part("spr", "box"), OFF_SCREEN, 30);
        for (int plate = 1; plate <= COUNT; ++plate)
            effects.Fall(plate_name(plate), OFF_SCREEN, 30);
        glow_all(false);
        timers.StartTimer(TIME, end);
    });
}

} // namespace

std::unique_ptr<Stage> hex_plates(const Services& services, Stage::Setting setting) {
    return std::make_unique<HexPlates>(services, std::move(setting));
}

} // namespace game::casket
