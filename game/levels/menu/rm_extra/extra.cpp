// The extras: a wall of pigeonholes with pictures, tunes and collections in them, and the ways into
// the bonus chapter, the replays and the secret game.
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/levels/levelscr/secret_run.h"
#include "game/levels/menu/screen.h"
#include "game/places/hover.h"
#include "game/places/pulses.h"
#include "game/presentation/sound.h"
#include "game/rules/achievement_record.h"

namespace game {

namespace {

constexpr char CONTENT[] = "assets/levels/menu/rm_extra/content/";
constexpr int TRACKS = 5;
constexpr Color YELLOW = {1, 1, 0.5215}, PALE_BLUE = {0.7, 1, 1};

// Both lists are in the order of their pictures.
const std::vector<std::string> MINIGAMES = {"mg_citymgscr",  "mg_statuemgscr", "mg_seedmgscr",
                                            "mg_mousemgscr", "mg_hatsmgscr",   "mg_labyrinthscr",
                                            "mg_fightscr",   "mg_laceextscr",  "mg_onboxextscr",
                                            "mg_yardextscr", "mg_fightextscr"};
const std::vector<std::string> SCENES = {
    "ho_underfirtreehoscr", "ho_sledgescr",     "ho_knighthoscr",      "ho_elfhoscr",
    "ho_musicanshoscr",     "ho_jewelryhoscr",  "ho_winterbalconyscr", "ho_trainscr",
    "ho_icearbourscr",      "ho_painthoextscr", "ho_portalextscr",     "ho_pearlsextscr",
    "ho_prizesextscr"};

std::string soundtrack(int track) {
    return Sound::path("menu/rm_extra/aud_soundtrack_" + std::to_string(track) + "_mus");
}

std::string title(int track) {
    return "str_extra_soundtrack_" + std::to_string(track);
}

class RmExtra : public Screen {
  public:
    explicit RmExtra(const Services& services) : Screen(services, "rm_extra") {
        const auto asks = [this](const char* type, Action yes) {
            dialog.messages[type] = {Message::asks, std::move(yes)};
        };
        asks("save_conceptart", [this] { save_picture("art_", art_); });
        asks("set_wallpaper", [this] { save_picture("wallpaper_", wallpaper_); });
        asks("save_music",
             [this] { give(soundtrack(track_), "soundtrack_" + std::to_string(track_)); });
        asks("finishext", [this] { dialog.Reset("ext"); });
        asks("finishscr", [this] {
            run_.forget();
            PlaySecretgame();
        });
    }

    void Init() override {
        bind_button("menu", [this] { whereabouts.GoBack(); }, {CURSOR_DOWN});
        bind_pigeonhole("achievments", [this] { whereabouts.OpenScreen("rm_achievements"); });
        bind_pigeonhole("screensaver", [this] { whereabouts.OpenScreen("rm_screensaver"); });
        bind_pigeonhole("collectibles", [this] { whereabouts.OpenScreen("rm_collectibles"); });
        bind_pigeonhole("secretroom", [this] { PlayExtra("scr"); });
        for (const std::string tab : {"art", "music", "wallpaper", "playextra", "mg", "ho"}) {
            bind_pigeonhole(tab, [this, tab] { UpdateExtraScr(tab); });
            bind_button("close" + tab, [this, tab] { CloseExtraScr(tab); });
        }

        bind_browser("art", art_);
        bind_browser("wallpaper", wallpaper_);
        bind_browser("mg", mg_);
        bind_browser("ho", ho_);
        bind_button("saveart", [this] { ask("save_conceptart"); });
        bind_button("setwallpaper", [this] { ask("set_wallpaper"); });
        bind_button("savemusic", [this] {
            scene.set("txt_dialog_common", Words::param0, engine.texts[title(track_)]);
            ask("save_music");
        });
        bind_button("playmg", [this] { replay(MINIGAMES, mg_); });
        bind_button("playho", [this] { replay(SCENES, ho_); });
        const Action play_bonus = [this] { PlayExtra("ext"); };
        bind_button("playplayextra", play_bonus);
        bind_button("bigplayplayextra", play_bonus, {.caption = PALE_BLUE});
        for (int track = 1; track <= TRACKS; ++track) {
            const std::string row = "music_track" + std::to_string(track);
            bind_button(row + "_play", [this, track] { PlayExtraTrack(track, true); });
            bind_button(row + "_pause", [this] { PauseExtraTrack(); });
            on_click(*this, "spr_extra_" + row + "_row", [this, track, row] {
                const bool plays = scene.get("spr_extra_button_" + row + "_pause", input) != 0;
                plays ? PauseExtraTrack() : PlayExtraTrack(track, true);
            });
            scene.set("spr_extra_" + row + "_row", toggles, 1);
            show_track(track, false);
        }
        present("spr_extra_button_savemusic", engine.platform.name != "ios");
    }

