// Pieces that are dragged each onto a slot of its own. A slot is the picture of its piece as it
// looks there, unseen until the piece has come. Pieces are counted from 0.
#pragma once

#include "game/places/changes.h"
#include "game/places/puzzle.h"

namespace game {

class SlotPuzzle : public Puzzle {
  public:
    struct Layout {
        Objects pieces, slots;
        double reach;   // around the middle of a slot, for a drop
        double seconds; // in which all go to their slots, or leave them
        std::string sound_take, sound_put;
    };
    SlotPuzzle(const Services& services, Layout layout)
        : Puzzle(services), layout(std::move(layout)) {}

  protected:
    virtual void build(int piece) = 0; // once: what the pointer does to it
    virtual void taken(int piece) = 0;
    virtual void dropped(int piece, bool on_slot) = 0;
    /// What else tells where it is.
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
    void move_all(bool on_slot, Action end);

    std::vector<int> placed_; // 1 where the piece is on its slot
    std::vector<Vec> homes_;
};

} // namespace game
