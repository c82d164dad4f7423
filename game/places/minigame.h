// A game that fills the screen, in a room of its own. The base class handles how the player comes
// and goes, what is kept of a half-done game, its buttons and its win.
//
//     class MgChest : public MinigameWith<Bolts> {
//       public:
//         MgChest(const Services& services, const std::string& name)
//             : MinigameWith(services, name, {.host = "attic", .ambience = "aud_attic_env"}) {}
//         void Init() override { step(own("win_chest")).opens(show({own("spr_chest_gold")})); }
//     };
//
// The board has the rules, and a file of its own. The room shows the board, lets the player change
// it, and calls save() after each move, or win() after the last one. Then its win_ step is played
// like any other step.
#pragma once

#include "game/places/kept.h"
#include "game/places/steps.h"

namespace game {

class Minigame : public Steps {
  public:
    struct Setting {
        std::string host; // "attic" if its gate lies in the room "rm_attic"
        std::string ambience;
        bool music_stays = false; // until the player leaves, even after the win
        bool counted = true;      // the win counts for the achievements
        Requirements needs = {};  // it begins when these steps are done
    };
    Minigame(const Services& services, std::string name, Setting setting);

    void PreOpen() override;
    void Open() override;
    void PreClose() override;
    void Close() override;

  protected:
    // -- what each game does in its own way

    /// Sets up the board that the profile has kept. `kept` is null for a new one.
    virtual void set_up(const Value& kept) = 0;
    virtual Value state() const = 0;
    /// What the profile keeps of the board when the game starts over.
    virtual Value kept_on_reset() const { return {}; }
    // The player's clicks are locked until these call `end`.
    virtual void reset(Action end);
    virtual void solve(Action end) = 0;
    virtual void celebrate(Action end) = 0;
    /// The puzzle that is played now, named like its step without the "win_"; "" for none.
    virtual std::string puzzle() const { return short_name_; }

    // -- what a game calls

    /// Lays the board out as the player left it. Called when they come in; if a minigame has
    /// several puzzles, also when the next one begins.
    void lay_out();
    void begin(); // also continues a game that the player has left
    void save();
    void win();
    // The player's clicks are locked.
    void start_over();
    /// Ends a lost game with the remark "lost_<game>". The board stays as it is for a moment, so
    /// that the score can be read; then the game starts over.
    void lose();

    bool won() const { return progress.IsEventDone("win_" + puzzle()); }

  private:
    bool running() const;
    void Reset();
    void forget_board();
    void Skip();
    void end_win();

    const Setting setting_;
    const std::string short_name_;
    std::string set_up_; // the puzzle whose board is laid out
};

template<class BoardOfGame>
class MinigameWith : public Minigame {
  public:
    using Minigame::Minigame;

  protected:
    /// Shows the board as it is, without animation.
    virtual void show_board() = 0;

    BoardOfGame board;

  private:
    void set_up(const Value& kept) override {
        board = restored<BoardOfGame>(kept);
        show_board();
    }
    Value state() const override { return board; }
};

} // namespace game
