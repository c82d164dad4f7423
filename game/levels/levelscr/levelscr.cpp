// The replay level: a scene or a minigame of the story, played again by itself; or the secret
// game.
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"

namespace game {

namespace {

class ReplayLevel : public Module {
  public:
    explicit ReplayLevel(const Services& services) : Module(services, "levelscr") {
        offer("Start", &ReplayLevel::Start);
    }

  private:
    void Start(const std::string& room) {
        interface.AddChapterWidgets(true);
        // A minigame has no hints: their lantern would only flash up while the screen lightens.
        if (prefix(room) == "mg") interface.WidgetSetVisible(InterfaceWidget_BtnHint, false, false);
        tables = {};
        tables.room_names = {"rm_masterscr", "rm_entrypointscr", "rm_hallscr", "rm_streetscr",
                             "rm_cabinetscr"};
        tables.progress_names = {"opn_masterscr"};
        tables.hunt = "rm_masterscr";
        const auto scenes = Modules::places("levelscr", "ho"),
                   games = Modules::places("levelscr", "mg");
        for (const auto& places : {scenes, games})
            tables.room_names.insert(tables.room_names.end(), places.begin(), places.end());
        add_steps("opn_", scenes);
        add_steps("win_", scenes);
        add_steps("win_", games);
        modules.load("assets/levels/levelscr/tips");
        common.LevelLoad("levelscr", "scr", room);
    }

    void add_steps(const std::string& kind, const std::vector<std::string>& places) {
        for (const std::string& place : places)
            tables.progress_names.push_back(kind + short_name(place));
    }
};

const bool known = Modules::at<ReplayLevel>("assets/levels/levelscr/mod_levelscr");

} // namespace

} // namespace game
