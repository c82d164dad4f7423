// The battle against Berta's four Grudges. Chips of one colour that touch are linked into a chain;
// each of them takes a life from the foe of that colour, and new ones fall in from above.
#pragma once

#include "engine/value.h"

#include <array>
#include <compare>
#include <string_view>
#include <vector>

namespace game {

struct Grudges {
    static constexpr int TURNS = 16, FOE_LIFE = 14, BLOCK_TYPES = 4;
    static constexpr std::size_t SHORTEST_SHOT = 3;
    static const int DEALS; // how many sequences of colours there are, all of them fair

    // -- the field

    /// Counted from 1. Cells lie in odd rows and columns; between them are the slots for walls.
    struct Cell {
        int row, column;
        bool is_slot() const { return row % 2 == 0 || column % 2 == 0; }
        friend auto operator<=>(Cell, Cell) = default;
    };
    using Cells = std::vector<Cell>;

    static constexpr int FREE = 0, BORDER = -99;
    static constexpr int FIXED_BARRIER = -98, BREAKABLE_BARRIER = -89; // in a cell
    static constexpr int SOLID_WALL = 1, BREAKABLE_WALL = 2;           // in a slot
    static constexpr int HITS = 3;                                     // until something breaks
    struct Entry {
        int type = FREE; // of a chip, its colour
        int hp = 0;
    };

    /// In a plan 'X' is the border, 'A' a barrier and 'a' a wall; 'B' and 'b' can be broken.
    static constexpr int SIDE = 11;
    using Plan = std::array<std::string_view, SIDE>;
    static const Plan POLE; // the field of this battle, without barriers and walls
    Grudges() : Grudges(POLE) {}
    explicit Grudges(const Plan& plan);

    Entry& operator[](Cell at) { return map[at.row - 1][at.column - 1]; }
    const Entry& operator[](Cell at) const { return map[at.row - 1][at.column - 1]; }
    /// All cells and slots within the border, row by row.
    static Cells inside();
    bool has_chip(Cell at) const { return !at.is_slot() && (*this)[at].type > 0; }

    /// The chips that can follow in a chain: first those beside its last one, then diagonal ones.
    Cells followers(const Cells& chain) const;
    bool has_move() const;

    struct Fall {
        Cell from, to; // a new chip falls from the border
    };
    /// Lets each chip that can fall do so by one cell. Returns these falls: none if the field is at
    /// rest.
    std::vector<Fall> drop();
    /// Removes all chips. The new ones always come in the same order of colours.
    void clear();
    /// Damages what can be broken around a chip that is shot. Returns where that is.
    Cells damage_around(Cell chip);

    // -- the foes, by their colours

    int life(int foe) const { return lives[foe - 1]; }
    /// True for the first foe until another one is beaten. A locked foe cannot be hit.
    bool locked(int foe) const;
    bool can_be_hit(int foe) const { return life(foe) > 0 && !locked(foe); }
    /// Removes the chip, which takes a life from the foe of its colour if that can be hit.
    void shoot(Cell chip);
    bool solved() const;

    bool possible() const;

    std::array<std::array<Entry, SIDE>, SIDE> map;
    std::array<int, BLOCK_TYPES> lives = {FOE_LIFE, FOE_LIFE, FOE_LIFE, FOE_LIFE};
    int hit_counter = TURNS; // the turns that are left
    int deal = 0;            // which of the DEALS the chips come from
    int dealt = 0;           // how many chips, since the field was empty

  private:
    bool is_free(Cell at) const { return (*this)[at].type == FREE; }
    bool linked(Cell from, Cell to) const;
};

void to_json(engine::Value& kept, const Grudges& battle);
void from_json(const engine::Value& kept, Grudges& battle);

} // namespace game
