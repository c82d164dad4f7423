#include "window/controls.h"

#include "window/exports.h"
#include "window/studio.h"

#include <algorithm>
#include <array>
#include <utility>

namespace window {

using engine::Engine;
using engine::Setting;
using engine::Vec;

namespace {

/// Keys for which the game has other codes than SDL.
constexpr auto KEYS = std::to_array<std::pair<SDL_Keycode, int>>({
    {SDLK_KP_ENTER, Engine::ENTER},
    {SDLK_INSERT, 0},
    {SDLK_LSHIFT, 16},
    {SDLK_RSHIFT, 16},
    {SDLK_LALT, 18},
    {SDLK_RALT, 18},
    {SDLK_PAUSE, 19},
    {SDLK_PAGEUP, 33},
    {SDLK_PAGEDOWN, 34},
    {SDLK_END, 35},
    {SDLK_HOME, 36},
    {SDLK_DELETE, 46},
    {SDLK_KP_2, 98},
    {SDLK_KP_3, 99},
    {SDLK_KP_4, 100},
    {SDLK_KP_6, 102},
    {SDLK_KP_8, 104},
    {SDLK_KP_9, 105},
    {SDLK_KP_PLUS, 107},
    {SDLK_KP_MINUS, 109},
    {SDLK_NUMLOCKCLEAR, 144},
    {SDLK_SCROLLLOCK, 145},
    {SDLK_EQUALS, 187},
    {SDLK_MINUS, 189},
    {SDLK_BACKQUOTE, 192},
});

int code_of(SDL_Keycode key) {
    if (key >= SDLK_a && key <= SDLK_z) return 'A' + (key - SDLK_a);
    if (key >= SDLK_F1 && key <= SDLK_F12) return 112 + (key - SDLK_F1);
    const auto other = std::ranges::find(KEYS, key, &std::pair<SDL_Keycode, int>::first);
    if (other != KEYS.end()) return other->second;
    // SDL's code for a full stop is the game's code for Delete, so printable keys are moved up.
    constexpr int PRINTABLE = 256;
    return key > ' ' && (key < '0' || key > '9') ? PRINTABLE + key : key;
}

SDL_SystemCursor system_cursor(int number) {
    if (number == 4) return SDL_SYSTEM_CURSOR_HAND;
    if (number == 10) return SDL_SYSTEM_CURSOR_SIZEALL;
    return SDL_SYSTEM_CURSOR_ARROW;
}

bool screen_is_wide(const engine::Platform& platform) {
    return 3 * platform.screen.x > 4 * platform.screen.y;
}

} // namespace

Controls::Controls(Engine& engine, Window& window) : engine_(engine), window_(window) {
    window_.draws_mouse = false;
    if (SDL_DisplayMode desktop; SDL_GetDesktopDisplayMode(0, &desktop) == 0)
        engine_.platform.screen = {static_cast<double>(desktop.w), static_cast<double>(desktop.h)};
    engine_.texts.line_width = [this](const engine::Properties& text, std::string_view line) {
        return window_.line_width(text, line);
    };
    engine_.settings.apply = [this](Setting setting, double value) {
        return apply(setting, value);
    };
    engine_.browser.show = [](const std::string& address) { SDL_OpenURL(address.c_str()); };
    engine_.save_screen = [this](const std::filesystem::path& file) { return window_.save(file); };
    engine_.export_asset = std::bind_front(export_asset, std::cref(engine_));
    for (const Setting mode : {Setting::widescreen, Setting::fullscreen})
        if (!apply(mode, engine_.settings[mode])) engine_.settings.set_for_now(mode, 0);
    SDL_StartTextInput();
}

Controls::~Controls() {
    engine_.texts.line_width = nullptr;
    engine_.settings.apply = nullptr;
    engine_.browser.show = nullptr;
    engine_.save_screen = nullptr;
    engine_.export_asset = nullptr;
}

bool Controls::apply(Setting setting, double value) {
    if (setting == Setting::fullscreen) return window_.set_fullscreen(value != 0);
    if (setting != Setting::widescreen) return true; // the others are read where they are needed
    const bool wide = value != 0;
    engine_.set_width(wide && screen_is_wide(engine_.platform) ? 1366 : 1024);
    return !wide || screen_is_wide(engine_.platform);
}

void Controls::read() {
    engine_.platform.frame_rate = window_.frame_rate();
    engine_.platform.draw_calls = window_.draw_calls();
    for (SDL_Event event; SDL_PollEvent(&event);) handle(event);
    // A full-screen window without the focus lies behind another. Only the state after all events
    // counts: some desktops take the focus from a window that enters full screen, and give it back.
    set_background(minimized_ || (!focused_ && window_.is_fullscreen()));
    show_cursor();
}

void Controls::handle(const SDL_Event& event) {
    const auto in_field = [&](double x, double y) {
        return Vec{x + (1024 - engine_.platform.application_width) / 2, y};
    };
    switch (event.type) {
    case SDL_MOUSEMOTION:
        window_moved_ = false;
        return engine_.mouse_move(in_field(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) {
            const Vec at =
                window_moved_ ? window_.mouse() : Vec{1.0 * event.button.x, 1.0 * event.button.y};
            click(event.type == SDL_MOUSEBUTTONDOWN, in_field(at.x, at.y));
        }
        return;
    case SDL_KEYDOWN:
        return press(event.key);
    case SDL_TEXTINPUT:
        return engine_.type(event.text.text);
    case SDL_QUIT:
        return engine_.close();
    case SDL_WINDOWEVENT:
        break;
    default:
        return;
    }
    switch (event.window.event) {
    case SDL_WINDOWEVENT_MOVED:
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        window_moved_ = true;
        return;
    case SDL_WINDOWEVENT_LEAVE:
        return engine_.mouse_leave();
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_RESTORED:
        minimized_ = event.window.event == SDL_WINDOWEVENT_MINIMIZED;
        return;
    case SDL_WINDOWEVENT_FOCUS_LOST:
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        focused_ = event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED;
        return;
    default:
        return;
    }
}

void Controls::set_background(bool in_background) {
    if (in_background == std::exchange(in_background_, in_background)) return;
    if (!in_background) return engine_.to_foreground();
    engine_.to_background();
    if (held_) click(false, engine_.pointer.place());
}

/// SDL does not notice when the button is released over another window. It then reports only the
/// release of the next click, and the press has to be added here. Without the focus the release is
/// no click: it belongs to a press that another window has interrupted.
void Controls::click(bool down, Vec at) {
    if (down) focused_ = true; // without a window manager, a click does not bring the focus back
    if (down || (!held_ && focused_)) engine_.mouse_down(at);
    if (!down) engine_.mouse_up(at);
    held_ = down;
}

void Controls::press(const SDL_KeyboardEvent& key) {
    const int code = code_of(key.keysym.sym);
    if (key.repeat && code != Engine::BACKSPACE) return;
    if (key.keysym.sym == SDLK_F1 && key.keysym.mod & KMOD_ALT &&
        engine_.configuration.edition.cheats)
        return engine_.bus.send(engine::message::PANEL_KEY);
    engine_.key(code);
}

/// Shows the game's own cursor if it is painted and switched on, or else a similar one of the
/// system.
void Controls::show_cursor() {
    constexpr int ARROW = 2;
    const auto* wanted = engine_.cursors.shape();
    engine::Cursors::Shape shape = wanted ? *wanted : engine::Cursors::Shape{"", ARROW};
    if (engine_.settings.is(Setting::system_cursor)) shape.picture.clear();
    if (shape.picture == shape_.picture && shape.system == shape_.system) return;
    shape_ = shape;
    constexpr int SIZE = 48;
    Owned<SDL_Surface> picture;
    if (const std::string file = find_picture(engine_, shape.picture); !file.empty())
        engine_.bus.guard([&] { picture = draw({file, SIZE, SIZE}, engine_.folders.assets); });
    cursor_.reset(picture ? SDL_CreateColorCursor(picture.get(), 0, 0)
                          : SDL_CreateSystemCursor(system_cursor(shape.system)));
    SDL_SetCursor(cursor_.get());
    SDL_ShowCursor(picture || shape.system != 0);
}

} // namespace window
