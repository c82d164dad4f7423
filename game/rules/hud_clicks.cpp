#include "game/rules/hud_clicks.h"

#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/rules/progress.h"

#include <map>

namespace game {

void HudClicks::PanelNotification_Click(const std::string& kind, const Value& find) {
    static const std::map<std::string, std::string> screens = {{"achievement", "rm_achievements"},
                                                               {"puzzle", "rm_screensaver"},
                                                               {"morphing", "rm_collectibles"}};
    const auto screen = screens.find(kind);
    if (screen == screens.end()) return;
    whereabouts.OpenScreen(screen->second);
    engine.calls.call_if_offered(screen->second, "ShowFind", {find});
}

void HudClicks::ButtonMap_Click() {
    if (progress.current == "std") progress.SetEventDone("tutorial_map1");
    interface.MapShow();
    whereabouts.CloseSubRoom();
}

bool HudClicks::CanSkipTutorial() const {
    return !tutorial_skipped_ && engine.calls.offers(teacher(), "TutorialSpecialDisable");
}

std::string HudClicks::teacher() const {
    return progress.is_replay() ? "levelscr" : "level";
}

void HudClicks::Tutorial_Click(const std::string& button_id) {
    if (tutorial_current.empty()) return interface.TutorialHide(); // nobody else would close it
    const std::string level = teacher();
    const auto is = [&](const char* word) { return button_id.find(word) != std::string::npos; };
    if (is("yes") || is("empty")) {
        engine.calls.call(level, tutorial_current + "_click");
    } else if (is("no")) {
        if (engine.calls.call_if_offered(level, tutorial_current + "_click_no")) return;
        interface.TutorialHide();
        engine.calls.call(level, "TutorialDisable");
    } else if (is("skip")) {
        interface.TutorialHide();
        tutorial_skipped_ = true;
        engine.calls.call_if_offered(level, "TutorialSpecialDisable");
    } else {
        engine.journal.trace("impossible " + button_id);
    }
}

} // namespace game
