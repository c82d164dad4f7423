// The puzzle that the player is solving: a minigame, or a small puzzle in a zone or in an item's
// close-up. While it runs, its buttons take the place of the hint button, and its skip button
// charges.
#pragma once

#include "game/core/module.h"

namespace game {

/// The buttons of a puzzle: rules, reset and skip; only skip; or none, so that the hint button
/// stays.
enum class PuzzleButtons { all, skip, none };

class Puzzles : public Module {
  public:
    explicit Puzzles(const Services& services) : Module(services, "common_impl") {}

    // A puzzle is named like its step without the "win_".

    /// True if this call began the puzzle for the first time.
    bool MiniGameShow(const std::string& puzzle, PuzzleButtons buttons = PuzzleButtons::all);
    /// Ends the puzzle, which the player has left or won. A won puzzle's step must be marked done
    /// only after this call. Without a name, the minigame on screen counts as won. True if the
    /// puzzle was not done yet.
    bool MiniGameHide(const std::string& puzzle = "", bool win_sound = false);

    /// Ends the running puzzle as if it were solved; false if none runs, or it cannot be skipped.
    bool Skip();

    void ButtonInfo_Click();
    void ButtonReset_Click();
    void ButtonSkip_Click(bool ready);

    /// Shows the badges of items, or hides them if the game's mode has none.
    void UpdateGameMode();
    /// Saves the time of the secret game, which only its panel knows.
    void SaveInterfaceTimers();

    std::string current_mg; // the puzzle that runs

  private:
    bool in_minigame() const;
    bool fills_screen() const;
    std::string owner() const;
};

} // namespace game
