#include "game/core/app_events.h"

#include "game/core/app_messages.h"
#include "game/core/common.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"
#include "game/presentation/port.h"
#include "game/rules/achievement_record.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/hint_button.h"
#include "game/rules/hud_clicks.h"
#include "game/rules/puzzle_overlay.h"
#include "game/rules/puzzles.h"

namespace game {

AppEvents::AppEvents(const Services& services) : Module(services, "app_events") {
    const auto on = [this](const char* id, std::function<void(const Value&)> handler) {
        listen(id, [this, handler = std::move(handler)](const std::string&, const Value& record) {
            if (!closed_) handler(record);
        });
    };
    const auto field = [](const Value& record, const char* name) {
        return record.value(name, Value());
    };

    on(Event_ButtonGuide_Click, [this](const Value&) { interface.StrategyGuideShow(); });
    on(Event_ButtonHint_Click, [=, this](const Value& r) {
        hint_button.ButtonHint_Click(as_flag(field(r, "hint_state")));
    });
    on(Event_ButtonInfo_Click, [this](const Value&) { puzzles.ButtonInfo_Click(); });
    on(Event_ButtonReset_Click, [this](const Value&) { puzzles.ButtonReset_Click(); });
    on(Event_ButtonSkip_Click,
       [=, this](const Value& r) { puzzles.ButtonSkip_Click(as_flag(field(r, "skip_ready"))); });
    on(Event_ButtonLock_Click,
       [this](const Value&) { interface.InventoryAutoHideSet(!interface.InventoryAutoHideGet()); });
    on(Event_ButtonMap_Click, [this](const Value&) { hud_clicks.ButtonMap_Click(); });
    on(Event_ButtonMenu_Click,
       [this](const Value&) { dialog.DialogWindowShow("options", "game"); });
    on(Event_FrameSubroom_Click, [=, this](const Value& r) {
        if (!overlay.CloseOpen(as_flag(field(r, "button"))))
            whereabouts.CloseSubRoom(); // one thing at a time
    });
    on(Event_Tutorial_Click,
       [=, this](const Value& r) { hud_clicks.Tutorial_Click(as_text(field(r, "button_id"))); });
    on(Event_DialogHo_Show, [this](const Value&) { hidden_objects.DialogHo_Show(); });
    on(Event_DialogHo_Hide, [this](const Value&) { hidden_objects.DialogHo_Hide(); });
    on(Event_PanelNotification_Click, [=, this](const Value& r) {
        hud_clicks.PanelNotification_Click(as_text(field(r, "notification_type")), field(r, "num"));
    });

    on(message::CHEAT_KEY, [=, this](const Value& r) {
        if (engine.pointer.text_edit()) return; // the player is typing
        achievements.CheaterKeyPress(static_cast<int>(as_number(field(r, "key"))));
    });
    on(message::APPLICATION_CLOSING, [this](const Value&) { closing(); });
    on(message::GO_TO_MAIN_MENU, [this](const Value&) {
        engine.journal.trace("[common] GoToMainMenu");
        dialog.SaveInterfaceTimers();
        engine.cursors.set(CURSOR_DEFAULT);
        common.LevelSwitch("menu", "game");
    });
    on(message::APPLICATION_UNPAUSED,
       [this](const Value&) { engine.journal.trace("[common] ApplicationUnpaused"); });
    on(message::SAVE_FAILED, [this](const Value&) { dialog.TellOfFailedSave(); });
    on(message::SCRIPT_ERROR, [this](const Value& record) { script_error(record); });
    if (engine.platform.name == "android")
        on(message::ANDROID_BACK, [this](const Value&) { port.AndroidBackPressed(); });
}

void AppEvents::closing() {
    dialog.ApplicationClose();
    closed_ = true;
    achievements.Application_Closing();
}

void AppEvents::script_error(const Value& parameters) {
    if (bError_) return;
    bError_ = true;
    engine.journal.trace("Handle_Script_Error sError = " + TableToString(parameters));
    bError_ = false;
}

std::string TableToString(const Value& table, int depth) {
    if (!table.is_structured()) return "";
    std::string text = depth == 0 ? "\n" : "";
    for (const auto& [key, value] : table.items()) {
        text += std::string(static_cast<std::size_t>(depth), '\t') + key + " = ";
        text += value.is_string()       ? "'" + value.get<std::string>() + "'"
                : value.is_structured() ? "table"
                                        : value.dump();
        text += "\n" + TableToString(value, depth + 1);
    }
    return text;
}

} // namespace game
