// The whole program, with SDL's dummy screen and sound device.
#include "tests/house/house.h"

#include "game/core/whereabouts.h"
#include "window/controls.h"
#include "window/loudspeaker.h"
#include "window/window.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

namespace {

class WindowTest : public HouseTest {
  protected:
    void frames(int count) {
        while (count-- > 0) {
            controls_.read();
            loudspeaker_.stay_connected();
            game.engine.advance(window_.show());
        }
    }

    void mouse(Uint32 type, const std::string& object) {
        const engine::Vec at = scene.place(object);
        SDL_Event event{};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = int(at.x + (game.engine.platform.application_width - 1024) / 2);
        event.button.y = int(at.y);
        SDL_PushEvent(&event);
        frames(1);
    }
    void click(const std::string& object) {
        mouse(SDL_MOUSEBUTTONDOWN, object);
        mouse(SDL_MOUSEBUTTONUP, object);
    }
    void tell_window(SDL_WindowEventID what, int frames_later = 1) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = what;
        SDL_PushEvent(&event);
        frames(frames_later);
    }
    void type(char letter) {
        SDL_Event event{};
        event.type = SDL_TEXTINPUT;
        event.text.text[0] = letter;
        controls_.handle(event); // newer versions of SDL crash if a program pushes it
    }

  private:
    const int no_devices_ =
        setenv("SDL_VIDEODRIVER", "dummy", 1) + setenv("SDL_AUDIODRIVER", "dummy", 1);
    window::Window window_{game.engine};
    window::Controls controls_{game.engine, window_};
    window::Loudspeaker loudspeaker_{game.engine};
};

TEST_F(WindowTest, passes_on_the_mouse_saves_the_screen_and_closes) {
    game.engine.set_width(1366);
    click("gzz_hall_cupboard");
    EXPECT_EQ(level().whereabouts.GetCurrentSubRoom(), "zz_cupboard");
    mouse(SDL_MOUSEBUTTONDOWN, "gzz_hall_cupboard");
    mouse(SDL_MOUSEMOTION, "spr_hall_back");
    EXPECT_EQ(game.engine.pointer.place(), scene.place("spr_hall_back"))
        << "the pointer should follow the mouse while the button is held";

    const auto picture = game.engine.folders.player / "screen.png";
    ASSERT_TRUE(game.engine.save_screen(picture));
    const window::Owned<SDL_Surface> saved(IMG_Load(picture.c_str()));
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->w, 1024) << "the window should fit SDL's own screen";
    const auto* corner = static_cast<const Uint8*>(saved->pixels);
    EXPECT_EQ(corner[0] + corner[1] + corner[2], 0) << "the file should show the black bars, too";

    SDL_Event cross{};
    cross.type = SDL_QUIT;
    SDL_PushEvent(&cross);
    frames(1);
    EXPECT_TRUE(game.engine.closed());
}

TEST_F(WindowTest, no_black_line_is_left_at_the_edge) {
    SDL_Window* window = nullptr;
    for (Uint32 id = 1; !window; ++id) window = SDL_GetWindowFromID(id);
    game.engine.set_width(1366);
    for (const SDL_Point size : {SDL_Point{1920, 1080}, {1367, 768}}) {
        SDL_SetWindowSize(window, size.x, size.y);
        frames(20); // redraws for the new size
        const auto picture = game.engine.folders.player / (std::to_string(size.x) + ".png");
        ASSERT_TRUE(game.engine.save_screen(picture));
        const window::Owned<SDL_Surface> saved(IMG_Load(picture.c_str()));
        ASSERT_EQ(saved->w, size.x);
        const auto* last = static_cast<const Uint8*>(saved->pixels) + (size.y - 1) * saved->pitch +
                           3 * (size.x - 1);
        EXPECT_GT(last[0] + last[1] + last[2], 0)
            << "the last pixel is black if the window is " << size.x << " wide";
    }
}

TEST_F(WindowTest, no_other_key_is_taken_for_delete) {
    game.engine.configuration.edition.cheats = true;
    std::vector<int> codes;
    const auto subscription = game.engine.bus.subscribe(
        engine::message::CONSOLE_KEY,
        [&](const auto&, const auto& record) { codes.push_back(record["code"]); });
    constexpr int DELETE = 46;
    for (const SDL_Keycode key : {SDLK_DELETE, SDLK_PERIOD, SDLK_a, SDLK_5}) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        SDL_PushEvent(&event);
    }
    scene.create("ted_name", engine::Kind::text_edit, engine::hub::TOP);
    type('A');
    frames(1);
    EXPECT_EQ(scene.get("ted_name", engine::Words::text), "A");
    EXPECT_EQ(std::ranges::count(codes, DELETE), 1);
    EXPECT_EQ(std::ranges::count(codes, 'A') + std::ranges::count(codes, '5'), 2);
}

