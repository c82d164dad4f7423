// The replay level: a scene or a minigame of the story, played again by itself; or the secret
// game.
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"

namespace game {

namespace {

const std::vector<std::string> SCENES = {
    "elfhoscr",      "icearbourscr",      "jewelryhoscr",    "knighthoscr",  "musicanshoscr",
    "painthoextscr", "pearlsextscr",      "portalextscr",    "prizesextscr", "sledgescr",
    "trainscr",      "underfirtreehoscr", "winterbalconyscr"};
const std::vector<std::string> MINIGAMES = {
    "casketscr",  "citymgscr",  "fightextscr", "fightscr",  "hatsmgscr",   "labyrinthscr",
    "laceextscr", "mousemgscr", "onboxextscr", "seedmgscr", "statuemgscr", "yardextscr"};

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
        add("ho_", SCENES, tables.room_names);
        add("mg_", MINIGAMES, tables.room_names);
        add("opn_", SCENES, tables.progress_names);
        add("win_", SCENES, tables.progress_names);
        add("win_", MINIGAMES, tables.progress_names);
        modules.load("assets/levels/levelscr/tips");
        common.LevelLoad("levelscr", "scr", room);
    }

    static void add(const std::string& kind, const std::vector<std::string>& places,
                    std::vector<std::string>& names) {
        for (const std::string& place : places) names.push_back(kind + place);
    }
};

const bool known = Modules::at<ReplayLevel>("assets/levels/levelscr/mod_levelscr");

} // namespace

} // namespace game
