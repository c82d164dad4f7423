#include "game/dialogs/system_dialogs.h"

#include "game/core/app_messages.h"
#include "game/core/common.h"
#include "game/core/hooks.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/timers.h"
#include "game/dialogs/dialog.h"
#include "game/interface/interface.h"
#include "game/presentation/button_look.h"
#include "game/presentation/cursor.h"
#include "game/rules/achievement_record.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"

#include <utility>

namespace game {

namespace {
constexpr std::string_view WINDOW = "wnd_dialog_";
}

SystemDialogs::SystemDialogs(const Services& services) : Module(services, "dialog") {
    offer("ButtonMouseDown", &SystemDialogs::ButtonMouseDown);
    messages = {{"closed", {Message::tells, [this] { LookAgain(); }}},
                {"corrupt", {Message::tells, [this] { Corrupt(); }}},
                {"quit", {Message::asks, [this] { Quit(); }}},
                {"quit_unsaved", {Message::asks, [this] { Quit(); }}}};
}

void SystemDialogs::Init() {
    for (const char* dialog_name : {"common", "addprofile", "profile", "playchoice", "gamemode",
                                    "gamemode_custom", "options", "togglescreen"})
        dialogs_[dialog_name] = dynamic_cast<Dialog*>(
            modules.load("assets/shared/dialogs/" + std::string(dialog_name)));
    button_look.Init();
}

// -- opening and closing

void SystemDialogs::DialogWindowShow(const std::string& dialog_name, const std::string& parameter) {
    interface.WindowShow(std::string(WINDOW) + dialog_name,
                         [=, this] { Refresh(dialog_name, parameter); });
}

void SystemDialogs::DialogWindowHide(const std::string& dialog_name) {
    interface.WindowHide(std::string(WINDOW) + dialog_name);
}

void SystemDialogs::Refresh(const std::string& dialog_name, const std::string& parameter) {
    dialogs_.at(dialog_name)->Open(parameter);
}

bool SystemDialogs::Close(const std::string& window) {
    if (!window.starts_with(WINDOW)) return false;
    dialogs_.at(window.substr(WINDOW.size()))->Back();
    return true;
}

void SystemDialogs::ButtonMouseDown(const std::string& dialog_name, const std::string& button,
                                    const std::string& parameter) {
    button_look.DialogButtonMouseDown();
    dialogs_.at(dialog_name)->ButtonMouseDown(button, parameter);
}

// -- chapters and modes

void SystemDialogs::Play(const std::string& track) {
    profile.state()["currentprogress"] = track;
    profile.track_common()["gamestart"] = true;
    engine.cursors.set(CURSOR_NULL);
    common.LevelSwitch(as_text(profile.track_common()["chapter"]));
}

void SystemDialogs::Reset(const std::string& track) {
    profile.state()["currentprogress"] = track;
    profile.ProgressReset(track, Value(profile.track_common()));
    engine.profiles.begin_save();
    DialogWindowHide("common");
    DialogWindowShow("gamemode", "newgame");
}

void SystemDialogs::UpdateGameMode(int mode) {
    // A custom mode in which places sparkle has the interface of the easiest mode.
    const bool easy = mode == Mode::custom && profile.GetGameMode() == Mode::custom &&
                      profile.custom_allows("sparkle_area");
    puzzles.UpdateGameMode();
    engine.bus.send(Command_Game_Mode, {{"mode", easy ? Mode::casual : mode}});
}

/// Waits a second, so that a window can close or a room change; by then a save may have succeeded.
/// If another message is open, the next failure is reported instead.
void SystemDialogs::TellOfFailedSave() {
    constexpr double PAUSE = 10 * 60;
    if (!engine.profiles.failure_told) engine.profiles.failure_told = -PAUSE; // not told yet
    timers.StartTimer("tmr_dialog_unsaved", 1, [this] {
        std::optional<double>& told = engine.profiles.failure_told;
        if (!told || engine.clock() < *told + PAUSE) return;
        if (!scene.parent("wnd_dialog_common").empty()) return;
        told = engine.clock();
        TellOfFolder("unsaved");
    });
}

void SystemDialogs::TellOfFolder(const std::string& type) {
    scene.set("txt_dialog_common", Words::param1, engine.folders.player.string());
    DialogWindowShow("common", type);
}

void SystemDialogs::SaveInterfaceTimers() {
    const std::string win = "win_" + puzzles.current_mg;
    if (!puzzles.current_mg.empty() && progress.IsEventStart(win) && !progress.IsEventDone(win)) {
        const double skip = interface.ButtonSkipGetTime();
        progress.set(win, "skiptimer", skip);
        engine.journal.trace("save skip for < " + win + " > =  " + as_text(skip));
    }
    const double charge = interface.ButtonHintGetTime();
    profile.track_common()["hinttimer"] = charge;
    engine.journal.trace("Save HINT = " + as_text(charge));
    puzzles.SaveInterfaceTimers();
}

void SystemDialogs::ApplicationClose() {
    if (common.is_inmenunow()) return;
    achievements.tracker.SaveAchievementsTimers();
    SaveInterfaceTimers();
    interface.InventoryAutoHideSave();
}

// -- the first checks of screen, sound and profile

void SystemDialogs::CheckAtFirstMenu() {
    is_sounddevicechecked_ = false;
    hooks.ZRMeventAdd("OpenBefore", "rm_menu", [this] {
        if (is_sounddevicechecked_) return;
        is_enabled_show_window = true;
        if (engine.platform.forced_fullscreen)
            DialogWindowShow("togglescreen"); // which calls SoundDeviceCheck() as it closes
        else
            SoundDeviceCheck();
    });
}

void SystemDialogs::SoundDeviceCheck() {
    if (std::exchange(is_sounddevicechecked_, true)) return;
    if (engine.platform.sound_device) return profile.ProfileSet(engine.profiles.current());
    is_enabled_show_window = false;
    messages["noaudio"] = {Message::tells, [this] { NoAudio(); }};
    DialogWindowShow("common", "noaudio");
}

/// Goes on to load the profile, but only the first time: loading it again later would lose whatever
/// is not saved yet.
void SystemDialogs::NoAudio() {
    messages.erase("noaudio");
    DialogWindowHide("common");
    is_enabled_show_window = true;
    profile.ProfileSet(engine.profiles.current());
}

void SystemDialogs::Quit() {
    if (engine.platform.name == "android")
        engine.mobile.call("exit");
    else
        engine.quit();
}

/// Tries again, since the folder may be readable by now. If it is not, asks for a new player.
void SystemDialogs::LookAgain() {
    DialogWindowHide("common");
    engine.profiles.find_players();
    if (engine.profiles.closed())
        DialogWindowShow("addprofile", "new");
    else
        profile.ProfileSet(engine.profiles.current());
}

/// Tries again, since the disk may have failed only for a moment. If the player's file is damaged
/// or gone, the player starts from the beginning. A file that cannot be read at all may still be
/// intact: it is kept, and another player has to be chosen.
void SystemDialogs::Corrupt() {
    if (profile.Load()) {
        UpdateGameMode(profile.GetGameMode());
        return DialogWindowHide("common");
    }
    const std::filesystem::path old = engine.profiles.begin_anew();
    scene.set("txt_dialog_common", Words::param0, old.filename().string());
    if (engine.profiles.current().empty()) return TellOfFolder("unread");
    profile.ProfileSet(engine.profiles.current(), true);
    TellOfFolder(old.empty() ? "gone" : "anew");
}

} // namespace game
