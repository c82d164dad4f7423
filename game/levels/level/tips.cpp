// What a new player is told on the way: each tip when it first helps, and at most once a game.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/places/changes.h"
#include "game/rules/hud_clicks.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <utility>

namespace game {

namespace {

constexpr char PANEL_TIMER[] = "tmr_int_panel_notification"; // when it ends, the panel hides

struct Tip {
    std::string topic;
    Vec at; // the middle of its box
    std::vector<Arrow> arrows = {};
    Requirements after = {};    // it helps once these steps are done
    std::string until = {};     // and until that one
    int edge = 0;               // -1 or 1 if it keeps to the left or right edge of a wide screen
    std::string points_at = {}; // a thing of the inventory
    std::string beside = {};    // a thing of the room: the arrow's place counts from there
    std::string custom = {};    // the custom-mode setting that has to be on for it
    bool is_lesson = true;      // false if it comes even to a player who skips the lessons
    bool opens_inventory = false;
    bool about_news = false; // about something that the notification panel shows
    bool is_told = true;     // false if the tip before has said it all
};

const std::vector<Tip> TIPS = {
    {.topic = "question", .at = {512, 262}, .after = {"dlg_entrypoint_jack1"}},
    {.topic = "zz",
     .at = {442, 196},
     .arrows = {{0, -80, 3.16}},
     .after = {"tutorial_question"},
     .beside = "gzz_entrypoint_case"},
    {.topic = "get",
     .at = {400, 196},
     .arrows = {{-80, 0, -1.57}},
     .beside = "spr_case_amuletelf1"},
    {.topic = "use",
     .at = {500, 150},
     .arrows = {{-250, 480, 3.14}},
     .after = {"get_amuletelf1", "get_casket"},
     .points_at = "amuletelf1",
     .is_lesson = false},
    {.topic = "deploy",
     .at = {500, 430},
     .arrows = {{-250, 200, 3.14}},
     .after = {"get_casket"},
     .points_at = "casket",
     .custom = "plus_inv",
     .is_lesson = false},
    {.topic = "mg",
     .at = {580, 150},
     .arrows = {{280, 427, 4.71}, {275, 534, 4.71}},
     .after = {"use_amuletelf1"},
     .edge = 1,
     .custom = "skip"},
    {.topic = "task",
     .at = {467, 381},
     .arrows = {{-272, 245, -3}},
     .after = {"win_casket1"},
     .opens_inventory = true},
    {.topic = "hint",
     .at = {720, 440},
     .arrows = {{160, 140, 3.92}},
     .after = {"use_goldenfeather_case"},
     .edge = 1,
     .custom = "hint"},
    {.topic = "navigation",
     .at = {680, 140},
     .arrows = {{-90, -15, 4.54}},
     .after = {"use_elf_window"},
     .beside = "grm_entrypoint_hall",
     .custom = "cursor"},
    {.topic = "map1",
     .at = {390, 400},
     .arrows = {{-210, 250, 2.36}},
     .after = {"clk_flashback2"},
     .edge = -1},
    {.topic = "map2", .at = {600, 200}, .after = {"tutorial_question"}},
    {.topic = "hosparkles",
     .at = {550, 139},
     .arrows = {{0, -70, 3.14}},
     .after = {"use_lighter"},
     .until = "win_underfirtreeho",
     .beside = "gho_hall_underfirtreeho",
     .custom = "sparkle_area"},
    {.topic = "goody",
     .at = {390, 400},
     .arrows = {{-250, 200, 2.36}},
     .after = {"get_elf"},
     .until = "use_elf_window",
     .edge = -1,
     .is_lesson = false},
    {.topic = "goody_use", .at = {500, 380}, .is_lesson = false, .is_told = false},
    {.topic = "newho1",
     .at = {512, 125},
     .arrows = {{0, 475, 3.14}},
     .after = {"opn_underfirtreeho"},
     .is_lesson = false},
    {.topic = "ach",
     .at = {512, 420},
     .arrows = {{-300, -130, 0.785}},
     .after = {"tutorial_question"},
     .is_lesson = false,
     .about_news = true},
    {.topic = "puzzle",
     .at = {512, 420},
     .arrows = {{-300, -130, 0.785}},
     .after = {"tutorial_question"},
     .is_lesson = false,
     .about_news = true},
    {.topic = "morph",
     .at = {512, 420},
     .arrows = {{-300, -130, 0.785}},
     .after = {"tutorial_question"},
     .is_lesson = false,
     .about_news = true},
};

const Tip& QUESTION = TIPS.front(); // asks whether the player wants any

std::string step_of(const Tip& tip) {
    return "tutorial_" + tip.topic;
}

class Tips : public Module {
  public:
    explicit Tips(const Services& services) : Module(services, "level") {
        for (const Tip& tip : TIPS) {
            tables.progress_names.push_back(step_of(tip));
            offer(step_of(tip), [this, &tip] { ask_for(tip); });
            offer(step_of(tip) + "_click", [this] { close(); });
        }
        offer("TutorialDisable", [this] { leave_out(true); });
        offer("TutorialSpecialDisable", [this] { leave_out(false); });
    }

