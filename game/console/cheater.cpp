#include "game/console/cheater.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"

namespace game {

namespace {

const bool known = Modules::at<Cheater>("assets/shared/cheater/mod_cheater");

enum Key {
    INSERT = 0,
    SHIFT = 16,
    ALT = 18,
    PAUSE = 19,
    PAGE_UP = 33,
    PAGE_DOWN = 34,
    END = 35,
    HOME = 36,
    DELETE = 46,
    PAD_2 = 98,
    PAD_3 = 99,
    PAD_4 = 100,
    PAD_6 = 102,
    PAD_8 = 104,
    PAD_9 = 105,
    PAD_PLUS = 107,
    PAD_MINUS = 109,
    F12 = 123,
    NUM_LOCK = 144,
    SCROLL_LOCK = 145,
    PLUS = 187,
    MINUS = 189
};

} // namespace

Cheater::Cheater(const Services& services)
    : Module(services, "cheater"),
      IsLdCheater_(engine.configuration.edition.editor &&
                   scene.get("editor_super_cheater", width) == 947) {
    offer("Init", &Cheater::Init);
    offer("AddInGameDoneOrder", &Cheater::AddInGameDoneOrder);
    offer("BbtPrg", &Cheater::BbtPrg);
    offer("Step", [this] { steps_.ProgressStep(); });
    scene.set("ted_cheater_execute", On::enter_key, [this] {
        if (!review_.ReviewTextEditingDone()) command_.run();
    });
    listen(message::CONSOLE_KEY, [this](const auto&, const Value& record) {
        key_pressed(static_cast<int>(as_number(record.at("code"))));
    });
}

void Cheater::Init() {
    bot_.BotInit();
    if (!engine.platform.mobile()) return;
    modules.load("assets/levels/common/cheater_ios/mod_cheater_ios");
    engine.calls.call("cheater_ios", "Init");
}

// -- called by the game

void Cheater::AddInGameDoneOrder(const std::string& step) {
    if (IsLdCheater_) steps_.AddInGameDoneOrder(step);
}

/// Called for each remark of the hero. Many say what he needs, such as "need_key".
void Cheater::BbtPrg(const std::string& remark) {
    const bool is_need = prefix(remark) == "need";
    const std::string step = is_need ? "use_" + short_name(remark) : remark;
    if (steps_.InsertFastExecuter)
        steps_.InsertFastExecuterFunc(step);
    else if (is_need && progress.has_record(step))
        sound_helper_.SoundHelperShow("UsePlace", step);
}

// -- the keys

void Cheater::key_pressed(int code) {
    if (logs_keys_) engine.journal.trace("BotLog: CheaterKeyPress " + std::to_string(code));
    const bool is_typing = engine.pointer.text_edit() != nullptr; // then letters are not commands
    if (!review_.is_on() && !is_typing) play_key(code);
    review_key(code);
}

void Cheater::play_key(int code) {
    if (code == 'Q') return bot_.BotKey();
    if (code == 'S') return skip_video();
    if (code == 'W' && engine.configuration.edition.editor) {
        if (room.GetCurrent() != "rm_intro") return;
        interface.DialogVideoHide();
        return whereabouts.GotoRoom("rm_menu");
    }
    if (IsLdCheater_) developer_key(code);
}

void Cheater::developer_key(int code) {
    if (code == ALT)
        chooses_tool_ = !chooses_tool_;
    else if (std::exchange(chooses_tool_, false))
        tools_.run(code - '0');
    switch (code) {
    case ' ':
        puzzles.Skip();
        break;
    case PAGE_UP:
        return steps_.take_back_last();
    case PAGE_DOWN:
        return steps_.make_next();
    case DELETE:
        return steps_.catch_up();
    case NUM_LOCK:
        return slow_motion();
    case END:
        return common.LevelSwitch("level");
    case HOME:
        return common.LevelSwitch("levelext");
    case SCROLL_LOCK:
        return show_interface();
    case INSERT:
        steps_.InsertFastExecuter = !steps_.InsertFastExecuter;
        return;
    case 'C':
        return flip(logs_keys_, "keycodes_logging");
    default:
        tracker_key(code);
    }
}

void Cheater::tracker_key(int code) {
    constexpr double TURN = 0.01;
    switch (code) {
    case SHIFT:
        return flip(tracker_.coarse, "track_shift");
    case 'Z':
        return tracker_.select_next();
    case 'X':
        return tracker_.tell("||");
    case PAD_9:
        return tracker_.move(ang, -TURN);
    case PAD_3:
        return tracker_.move(ang, TURN);
    case PAD_8:
        return tracker_.move(pos_y, -1);
    case PAD_2:
        return tracker_.move(pos_y, 1);
    case PAD_4:
        return tracker_.move(pos_x, -1);
    case PAD_6:
        return tracker_.move(pos_x, 1);
    }
}

void Cheater::review_key(int code) {
    if (code == PAUSE || code == F12) review_.switch_mode();
    if (code == PAD_PLUS || code == PLUS) review_.ReviewMarkUp();
    if (code == PAD_MINUS || code == MINUS) review_.ReviewMarkDown();
}

/// Skips the film. A developer who skips the one that opens the main chapter wants no tips either.
void Cheater::skip_video() {
    constexpr char GUARD[] = "tmr_cheater_skip_video";
    if (timers.IsRunning(GUARD)) return;
    constexpr char FIRST[] = "opn_entrypoint"; // marked as done when its film ends
    const bool begins = IsLdCheater_ && progress.has_record(FIRST) && !progress.IsEventDone(FIRST);
    if (begins) engine.calls.call_if_offered("level", "TutorialDisable");
    panel_.SkipVideo();
    timers.StartTimer(GUARD, 1.5, {});
}

void Cheater::flip(bool& flag, const std::string& name) {
    flag = !flag;
    engine.journal.trace(name + (flag ? "_on" : "_off"));
}

void Cheater::slow_motion() {
    is_slow_ = !is_slow_;
    engine.set_time_scale(is_slow_ ? std::optional(0.2) : std::nullopt);
    engine.journal.trace(is_slow_ ? "SlowMotion speed >> 0.2" : "SlowMotion disabled");
}

void Cheater::show_interface() {
    hides_interface_ = !hides_interface_;
    interface.InterfaceSetVisible(!hides_interface_);
    scene.set("int_pause", visible, !hides_interface_);
}

} // namespace game
