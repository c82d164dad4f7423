// The toy on Abigail's armchair. When the clockwork mouse has found its way out of the maze, a
// little cupboard opens, with a frame and a party popper in it.
#include "game/core/modules.h"
#include "game/levels/level/mg_labyrinth/maze.h"
#include "game/places/angles.h"
#include "game/places/hover.h"
#include "game/places/minigame.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr double CELL = 82, QUARTER = TURN / 4;
constexpr double BEAT = 0.5; // seconds for a quarter turn, or for a drive to the next cell
constexpr Vec AT_THE_CHEESE = {272, 3};
constexpr double SNUG = 0.9; // the mouse's scale there

Vec place_of(Maze::Cell cell) {
    return Vec{cell.x - 3.0, cell.y - 3.0} * CELL;
}

class MgLabyrinth : public MinigameWith<Maze> {
  public:
    MgLabyrinth(const Services& services, const std::string& name)
        : MinigameWith(services, name, {.host = "floor", .ambience = "aud_hall_env"}) {}

    void Init() override;
    void PreOpen() override;

  private:
    void add_button(const std::string& button, Action action);
    void show_board() override;
    void show_turns();
    void put_mouse_at_start();

    void add_turn(int turn);
    void drop_turn();
    void make_turn(std::size_t number);
    void drive(Maze::Cell to, Action end);
    void turn_back();

    void solve(Action end) override;
    void celebrate(Action end) override;

    /// The picture of that kind, "arrow" or "green", for the turn with that number.
    std::string sign(const std::string& kind, std::size_t number) const {
        return own("spr_labyrinth_step_") + kind + "_" + std::to_string(number + 1);
    }

    const std::string field_ = own("obj_labyrinth_field_root"), mouse_ = own("spr_labyrinth_mose"),
                      lid_ = own("obj_labyrinth_field_root_clone");
    double way_out_ = BEAT / 2; // seconds; after a skip the mouse may start further from the exit
};

void MgLabyrinth::Init() {
    step(own("win_labyrinth"))
        .ends(hide({lid_}), set(own("obj_labyrinth_logic_case_creator_root"), input, 0))
        .opens(enable({own("spr_labyrinth_slapstick"), own("spr_labyrinth_ovalframe")}));
    step("get_slapstick");
    step("get_ovalframe");

    add_button(own("spr_labyrinth_arrow1"), [this] { add_turn(-1); });
    add_button(own("spr_labyrinth_arrow2"), [this] { add_turn(1); });
    add_button(own("spr_labyrinth_arrow3"), [this] { drop_turn(); });
    add_button(own("spr_labyrinth_play"), [this] {
        if (!board.turns.empty() && locks.Lock(1)) make_turn(0);
    });
    // The same turn may be needed several times. On the red button a double click counts once, so
    // that a player who double-clicks everything can get from two equal turns to one.
    for (const char* turn : {"spr_labyrinth_arrow1", "spr_labyrinth_arrow2"})
        scene.set(own(turn), repeats, 1);
    for (std::size_t number = 0; number < Maze::MOST_TURNS; ++number)
        for (const char* kind : {"green", "arrow"}) {
            const std::string first = own("spr_labyrinth_step_") + kind;
            scene.copy(first, sign(kind, number), own("obj_labyrinth_green"));
            scene.set(sign(kind, number), pos_x,
                      scene.get(first, pos_x) + 24 * static_cast<double>(number));
        }
}

void MgLabyrinth::add_button(const std::string& button, Action action) {
    const std::string light = button + "_light";
    scene.copy(button, light, button);
    scene.set(light, {{pos_x, 0}, {pos_y, 0}, {blendmode, 2}, {alp, 0}});
    const auto click = [this, action = std::move(action)] {
        sound.SoundSfx("aud_clk_arrow");
        action();
    };
    on_click(*this, button, click, {.light = light, .seconds = 0.2});
}

/// On the very first visit the player sees the mouse drive in.
void MgLabyrinth::PreOpen() {
    Minigame::PreOpen();
    if (won() || !progress.get(own("win_labyrinth"), "state").is_null()) return;
    locks.Lock(1);
    const Vec from = place_of(Maze::BEFORE_ENTRANCE), to = place_of(Maze::START);
    motion.animate(mouse_, pos_xy,
                   {{0, ease_in_out, from.x, from.y}, {BEAT, ease_in_out, to.x, to.y}}, [this] {
                       save();
                       locks.Lock(0);
                   });
}

// -- the board

void MgLabyrinth::show_board() {
    scene.set(field_, ang, 0);
    put_mouse_at_start();
    if (won()) {
        scene.set(mouse_, pos_xy, AT_THE_CHEESE);
        scene.set(mouse_, scale_xy, Vec{SNUG, SNUG});
    }
    show_turns();
}

