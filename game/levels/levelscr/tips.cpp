// What the player is told about the secret game: each tip once, however many runs there are.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/hud_clicks.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {

struct Tip {
    std::string step;
    Vec at;
    std::vector<Arrow> arrows = {};
    bool to_the_edge = false; // its arrow follows the left edge of a wide screen
};

const std::vector<Tip> TIPS = {{"tutorial_opnscr", {500, 300}},
                               {"tutorial_counterscr", {500, 300}, {{-275, -125, 0.785}}, true},
                               {"tutorial_timerscr", {500, 325}, {{275, 250, 3.14}}},
                               {"tutorial_achscr", {500, 390}, {{0, 220, 3.14}}},
                               {"tutorial_prgbar", {512, 420}, {{-115, 180, 3.14}}}};
// The last one waits for a quest to be done; the others follow each other at the start.
const Tip &OPENING = TIPS.front(), &PROGRESS_BAR = TIPS.back();

class SecretGameTips : public Module {
  public:
    explicit SecretGameTips(const Services& services) : Module(services, "levelscr") {
        for (const Tip& tip : TIPS) {
            tables.progress_names.push_back(tip.step);
            offer(tip.step + "_click", [this] { close(); });
        }
        offer(OPENING.step, [this] { introduce(); });
        offer(PROGRESS_BAR.step, [this] {
            if (is_told(OPENING) && !is_told(PROGRESS_BAR)) show(PROGRESS_BAR);
        });
        offer("TutorialDisable", [this] { TutorialDisable(); });
    }

  private:
    bool is_told(const Tip& tip) const { return progress.IsEventDone(tip.step); }

    void introduce() {
        if (!hint_highlight.dialog.empty()) // a tip must not cover the dialog of a hint
            return timers.StartTimer(0.3, [this] { introduce(); });
        if (!profile.wants_tips()) TutorialDisable();
        const auto next =
            std::ranges::find_if_not(TIPS, [this](auto& tip) { return is_told(tip); });
        if (next != TIPS.end() && &*next != &PROGRESS_BAR) show(*next);
    }

    void show(const Tip& tip) {
        std::vector<Arrow> arrows = tip.arrows;
        if (tip.to_the_edge) arrows[0].pos_x -= (engine.platform.application_width - 1024) / 2;
        hud_clicks.tutorial_current = tip.step;
        interface.TutorialShow("str_" + tip.step, &tip == &OPENING, tip.at, arrows);
    }

    void close() {
        const std::string step = std::exchange(hud_clicks.tutorial_current, "");
        interface.TutorialHide();
        progress.SetEventDone(step);
        if (step == PROGRESS_BAR.step) return;
        locks.Lock(1);
        timers.StartTimer(0.3, [this] {
            locks.Lock(0);
            introduce();
        });
    }

    void TutorialDisable() {
        hud_clicks.tutorial_current.clear();
        for (const Tip& tip : TIPS) progress.SetEventDone(tip.step);
    }
};

const bool known = Modules::at<SecretGameTips>("assets/levels/levelscr/tips");

} // namespace

} // namespace game