    void PreOpen() override {
        sound.SoundEnv("aud_cabinet_env");
        for (const std::string& button : scene.children("obj_extra_buttons"))
            twinkle(scene.children(button).at(0));
    }

    void Open() override {
        sound.SoundTheme("");
        PlayExtraTrack(track_, false);
        for (const std::string& goal : run_.achievements())
            achievements.tracker.GetAchievement(goal);
    }

    void PreClose() override { stop_track(); }

  private:
    void bind_pigeonhole(const std::string& button, Action click) {
        bind_button(button, std::move(click), {CURSOR_LOUPE, "str_extra_button_" + button});
    }

    /// Makes a glow come and go, each in a rhythm of its own.
    void twinkle(const std::string& glow) {
        double time = 1.5;
        for (int i = 0; i < 3; ++i) time += engine.random.fraction();
        motion.loop(glow, alp, Glow(time, 0.75));
    }

    void ask(const std::string& type) {
        click_sound();
        dialog.DialogWindowShow("common", type);
    }

    // -- the tabs that open over the wall

    void UpdateExtraScr(const std::string& tab) {
        const std::string overlay = "obj_extra_" + tab;
        scene.attach(overlay, name);
        scene.set(overlay, {{visible, 1}, {input, 1}, {alp, 0}});
        fade(overlay, 1, 0.5);
    }

    void CloseExtraScr(const std::string& tab) {
        const std::string overlay = "obj_extra_" + tab;
        click_sound();
        fade(overlay, 0, 0.5, [this, overlay] { scene.attach(overlay, "hub_extra"); });
    }

    static Pages browser(const std::string& kind, std::size_t count) {
        return {"spr_extra_" + kind + "_", "txt_extra_" + kind + "_counter",
                static_cast<int>(count)};
    }

    void bind_browser(const std::string& kind, Pages& pages) {
        bind_button(kind + "_left", [this, &pages] { leaf(pages, -1); });
        bind_button(kind + "_right", [this, &pages] { leaf(pages, 1); });
    }

    void save_picture(const std::string& kind, const Pages& pages) {
        const std::string picture = kind + std::to_string(pages.shown);
        give(CONTENT + picture, picture);
    }

    // -- the tunes

    void PlayExtraTrack(int track, bool from_button) {
        if (!engine.platform.sound_device) {
            if (from_button) dialog.DialogWindowShow("common", "noaudio");
            return;
        }
        stop_track();
        track_ = track;
        engine.sounds.play(soundtrack(track), engine::Channel::soundtrack, true);
        show_track(track, true);
    }

    void PauseExtraTrack() {
        click_sound();
        stop_track();
    }

    void stop_track() {
        engine.sounds.stop(soundtrack(track_), 0.5);
        show_track(track_, false);
    }

    void show_track(int track, bool plays) {
        const std::string row = "music_track" + std::to_string(track);
        present("spr_extra_button_" + row + "_play", !plays);
        present("spr_extra_button_" + row + "_pause", plays);
        scene.set("spr_extra_" + row + "_back_light", {{active, plays}, {visible, plays}});
        scene.set_text_color("txt_extra_" + row, plays ? Color{1, 0.964, 0.8627} : YELLOW);
    }

    // -- to other levels

    void replay(const std::vector<std::string>& copies, const Pages& chosen) {
        if (!profile.won("std") || !profile.won("ext")) return ask("unlockextra");
        click_sound();
        const std::string& copy = copies[static_cast<std::size_t>(chosen.shown - 1)];
        profile.state()["MOD_MASTERSCR_GOTO_ROOM"] = copy;
        common.LevelSwitch("levelscr", copy);
    }

    /// The bonus chapter opens after the story, the secret game after the bonus chapter.
    /// Playing the bonus chapter from here does not mark it as begun.
    void PlayExtra(const std::string& track) {
        const bool bonus = track == "ext";
        if (!profile.won(bonus ? "std" : "ext")) return ask(bonus ? "unlockextra" : "unlockscr");
        if (profile.won(track) && !(bonus && profile.begun(track))) return ask("finish" + track);
        click_sound();
        bonus ? common.LevelSwitch("levelext") : PlaySecretgame();
    }

    void PlaySecretgame() {
        if (!run_.is_under_way()) run_.begin();
        common.LevelSwitch("levelscr", run_.room());
    }

    Pages art_ = browser("art", 14), wallpaper_ = browser("wallpaper", 14),
          mg_ = browser("mg", MINIGAMES.size()), ho_ = browser("ho", SCENES.size());
    int track_ = 1; // the one that was chosen last
    SecretRun run_{profile};
};

const bool known = Modules::at<RmExtra>("assets/levels/menu/rm_extra/mod_extra");

} // namespace

} // namespace game
