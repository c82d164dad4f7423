// The dialogs of the game itself, over every level: messages, profiles, chapters, modes, options.
// Each has a file in dialogs/; here is what opens and closes them, and what they share.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class Dialog;

/// What the message box says under one type: the text "str_dialog_common_<type>", and what follows.
struct Message {
    enum Kind { tells, asks } kind = tells; // "ok" in the middle, or "yes" and "no" at the sides
    Action answered = {};                   // by "ok" or "yes"; nothing but closing if empty
};

class SystemDialogs : public Module {
  public:
    explicit SystemDialogs(const Services& services);

    /// Before anything else of a level.
    void Init();

    /// Fills the dialog and opens its window; one that is open is only filled anew.
    void DialogWindowShow(const std::string& dialog_name, const std::string& parameter = "");
    void DialogWindowHide(const std::string& dialog_name);
    /// Fills the dialog anew, open or not.
    void Refresh(const std::string& dialog_name, const std::string& parameter = "");
    /// The back key: the dialog in that window closes by its own rules. False where the window is
    /// no dialog.
    bool Close(const std::string& window);

    /// Every button of every dialog, by a word of its own.
    void ButtonMouseDown(const std::string& dialog_name, const std::string& button,
                         const std::string& parameter);

    /// By type. A type without a row is read and put away. An action closes the box itself.
    std::map<std::string, Message> messages;

    /// The chapter goes on where the player left it.
    void Play(const std::string& track);
    /// The chapter begins anew, its mode is asked for. A chapter that was won stays won.
    void Reset(const std::string& track);

    /// Tells the interface which mode it looks like.
    void UpdateGameMode(int mode);
    /// Now and again, as long as no save succeeds.
    void TellOfFailedSave();
    /// A message in which {1} is the folder of the players' files.
    void TellOfFolder(const std::string& type);
    /// Writes how far hint and skip are charged into the profile.
    void SaveInterfaceTimers();
    /// The player leaves the chapter: all that only the interface knows goes into the profile.
    void ApplicationClose();

    // -- the first look at screen, sound and profile, one after the other

    /// When the main menu opens next: at the program's start, or where nobody plays.
    void CheckAtFirstMenu();
    /// Once; then the profile is looked at.
    void SoundDeviceCheck();
    bool is_enabled_show_window = true; // whether a refused screen mode is told

  private:
    void NoAudio();
    void LookAgain();
    void Corrupt();
    void Quit();

    std::map<std::string, Dialog*> dialogs_;
    bool is_sounddevicechecked_ = true; // only a program that has just started has it to do
};

} // namespace game
