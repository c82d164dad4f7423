// Twelve figures in three colours walk the three streets of a town, which meet in one crossing.
// The four of each colour have to fill the right-hand end of their street, the Santa last.
#pragma once

#include "engine/value.h"

#include <map>
#include <optional>
#include <vector>

namespace game {

struct Streets {
    struct Cell {
        int street = 0, place = 0; // from the top and from the left, each from 1
        friend auto operator<=>(const Cell&, const Cell&) = default;
    };
    static const std::vector<Cell>& cells();

    struct Figure {
        int code = 0; // a child's colour is 1, 2 or 3; its Santa is 11, 22 or 33
        Cell at;
        int color() const { return code % 10; }
        bool is_santa() const { return code > 10; }
    };
    std::vector<Figure> figures = on_their_first_cells();
    static Streets sorted();

    /// The number of the figure on that cell.
    std::optional<std::size_t> standing_on(Cell cell) const;
    /// Every free cell that can be walked to from there, each with the one before it on the way.
    std::map<Cell, Cell> reach(Cell from) const;
    /// The cells to walk over, the last one included; none if others are in the way.
    std::vector<Cell> way(Cell from, Cell to) const;

    bool solved() const;
    bool possible() const;

  private:
    static std::vector<Figure> on_their_first_cells();
};
void to_json(engine::Value& kept, const Streets& streets);
void from_json(const engine::Value& kept, Streets& streets);

} // namespace game
