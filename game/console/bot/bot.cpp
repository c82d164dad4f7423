#include "game/console/bot/bot.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"

#include <cstdlib>

namespace game {

Bot::Bot(const Services& services) : Module(services, "cheater") {
    offer("BotStop", &Bot::BotStop);
    offer("BotRestartCurrentLevel", &Bot::BotRestartCurrentLevel);
}

Bot::~Bot() {
    if (BotStartNow) let_go_of_engine();
}

// -- settings in the build's configuration

double Bot::number(const std::string& setting, double absent) const {
    const std::string text = BotGetConfigParam(setting);
    char* end = nullptr;
    const double value = std::strtod(text.c_str(), &end);
    return text.empty() || *end ? absent : value;
}

// -- start and stop

void Bot::BotInit() {
    constexpr char GUIDE[] = "assets/levels/bot"; // only some stories need one
    if (Modules::known(GUIDE)) dynamic_cast<BotGuide&>(*modules.load(GUIDE)).Init(*this);
    if (BOT_START > 0) BotForceStart();
}

void Bot::BotForceStart() {
    timers.StartTimer(0.5, [this] {
        constexpr int BEFORE_F1 = 111;
        if (whereabouts.GetCurrentRoom().empty())
            engine.key(BEFORE_F1 + static_cast<int>(BOT_START)); // out of the menu
        else
            BotStart();
    });
}

void Bot::BotKey() {
    if (BotStartNow && BotStepNow && !BotStepNowEnded) BotStartNow = BotStepNow = false;
    if (BotStartNow)
        BotStop();
    else
        BotStart();
}

void Bot::BotStart() {
    if (BotStartNow || BotStepNow) return;
    interface.InventoryAutoHideSet(false, true);
    engine.calls.call_if_offered("level", "TutorialDisable");
    interface.TutorialHide(); // an open tip may take every click
    run_ = {};
    BotMakeGateConnections();
    BotStartNow = true;
    engine.set_time_scale(BOT_SPEED);
    BotDisableDragCalls(true);
    BotStep();
}

void Bot::BotStop() {
    BotLog("BotStop");
    BotStartNow = false;
    BotMakeScreenshot();
    let_go_of_engine();
    if (BOT_START > 0) engine.quit();
}

void Bot::let_go_of_engine() {
    BotDisableDragCalls(false);
    engine.set_time_scale({});
}

void Bot::BotRestartCurrentLevel() {
    const std::string chapter = as_text(profile.track_common()["chapter"]);
    BotStop();
    common.LevelSwitch(chapter);
}

} // namespace game
