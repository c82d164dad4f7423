// Buttons joined by channels, and four buckets of paint. Paint flows from a bucket through all
// buttons that are pushed in and still clean. A button that is let out again becomes clean. Each
// button has to get a certain colour.
#pragma once

#include "engine/value.h"

#include <array>
#include <vector>

namespace game::casket {

struct Paints {
    static constexpr int CELLS = 29, BUCKETS = 4;

    // Cells, buckets and colours are numbered from 1; colour 0 is none.
    struct Cell {
        bool pushed = false;
        int color = 0;
    };
    std::array<Cell, CELLS> cells;

    static bool is_button(int cell); // the other cells only let paint through
    static int wanted(int cell);
    static const std::vector<int>& channels(int cell); // the cells that it is joined to
    static int outlet(int bucket);

    void press(int cell); // in, or out again

    struct Painted {
        int cell, depth;
    };
    struct Flow {
        std::vector<Painted> painted;
        int depth = 0; // at which there was nothing more to paint
    };
    Flow pour(int bucket);

    bool solved() const;
    bool possible() const;

    Cell& operator[](int cell) { return cells[cell - 1]; }
    const Cell& operator[](int cell) const { return cells[cell - 1]; }

  private:
    void flow_on(int cell, int color, int depth, Flow& flow);
};
void to_json(engine::Value& kept, const Paints& paints);
void from_json(const engine::Value& kept, Paints& paints);

} // namespace game::casket
