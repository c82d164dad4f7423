// A game that fills the screen, in a room of its own: how the player comes and goes, what is kept
// of a game half done, its buttons, its win.
//
//     class MgChest : public MinigameWith<Bolts> {
//       public:
//         MgChest(const Services& services, const std::string& name)
//             : MinigameWith(services, name, {.host = "attic", .ambience = "aud_attic_env"}) {}
//         void Init() override { step(own("win_chest")).opens(show({own("spr_chest_gold")})); }
//     };
//
// The board has the rules, and a file of its own. The room shows the board, lets the player change
// it, and calls save() after each move, or win() after the last one. Then the row of its
// step is played like any other.
#pragma once

#include "game/places/kept.h"
#include "game/places/steps.h"

namespace game {

class Minigame : public Steps {
  public:
    struct Setting {
        std::string host; // "attic" where its gate lies in the room "rm_attic"
        std::string ambience;
        bool music_stays = false; // while the player is there, though he has won
        bool counted = true;      // its win, among the achievements
        Requirements needs = {};  // it begins when these steps are done
    };
    Minigame(const Services& services, std::string name, Setting setting);

    void PreOpen() override;
    void Open() override;
    void PreClose() override;
    void Close() override;

  protected:
    // -- what each game does in its own way

    /// The board as it was kept, or as it is at first.
    virtual void set_up(const Value& kept) = 0;
    virtual Value state() const = 0;
    /// What of it stays when the game begins anew.
    virtual Value kept_anew() const { return {}; }
    // The player's clicks are locked until `end`.
    virtual void reset(Action end);
    virtual void solve(Action end) = 0;
    virtual void celebrate(Action end) = 0;
    /// The puzzle that runs, named like its step without the "win_"; "" for none.
    virtual std::string puzzle() const { return short_name_; }

    // -- what a game calls

    /// The board stands as the player left it: when he comes in, or it is another game's turn.
    void lay_out();
    void begin(); // or go on
    void save();
    void win();
    // The player's clicks are locked.
    void start_over();
    /// The game is lost: the remark "lost_<game>" tells it, and the board stands for a while as it
    /// ended, longer where there is a score to read. Then he starts over.
    void lose(double seconds = 1);

    bool won() const { return progress.IsEventDone("win_" + puzzle()); }

  private:
    bool running() const;
    void Reset();
    void forget_board();
    void Skip();
    void end_win();

    const Setting setting_;
    const std::string short_name_;
    std::string set_up_; // the puzzle whose board stands, until the level ends
};

template<class BoardOfGame>
class MinigameWith : public Minigame {
  public:
    using Minigame::Minigame;

  protected:
    /// As it is, without moving.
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
