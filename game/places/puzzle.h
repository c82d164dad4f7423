// A small game in a zone or in an item's close-up: what is kept of it half done, its buttons, its
// win. The room owns it and names it among its steps.
//
//     class Bolts : public PuzzleWith<BoltBoard> { ... };
//
//     Bolts bolts_{*this};
//     puzzle("chest", bolts_, {.needs = {"use_crank"}}).opens(show({"spr_chest_gold"}));
//
// The board has the rules: it is as it is at first when it is made, tells whether it is possible()
// and solved(), and is kept in the profile as JSON. The puzzle shows it, and changes it between
// begin_move() and moved().
#pragma once

#include "game/places/kept.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"

namespace game {

class Steps;

class Puzzle : protected Services {
  public:
    /// It lies in its zone, or opens over it: on a click there, or together with it.
    enum class Opens { in_zone, on_click, with_zone };
    struct Setting {
        Requirements needs = {}; // the player can begin once these steps are done
        Opens opens = Opens::in_zone;
        std::string sound_in = {}, sound_out = {}; // where it opens over its zone
        bool own_win_sound = false;                // instead of the one that all have
        bool won_at_once = false;                  // its buttons go before it celebrates
    };
    explicit Puzzle(const Services& services) : Services(services) {}
    virtual ~Puzzle() = default;

    /// The pieces lie as the player left them: when its zone opens, or earlier where its room
    /// shows them too.
    void lay_out();

  protected:
    // -- what each puzzle does in its own way

    virtual PuzzleButtons buttons() const { return PuzzleButtons::all; }
    /// When its zone is first opened: the board as it was kept, or as it is at first.
    virtual void set_up(const Value& kept) = 0;
    virtual Value state() const = 0;
    virtual bool solved() const = 0;
    // The player's clicks are locked until `end`.
    virtual void reset(Action end) = 0;
    virtual void solve(Action end) { end(); }
    /// What the solved board does before its step begins.
    virtual void celebrate(Action end) { end(); }

    // -- what a puzzle calls

    /// Locks the player's clicks. False while another move runs, and while it cannot be played.
    bool begin_move();
    /// The board is kept and the clicks are free, or it is won. The last move is not kept: who
    /// quits before the step has ended makes it again.
    void moved();
    void save();
    void win();
    bool playable() const;
    std::string win_step() const { return "win_" + name_; }

  private:
    friend Steps;
    void join(std::string name, Setting setting, Action won);
    void open_place();
    bool unlock();
    void begin();
    bool in_front() const;
    bool lies_over() const { return setting_.opens != Opens::in_zone; }
    void Reset();
    void Skip();

    std::string name_;
    Setting setting_;
    Action won_;
    bool set_up_ = false, unlocked_ = false;
};

template<class BoardOfPuzzle>
class PuzzleWith : public Puzzle {
  public:
    using Puzzle::Puzzle;

  protected:
    virtual void build() {}        // once: handlers, and the things that come by the dozen
    virtual void show_board() = 0; // as it is, without moving

    void reset(Action end) override {
        board = {};
        show_board();
        end();
    }

    BoardOfPuzzle board;

  private:
    void set_up(const Value& kept) override {
        board = restored<BoardOfPuzzle>(kept);
        if (board.solved()) board = {};
        build();
        show_board();
    }
    Value state() const override { return board; }
    bool solved() const override { return board.solved(); }
};

} // namespace game
