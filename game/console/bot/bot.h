// Plays a chapter by itself, for testers: it looks up the next step of the story, goes there and
// does it with a simulated mouse. It acts at intervals, as a player does, and each time decides
// anew from what it finds.
#pragma once

#include "game/core/module.h"

#include <map>
#include <set>

namespace game {

struct HintRecord;

class Bot : public Module {
  public:
    explicit Bot(const Services& services);
    /// Restores what the bot has changed in the engine.
    ~Bot() override;

    /// To be called once the level is loaded. The configuration may let the bot start by itself.
    void BotInit();
    /// Called by the key that starts and stops the bot. If an error has interrupted its last step,
    /// it starts again.
    void BotKey();
    void BotStart();
    void BotStop();
    void BotRestartCurrentLevel();

    // -- steps that the general rules cannot play. A handler returns true if it did something. For
    // the story, AddActionHandler is enough.

    using StepHandler = std::function<bool()>;
    using StepHandlers = std::map<std::string, StepHandler>;

    /// Called before anything else is tried.
    void AddForceHandler(const std::string& step, StepHandler handler) {
        ForceHandler_events[step] = std::move(handler);
    }
    /// Called instead of playing the step.
    void AddActionHandler(const std::string& step, StepHandler handler) {
        ActionHandler_events[step] = std::move(handler);
    }
    /// Called when the step has failed.
    void AddStackHandler(const std::string& step, StepHandler handler) {
        StackHandler_events[step] = std::move(handler);
    }
    /// Called when the game has taken no input for a long time since that step.
    void AddLockHandler(const std::string& step, StepHandler handler) {
        LockHandler_events[step] = std::move(handler);
    }

    // -- the mouse, at a point of the field

    void BotMouseDown(Vec p) { engine.mouse_down(p); }
    void BotMouseUp(Vec p) { engine.mouse_up(p); }
    void BotMouseMove(Vec p) { engine.mouse_move(p); }
    void BotMouseLeave() { engine.mouse_leave(); } // out of the window
    void BotMouseClick(Vec p);
    void BotMouseDragDrop(Vec take, Vec drop);

  private:
    /// Testers search the log for these texts: do not change them, not even to correct a mistake.
    void BotLog(const std::string& text) { engine.journal.trace("BotLog: " + text); }
    void BotForceStart();
    /// The bot drags by itself: meanwhile the game must put nothing on the pointer.
    void BotDisableDragCalls(bool on) { engine.pointer.drags_allowed = !on; }
    void let_go_of_engine();

    // -- settings in the build's configuration, as "bot.<setting>"

    std::string BotGetConfigParam(const std::string& setting) const {
        return engine.configuration.text("bot." + setting);
    }
    double number(const std::string& setting, double absent) const;
    bool flag(const std::string& setting) const { return BotGetConfigParam(setting) == "true"; }

    const double BOT_STEP_WAIT = number("step_wait", 1); // seconds from step to step
    // After so many clicks in a row on one thing, it is clicked in other ways, and then given up.
    const double BOT_CLICKS_BEFORE_FAKE = number("clicks_before_fake", 4);
    const double BOT_CLICKS_BEFORE_STOP = number("clicks_before_stop", 6);
    const double BOT_GAME_LOCK_CHECK_MAX = number("game_lock_check_max", 100);
    const double BOT_GAME_PRG_REPIATS_COUNT = number("game_prg_repiats_count", 50);
    const double BOT_USE_PLACE_CLICKS = number("use_place_clicks", 0);
    const bool BOT_ALLOW_SKIP = flag("allow_skip");
    const double BOT_SCREENSHOT_STEPS_WAIT = number("screenshot_steps_wait", 1);
    const bool BOT_HINT_ON_STEP = flag("hint_on_step");
    const double BOT_HINT_SCREENSHOT_TIME = number("hint_screenshot_time", 0.75);
    const double BOT_ALL_OBJS_TOUCH = number("all_objs_touch", 1);
    const double BOT_SPEED = number("speed", 5);
    const double BOT_START = number("start", 0); // the function key with which it starts by itself

    // -- from step to step

    void BotStep();
    void BotStepWait();
    void BotStepSkip(const std::string& step);
    void decide();
    void play(const std::string& step);
    void act(const std::string& step, const HintRecord& record);
    void win_place(const std::string& step, const std::string& place);
    void give_up(const std::string& reason);

