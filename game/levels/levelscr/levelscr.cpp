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
        tables = {};
        tables.room_names = {"rm_masterscr", "rm_entrypointscr", "rm_hallscr", "rm_streetscr",
                             "rm_cabinetscr"};
        tables.progress_names = {"opn_masterscr"};
        tables.hunt = "rm_masterscr";
        add("ho", {"opn_", "win_"});
        add("mg", {"win_"});
        modules.load("assets/levels/levelscr/tips");
        common.LevelLoad("levelscr", "scr", room);
    }

    /// All scenes or minigames that can be played again, each with its steps.
    void add(const std::string& kind, const std::vector<std::string>& steps) {
        for (const std::string& place : Modules::places("levelscr", kind)) {
            tables.room_names.push_back(place);
            for (const std::string& step : steps)
                tables.progress_names.push_back(step + short_name(place));
        }
    }
};

const bool known = Modules::at<ReplayLevel>("assets/levels/levelscr/mod_levelscr");

} // namespace

} // namespace game
