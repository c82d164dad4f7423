// Pieces that are dragged, each onto its own slot. A slot is a picture of the piece in its place,
// invisible until the piece is there. Pieces are counted from 0.
#pragma once

#include "game/places/changes.h"
#include "game/places/puzzle.h"

namespace game {

class SlotPuzzle : public Puzzle {
  public:
    struct Layout {
        Objects pieces, slots;
        double reach;   // how far from the middle of its slot a piece can be dropped
        double seconds; // in which all go to their slots at a skip, or back at a reset
        std::string sound_take, sound_put;
    };
    SlotPuzzle(const Services& services, Layout layout)
        : Puzzle(services), layout(std::move(layout)) {}

  protected:
    virtual void build(int piece) = 0; // once: binds hovers and clicks
    virtual void taken(int piece) = 0;
    virtual void dropped(int piece, bool on_slot) = 0;
    /// Called when a piece is put onto its slot or taken out, for other pictures that show it.
    virtual void shown(int /*piece*/, bool /*on_slot*/) {}

    void take_out(int piece);
    /// Where the piece lay at first.
    Vec home(int piece) const { return homes_[piece]; }

    const Layout layout;

  private:
    void set_up(const Value& kept) override;
    Value state() const override { return placed_; }
    bool solved() const override;
    void reset(Action end) override { move_all(false, std::move(end)); }
    void solve(Action end) override { move_all(true, std::move(end)); }

    int count() const { return static_cast<int>(layout.pieces.size()); }
    bool possible(const Value& kept) const;
    void bind(int piece);
    void drop(int piece);
    void put(int piece, bool on_slot);
    bool lies_on_slot(int piece) const;
    void move_all(bool on_slot, Action end);

    std::vector<int> placed_; // by piece, 1 if it is on its slot
    std::vector<Vec> homes_;
};

} // namespace game
