// The main menu.
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/presentation/button_look.h"
#include "game/presentation/port.h"
#include "game/presentation/sound.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

constexpr char GEAR[] = "spr_menu_but_gear", GEAR_MENU[] = "menu_port_hub_sub_menu";
constexpr char SEQUEL[] = "menu_but_sequel";

class RmMenu : public Place {
  public:
    explicit RmMenu(const Services& services) : Place(services, "rm_menu") {
        offer("SetProfileText", &RmMenu::SetProfileText);
        offer("closeGearSubMenu", &RmMenu::closeGearSubMenu);
        engine.calls.add("common_impl", "MenuPlay", this, &RmMenu::MenuPlay);
        engine.calls.add("common", "MenuQuit", this, &RmMenu::MenuQuit);
    }

    void Init() override {
        bind("menu_but_play", [this] { MenuPlay(); });
        bind("menu_but_options", [this] { dialog.DialogWindowShow("options", "menu"); });
        bind("menu_but_profile", [this] { dialog.DialogWindowShow("profile"); });
        bind("menu_but_extra", [this] { whereabouts.OpenScreen("rm_extra"); });
        bind(SEQUEL, [this] { whereabouts.OpenScreen("rm_sequel"); });
        bind("menu_but_guide", [this] { interface.StrategyGuideShow(); });
        bind("menu_but_quit", [this] { MenuQuit(); });
        link("menu_but_moregames", "more games");
        const bool forum = link("menu_but_forum", "forum") && engine.platform.name != "android";
        const std::array small_print = {link("menu_but_support", "support"),
                                        link("menu_but_terms", "terms of use"),
                                        link("menu_but_privacy", "privacy policy")};
        show("menu_but_gear", std::ranges::count(small_print, true) > 0);
        // These buttons make no sound.
        scene.set("menu_but_credits", On::mouse_down,
                  [this] { whereabouts.OpenScreen("rm_credits"); });
        scene.set("menu_but_gear", On::mouse_down, [this] { openGearSubMenu(); });
        scene.set("spr_menu_but_back_button", On::mouse_down, [this] { closeGearSubMenu(); });
        closeGearSubMenu();

        show("menu_but_extra", engine.configuration.edition.collectors);
        if (port.ios_lang() == "ja")
            scene.set("txt_menu_but_sequel",
                      {{scale_x, 0.85}, {scale_y, 0.7}, {pos_y, 66}, {font_size, 14}});
        show("menu_but_guide", engine.configuration.edition.collectors);
        show("menu_but_forum", forum);
        close_ranks({"menu_but_options", "menu_but_guide", "menu_but_credits", "menu_but_forum",
                     "menu_but_moregames", "menu_but_quit"});
    }

    void PreOpen() override {
        SetProfileText(engine.profiles.current());
        sound.SoundEnv("aud_main_menu_env");
        sound.SoundTheme("aud_main_theme_mus");
        closeGearSubMenu();
        gearOverAngle();
        if (!engine.platform.mobile()) return;
        engine.mobile.call("analytics", 2);
        warn_of_performance();
        offer_sequel();
    }

    /// After the credits of the main chapter, tells the player once that the story is finished.
    void Open() override {
        const bool told = as_flag(profile.state().value("bonusunlock", Value()));
        if (told || !profile.won("std") || profile.begun("std")) return;
        profile.state()["bonusunlock"] = true;
        const bool extras = engine.configuration.edition.collectors;
        dialog.DialogWindowShow("common", extras ? "complete_std" : "complete_std_se");
        engine.profiles.begin_save();
    }

  private:
    void bind(const char* button, Action action) {
        scene.set(button, On::mouse_down, [this, action = std::move(action)] {
            button_look.DialogButtonMouseDown();
            action();
        });
    }

    /// Asks how to go on with a game that has been begun or won, or for the mode of a new one.
    void MenuPlay() {
        if (profile.begun("std") || profile.won("std"))
            return dialog.DialogWindowShow("playchoice");
        profile.state()["currentprogress"] = "std"; // a damaged file may name the secret game
        dialog.DialogWindowShow("gamemode", "newgame");
    }

    void MenuQuit() {
        engine.profiles.save(); // there may be room on the disk by now
        dialog.DialogWindowShow("common", engine.profiles.has_unsaved() ? "quit_unsaved" : "quit");
    }

    /// Binds a button that opens a web page. If there is no such page, hides it and returns false.
    bool link(const char* button, const std::string& page) {
        bind(button, [this, page] { port.OpenPage(page); });
        show(button, port.HasPage(page));
        return port.HasPage(page);
    }

    /// Puts the buttons one below the other, without gaps for those that are not shown.
    void close_ranks(std::initializer_list<const char*> buttons) {
        constexpr double ROW = 62;
        double y = scene.get(*buttons.begin(), pos_y);
        for (const char* button : buttons)
            if (scene.get(button, visible) != 0)
                scene.set(button, pos_y, std::exchange(y, y + ROW));
    }

    void show(const char* object, bool shown) {
        scene.set(object, {{input, shown}, {visible, shown}, {active, shown}, {alp, shown}});
    }

    void SetProfileText(const std::string& player) {
        scene.set("txt_menu_but_profile_change", Words::text, player);
    }

    void openGearSubMenu() { show(GEAR_MENU, true); }
    void closeGearSubMenu() { show(GEAR_MENU, false); }

    /// Turns the gear an eighth of a turn at a time, with rests, while the menu is shown.
    void gearOverAngle() {
        if (room.GetCurrent() != name) return;
        const double angle = scene.get(GEAR, ang);
        motion.animate(GEAR, ang, {{0, linear, angle}, {1, linear, angle + 0.785}},
                       [this] { timers.StartTimer("tmr_gear", 0.5, [this] { gearOverAngle(); }); });
    }

    // -- on telephones

    void warn_of_performance() {
        if (std::exchange(engine.mobile.warned_of_performance, true)) return;
        timers.StartTimer("tmr_menu_performance", 2, [this] {
            if (engine.platform.name == "ios") return engine.mobile.call("performance warning");
            engine.journal.trace("performance mode on");
            engine.settings.set(engine::Setting::performance, 1);
        });
    }

    /// Shows the button while there is a network, until the player has rated the game.
    void offer_sequel() {
        const bool rated = engine.mobile.rated;
        show(SEQUEL, engine.mobile.internet && !rated);
        if (!rated) timers.StartTimer("tmr_menu_sneakpeak", 0.5, [this] { offer_sequel(); });
    }
};

const bool known = Modules::at<RmMenu>("assets/levels/menu/rm_menu/mod_menu");

} // namespace

} // namespace game
