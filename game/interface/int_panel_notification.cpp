#include "game/interface/int_panel_notification.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/timers.h"
#include "game/places/changes.h"
#include "game/presentation/button_look.h"
#include "game/presentation/sound.h"

#include <set>

namespace game {

namespace {
const bool known = Modules::at<IntPanelNotification>("assets/interface/int_panel_notification");

constexpr char TIMER[] = "tmr_int_panel_notification"; // a tip that explains the panel pauses it
constexpr char NEXT_LOOK[] = "tmr_int_panel_notification_next_look";
constexpr char TEXT[] = "txt_int_panel_notification_achievement";
constexpr char ICON[] = "spr_int_panel_notification_achievement_icon";
constexpr char GOTO[] = "btn_int_panel_notification_achievement_goto";
constexpr std::string_view KEY = "str_achievement_"; // what all of their texts begin with
constexpr double AWAY = -442, SHOW_TIME = 0.6, DELAY_TIME = 2.5;
} // namespace

std::string badge_picture(const std::string& key) {
    return "assets/interface/int_achievements/img_achiev/" +
           (key.starts_with("scr_") ? "scr/" + key : "std/" + key);
}

std::string mouse_picture(int number) {
    return badge_picture("mouse_" + std::to_string(number));
}

IntPanelNotification::IntPanelNotification(const Services& services)
    : Widget(services, "int_panel_notification", Edge::left) {
    rest_in_pauses();
    listen(message::LEVEL_PAUSE, [this](const auto&, const auto&) { check_soon(); });
    scene.set(GOTO, On::mouse_down, [this] { MouseDown(); });
    interface.BindHover(GOTO, "spr_int_panel_notification_achievement_goto_focus");
    button_look.SetButtonTextColor({"txt_int_panel_notification_achievement_goto"});
}

void IntPanelNotification::Init(double pos_z) {
    Widget::Init(pos_z);
    check_news();
}

// -- news

Value& IntPanelNotification::news() const {
    return profile.state()["achievements"]["news"];
}

void IntPanelNotification::Show(const Notification& notification) {
    news().push_back({{"text", notification.text},
                      {"count", notification.count ? Value(*notification.count) : Value()},
                      {"num", notification.num ? Value(*notification.num) : Value()}});
    check_news();
}

/// Finds out whether the player has time for a notification. They are `busy` while somebody speaks,
/// a film runs, or the map or a window covers the scene. While a lock is on, which is never for
/// long, its layer hides whether they are busy or free: they are `locked`.
IntPanelNotification::Player IntPanelNotification::player() const {
    static const std::set<std::string> ELSEWHERE = {"rm_credits", "rm_collectibles"};
    const engine::Object* above = engine.pointer.hit({512, 384});
    if (above && scene.is_below(above->name, "int_lock")) return Player::locked;
    const bool is_covered = above && scene.is_below(above->name, hub::INTERFACE);
    const bool is_busy = is_covered || scene.get(hub::INTERFACE, input) == 0 ||
                         ELSEWHERE.contains(room.GetCurrent());
    return is_busy ? Player::busy : Player::free;
}

/// Shows the next notification if the player is free, or hides the panel if they are busy. Checks
/// again as long as there are any.
void IntPanelNotification::check_news() {
    if (news().empty()) return;
    if (player() == Player::free && state_ == HIDDEN) next();
    if (player() == Player::busy && scene.get(TIMER, playing) != 0) Hide();
    check_soon();
}

/// Checks again in half a second. This is also called after a pause, so that the menu that has
/// paused the level is gone by then.
void IntPanelNotification::check_soon() {
    timers.StartTimer(NEXT_LOOK, 0.5, [this] { check_news(); });
}

void IntPanelNotification::next() {
    const Value first = news().front().is_object() ? news().front() : Value::object();
    const auto number = [&](const char* field) -> std::optional<int> {
        const Value value = first.value(field, Value());
        return value.is_number() ? std::optional<int>(value) : std::nullopt;
    };
    const Notification notification{as_text(first.value("text", Value())), number("count"),
                                    number("num")};
    if (!notification.text.starts_with(KEY)) return void(news().erase(0)); // a damaged profile
    state_ = SHOWING;
    SetExtended(notification);
    sound.SoundSfx("aud_small_window_show");
    appear(pos_x, {{0, ease_out, AWAY}, {SHOW_TIME, ease_out, 0}}, [this] {
        state_ = SHOWN;
        motion.start_timer(TIMER, DELAY_TIME, [this] { dismiss(); });
    });
}

void IntPanelNotification::dismiss() {
    if (state_ == SHOWN && !news().empty()) news().erase(0);
    Hide();
}

void IntPanelNotification::Hide() {
    if (state_ != SHOWN) return;
    scene.set(TIMER, playing, 0);
    state_ = HIDING;
    sound.SoundSfx("aud_small_window_hide");
    disappear(pos_x, {{0, ease_in, 0}, {SHOW_TIME, ease_in, AWAY}}, [this] {
        state_ = HIDDEN;
        check_news();
    });
}

void IntPanelNotification::MouseDown() {
    dismiss();
    Value click = {{"notification_type", type_nfction_}};
    if (find_) click["num"] = *find_;
    engine.bus.send(Event_PanelNotification_Click, click);
}

/// Sets the text, the picture and where the button leads, and shows the tip that explains the first
/// notification of each kind.
void IntPanelNotification::SetExtended(const Notification& notification) {
    const std::string what = notification.text.substr(KEY.size());
    const std::string count = notification.count ? std::to_string(*notification.count) : "";
    std::string text = notification.text, picture, topic;
    find_ = notification.num;
    if (what == "puzzle") {
        type_nfction_ = "puzzle";
        picture = badge_picture(what);
        topic = "puzzle";
    } else if (what == "morphing") {
        type_nfction_ = "morphing";
        picture = mouse_picture(notification.num.value_or(1));
        topic = "morph";
    } else {
        type_nfction_ = "achievement";
        const std::string milestone = count.empty() ? "" : "_" + count;
        text += milestone;
        picture = badge_picture(what + milestone);
        topic = "ach";
    }
    const Value miniatures =
        profile.state().value(Value::json_pointer("/achievements/miniature"), Value::array());
    scene.set(TEXT, Words::text, text);
    scene.set(TEXT, Words::param0, count);
    scene.set(TEXT, Words::param1, std::to_string(miniatures.size()));
    scene.set(ICON, Words::res, picture);
    const bool is_there = type_nfction_ == "achievement" && room.GetCurrent() == "rm_achievements";
    scene.set(GOTO, {{visible, !is_there}, {input, !is_there}});
    if (profile.current_track() == "std") make({tip(topic)}, *this);
}

} // namespace game
