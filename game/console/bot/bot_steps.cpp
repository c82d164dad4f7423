// What the bot does next. Each decision ends with BotStepWait(), which leads to the next one, or
// stops the bot. Do not change the texts of BotLog: testers search the log for them.
#include "game/console/bot/bot.h"
#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/hint_table.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"
#include "game/rules/smart_hint.h"

#include <algorithm>

namespace game {

namespace {

constexpr Vec CENTRE = {512, 384};

} // namespace

void Bot::BotStep() {
    BotStepNow = BotStartNow;
    if (!BotStartNow) return;
    BotStepNowEnded = false;
    decide();
    BotStepNowEnded = true;
}

void Bot::BotStepWait() {
    timers.StartTimer(BOT_STEP_WAIT, [this] { BotStep(); });
}

void Bot::decide() {
    const std::string previous = Bot_prg_previous.empty() ? "nil" : Bot_prg_previous;
    if (whereabouts.GetCurrentRoom() == "rm_credits" || room.GetCurrent() == "rm_credits")
        return give_up("BotStep: игра кончилась, последний удачный шаг выполнен для прогресса '" +
                       previous + "'");
    if (BotIsGameLocked()) {
        if (run_.locked.length <= BOT_GAME_LOCK_CHECK_MAX || ExecuteLockHandler(Bot_prg_previous))
            return BotStepWait();
        return give_up("BotStep: Игра заблокированна (BOT_GAME_LOCK_CHECK_MAX), последний "
                       "выполненный прогресс " +
                       previous);
    }
    const std::string step = BotGetNextProgresName();
    if (ExecuteForceHandler(step)) {
        BotLog("BotStep: ожидание ExecuteForceHandler для прогресса " + step);
        return BotStepWait();
    }
    if (BotTryHint(step)) return BotStepWait();
    if (BotIsStepChainLocked(step)) {
        BotLog("BotStep: бот залип на прогрессе (BOT_GAME_PRG_REPIATS_COUNT), последний "
               "выполненный прогресс " +
               previous);
        return BotStepSkip(step);
    }
    if (waits_for_transporter()) return BotStepWait();
    if (step.empty())
        return give_up("прогресс для следующего шага не найден, последний удачный шаг выполнен "
                       "для прогресса '" +
                       previous + "'");
    play(step);
    Bot_prg_previous = step;
}

void Bot::give_up(const std::string& reason) {
    BotLog(reason);
    BotStop();
}

std::string Bot::BotGetNextProgresName() const {
    if (const std::string near = smart_hint.SmartHint_GetNearestPrg(); !near.empty()) return near;
    const auto& steps = tables.progress_names;
    const auto open = std::ranges::find_if(
        steps, [this](const std::string& step) { return !progress.IsEventDone(step); });
    return open == steps.end() ? "" : *open;
}

// -- one step of the story

void Bot::play(const std::string& step) {
    if (const HintRecord* record = hint.find(step)) {
        if (BotTryGoTo(record->zz.empty() ? record->room : record->zz)) return BotStepWait();
        act(step, *record);
        return BotTryMakeScreenshot();
    }
    if (prefix(step) != "opn") {
        BotLog("BotStep: не найден хинт для " + step);
        return BotStepSkip(step);
    }
    // A place to enter: most are rooms, some are scenes.
    const auto& places = tables.room_names;
    const auto place = std::ranges::find(places, short_name(step), short_name);
    const std::string target = place == places.end() ? "rm_" + short_name(step) : *place;
    if (BotTryGoTo(target)) return BotStepWait();
    BotLog("BotStep: не удается пройти в " + target + " (" + step + ")");
    BotStepSkip(step);
}

void Bot::act(const std::string& step, const HintRecord& record) {
    if (ExecuteActionHandler(step) || BotTryTouch()) return BotStepWait();
    if (record.type == "win") return win_place(step, record.zz);
    bool acted = false;
    std::string failure;
    if (record.type == "get") {
        acted = BotTryObjClick(record.get_obj);
        failure = "не удалось подобрать предмет для прогресса ";
    } else if (record.type == "use") {
        acted = !BotInvObjShow(record.inv_obj) || BotTryUsePlaceClick(record.use_place) ||
                BotTryObjUse(record.inv_obj, record.use_place);
        failure = "не удалось применить предмет для прогресса ";
    } else if (prefix(step) == "win") {
        acted = puzzles.Skip() || BotTryObjClick(record.use_place);
        failure = "не удалось открыть/скипнуть ммг ";
    } else {
        acted = BotTryObjClick(record.use_place);
        failure = "не удалось кликнуть по зоне клика для прогресса ";
    }
    if (acted) return BotStepWait();
    BotLog("BotStep: " + failure + step);
    BotStepSkip(step);
}

void Bot::win_place(const std::string& step, const std::string& place) {
    if (prefix(place) == "ho") {
        engine.key(' ');
        return BotStepWait();
    }
    if (prefix(place) == "mg") {
        if (puzzles.Skip()) return BotStepWait();
        BotLog("BotStep: не удалось cкипнуть мг " + step);
        return BotStepSkip(step);
    }
    const std::string fault = "BotStep: неправильный тип хинта для ммг? " + step;
    interface.DialogShow(fault);
    give_up(fault);
}

void Bot::BotStepSkip(const std::string& step) {
    if (ExecuteStackHandler(step)) return BotStepWait();
    if (!BOT_ALLOW_SKIP)
        return give_up("BotStepSkip: бот не смог выполнить '" + step + "' и был остановлен");
    progress.SetEventDone(step);
    events.CallEventHandler(step);
    BotLog("BotStepSkip: програмное выполнение прогресса " + step);
    BotStepWait();
}

bool Bot::execute(const StepHandlers& handlers, const std::string& step) {
    const auto found = handlers.find(step);
    return found != handlers.end() && found->second();
}

/// If the configuration has a text "bot.clicker.<step>", only logs it: the step counts as handled.
bool Bot::ExecuteActionHandler(const std::string& step) {
    const std::string clicker = BotGetConfigParam("clicker." + step);
    if (clicker.empty()) return execute(ActionHandler_events, step);
    if (ExecuteActionHandler_clicker.insert(step).second) {
        BotLog("ExecuteActionHandler from config >> " + step);
        BotLog(clicker);
    }
    return true;
}

// -- what keeps it from acting

bool Bot::BotIsGameLocked() {
    const bool locked = locks.IsAnyCustomNow() || takes_input("obj_int_lock") ||
                        takes_input("obj_int_lock_room") || handle_dialogs();
    if (locked)
        run_.locked.count("locked", engine.clock());
    else
        run_.locked = {};
    return locked;
}

/// Skips films and memories as soon as possible, and lets people talk for a while.
bool Bot::handle_dialogs() {
    if (takes_input("int_dialog_ho") || takes_input("int_dialog")) {
        BotMouseClick(CENTRE); // a prize, or a text
        return true;
    }
    if (takes_input("int_dialog_video")) {
        if (takes_input("obj_int_dialog_video_skip"))
            engine.calls.call("int_dialog_video", "SkipClick");
        return true;
    }
    if (takes_input("int_dialog_story")) {
        if (takes_input("obj_int_dialog_story_skip"))
            engine.calls.call("int_dialog_story", "SkipClick");
        else if (takes_input("int_dialog_story_impl")) // a click anywhere goes on
            engine.calls.call("int_dialog_story", "ContinueClick");
        return true;
    }
    if (!takes_input("int_dialog_character")) return false;
    if (run_.locked.length < BOT_GAME_PRG_REPIATS_COUNT / 2)
        BotMouseClick(CENTRE);
    else
        engine.calls.call("int_dialog_character", "SkipClick");
    return true;
}

/// True if the step has been tried too often in a row. The first step of a run has one more try.
bool Bot::BotIsStepChainLocked(const std::string& step) {
    if (step.empty()) return false;
    const int repeats = run_.next_step.count(step, engine.clock());
    return repeats > BOT_GAME_PRG_REPIATS_COUNT + run_.next_step.is_first();
}

/// If a thing has been carried for too long, drops it outside the screen.
bool Bot::waits_for_transporter() {
    constexpr int LONGEST = 3;
    if (run_.carried.length == LONGEST || !BotIsAnyObjDraging()) {
        run_.carried = {};
        return false;
    }
    if (run_.carried.count("carried", engine.clock()) == LONGEST) {
        BotLog("BotStep: похоже, бот держит предмет, последний выполненный прогресс " +
               (Bot_prg_previous.empty() ? "FALSE" : Bot_prg_previous));
        constexpr Vec NOWHERE = {9999, 9999};
        BotMouseMove(NOWHERE);
        BotMouseUp(NOWHERE);
    }
    return true;
}

// -- on the way

std::string Bot::BotGetCurrentPlace() const {
    return whereabouts.GetNearest();
}

/// Presses the hint button once for each new place or step, and takes the way that it offers.
bool Bot::BotTryHint(const std::string& step) {
    if (!BOT_HINT_ON_STEP || !takes_input("int_button_hint")) return false;
    if (takes_input("int_dialog_hint")) {
        BotTryObjClick("obj_int_dialog_hint_teleport");
        return true;
    }
    const std::string place = BotGetCurrentPlace();
    if (place == run_.hint_place && step == run_.hint_step) return false;
    hint_highlight.DeleteHintFx();
    interface.ButtonHintReload(0);
    call_handlers("obj_int_button_hint_button");
    run_.hint_place = place;
    run_.hint_step = step;
    if (BOT_HINT_SCREENSHOT_TIME == 0) BotMakeScreenshot();
    if (BOT_HINT_SCREENSHOT_TIME > 0)
        timers.StartTimer(BOT_HINT_SCREENSHOT_TIME, [this] { BotMakeScreenshot(); });
    return true;
}

/// Clicks everything in the present place but the gates, one thing at a time, to see whether
/// anything breaks.
bool Bot::BotTryTouch() {
    if (BOT_ALL_OBJS_TOUCH <= 0) return false;
    const auto things = BotToucherGetObjs(BotGetCurrentPlace());
    return std::ranges::any_of(things, [this](const std::string& thing) {
        int& touched = run_.touched[thing];
        if (touched >= BOT_ALL_OBJS_TOUCH ||
            !BotTryObjClick(thing, false, "BotTryTouch Error: >> " + thing))
            return false;
        ++touched;
        run_.next_step = {}; // not a try: a board may have more things than there are tries
        return true;
    });
}

std::vector<std::string> Bot::BotToucherGetObjs(const std::string& root) const {
    std::vector<std::string> things;
    for (const std::string& child : scene.children(root)) {
        const std::string kind = prefix(child);
        const bool gate = kind == "gzz" || kind == "grm" || kind == "gho" || kind == "gmg";
        if (gate || !takes_input(child)) continue;
        if (scene.get(child, On::mouse_down)) things.push_back(child);
        std::ranges::copy(BotToucherGetObjs(child), std::back_inserter(things));
    }
    return things;
}

bool Bot::BotTryUsePlaceClick(const std::string& place) {
    const bool clicked = run_.place_clicks < BOT_USE_PLACE_CLICKS && BotTryObjClick(place);
    run_.place_clicks = clicked ? run_.place_clicks + 1 : 0;
    return clicked;
}

void Bot::BotTryMakeScreenshot() {
    if (BOT_SCREENSHOT_STEPS_WAIT <= 0 || ++run_.acts_since_screenshot != BOT_SCREENSHOT_STEPS_WAIT)
        return;
    BotMakeScreenshot();
    run_.acts_since_screenshot = 0;
}

} // namespace game
