#include "game/presentation/port.h"

#include "game/core/app_messages.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/places/pulses.h"

#include <algorithm>

namespace game {

namespace {
constexpr char TAP_BLOCKER[] = "obj_port_tap_down";
}

Port::Port(const Services& services) : Module(services, "port") {
    scene.attach(TAP_BLOCKER, hub::LEVEL);
}

// -- taps

void Port::TapDown(double t) {
    scene.set(TAP_BLOCKER, input, 1);
    timers.StartTimer("tmr_port_tap_down", t, [this] { scene.set(TAP_BLOCKER, input, 0); });
}

void Port::InventoryPopupInit(const std::string& items) {
    for (const std::string& item : scene.children(items)) {
        const Handler hover = scene.get(item, On::mouse_enter);
        const Handler tap = scene.get(item, On::mouse_down);
        scene.set(item, On::mouse_enter, {});
        scene.set(item, On::mouse_leave, {});
        scene.set(item, On::mouse_down, [=, this](const Event& event) {
            ShowPopUp();
            hover(event);
            tap(event);
        });
    }
}

void Port::ShowPopUp() {
    hide_popup_after(whereabouts.GetCurrentRoom().starts_with("ho_") ? 0.5 : 2);
}

void Port::ShowPopUpHO(const std::string& text_id) {
    hide_popup_after(2);
    interface.PopupShow(text_id);
}

void Port::hide_popup_after(double seconds) {
    active_popup = true;
    timers.StartTimer("tmr_port_popup", seconds, [this] { ClosePopup(); });
}

void Port::ClosePopup() {
    if (!active_popup) return;
    active_popup = false;
    interface.PopupHide();
}

// -- the light over a way out of a place

void Port::GrmLightOn(const std::string& place) {
    if (profile.current_track() == "scr") return; // replays keep the light under the pointer
    for (const std::string& gate : scene.children(place)) {
        const std::string focus = gate + "_focus";
        if (!gate.starts_with("grm_") || !scene.exists(focus)) continue;
        scene.set(gate, On::mouse_enter, {});
        scene.set(gate, On::mouse_leave, {});
        if (scene.get(gate, input) == 0) continue;
        if (lit_.contains(focus)) scene.set(focus, visible, 1);
        if (scene.get(focus, visible) != 0) pulse(focus);
    }
}

void Port::GrmEventLightOn(const std::string& focus) {
    lit_.insert(focus);
    const std::string gate = focus.substr(0, focus.rfind('_'));
    if (scene.get(gate, input) == 0) return;
    scene.set(focus, visible, 1);
    pulse(focus);
}

/// Lets a light pulse, in a rhythm of its own.
void Port::pulse(const std::string& focus) {
    motion.loop(focus, alp, Glow(1.5 + engine.random.fraction()));
}

// -- the device

double Port::finger() const {
    if (engine.platform.name == "android") return 100;
    if (engine.platform.name == "ios") return isTablet() ? 50 : 75;
    return 0;
}

std::string Port::ios_lang() const {
    const std::string language = engine.platform.mobile() ? engine.mobile.language : "en";
    constexpr const char* TRANSLATED[] = {"en", "ja", "ru", "de", "fr"};
    return std::ranges::find(TRANSLATED, language) != std::end(TRANSLATED) ? language : "en";
}

void Port::Scale(bool zoom) {
    const int allowed = zoom && whereabouts.GetCurrentRoom().starts_with("ho_");
    engine.bus.send(message::LEVEL_ZOOM, {{"zoom", allowed}});
    engine.mobile.call("multitouch", allowed);
}

void Port::AndroidBackPressed() {
    const std::string here = room.GetCurrent(), kind = prefix(here);
    if (engine.profiles.current().empty()) return;
    scene.set("obj_int_lock", input, 0); // the back key works even while the game is locked
    if (interface.GetIntShown()) return;
    if (whereabouts.IsInSubRoom()) return whereabouts.CloseSubRoom();

    constexpr std::string_view SCREENS[] = {"rm_achievements", "rm_collectibles", "rm_screensaver",
                                            "rm_extra", "rm_sequel"};
    if (std::ranges::count(SCREENS, here) > 0) return whereabouts.GoBack();
    if (here == "rm_credits") return engine.calls.call("rm_credits", "Exit");
    if (here == "rm_menu") {
        if (scene.get("menu_port_hub_sub_menu", active) == 0)
            return engine.calls.call("common", "MenuQuit");
        return engine.calls.call("rm_menu", "closeGearSubMenu");
    }
    if (kind == "mg" || kind == "ho" || tables.has_room(here))
        engine.bus.send(Event_ButtonMenu_Click);
}

// -- web pages

namespace {
std::string setting_of(std::string page) {
    std::ranges::replace(page, ' ', '_');
    return page + "_page";
}
} // namespace

bool Port::HasPage(const std::string& page) const {
    return !engine.configuration.text(setting_of(page)).empty();
}

void Port::OpenPage(const std::string& page) {
    if (engine.platform.mobile()) return engine.mobile.call(page);
    engine.browser.open(setting_of(page));
}

// -- analytics

void Port::LogEvent(const std::string& event, const std::string& status, bool win) {
    if (!logevent_array_.insert(event + status + (win ? "true" : "close")).second) return;
    const std::string kind = prefix(room.GetCurrent());
    const std::string name = short_name(event);
    const bool opens = status == "open";
    if (kind == "ho")
        engine.mobile.call("analytics", (opens ? "12 ho_" : "13 ho_") + name);
    else if ((kind == "rm" || kind == "mg") && opens)
        engine.mobile.call("analytics", "5 mg_" + name);
    else if ((kind == "rm" || kind == "mg") && win)
        engine.mobile.call("analytics", (std::exchange(skip_mg, false) ? "7 mg_" : "6 mg_") + name);
}

} // namespace game
