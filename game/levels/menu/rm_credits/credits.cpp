// The credits: one screen after the other under two titles, with their own music. They are opened
// from the menu, from the options during play, and at the end of a chapter, which they mark as won.
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/button_look.h"
#include "game/presentation/cursor.h"
#include "game/presentation/sound.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

constexpr char SCREENS[] = "obj_credits_screens";
constexpr char QUIT[] = "obj_credits_btn_quit", QUIT_CAPTION[] = "txt_credits_btn_quit";
constexpr char QUIT_FOCUS[] = "spr_credits_btn_quit_focus";
constexpr char TITLE_1[] = "txt_credits_title_1", TITLE_2[] = "txt_credits_title_2";
constexpr char MUSIC_TIMER[] = "tmr_credits_music";
constexpr int SECOND_TITLE_FROM = 9; // number of a screen

struct Track {
    const char* name;
    double seconds; // until the next one
};
constexpr std::array<Track, 3> TRACKS = {
    {{"aud_credits_mus", 86}, {"aud_track11_mus_env", 56}, {"aud_track10_mus_env", 81}}};

std::string screen(int number) {
    return "obj_credits_screen_" + std::to_string(number);
}

class RmCredits : public Place {
  public:
    explicit RmCredits(const Services& services) : Place(services, "rm_credits") {
        offer("Exit", &RmCredits::Exit);
    }

    void Init() override {
        screens_ = static_cast<int>(scene.children(SCREENS).size());
        engine.cursors.set(CURSOR_DEFAULT);
        scene.set(QUIT, On::mouse_down, [this] { Quit(); });
        scene.set(QUIT, On::mouse_enter, [this] {
            interface.ButtonMouseEnterAnim(QUIT_FOCUS);
            scene.set_text_color(QUIT_CAPTION, {1, 1, 1});
        });
        scene.set(QUIT, On::mouse_leave, [this] {
            interface.ButtonMouseLeaveAnim(QUIT_FOCUS);
            button_look.SetButtonTextColor({QUIT_CAPTION});
        });
        button_look.SetButtonTextColor({QUIT_CAPTION});
        for (int number = 2; number <= screens_; ++number)
            for (const std::string part : {"", "_1"})
                dress("txt_credits_" + std::to_string(number) + part, "txt_credits_1" + part);
    }

    void PreOpen() override {
        sound.SoundEnv("");
        interface.InterfaceSetInput(false);
        interface.InterfaceSetVisible(false, false);
        scene.set(name, alp, 1);
        const bool collectors = engine.configuration.edition.collectors;
        scene.set("spr_credits_colectorsedition", {{visible, collectors}, {alp, 1}});
        scene.set(QUIT, {{alp, 0}, {input, 0}});
        for (const std::string& shown : scene.children(SCREENS)) scene.set(shown, alp, 0);
        for (const char* title : {TITLE_1, TITLE_2}) scene.set(title, alp, 0);
        current_ = 0;
        left_ = false;
    }

    void Open() override {
        play_track(0);
        show_next_screen();
        motion.animate(QUIT, alp, {{0, linear, 0}, {2, linear, 0}, {3, linear, 1}},
                       [this] { scene.set(QUIT, input, 1); });
        if (!ends_chapter()) return;
        profile.track_common()["gamewin"] = true;
        profile.track_common()["gamestart"] = false;
        engine.profiles.begin_save();
    }

    void PreClose() override {
        timers.StopTimer(MUSIC_TIMER);
        sound.SoundTheme("");
    }

    void Close() override {
        interface.InterfaceSetInput(true);
        interface.InterfaceSetVisible(true, false);
        for (const std::string& fading : {std::string(name), std::string(QUIT)})
            motion.stop(fading, alp);
        for (const std::string& shown : scene.children(SCREENS)) {
            motion.stop(shown, alp);
            scene.set(shown, alp, 0);
        }
    }

  private:
    /// Gives a text the look of its model on the first screen.
    void dress(const std::string& text, const std::string& model) {
        for (const auto look : {text_r, text_g, text_b, display_outline, outline_size})
            scene.set(text, look, scene.get(model, look));
    }

    /// True after the last step of a chapter: then the credits are its end, and lead to the menu.
    bool ends_chapter() const {
        if (common.is_inmenunow()) return false;
        const std::string track = profile.current_track();
        return (track == "std" && progress.CheckRequirements({"clk_outro3"})) ||
               (track == "ext" && progress.CheckRequirements({"clk_outroext"}));
    }

    // -- screen by screen

    void show_next_screen() {
        scene.set(name, input, 1);
        if (current_ > 0) motion.animate(screen(current_), alp, {{0, linear, 1}, {1, linear, 0}});
        ++current_;
        change_title();
        if (current_ > screens_) {
            motion.animate(name, alp, {{0, linear, 1}, {2, linear, 0}}, [this] { Exit(); });
            return;
        }
        const bool first = current_ == 1; // no other screen has to fade out before it
        const double seconds = std::max(first ? 1.5 : 4.0, lines(current_));
        motion.animate(screen(current_), alp,
                       {{0, linear, 0},
                        {1, linear, first ? 1.0 : 0.0},
                        {1.5, linear, 1},
                        {seconds, linear, 1}},
                       [this] { show_next_screen(); });
    }

    void change_title() {
        const auto fade_out = [this](const char* title) {
            motion.animate(title, alp, {{0, linear, 1}, {0.5, linear, 0}});
        };
        if (current_ == 1) {
            motion.animate(TITLE_1, alp, {{0, linear, 0}, {1, linear, 1}});
        } else if (current_ == SECOND_TITLE_FROM) {
            fade_out(TITLE_1);
            motion.animate(TITLE_2, alp, {{0, linear, 0}, {1, linear, 1}});
        } else if (current_ == screens_) {
            fade_out(TITLE_2);
        }
    }

    /// The number of lines on a screen. Each is given a second.
    double lines(int number) const {
        const std::string body = "txt_credits_" + std::to_string(number) + "_1";
        const std::string text = engine.texts[scene.get(body, Words::text)];
        return 1 + static_cast<double>(std::ranges::count(text, '\n'));
    }

    void play_track(std::size_t number) {
        sound.SoundTheme(TRACKS[number].name, false);
        timers.StartTimer(MUSIC_TIMER, TRACKS[number].seconds,
                          [this, number] { play_track((number + 1) % TRACKS.size()); });
    }

    // -- the way out

    void Quit() {
        scene.set(name, input, 0);
        for (const std::string& shown : {screen(current_ - 1), screen(current_)})
            if (scene.exists(shown))
                motion.animate(shown, alp, {{0, linear, scene.get(shown, alp)}, {0.5, linear, 0}});
        motion.animate(QUIT, alp, {{0, linear, 1}, {0.5, linear, 1}, {0.8, linear, 0}},
                       [this] { Exit(); });
        button_look.DialogButtonMouseDown();
    }

    /// The button, the last screen and the back key may all lead here.
    void Exit() {
        if (std::exchange(left_, true)) return;
        if (ends_chapter()) {
            engine.cursors.set(CURSOR_DEFAULT);
            return common.LevelSwitch("menu", "game");
        }
        whereabouts.GoBack();
    }

    int screens_ = 0, current_ = 0;
    bool left_ = false;
};

const bool known = Modules::at<RmCredits>("assets/levels/menu/rm_credits/mod_credits");

} // namespace

} // namespace game
