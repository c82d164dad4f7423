// The puzzle that the player is at: a minigame, or a small puzzle in a zone or in an item's
// close-up. While it runs, its buttons take the place of the hint button and its skip charges.
#pragma once

#include "game/core/module.h"

namespace game {

/// Rules, reset and skip; skip alone; or the hint button as ever.
enum class PuzzleButtons { all, skip, none };

class Puzzles : public Module {
  public:
    explicit Puzzles(const Services& services) : Module(services, "common_impl") {}

    // A puzzle is named like its step without the "win_".

    /// True when this call began the puzzle for the first time.
    bool MiniGameShow(const std::string& puzzle, PuzzleButtons buttons = PuzzleButtons::all);
    /// The player leaves it, or wins it: that is told before its step is marked done. Without a
    /// name the minigame on screen is won. True when an unfinished puzzle was left.
    bool MiniGameHide(const std::string& puzzle = "", bool win_sound = false);

    /// Ends the puzzle that runs as if it were solved; false where none runs, or none can.
    bool Skip();

    void ButtonInfo_Click();
    void ButtonReset_Click();
    void ButtonSkip_Click(bool ready);

    /// Shows the badges of items, or hides them where the player plays without.
    void UpdateGameMode();
    /// What only a widget knows goes into the profile.
    void SaveInterfaceTimers();

    std::string current_mg; // the puzzle that runs

  private:
    bool in_minigame() const;
    bool fills_screen() const;
    std::string owner() const;
};

} // namespace game
