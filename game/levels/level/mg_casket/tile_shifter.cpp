// Four elves, each of whom wants a column of tiles in his own colour. An arrow pushes a row or a
// column on by one tile.
#include "game/levels/level/mg_casket/rules/tiles.h"
#include "game/levels/level/mg_casket/stage.h"

#include <array>

namespace game::casket {

namespace {

constexpr int SIZE = Tiles::SIZE;
constexpr double FADE_TIME = 0.2;

using Colors = std::array<Color, SIZE>; // blue, green, red, yellow
constexpr Colors MARKS = {{{0.1, 0.1, 1}, {0, 1, 0}, {1, 0, 0}, {1, 1, 0}}};
constexpr Colors LIT_MARKS = {{{0.4, 0.4, 1}, {0.5, 1, 0.5}, {1, 0.4, 0.4}, {1, 1, 0.5}}};
constexpr Colors TRAILS = {{{0.3137, 0.3058, 0.8509},
                            {0.1411, 0.7686, 0.1764},
                            {0.9215, 0.1215, 0.1215},
                            {0.9215, 0.7764, 0.1450}}};

using Cell = Push::Cell;

class TileShifter : public StageWith<Tiles> {
  public:
    using StageWith::StageWith;

    void reset(Action end) override { change_to({}, std::move(end)); }
    void solve(Action end) override;
    Acts celebration() override;

  private:
    void build() override;
    void add_arrow(const std::string& arrow, Push push);
    void add_marks(int column);
    void show_board() override;
    bool look_happy();
    void cheer();

    void nudge(const std::string& arrow);
    void push(Push push);
    void leave_trail(int number, Cell from, Cell to);
    void change_to(const Tiles& tiles, Action end);