    bool BotIsGameLocked();
    bool handle_dialogs();
    bool BotIsStepChainLocked(const std::string& step);
    bool waits_for_transporter();
    bool BotIsAnyObjDraging() const { return !engine.transporter.flying().empty(); }
    std::string BotGetNextProgresName() const;
    std::string BotGetCurrentPlace() const;
    bool BotTryHint(const std::string& step);
    bool BotTryTouch();
    std::vector<std::string> BotToucherGetObjs(const std::string& root) const;
    bool BotTryUsePlaceClick(const std::string& place);
    void BotMakeScreenshot() { engine.bus.send(message::SCREENSHOT); }
    void BotTryMakeScreenshot();

    static bool execute(const StepHandlers& handlers, const std::string& step);
    bool ExecuteForceHandler(const std::string& step) { return execute(ForceHandler_events, step); }
    bool ExecuteActionHandler(const std::string& step);
    bool ExecuteStackHandler(const std::string& step) { return execute(StackHandler_events, step); }
    bool ExecuteLockHandler(const std::string& step) { return execute(LockHandler_events, step); }

    // -- what it does with things

    /// False if the thing cannot be clicked, or was clicked in vain too often. With `fake`, its
    /// mouse handlers are called directly, wherever it lies.
    bool BotTryObjClick(const std::string& object, bool fake = false,
                        const std::string& error_message = "");
    /// How often in a row the bot has tried the thing before.
    int BotClickLogger(const std::string& object) {
        return run_.clicked.count(object, engine.clock()) - 1;
    }
    void BotTryObjClick_FindClickablePoint(const std::string& object);
    void call_handlers(const std::string& object);
    Vec middle(const std::string& name) const;
    void TryObjDragDrop(const std::string& item, const std::string& place) {
        BotMouseDragDrop(middle(item), middle(place));
    }
    bool BotTryObjUse(const std::string& item, const std::string& place);
    bool BotInvObjShow(const std::string& item);
    void BotInvComplexClose() { BotTryObjClick("btn_int_complex_inv_impl_close"); }
    void BotZzClose() { BotTryObjClick("obj_int_frame_subroom_button"); }
    bool takes_input(const std::string& object) const { return scene.get(object, input) != 0; }

    // -- its ways through the level

    struct Place {
        std::vector<std::string> childs; // what is first entered from here
        std::string parent;
    };
    std::string BotMakeGate(const std::string& from, const std::string& to) const;
    void BotMakeGateConnections();
    void BotMakeZzGateConnections(const std::string& zone);
    bool BotIsRoomChild(const std::string& room1, const std::string& room2) const;
    bool BotIsParentRoom(const std::string& of, const std::string& other) const;
    std::string BotGetConnectedZRM(const std::string& current, const std::string& target);
    std::string search(const std::string& current, const std::string& target,
                       std::set<std::string>& visited) const;
    /// Goes to a place to which no gate leads; false for any other place.
    bool BotExceptionHandler(const std::string& place);
    /// Makes one click on the way to a place; false if the bot is already there.
    bool BotTryGoTo(const std::string& place);

    StepHandlers StackHandler_events, ForceHandler_events, ActionHandler_events, LockHandler_events;
    std::set<std::string> ExecuteActionHandler_clicker; // steps with a clicker, already logged

    bool BotStartNow = false;     // the bot runs
    bool BotStepNow = false;      // a step has run, or is due
    bool BotStepNowEnded = true;  // and has ended properly
    std::string Bot_prg_previous; // the step that it tried last

    /// Counts how often in a row the same name has come. Calls within TRY_TIME count as one try:
    /// what was done needs time to show.
    struct Streak {
        int count(const std::string& next, double now) {
            if (is_same_try(next, now)) return length;
            length = next == name ? length + 1 : 1;
            name = next;
            since = now;
            ++all;
            return length;
        }
        bool is_same_try(const std::string& next, double now) const {
            return next == name && now - since < TRY_TIME;
        }
        bool is_first() const { return length == all; }
        std::string name;
        int length = 0, all = 0;
        double since = 0;
    };
    static constexpr double TRY_TIME = 0.9;

    /// Made anew at every start.
    struct Run {
        Streak clicked, next_step, locked, carried;
        int place_clicks = 0, acts_since_screenshot = 0;
        std::map<std::string, int> touched;
        std::map<std::string, double> out_of_order; // since when a thing could not be used
        std::string hint_place, hint_step;
        std::map<std::string, Place> places;
    } run_;
};

/// Tells the bot the steps that it cannot play by its general rules.
class BotGuide : public Module {
  public:
    using Module::Module;
    virtual void Init(Bot& bot) = 0;
};

} // namespace game