TEST_F(WindowTest, a_screen_mode_refused_at_the_start_is_off_for_this_run_only) {
    engine::Settings& settings = game.engine.settings;
    EXPECT_FALSE(settings.is(engine::Setting::widescreen)) << "the dummy screen is 4:3";
    settings.set(engine::Setting::voice, 0.5);
    settings.set(engine::Setting::widescreen, 1);
    ASSERT_TRUE(settings.save());
    const engine::Engine later(game.engine.folders);
    EXPECT_EQ(later.settings[engine::Setting::voice], 0.5);
    EXPECT_TRUE(later.settings.is(engine::Setting::widescreen));
    game.engine.platform.screen = {1920, 1080};
    settings.set(engine::Setting::widescreen, 1);
    EXPECT_EQ(game.engine.platform.application_width, 1366);
}

TEST_F(WindowTest, a_button_released_outside_the_window_costs_no_click) {
    mouse(SDL_MOUSEBUTTONDOWN, "spr_hall_back");
    tell_window(SDL_WINDOWEVENT_MINIMIZED);
    tell_window(SDL_WINDOWEVENT_RESTORED);
    EXPECT_TRUE(game.engine.motion.level_paused);
    frames(30);
    mouse(SDL_MOUSEBUTTONUP, "obj_int_pause_pause"); // SDL reports nothing else of this click
    EXPECT_FALSE(game.engine.motion.level_paused);
}

TEST_F(WindowTest, in_full_screen_the_game_pauses_behind_another_window) {
    const auto goes_on = [&] {
        const double before = game.engine.clock();
        frames(1);
        return game.engine.clock() > before && !game.engine.motion.level_paused;
    };
    tell_window(SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_TRUE(goes_on()) << "a window stays visible beside others";
    tell_window(SDL_WINDOWEVENT_FOCUS_GAINED);
    game.engine.settings.set(engine::Setting::fullscreen, 1);
    tell_window(SDL_WINDOWEVENT_FOCUS_LOST, 0);
    tell_window(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(goes_on()) << "some desktops do this whenever a window enters full screen";
    for (const SDL_WindowEventID back : {SDL_WINDOWEVENT_FOCUS_GAINED, SDL_WINDOWEVENT_NONE}) {
        tell_window(SDL_WINDOWEVENT_FOCUS_LOST);
        EXPECT_FALSE(goes_on());
        tell_window(back);
        EXPECT_FALSE(goes_on()) << "the game should wait for a click";
        click("obj_int_pause_pause");
        EXPECT_TRUE(goes_on())
            << "a click should end the pause, even if the focus never comes back";
        frames(20); // or the next click would be taken for the second of a double click
    }
    mouse(SDL_MOUSEBUTTONDOWN, "spr_hall_back");
    frames(20);
    tell_window(SDL_WINDOWEVENT_FOCUS_LOST);
    mouse(SDL_MOUSEBUTTONUP, "obj_int_pause_pause");
    tell_window(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_FALSE(goes_on()) << "letting go of the button is no click";
}

TEST_F(WindowTest, after_the_loss_of_the_sound_device_music_and_films_go_on_with_the_game) {
    engine::Sounds& sounds = game.engine.sounds;
    const auto& folder = game.engine.folders.sounds;
    constexpr Uint32 SIZE = 1'000'000, SHORT = 1000, SECOND = 4 * 44'100;
    std::filesystem::create_directories(folder);
    for (const auto& [sound, size] :
         {std::pair("tale", SIZE), {"homecoming", SHORT}, {"bell", SIZE}})
        std::ofstream(folder / (std::string(sound) + ".wav"))
            << std::string(36, ' ') + "data    " + std::string(size, '\0');
    sounds.lengths["aud_intro"] = 5;
    sounds.set_volume(engine::Channel::sfx, 0.5);
    sounds.play("aud_intro", engine::Channel::sfx);
    sounds.play("aud_outro", engine::Channel::soundtrack, true, 0.01);
    sounds.play("aud_clk_bell", engine::Channel::sfx);
    SDL_Delay(100);
    ASSERT_EQ(Mix_Playing(-1), 3) << "the music should loop";
    EXPECT_EQ(Mix_FadingChannel(1), MIX_NO_FADING) << "the music should have faded in";
    game.engine.advance(2);
    tell_window(SDL_WINDOWEVENT_MINIMIZED);
    SDL_Event lost{};
    lost.type = SDL_AUDIODEVICEREMOVED;
    lost.adevice.which = 2; // the first device that a program opens
    SDL_PushEvent(&lost);
    frames(1);
    ASSERT_EQ(Mix_Playing(-1), 2) << "only music and film should be heard again, not the effect";
    EXPECT_EQ(Mix_Paused(-1), 2);
    EXPECT_EQ(Mix_GetChunk(0)->alen, SIZE - 2 * SECOND)
        << "the sound of the film should continue where the film is";
    EXPECT_EQ(Mix_GetChunk(1)->alen, SHORT);
    EXPECT_EQ(Mix_GetChunk(0)->volume, MIX_MAX_VOLUME / 2);
    sounds.set_volume(engine::Channel::soundtrack, 0.5);
    EXPECT_EQ(Mix_GetChunk(1)->volume, MIX_MAX_VOLUME / 2);
    sounds.stop("aud_outro", 0);
    EXPECT_EQ(Mix_Playing(-1), 1);
}

} // namespace