    std::string tile(Cell cell, int color) const {
        return part("spr", cell.row + 1, "_", cell.column + 1, "_", color);
    }
    std::string tile(Cell cell) const { return tile(cell, board.at(cell)); }
};

// -- the board

void TileShifter::build() {
    for (const Push& push : Push::all(SIZE)) add_arrow(part("spr", push.arrow()), push);
    for (int column = 0; column < SIZE; ++column) add_marks(column);
    // Each cell has a tile of every colour and shows one of them. It lies in line with its arrows.
    for (int row = 0; row < SIZE; ++row)
        for (int column = 0; column < SIZE; ++column)
            for (int color = 1; color <= SIZE; ++color) {
                const std::string here = tile({row, column}, color);
                add_picture(here, root, "tile" + std::to_string(color));
                scene.set(here, {{pos_x, scene.get(part("spr", "arrow_up_", column + 1), pos_x)},
                                 {pos_y, scene.get(part("spr", "arrow_left_", row + 1), pos_y)}});
            }
}

void TileShifter::add_arrow(const std::string& arrow, Push push) {
    set_picture(arrow, "arrow", {44, 44});
    add_light(*this, arrow);
    const auto click = [=, this] {
        nudge(arrow);
        this->push(push);
    };
    on_click(*this, arrow, click, {.strength = 0.5});
}

/// Adds the marks below an elf: one for each tile of his column, lit if it has his colour.
void TileShifter::add_marks(int column) {
    const std::string elf = part("spr", "body", column + 1);
    add_light(*this, elf, "_light");
    const std::string backlight = part("spr", "st", column + 1, "_backlight");
    constexpr double APART = 20;
    for (int row = 0; row < SIZE; ++row) {
        const std::string mark = part("spr", "st", column + 1, "_light_", row + 1);
        add_picture(mark, root, "mark", {28, 28});
        add_light(*this, mark, "_light");
        scene.set(mark + "_light", Words::res, file("mark_light"));
        scene.attach(mark + "_light", root); // as a child of the mark it would take on its colour
        for (const std::string& picture : {mark, mark + "_light"})
            scene.set(picture, pos_xy, scene.get_place(backlight) + Vec{(row - 1.5) * APART, 0});
        scene.set_color(mark, MARKS[column]);
        scene.set_color(mark + "_light", LIT_MARKS[column]);
    }
}

void TileShifter::show_board() {
    for (int row = 0; row < SIZE; ++row)
        for (int column = 0; column < SIZE; ++column)
            for (int color = 1; color <= SIZE; ++color)
                scene.set(tile({row, column}, color), alp, board.rows[row][column] == color);
    look_happy();
}

/// Shows which elves have all their tiles. True if one has just got them.
bool TileShifter::look_happy() {
    bool news = false;
    for (int column = 0; column < SIZE; ++column) {
        const std::string body = part("spr", "body", column + 1),
                          backlight = part("spr", "st", column + 1, "_backlight");
        const bool complete = board.complete(column);
        news |= complete && scene.get(backlight, alp) < 1;
        motion.fade(part("spr", "face", column + 1), !complete, FADE_TIME);
        motion.fade(backlight, complete, FADE_TIME);
        motion.fade(body + "_light", complete, FADE_TIME);
        for (int row = 0; row < SIZE; ++row)
            motion.fade(part("spr", "st", column + 1, "_light_", row + 1, "_light"),
                        board.rows[row][column] == column + 1, FADE_TIME);
    }
    return news;
}

void TileShifter::cheer() {
    if (look_happy()) sound.SoundSfx("aud_wright_cloth_icon");
}

// -- a move

/// Moves an arrow at each click on it, whether or not the tiles can move now.
void TileShifter::nudge(const std::string& arrow) {
    if (motion.animating(arrow, pos_xy)) return;
    const Vec at = scene.get_place(arrow);
    const double by = 25 * scene.get(arrow, scale_x);
    const bool upright = arrow.find("_up_") != arrow.npos || arrow.find("_down_") != arrow.npos;
    const Vec there = at + (upright ? Vec{0, -by} : Vec{by, 0});
    motion.animate(arrow, pos_xy, {{0.1, ease_out, there.x, there.y}, {0.2, ease_in, at.x, at.y}});
}

void TileShifter::push(Push push) {
    if (!begin_move()) return;
    sound.SoundSfx("aud_clk_arrow_magic");
    for (int i = 0; i < SIZE; ++i) {
        const int next = i + push.way;
        motion.animate(tile(push.cell(i)), alp, {{0, linear, 1}, {FADE_TIME, ease_out, 0}});
        if (next >= 0 && next < SIZE) leave_trail(i, push.cell(i), push.cell(next));
    }
    board.push(push);
    cheer();
    timers.StartTimer(FADE_TIME, [=, this] {
        for (int i = 0; i < SIZE; ++i)
            motion.animate(tile(push.cell(i)), alp, {{FADE_TIME, ease_in, 1}});
        timers.StartTimer(FADE_TIME, [this] { moved(); });
    });
}

void TileShifter::leave_trail(int number, Cell from, Cell to) {
    const std::string trail = part("fx", "fx", number + 1);
    const Vec start = scene.get_place(tile(from)), end = scene.get_place(tile(to));
    scene.set_color(trail, TRAILS[board.at(from) - 1]);
    scene.set(trail, active, 1);
    motion.restart_particles(trail);
    motion.animate(trail, pos_xy,
                   {{0, linear, start.x, start.y}, {FADE_TIME, ease_out, end.x, end.y}},
                   [this, trail] { motion.stop_emitting(trail); });
}

// -- reset and skip

void TileShifter::solve(Action end) {
    change_to(Tiles::sorted(), [this, end = std::move(end)] { timers.StartTimer(0.5, end); });
}

/// Fades over to other tiles. Tiles that keep their colour stay as they are.
void TileShifter::change_to(const Tiles& tiles, Action end) {
    const auto fade_all = [this](double to, Easing easing) {
        for (int row = 0; row < SIZE; ++row)
            for (int column = 0; column < SIZE; ++column)
                motion.animate(tile({row, column}), alp, {{FADE_TIME, easing, to}});
    };
    fade_all(0, ease_out);
    board = tiles;
    fade_all(1, ease_in);
    cheer();
    timers.StartTimer(FADE_TIME, std::move(end));
}

Acts TileShifter::celebration() {
    sound.SoundSfx("aud_win_casket3");
    return give_way(0.5);
}

} // namespace

std::unique_ptr<Stage> tile_shifter(const Services& services, Stage::Setting setting) {
    return std::make_unique<TileShifter>(services, std::move(setting));
}

} // namespace game::casket
