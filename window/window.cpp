#include "window/window.h"

#include "window/exports.h"

#include "engine/safe_file.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>

namespace window {
namespace {

template<class T>
Owned<T> made(T* thing) {
    if (!thing) throw std::runtime_error(std::string("cannot open a window: ") + SDL_GetError());
    return Owned<T>(thing);
}

/// On Wayland a window knows neither its own place nor the sizes of borders and panels.
bool on_wayland() {
    return SDL_GetCurrentVideoDriver() == std::string("wayland");
}

/// True if OpenGL is emulated on the processor, by llvmpipe or softpipe, for want of a graphics
/// card.
bool draws_on_processor() {
    constexpr unsigned RENDERER = 0x1F01; // of OpenGL
    const auto ask =
        reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
    const char* card = ask ? ask(RENDERER) : nullptr;
    return card && std::string_view(card).find("pipe") != std::string_view::npos;
}

/// Without a graphics card SDL's own renderer takes a third of the time that the emulation needs.
/// Set SDL_RENDER_DRIVER=opengl to see what is drawn with a card.
Owned<SDL_Renderer> renderer_of(SDL_Window& window) {
    Owned<SDL_Renderer> renderer(made(SDL_CreateRenderer(&window, -1, 0)));
    if (SDL_GetHint(SDL_HINT_RENDER_DRIVER) || !draws_on_processor()) return renderer;
    renderer.reset();
    renderer.reset(SDL_CreateRenderer(&window, -1, SDL_RENDERER_SOFTWARE));
    if (!renderer) renderer = made(SDL_CreateRenderer(&window, -1, 0)); // Wayland may have no other
    return renderer;
}

/// A window no larger than the screen. Without a window manager it keeps this size.
Owned<SDL_Window> window_on_screen() {
    SDL_Rect screen{0, 0, 1366, 768};
    SDL_GetDisplayBounds(0, &screen);
    return made(SDL_CreateWindow("Lanternfall", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                 std::min(1366, screen.w), std::min(768, screen.h),
                                 SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
}

} // namespace

Window::Screen::Screen() {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // Ctrl+C ends a test that is being watched
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // or SDL's picture would go through Mesa
    // Newer versions would count a click twice if the window manager is slower than the finger.
    SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(std::string("cannot find a screen: ") + SDL_GetError());
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // not needed, and slow without a graphics card
    // Without a screen SDL may draw into memory. Accept that only if it was asked for.
    if (!SDL_getenv("SDL_VIDEODRIVER") && SDL_GetCurrentVideoDriver() == std::string("offscreen"))
        throw std::runtime_error("there is no screen");
}

Window::Screen::~Screen() {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Window::Window(const engine::Engine& engine)
    : engine_(engine),
      window_(window_on_screen()),
      renderer_(renderer_of(*window_)),
      painter_(*renderer_, engine) {}

double Window::show() {
    SDL_PumpEvents(); // or the desktop would report that a watched test hangs
    const bool seen =
        (SDL_GetWindowFlags(window_.get()) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED)) == 0;
    if (seen) present();

    // Wait for whole frames, so that motion is even.
    constexpr std::chrono::nanoseconds FRAME{16'666'667};
    constexpr int UNSEEN = 6; // frames to wait for while nobody sees the window
    const auto late = std::chrono::steady_clock::now() - next_frame_;
    const auto frames = (seen ? 1 : UNSEEN) + std::max<std::int64_t>(0, late / FRAME);
    next_frame_ += frames * FRAME;
    std::this_thread::sleep_until(next_frame_);
    const double seconds = static_cast<double>(frames) / 60;
    frame_seconds_ = std::lerp(frame_seconds_, seconds, 0.1);
    return seconds;
}

void Window::present() {
    draw();
    // Wait for pictures that are seen for the first time, or their objects would be missing for a
    // moment. The game does not advance meanwhile.
    if (const auto drawn = std::chrono::steady_clock::now(); painter_.wait_for_pictures()) {
        draw();
        next_frame_ += std::chrono::steady_clock::now() - drawn;
    }
    SDL_RenderPresent(renderer_.get());
}

bool Window::save(const std::filesystem::path& file) {
    draw();
    SDL_RenderSetLogicalSize(renderer_.get(), 0, 0); // newer versions of SDL would omit black bars
    SDL_Rect all{};
    SDL_GetRendererOutputSize(renderer_.get(), &all.w, &all.h);
    constexpr Uint32 FORMAT = SDL_PIXELFORMAT_RGB24;
    const Owned<SDL_Surface> shot(SDL_CreateRGBSurfaceWithFormat(0, all.w, all.h, 24, FORMAT));
    const bool read =
        shot && SDL_RenderReadPixels(renderer_.get(), &all, FORMAT, shot->pixels, shot->pitch) == 0;
    fill_window();
    return read && engine::write_new(file, png_of(*shot));
}

void Window::draw() {
    fit();
    fill_window();
    SDL_SetRenderDrawColor(renderer_.get(), 0, 0, 0, 255);
    SDL_RenderClear(renderer_.get());
    painter_.paint();
    if (draws_mouse) painter_.mark_mouse();
    apply_gamma();
}

/// Scales the field to the window. If their shapes differ by only a few pixels, as at 1920 x 1080,
/// the field loses these instead of leaving a black line. Only other shapes get black bars.
void Window::fill_window() {
    SDL_Point size{};
    SDL_GetRendererOutputSize(renderer_.get(), &size.x, &size.y);
    const double width = engine_.platform.application_width;
    const bool has_shape = std::abs(size.x - size.y * width / 768) < size.x / 500.0;
    SDL_SetHint(SDL_HINT_RENDER_LOGICAL_SIZE_MODE, has_shape ? "overscan" : "letterbox");
    SDL_RenderSetLogicalSize(renderer_.get(), static_cast<int>(width), 768);
    // Newer versions of SDL round the field to whole pixels, which squeezes it in one direction.
    // The scale that is set here is multiplied by theirs.
    float across = 1, down = 1;
    SDL_RenderGetScale(renderer_.get(), &across, &down);
    const float scale = std::max(across, down);
    if (across != down) SDL_RenderSetScale(renderer_.get(), scale / across, scale / down);
}

/// Makes the window as large as the desktop allows, with its borders. Called in every frame, since
/// the borders come back only a moment after leaving full screen.
void Window::fit() {
    const Uint32 state = SDL_GetWindowFlags(window_.get());
    if (state & SDL_WINDOW_FULLSCREEN) fitted_ = {};
    if (state & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MAXIMIZED)) return;
    Fit fit{engine_.platform.application_width};
    SDL_GetWindowBordersSize(window_.get(), &fit.top, &fit.left, &fit.bottom, &fit.right);
    fit.outgrown = outgrows_monitors();
    // A desktop without borders sets the size itself, and SDL would not notice that the window did
    // not get the size that it asked for.
    if ((fit.top == 0 && !on_wayland()) || fit == std::exchange(fitted_, fit)) return;

    SDL_Rect room{0, 0, 1366, 768};
    SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window_.get()), &room);
    if (room.w == 0) SDL_GetDisplayUsableBounds(0, &room); // the monitor has been unplugged
    constexpr int SMALLEST = 320;
    if (room.w < SMALLEST) return; // all monitors are off, and X has a screen of a few pixels
    room = {room.x + fit.left, room.y + fit.top, room.w - fit.left - fit.right,
            room.h - fit.top - fit.bottom};
    const double scale = (on_wayland() ? 0.9 : 1) * std::min(room.w / fit.width, room.h / 768.0);
    const int w = static_cast<int>(fit.width * scale), h = static_cast<int>(768 * scale);
    SDL_SetWindowSize(window_.get(), w, h);
    SDL_SetWindowPosition(window_.get(), room.x + (room.w - w) / 2, room.y + (room.h - h) / 2);
}

