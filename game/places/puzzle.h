// A small game in a zone or in an item's close-up. The base class handles what is kept of a
// half-done game, its buttons and its win. The room owns it and declares it among its steps.
//
//     class Bolts : public PuzzleWith<BoltBoard> { ... };
//
//     Bolts bolts_{*this};
//     puzzle("chest", bolts_, {.needs = {"use_crank"}}).opens(show({"spr_chest_gold"}));
//
// The board has the rules: a new one is in its starting position, and it tells whether it is
// solved() and whether it is possible(), that is, whether a game can reach it. The profile keeps it
// as JSON. The puzzle shows the board, and changes it between begin_move() and moved().
#pragma once

#include "game/places/kept.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"

namespace game {

class Steps;

class Puzzle : protected Services {
  public:
    /// A puzzle lies in its zone, or opens over it: on a click there, or together with the zone.
    enum class Opens { in_zone, on_click, with_zone };
    struct Setting {
        Requirements needs = {}; // the player can begin once these steps are done
        Opens opens = Opens::in_zone;
        std::string sound_in = {}, sound_out = {}; // if it opens over its zone
        bool own_win_sound = false;                // instead of the usual one
        bool won_at_once = false;                  // its buttons go before celebrate(), not after
    };
    explicit Puzzle(const Services& services) : Services(services) {}
    virtual ~Puzzle() = default;

    /// Lays the pieces out as the player left them. This happens when the zone opens; a room that
    /// shows the pieces too calls it earlier.
    void lay_out();

  protected:
    // -- what each puzzle does in its own way

    virtual PuzzleButtons buttons() const { return PuzzleButtons::all; }
    /// Called once in a level: sets up the board that the profile has kept. `kept` is null for a
    /// new one.
    virtual void set_up(const Value& kept) = 0;
    virtual Value state() const = 0;
    virtual bool solved() const = 0;
    // The player's clicks are locked until these call `end`.
    virtual void reset(Action end) = 0;
    virtual void solve(Action end) { end(); }
    /// What the solved board does before the win_ step begins.
    virtual void celebrate(Action end) { end(); }

    // -- what a puzzle calls

    /// Locks the player's clicks. False if another move still runs or the puzzle cannot be played.
    bool begin_move();
    /// Ends a move: saves the board and unlocks the clicks, or wins. The winning move is not saved:
    /// a player who quits before the win_ step has ended makes it again.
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
    virtual void build() {}        // once: binds handlers, creates things that come by the dozen
    virtual void show_board() = 0; // as it is, without animation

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
