#include "game/levels/levelext/rm_seconfloorext/mosaic.h"

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/places/pulses.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

using Cell = Push::Cell;

constexpr int SIZE = MosaicTiles::SIZE;
constexpr double TIME = 0.3;
constexpr char FRAME[] = "obj_tobalconyext_mmg_blocks_root"; // hides what slides out of it
constexpr char COMES_ROUND[] = "spr_tobalconyext_changer";

std::string picture(int tile) {
    return "spr_tobalconyext_" + std::to_string(tile / 10) + "_" + std::to_string(tile % 10);
}

Vec place_of(Cell cell) {
    constexpr double PITCH = 115;
    return {(cell.column - 1) * PITCH, (cell.row - 1) * PITCH};
}

/// The cells are counted row by row.
Cell cell_of(int number) {
    return {number / SIZE, number % SIZE};
}

} // namespace

/// An arrow is its own light: it can be seen only under the pointer.
void Mosaic::build() {
    for (const Push& way : Push::all(SIZE)) {
        const std::string arrow = "spr_tobalconyext_" + way.arrow();
        on_click(*this, arrow, [this, way] { push(way); }, {.light = arrow, .seconds = 1.0 / 3});
    }
}

void Mosaic::show_board() {
    scene.set(COMES_ROUND, visible, 0);
    for (int i = 0; i < SIZE * SIZE; ++i)
        scene.set(picture(board.at(cell_of(i))), pos_xy, place_of(cell_of(i)));
}

// -- before it can be played

void Mosaic::rattle(Action end) {
    constexpr double APART = 0.025, SHAKE = 0.25;
    sound.SoundSfx("aud_xx_puzzle");
    int shaken = 0;
    for (const int tile : MosaicTiles::sorted().tiles()) {
        const double start = APART * shaken++;
        for (const engine::Property axis : {pos_x, pos_y}) {
            const double at = scene.get(picture(tile), axis);
            const double aside = at + engine.random.whole(-5, 5);
            motion.animate(picture(tile), axis,
                           {{start, linear, at},
                            {start + SHAKE / 2, engine.random.one_of(EASINGS), aside},
                            {start + SHAKE, linear, at}});
        }
    }
    timers.StartTimer(APART * shaken + SHAKE, std::move(end));
}

void Mosaic::put_in_cubes(double seconds) {
    const double flight = seconds / 2;
    for (const std::string& cube : {picture(12), picture(22)}) {
        const Vec to = scene.get_place(cube);
        const Vec from = to + Vec{50 * engine.random.fraction(), 50 * engine.random.fraction()};
        scene.attach(cube, scene.parent(FRAME));
        motion.animate(cube, scale_xy, {{0, linear, 1.5, 1.5}, {flight, ease_out, 1, 1}});
        motion.animate(cube, pos_xy, {{0, linear, from.x, from.y}, {flight, ease_out, to.x, to.y}});
        motion.animate(cube, alp, {{flight, linear, 1}},
                       [this, cube] { scene.attach(cube, FRAME); });
    }
    const auto arrows = scene.children("obj_tobalconyext_mmg_controller_root");
    const auto flashes =
        engine.random.shuffled(Liquid(seconds, static_cast<int>(arrows.size()), 0.95));
    for (std::size_t i = 0; i < arrows.size(); ++i) motion.animate(arrows[i], alp, flashes[i]);
}

// -- moves

/// While a tile leaves at one end, its double comes in at the other.
void Mosaic::push(Push push) {
    if (!begin_move()) return;
    sound.SoundSfx("aud_clk_arrow1");
    for (int i = 0; i < SIZE; ++i)
        slide(picture(board.at(push.cell(i))), push.cell(i), push.cell(i + push.way));
    board.push(push);
    const int first = push.way > 0 ? 0 : SIZE - 1;
    scene.set(COMES_ROUND, Words::res, scene.get(picture(board.at(push.cell(first))), Words::res));
    scene.set(COMES_ROUND, visible, 1);
    slide(COMES_ROUND, push.cell(first - push.way), push.cell(first), [this] {
        show_board();
        moved();
    });
}

void Mosaic::slide(const std::string& tile, Cell from, Cell to, Action end) {
    const Vec start = place_of(from), goal = place_of(to);
    motion.animate(tile, pos_xy,
                   {{0, linear, start.x, start.y}, {TIME, ease_in_out, goal.x, goal.y}},
                   std::move(end));
}

/// Moves all tiles to their new places, each on a curve of its own.
void Mosaic::slide_to(const MosaicTiles& tiles, Action end) {
    if (board == tiles) return end();
    board = tiles;
    for (int i = 0; i < SIZE * SIZE; ++i) {
        const std::string tile = picture(board.at(cell_of(i)));
        const Vec to = place_of(cell_of(i));
        motion.animate(tile, pos_x, {{TIME, engine.random.one_of(EASINGS), to.x}});
        motion.animate(tile, pos_y, {{TIME, engine.random.one_of(EASINGS), to.y}});
    }
    timers.StartTimer(TIME, std::move(end));
}

} // namespace game
