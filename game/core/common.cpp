#include "game/core/common.h"

#include "game/core/events.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"
#include "game/rules/progress.h"
#include "game/rules/smart_hint.h"

namespace game {

namespace {

std::string level_path(const std::string& level) {
    return "assets/levels/" + level + "/mod_" + level;
}

} // namespace

void Common::Start(const std::string& level, const std::string& param) {
    for (const char* table : {"assets/strings", "assets/strings_ce"})
        for (const auto& file : data_files(engine, table)) engine.texts.load(file);
    if (!expansion_ready()) return;
    dialog.Init();
    modules.load("assets/levels/jumps");
    const std::string name = level.empty() ? "menu" : level;
    modules.load(level_path(name));
    engine.calls.call(name, "Start", {param});
}

/// On Android part of the game is downloaded after the installation. Until it is there, only a
/// picture is shown.
bool Common::expansion_ready() {
    if (engine.platform.name != "android") return true;
    const std::string answer = engine.mobile.expansion;
    engine.journal.trace("public.Start need_download_obb = " + answer);
    const bool wait = answer == "download" || answer == "error";
    constexpr char LOADING[] = "spr_common_loading";
    if (wait) scene.attach(LOADING, hub::LEVEL);
    if (wait || answer == "ready")
        scene.set(LOADING, {{input, wait}, {visible, wait}, {active, wait}, {alp, wait}});
    if (answer == "download") {
        engine.mobile.call("multitouch", 0);
        engine.bus.send(message::LEVEL_ZOOM, {{"zoom", 0}});
    }
    return !wait;
}

void Common::ProjectSet() {
    const auto& edition = engine.configuration.edition;
    project_ = {{"name", engine.texts[edition.collectors ? "window_title_ce" : "window_title"]},
                {"version", engine.configuration.text("version")}};
    if (!is_fromgame_) {
        std::string words = std::string(edition.collectors ? "COLLECTORS " : "") +
                            (edition.survey ? "SURVEY " : "") + (edition.cheats ? "CHEATER " : "");
        if (words.empty()) words = "NONE ";
        const std::string line(92, '*');
        engine.journal.trace(line);
        engine.journal.trace("Project < " + as_text(project_["name"]) +
                             " > version: " + as_text(project_["version"]) + " ( " + words + ").");
        engine.journal.trace(line);
    }
    CheaterReset();
}

void Common::LevelSwitch(const std::string& level, const std::string& param) {
    if (!Modules::known(level_path(level))) {
        engine.journal.trace("no level " + level);
        return;
    }
    engine.journal.write("level",
                         "common.Start('" + level + (param.empty() ? "" : "','" + param) + "');");
    engine.bus.send(message::ALLOW_LOADING_SCREEN, {{"visible", 1}});
    engine.switch_level({level, param});
}

void Common::LoadRoom(const std::string& level, const std::string& room_name) {
    if (!modules.load(Modules::room_path(level, room_name))) return;
    scene.attach(room_name, hub::ROOM);
    engine.calls.call_if_offered(room_name, "Init");
}

void Common::LevelLoad(const std::string& level, const std::string& track,
                       const std::string& start_room, const std::string& jump) {
    for (const std::string& name : tables.room_names) LoadRoom(level, name);
    if (!profile.Load()) {
        engine.journal.trace("FATAL ERROR!!! Save doesn't exist!");
        LevelSwitch("menu", "game"); // the menu deals with that
        return;
    }
    Value& state = profile.state();
    dialog.UpdateGameMode(profile.GetGameMode());
    state["currentprogress"] = track;
    // Left over if the game was killed in a replay, or on the way back from one.
    state.erase("is_scr");
    if (profile.replay() != start_room) state.erase("MOD_MASTERSCR_GOTO_ROOM");
    profile.track_common()["chapter"] = level;
    interface.InventoryAutoHideLoad();
    interface.KeyUpdate();
    interface.ArrPuzzles();
    interface.CheckPuzzles();
    interface.CheckMorphing();
    interface.ButtonHintReload(as_number(profile.track_common()["hinttimer"]));
    engine.calls.call_if_offered("jumps", "JumpTo", {jump});
    for (const std::string& step : tables.progress_names) {
        Value& record = (*profile.track(track))[step];
        if (!record.is_object())
            record = {{"done", 0}, {"start", 0}};
        else if (record.value("done", 0) == 1 || record.value("start", 0) == 1)
            events.AddSubscribersToQueue(step);
    }
    progress.current = track;
    for (const char* pass : {"Bind", "Prepare", "Load"}) {
        engine.calls.call_if_offered("level_inv", pass); // the steps in items' close-ups
        for (const std::string& name : tables.room_names) engine.calls.call_if_offered(name, pass);
    }
    engine.cursors.set(CURSOR_DEFAULT);
    room.SetAutosave(true);
    smart_hint.SmartHint_Init();
    whereabouts.GotoStartRoom(start_room, track == "scr");
    CheaterReset();
}

void Common::MenuLoad(bool is_fromgame, const std::vector<std::string>& rooms) {
    const bool has_profile = profile.Load();
    is_fromgame_ = is_fromgame;
    for (const std::string& name : rooms) LoadRoom("menu", name);
    engine.cursors.set(CURSOR_DEFAULT);
    is_inmenunow_ = true;
    dialog.is_enabled_show_window = false;
    if (!is_fromgame || !has_profile) dialog.CheckAtFirstMenu();
    if (!is_fromgame) {
        whereabouts.GotoRoom("rm_intro");
    } else if (as_flag(profile.state().value("is_scr", Value()))) {
        profile.state()["is_scr"] = false;
        whereabouts.GotoRoom("rm_extra"); // a replay ends where it was chosen
    } else {
        whereabouts.GotoRoom("rm_menu");
    }
}

void Common::CheaterReset() {
    if (!engine.configuration.edition.cheats) return;
    constexpr char CONSOLE[] = "assets/shared/cheater/mod_cheater";
    if (!Modules::known(CONSOLE)) return;
    modules.load(CONSOLE);
    engine.calls.call("cheater", "Init");
}

} // namespace game