void MgLabyrinth::put_mouse_at_start() {
    scene.set(mouse_, pos_xy, place_of(Maze::START));
    scene.set(mouse_, ang, 0);
}

void MgLabyrinth::show_turns() {
    for (std::size_t number = 0; number < Maze::MOST_TURNS; ++number) {
        const bool written = number < board.turns.size();
        scene.set(sign("green", number), visible, written);
        scene.set(sign("arrow", number),
                  {{visible, written}, {scale_x, written ? -board.turns[number] : 1}});
    }
}

void MgLabyrinth::add_turn(int turn) {
    if (board.turns.size() < Maze::MOST_TURNS) board.turns.push_back(turn);
    show_turns();
    save();
}

void MgLabyrinth::drop_turn() {
    if (!board.turns.empty()) board.turns.pop_back();
    show_turns();
    save();
}

// -- the mouse drives

/// Makes the turn with that number and all after it. The mouse stays upright while the maze turns.
void MgLabyrinth::make_turn(std::size_t number) {
    const std::vector<Maze::Cell> stops = board.stops();
    if (number == stops.size()) return stops.back() == Maze::BEYOND_EXIT ? win() : turn_back();

    const double angle = scene.get(field_, ang) + board.turns[number] * QUARTER;
    const auto next = [this, number] {
        scene.set(sign("green", number), visible, 1);
        make_turn(number + 1);
    };
    scene.set(sign("green", number), visible, 0);
    sound.SoundSfx("aud_turn_plate");
    motion.animate(field_, ang, {{BEAT, ease_in_out, angle}});
    motion.animate(mouse_, ang, {{BEAT, ease_in_out, -angle}},
                   [this, next, to = stops[number]] { drive(to, next); });
}

void MgLabyrinth::drive(Maze::Cell to, Action end) {
    const Vec there = place_of(to);
    const double cells = std::round(distance(scene.get_place(mouse_), there) / CELL);
    if (cells > 0) sound.SoundSfx("aud_mouse_moves");
    motion.animate(mouse_, pos_xy, {{std::max(cells, 1.0) * BEAT, ease_in_out, there.x, there.y}},
                   [this, end = std::move(end)] {
                       engine.sounds.stop(Sound::path("aud_mouse_moves"), 0.25);
                       end();
                   });
}

/// Makes the mouse blush and the maze turn back, the short way. In a replay the maze leaves out
/// only one whole turn, and is heard only if it goes clockwise.
void MgLabyrinth::turn_back() {
    const double turned = scene.get(field_, ang);
    int quarters = static_cast<int>(std::lround(turned / QUARTER)) % 4; // to the side it was turned
    if (std::abs(quarters) == 3) quarters /= -3;
    const double angle = replayed() ? AngCloser(turned, 0) : quarters * QUARTER;
    const double seconds = std::abs(quarters) * BEAT;
    const auto turn = [this, angle, seconds] {
        if ((replayed() ? angle : std::abs(angle)) > 0.1) sound.SoundSfx("aud_turn_plate");
        motion.animate(field_, ang, {{0, ease_in_out, angle}, {seconds, ease_in_out, 0}});
    };
    motion.animate(mouse_, color,
                   {{BEAT, ease_in_out, 1, 0.5, 0.5}, {2 * BEAT, ease_in_out, 1, 1, 1}});
    run(*this,
        {hear("aud_red_mouse"), wait(2 * BEAT), call(turn), wait(seconds), fade(mouse_, 1, 0, BEAT),
         call([this] { put_mouse_at_start(); }), fade(mouse_, 0, 1, BEAT), unlock()});
}

// -- the mouse is out

void MgLabyrinth::solve(Action end) {
    way_out_ = 2 * BEAT;
    end();
}

void MgLabyrinth::celebrate(Action end) {
    constexpr double APART = BEAT / 3;
    const auto blink = [this] {
        for (std::size_t number = 0; number < board.turns.size(); ++number) {
            const double from = static_cast<double>(number) * APART;
            motion.animate(sign("green", number), alp,
                           {{from, linear, 1},
                            {from + BEAT / 2, ease_in_out, 0},
                            {from + BEAT, ease_in_out, 1}});
        }
    };
    const double blinks = (static_cast<double>(board.turns.size()) - 1) * APART + BEAT;
    motion.animate(mouse_, pos_xy, {{way_out_, linear, AT_THE_CHEESE.x, AT_THE_CHEESE.y}});
    motion.animate(mouse_, scale_xy,
                   {{way_out_, linear, 1, 1}, {2 * way_out_, linear, SNUG, SNUG}});
    run(*this,
        {hear("aud_win_labyrinth"), wait(2 * way_out_), call(blink), wait(blinks),
         fade(lid_, 1, 0, BEAT)},
        std::move(end));
}

const bool known =
    Modules::with_replay<MgLabyrinth>("assets/levels/level/mg_labyrinth/mod_labyrinth");

} // namespace

} // namespace game
