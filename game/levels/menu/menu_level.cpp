// The menu: a level of its own, in which the program starts and to which every chapter leads back.
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/rules/locks.h"

namespace game {

namespace {

class Menu : public Module {
  public:
    explicit Menu(const Services& services) : Module(services, "menu") {
        offer("Start", &Menu::Start);
    }

  private:
    /// `param` is "game" when the player comes from a chapter, and empty at the program's start.
    void Start(const std::string& param) {
        interface.WidgetAdd(InterfaceWidget_Window, 1444);
        interface.WidgetAdd(InterfaceWidget_Pause, 2000);
        interface.WidgetAdd(InterfaceWidget_DialogVideo, 3);
        interface.WidgetAdd(InterfaceWidget_Popup, 4);
        interface.WidgetAdd(InterfaceWidget_PanelNotification, 10);
        locks.LockAdd();
        interface.WidgetAdd(InterfaceWidget_StrategyGuide, 7);

        std::vector<std::string> rooms = {"rm_intro", "rm_menu", "rm_credits", "rm_sequel"};
        if (engine.configuration.edition.collectors)
            rooms.insert(rooms.end(),
                         {"rm_extra", "rm_achievements", "rm_screensaver", "rm_collectibles"});
        common.MenuLoad(!param.empty(), rooms);
        common.ProjectSet();
    }
};

const bool known = Modules::at<Menu>("assets/levels/menu/mod_menu");

} // namespace

} // namespace game
