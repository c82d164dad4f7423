#include "game/levels/levelscr/int_panelscr.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"

#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntPanelscr>("assets/interface/int_panelscr");

const std::string PICTURES = "assets/interface/resources/int_panelscr/";
constexpr char ICON[] = "spr_panelscr_ico_panel_anm", CLOSE[] = "spr_panelscr_panel_close";
constexpr char GRAY[] = "spr_panelscr_ico_panel_quest_gray";
constexpr char CLOCK[] = "tmr_panelscr_timer_state"; // the seconds of the run
constexpr char TICK[] = "tmr_panelscr_timer_check";
constexpr int SIX_MINUTES = 360, TWELVE_MINUTES = 720;
constexpr double SLIDE_TIME = 0.4, FADE_TIME = 0.3;

std::string picture_of(const Goal& goal) {
    return "spr_panelscr_achimg_scr_" + std::string(goal.name);
}

std::string bar_step(int number) {
    return "spr_panelscr_progress_bar_" + std::to_string(number);
}

std::string two_digits(int number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}
} // namespace

IntPanelscr::IntPanelscr(const Services& services) : Widget(services, "int_panelscr") {
    offer("SaveTime", &IntPanelscr::SaveTime);
    rest_in_pauses();
    const auto rustle = [this](bool over) {
        if (over) sound.SoundSfx("aud_guidance");
    };
    on_click(*this, CLOSE, [this] { MouseDownClose(); }, {.seconds = FADE_TIME, .also = rustle});
    on_click(*this, ICON, [this] {
        if (!quest_.empty()) interface.DialogShowBelow("str_panelscr_task_" + quest_);
    });
    for (const Goal& goal : GOALS) {
        const std::string title = "str_achievement_" + std::string(goal.achievement);
        const auto tooltip = [this, title](bool over) {
            over ? interface.PopupShow(title) : interface.PopupHide();
        };
        on_click(*this, picture_of(goal),
                 [this, title] { interface.DialogShow(title + "_description"); },
                 {.also = tooltip});
    }
}

void IntPanelscr::WideScreenUpdate() {
    scene.set("spr_panelscr_ico_panel", pos_x, -345 - wider());
    scene.set(CLOSE, pos_x, 458 + wider());
}

void IntPanelscr::Enable() {
    enabled_ = true;
    scene.set("int_panelscr_root", {{visible, 1}, {input, 1}});
    for (const Goal& goal : GOALS) show_goal(goal);
    const bool too_late = run_.has_failed(LESS_12MIN); // nothing depends on the time any more
    motion.set_time(CLOCK, too_late ? TWELVE_MINUTES : as_number(run_["time"]));
    scene.set(CLOCK, playing, !too_late);
    SetTimer();
}

void IntPanelscr::MouseDownClose() {
    sound.SoundSfx("aud_clk_menu");
    SaveTime();
    profile.track_common()["hinttimer"] = interface.ButtonHintGetTime();
    engine.profiles.begin_save();
    profile.state()["is_scr"] = true;
    common.LevelSwitch("menu", "game");
}

// -- the clock

void IntPanelscr::SetTimer() {
    const int seconds = static_cast<int>(motion.time_left(CLOCK));
    if (seconds > SIX_MINUTES) FailedAch(LESS_6MIN);
    if (seconds > TWELVE_MINUTES) {
        StopTimer();
        return FailedAch(LESS_12MIN);
    }
    scene.set("txt_panelscr_timer", Words::text,
              two_digits(seconds / 60) + ":" + two_digits(seconds % 60));
    motion.start_timer(TICK, 1, [this] { SetTimer(); });
}

void IntPanelscr::StopTimer() {
    for (const char* timer : {CLOCK, TICK}) scene.set(timer, playing, 0);
}

void IntPanelscr::SaveTime() {
    if (enabled_) run_["time"] = motion.time_left(CLOCK);
}

// -- the quest

void IntPanelscr::SetCurQuest(const std::string& quest, const std::string& text) {
    const double away = -scene.get(ICON, width);
    const auto show = [=, this] {
        if (quest.empty()) return;
        const std::string picture = PICTURES + "ico_task_" + quest;
        scene.set("spr_panelscr_ico_panel_quest", Words::res, picture);
        scene.set(GRAY, Words::res, picture);
        scene.set("txt_panelscr_ico_panel", Words::text, text);
        motion.animate(ICON, pos_x, {{SLIDE_TIME, ease_out, 0}});
    };
    const std::string before = std::exchange(quest_, quest);
    if (before.empty()) scene.set(ICON, pos_x, away);
    if (before.empty() || before == quest) return show();
    motion.animate(ICON, pos_x, {{SLIDE_TIME, ease_out, away}}, show);
}

void IntPanelscr::SetCurQuestGray(bool on) {
    motion.animate(GRAY, alp, {{SLIDE_TIME, linear, double(on)}});
}

void IntPanelscr::SetPrgBar(int order) {
    next_step_ = order;
    for (int step = 1; scene.exists(bar_step(step)); ++step)
        scene.set(bar_step(step), alp, step < order);
}

void IntPanelscr::AnimPrgBar(Action lit) {
    sound.SoundSfx("aud_progress");
    motion.animate(bar_step(next_step_++), alp, {{0, linear, 0}, {0.5, linear, 1}}, std::move(lit));
}

// -- the goals

void IntPanelscr::FailedAch(const Goal& goal) {
    if (!enabled_ || run_.has_failed(goal)) return;
    run_.fail(goal);
    motion.animate(picture_of(goal), alp, {{FADE_TIME, linear, 0}}, [this, goal] {
        show_goal(goal);
        motion.animate(picture_of(goal), alp, {{FADE_TIME, linear, 1}});
    });
}

void IntPanelscr::show_goal(const Goal& goal) {
    scene.set(picture_of(goal), Words::res,
              PICTURES + "scr_complete_" + std::string(goal.name) +
                  (run_.has_failed(goal) ? "_fail" : ""));
}

} // namespace game
