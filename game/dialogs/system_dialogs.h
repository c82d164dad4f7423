// The dialogs of the game itself, over every level: messages, profiles, chapters, modes, options.
// Each has a file in dialogs/; here is what opens and closes them, and what they share.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class Dialog;

/// A type of message. Its text is "str_dialog_common_<type>".
struct Message {
    enum Kind { tells, asks } kind = tells; // "ok" in the middle, or "yes" and "no" at the sides
    Action answered = {};                   // runs on "ok" or "yes"; if empty, the box just closes
};

class SystemDialogs : public Module {
  public:
    explicit SystemDialogs(const Services& services);

    /// To be called before anything else in a level.
    void Init();

    /// Fills the dialog and opens its window. If it is open already, it is only filled again.
    void DialogWindowShow(const std::string& dialog_name, const std::string& parameter = "");
    void DialogWindowHide(const std::string& dialog_name);
    /// Fills the dialog again, open or not.
    void Refresh(const std::string& dialog_name, const std::string& parameter = "");
    /// Called by the back key: lets the dialog in that window close by its own rules. False if the
    /// window is not a dialog.
    bool Close(const std::string& window);

    /// Called for a click on any button of any dialog.
    void ButtonMouseDown(const std::string& dialog_name, const std::string& button,
                         const std::string& parameter);

    /// By type. A type without an entry only informs. An action has to close the box itself.
    std::map<std::string, Message> messages;

    /// Starts a chapter, or goes on where the player left it.
    void Play(const std::string& track);
    /// Restarts a chapter, and asks for the game's mode. A chapter that was won stays won.
    void Reset(const std::string& track);

    /// Gives the interface the look of that mode.
    void UpdateGameMode(int mode);
    /// Tells the player that saving fails: at most every ten minutes, until a save succeeds.
    void TellOfFailedSave();
    /// Shows a message in which {1} is the folder of the players' files.
    void TellOfFolder(const std::string& type);
    /// Saves in the profile how far hint and skip are charged.
    void SaveInterfaceTimers();
    /// To be called when the player leaves the chapter: saves in the profile what only the
    /// interface knows.
    void ApplicationClose();

    // -- the first checks of screen, sound and profile, one after the other

    /// Starts them when the main menu opens next. To be called when the program starts, and when
    /// there is no current player.
    void CheckAtFirstMenu();
    /// Checks for a sound device, only once, and goes on to the profile.
    void SoundDeviceCheck();
    bool is_enabled_show_window = true; // whether a refused screen mode is reported

  private:
    void NoAudio();
    void LookAgain();
    void Corrupt();
    void Quit();

    std::map<std::string, Dialog*> dialogs_;
    bool is_sounddevicechecked_ = true; // until CheckAtFirstMenu() asks for it
};

} // namespace game
