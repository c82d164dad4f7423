// Messages with an id and a record. Handlers run within send(), in the order of their
// subscriptions. A subscription ends when its Subscription object is destroyed.
#pragma once

#include "engine/journal.h"
#include "engine/value.h"

#include <cstdint>
#include <exception>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

class Bus;

class [[nodiscard]] Subscription {
  public:
    Subscription() = default;
    Subscription(Subscription&& o) noexcept : bus_(std::exchange(o.bus_, nullptr)), id_(o.id_) {}
    Subscription& operator=(Subscription&& o) noexcept;
    ~Subscription() { end(); }
    void end();

  private:
    friend Bus;
    Subscription(Bus* bus, std::uint64_t id) : bus_(bus), id_(id) {}
    Bus* bus_ = nullptr;
    std::uint64_t id_ = 0;
};

class Bus {
  public:
    using Handler = std::function<void(const std::string& id, const Value& record)>;

    explicit Bus(Journal& journal) : journal_(journal) {}

    Subscription subscribe(std::string_view id, Handler handler) {
        handlers_.emplace(++last_, Entry{std::string(id), std::move(handler)});
        return {this, last_};
    }

    void send(const std::string& id, const Value& record = Value::object()) {
        // By default dump() throws if a text ends in the middle of a UTF-8 character.
        constexpr auto REPLACE = Value::error_handler_t::replace;
        journal_.write("bus",
                       record.empty() ? id : id + " " + record.dump(-1, ' ', false, REPLACE));
        // A handler may end any subscription, or add one, which gets only later messages.
        const std::uint64_t last = last_;
        for (auto next = handlers_.begin(); next != handlers_.end() && next->first <= last;) {
            const std::uint64_t at = next->first;
            if (next->second.id == id)
                guard([&, handler = next->second.handler] { handler(id, record); });
            next = handlers_.upper_bound(at);
        }
    }

    /// Runs a piece of the game's own code. An exception is reported, and the game goes on.
    template<class Work>
    void guard(const Work& work) {
        try {
            work();
        } catch (const std::exception& fault) {
            report(fault);
        }
    }

  private:
    friend Subscription;
    struct Entry {
        std::string id;
        Handler handler;
    };

    void report(const std::exception& fault);

    Journal& journal_;
    std::map<std::uint64_t, Entry> handlers_;
    std::uint64_t last_ = 0;
    bool reporting_ = false;
};

inline void Subscription::end() {
    if (bus_) std::exchange(bus_, nullptr)->handlers_.erase(id_);
}

inline Subscription& Subscription::operator=(Subscription&& o) noexcept {
    if (this != &o) {
        end();
        bus_ = std::exchange(o.bus_, nullptr);
        id_ = o.id_;
    }
    return *this;
}

namespace message {
// Events of the engine.
inline constexpr char INTERFACE_UPDATE[] = "Event_Interface_Update"; // the screen has a new width
inline constexpr char LEVEL_PAUSE[] = "Event_Level_Pause";           // {pause}
inline constexpr char ENGINE_PAUSE[] = "Command_Engine_Pause";       // {pause}
inline constexpr char APPLICATION_PAUSED[] = "Event_Application_Paused";
inline constexpr char APPLICATION_UNPAUSED[] = "Event_Application_Unpaused";
inline constexpr char APPLICATION_CLOSING[] = "Event_Application_Closing";
// {fullscreen, widescreen}: which of them has changed; neither if the screen refused the change.
inline constexpr char SCREEN_MODE_CHANGE[] = "Event_Screen_Mode_Change";
inline constexpr char SAVE_FAILED[] = "Event_Save_Failed";   // or a profile cannot be deleted
inline constexpr char SCRIPT_ERROR[] = "Event_Script_Error"; // {error}
// {in_pause}, after the press has been handled. The press that ends a pause still counts as in it.
inline constexpr char MOUSE_DOWN[] = "Event_Mouse_Down";
inline constexpr char CHEAT_KEY[] = "Event_Cheat_Key";     // {key}, in a cheat build only
inline constexpr char CONSOLE_KEY[] = "Event_Console_Key"; // {code}, in a cheat build only

// The picture is taken within send(); the second message follows one update later.
inline constexpr char SCREENSHOT[] = "Command_Screenshot";
inline constexpr char SCREENSHOT_SAVED[] = "Event_Screenshot_Saved";

// What the platform may ask of the game. The desktop window sends only the last of these.
inline constexpr char PAUSE_SCREEN_SHOW[] = "Command_Pause_Screen_Show";
inline constexpr char PAUSE_SCREEN_HIDE[] = "Command_Pause_Screen_Hide";
inline constexpr char GO_TO_MAIN_MENU[] = "Event_Go_To_Main_Menu";
inline constexpr char ANDROID_BACK[] = "Event_Android_Back";
inline constexpr char SUBTITLE[] = "Event_Subtitle";   // {show, text_id}
inline constexpr char PANEL_KEY[] = "Event_Panel_Key"; // Alt+F1, in a cheat build only

// What the game asks of the platform. The desktop window ignores these: it shows no loading screen
// and has no zoom.
inline constexpr char ALLOW_LOADING_SCREEN[] = "Command_Allow_Loading_Screen"; // {visible}
inline constexpr char LEVEL_LOADED[] = "Command_Level_Loaded";
inline constexpr char LEVEL_ZOOM[] = "Command_Level_Zoom"; // {zoom}
inline constexpr char RESET_ZOOM[] = "Command_Reset_Zoom";
} // namespace message

inline void Bus::report(const std::exception& fault) {
    if (std::exchange(reporting_, true)) return; // a handler of SCRIPT_ERROR has thrown
    send(message::SCRIPT_ERROR, {{"error", fault.what()}});
    reporting_ = false;
}

} // namespace engine