  private:
    void ask_for(const Tip& tip);
    bool is_wanted(const Tip& tip) const;
    void show(const Tip& tip);
    void hold(const Tip& tip);
    void let_go();
    void close();
    void leave_out(bool all);

    std::string& current_ = hud_clicks.tutorial_current;
    bool holds_panel_ = false;
};

void Tips::ask_for(const Tip& tip) {
    if (progress.current != "std") return; // a replay
    if (!tip.is_told) return;
    if (&tip == &QUESTION && !profile.wants_tips()) return leave_out(true);
    const bool too_late = !tip.until.empty() && progress.IsEventDone(tip.until);
    if (progress.IsEventDone(step_of(tip)) || too_late || !progress.CheckRequirements(tip.after))
        return;
    if (is_wanted(tip))
        show(tip);
    else
        progress.SetEventDone(step_of(tip));
}

bool Tips::is_wanted(const Tip& tip) const {
    if (&tip == &QUESTION) return true;
    return progress.IsEventDone(step_of(QUESTION)) && profile.wants_tips() &&
           profile.custom_allows(tip.custom);
}

void Tips::show(const Tip& tip) {
    let_go();
    current_ = step_of(tip);
    hold(tip);
    std::vector<Arrow> arrows = tip.arrows;
    if (!tip.points_at.empty())
        arrows[0].pos_x += scene.get("hub_int_inventory_" + tip.points_at, pos_x);
    if (!tip.beside.empty()) {
        const Vec thing = scene.place(tip.beside) - tip.at;
        arrows[0].pos_x += thing.x;
        arrows[0].pos_y += thing.y;
    }
    const double wider = (engine.platform.application_width - 1024) / 2;
    interface.TutorialShow("str_" + current_, &tip == &QUESTION, tip.at + Vec{tip.edge * wider, 0},
                           arrows);
}

// -- what it explains stays on the screen

void Tips::hold(const Tip& tip) {
    if (tip.opens_inventory) interface.InventoryHold(true);
    if (!tip.about_news) return;
    timers.StartTimer("tmr_tutorial_panel_notification", 0.7, [this, step = current_] {
        if (current_ != step) return;
        scene.set(PANEL_TIMER, playing, 0);
        holds_panel_ = true;
    });
}

void Tips::let_go() {
    interface.InventoryHold(false);
    if (std::exchange(holds_panel_, false)) scene.set(PANEL_TIMER, playing, 1);
}

// -- the player's answer

void Tips::close() {
    let_go();
    interface.TutorialHide();
    const std::string step = std::exchange(current_, "");
    progress.SetEventDone(step);
    if (step == "tutorial_map2") progress.SetEventDone("tutorial_map1");
    if (step != step_of(QUESTION)) return;
    locks.Lock(1);
    timers.StartTimer(0.3, [this] {
        locks.Lock(0);
        make({tip("zz")}, *this);
    });
}

/// Marks tips as done, so that they never come: all, or only the lessons and the one on screen.
void Tips::leave_out(bool all) {
    let_go();
    const std::string shown = std::exchange(current_, "");
    for (const Tip& tip : TIPS)
        if (all || tip.is_lesson || step_of(tip) == shown) progress.SetEventDone(step_of(tip));
}

const bool known = Modules::at<Tips>("assets/levels/level/tips");

} // namespace

} // namespace game