/// True after a monitor has been unplugged or set to a lower resolution.
bool Window::outgrows_monitors() const {
    SDL_Rect all{}, room{};
    for (int monitor = 0; monitor < SDL_GetNumVideoDisplays(); ++monitor)
        if (SDL_GetDisplayUsableBounds(monitor, &room) == 0) SDL_UnionRect(&all, &room, &all);
    int w = 0, h = 0;
    SDL_GetWindowSize(window_.get(), &w, &h);
    return w > all.w || h > all.h;
}

/// Makes the finished picture brighter or darker; 1 leaves it unchanged.
void Window::apply_gamma() {
    const double gamma = engine_.settings[engine::Setting::gamma];
    if (gamma == 1) return;
    const auto part = static_cast<Uint8>(std::lround(255 * (gamma < 1 ? gamma : gamma - 1)));
    SDL_SetRenderDrawBlendMode(renderer_.get(), SDL_BLENDMODE_MUL);
    SDL_SetRenderDrawColor(renderer_.get(), part, part, part, gamma < 1 ? 255 : 0);
    SDL_RenderFillRect(renderer_.get(), nullptr);
}

engine::Vec Window::mouse() const {
    int x = 0, y = 0, left = 0, top = 0;
    if (on_wayland()) {
        SDL_GetMouseState(&x, &y);
    } else {
        SDL_GetGlobalMouseState(&x, &y);
        SDL_GetWindowPosition(window_.get(), &left, &top);
    }
    SDL_FPoint at{};
    SDL_RenderWindowToLogical(renderer_.get(), x - left, y - top, &at.x, &at.y);
    return {at.x, at.y};
}

bool Window::set_fullscreen(bool full) {
    // In full screen the game pauses without the focus. The click that gives the focus back also
    // ends the pause.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, full ? "1" : "0");
    // Without a window manager nobody else fits the window to the screen. On Wayland the desktop
    // always does, and a window that asks for a size may stay too small.
    if (SDL_Rect all; full && !on_wayland() &&
                      SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window_.get()), &all) == 0) {
        SDL_SetWindowPosition(window_.get(), all.x, all.y);
        SDL_SetWindowSize(window_.get(), all.w, all.h);
    }
    return SDL_SetWindowFullscreen(window_.get(), full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) == 0;
}

} // namespace window
