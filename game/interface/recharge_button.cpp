#include "game/interface/recharge_button.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"

#include <cmath>

namespace game {

namespace {
const bool known = Modules::at<IntButtonHint>("assets/interface/int_button_hint") &&
                   Modules::at<IntButtonSkip>("assets/interface/int_button_skip");

constexpr double RELOAD_BEGIN_ANIM_TIME = 3.7; // of a whole charge, before the film begins
constexpr double RELOAD_VID_FRAME_COUNT = 1134;
constexpr double ANIM_TIME = 0.3;
} // namespace

RechargeButton::RechargeButton(const Services& services, Kind kind)
    : Widget(services, "int_button_" + kind.name, Edge::right),
      kind_(std::move(kind)),
      timer_("tmr_" + name + "_reload") {
    rest_in_pauses();
    const std::string button = part("obj", "button");
    scene.set(button, On::mouse_down, [this] { MouseDown(); });
    interface.BindHover(button, part("spr", "button_focus"), part("spr", "button_txt"));
    listen(message::CHEAT_KEY, [this](const auto&, const Value& record) {
        if (as_number(record.at("key")) == kind_.cheat_key) Reload(0);
    });
    listen(Command_Game_Mode, [this](const auto&, const Value& record) {
        SetHardcore(as_number(record.at("mode")) == Mode::hardcore ||
                    !profile.custom_allows(kind_.name));
    });
    statics_ = scene.children(part("obj", "static"));
    StartAnimStaticCicle();
}

std::string RechargeButton::part(const char* start, const char* end) const {
    return std::string(start) + "_" + name + "_" + end;
}

void RechargeButton::WideScreenUpdate() {
    scene.set(part("spr", "back_add"), visible, wider() > 0);
}

void RechargeButton::Show() {
    appear(alp, {{0, ease_in_out, 0}, {ANIM_TIME, ease_in_out, 1}});
}

void RechargeButton::Hide() {
    disappear(alp, {{0, ease_in_out, 1}, {ANIM_TIME, ease_in_out, 0}});
}

/// If the game's mode forbids its use, the button shows that, but goes on charging.
void RechargeButton::SetHardcore(bool hardcore) {
    scene.set(part("obj", "active"), visible, !hardcore);
    scene.set(part("obj", "hardcore"), {{active, hardcore}, {visible, hardcore}});
}

// -- the charge

/// The configuration's "hint_casual" is the time in the advanced mode, and the casual mode takes
/// half of it. "hint_adv" has no effect: it is for the hardcore mode, which has no hints. The same
/// holds for the skip, except that it takes as long in the casual mode as in the advanced one.
double RechargeButton::full_time() const {
    const int mode = profile.GetGameMode();
    if (mode == Mode::custom && profile.custom_allows(kind_.name))
        return as_number(profile.state()["gamemode_custom"][kind_.name + "_value"]);
    const double time =
        engine.configuration.number(kind_.name + "_" + interface.GetGameModeDesc(), 60);
    return mode == Mode::casual ? kind_.casual * time : time;
}

void RechargeButton::Reload(double share) {
    const double full = full_time(), remaining = std::floor(share * full);
    charging_ = remaining > 0;
    if (!charging_) return ChangeToStatic();
    const bool whole = remaining == full;
    const bool has_opening = whole && full > RELOAD_BEGIN_ANIM_TIME;
    film_time_ = has_opening ? full - RELOAD_BEGIN_ANIM_TIME : full;
    motion.start_timer(timer_, remaining, [this] {
        charging_ = false;
        charged();
    });
    ChangeToReload();
    if (whole) opens();
}

double RechargeButton::GetTime() const {
    return film_time_ > 0 ? motion.time_left(timer_) / film_time_ : 0;
}

/// Moves the frames of the film with the charge; it is never played.
void RechargeButton::follow_timer() {
    const double left = motion.time_left(timer_), wait = std::max(0.0, left - film_time_);
    const double first = RELOAD_VID_FRAME_COUNT * std::max(0.0, 1 - GetTime());
    motion.animate(
        kind_.film, frame,
        {{0, linear, first}, {wait, linear, first}, {left, linear, RELOAD_VID_FRAME_COUNT}});
}

void RechargeButton::ChangeToReload() {
    StopAnimStaticCicle();
    motion.stop_video(kind_.opening);
    scene.set(kind_.opening, {{active, 0}, {visible, 0}});
    scene.set(part("obj", "static"), {{active, 0}, {visible, 0}});
    scene.set(part("obj", "reload"), {{active, 1}, {visible, 1}});
    scene.set(kind_.film, {{active, 1}, {visible, 1}});
    follow_timer();
}

void RechargeButton::ChangeToStatic() {
    scene.set(timer_, playing, 0);
    motion.stop(kind_.film, frame);
    scene.set(kind_.film, frame, 0);
    motion.stop_video(kind_.opening);
    scene.set(part("obj", "reload"), {{active, 0}, {visible, 0}});
    scene.set(part("obj", "static"), {{active, 1}, {visible, 1}});
    StartAnimStaticCicle();
}

void RechargeButton::play_opening() {
    scene.set(kind_.film, {{active, 0}, {visible, 0}});
    scene.set(kind_.opening, {{active, 1}, {visible, 1}});
    motion.stop_video(kind_.opening);
    motion.play_video(kind_.opening, [this] {
        scene.set(kind_.opening, {{active, 0}, {visible, 0}});
        scene.set(kind_.film, {{active, 1}, {visible, 1}});
    });
}

// -- while it is ready: one clip after the other, with pauses

void RechargeButton::StartAnimStaticCicle() {
    StopAnimStaticCicle();
    if (statics_.empty()) return;
    const std::string clip = engine.random.one_of(statics_);
    scene.set(clip, {{active, 1}, {visible, 1}});
    const int steps = kind_.pauses_a_second;
    const double pause = static_cast<double>(engine.random.whole(3 * steps, 5 * steps)) / steps;
    timers.StartTimer(part("tmr", "static"), pause, [this, clip] {
        motion.play_video(clip, [this] { StartAnimStaticCicle(); });
    });
}

void RechargeButton::StopAnimStaticCicle() {
    timers.StopTimer(part("tmr", "static"));
    for (const std::string& clip : statics_) {
        motion.stop_video(clip);
        scene.set(clip, {{active, 0}, {visible, 0}});
    }
}

// -- the hint

IntButtonHint::IntButtonHint(const Services& services)
    : RechargeButton(services, {.name = "hint",
                                .film = "vid_int_button_hint_loader",
                                .opening = "vid_int_button_hint_close",
                                .casual = 0.5,
                                .pauses_a_second = 10,
                                .cheat_key = 'H'}) {}

void IntButtonHint::MouseDown() {
    engine.bus.send(message::RESET_ZOOM);
    engine.bus.send(Event_ButtonHint_Click, {{"hint_state", !charging_}});
}

void IntButtonHint::charged() {
    ChangeToStatic();
    sound.SoundSfx("aud_hint_reload");
}

void IntButtonHint::ReloadGameUpdate() {
    if (film_time_ == 0) return;
    engine.journal.trace("ReloadGameUpdate");
    const double share = GetTime();
    film_time_ = full_time();
    motion.set_time(timer_, std::floor(film_time_) * share);
    if (charging_) follow_timer();
}

void IntButtonHint::ChangeParams(Vec at) {
    const auto put = [this, at](const auto&...) {
        scene.set("obj_int_button_hint_impl", pos_xy, at - Vec{wider(), 0});
    };
    put();
    listen(message::INTERFACE_UPDATE, put);
    scene.set("spr_int_button_hint_back", visible, 0);
    SetHardcore(false);
}

// -- the skip

IntButtonSkip::IntButtonSkip(const Services& services)
    : RechargeButton(services, {.name = "skip",
                                .film = "vid_int_button_skip_reload",
                                .opening = "vid_int_button_skip_reload_begin",
                                .casual = 1,
                                .pauses_a_second = 1,
                                .cheat_key = 'S'}) {}

void IntButtonSkip::MouseDown() {
    engine.bus.send(Event_ButtonSkip_Click, {{"skip_ready", !charging_}});
}

/// Each puzzle keeps its own charge, so the last one's must not stay in the timer.
void IntButtonSkip::ChangeToStatic() {
    RechargeButton::ChangeToStatic();
    motion.set_time(timer_, 0);
}

} // namespace game
