// The main chapter.
#include "game/core/modules.h"
#include "game/levels/level/story.h"
#include "game/places/chapter.h"

namespace game {

namespace {

class MainChapter : public Chapter {
  public:
    explicit MainChapter(const Services& services) : Chapter(services, "level", "std") {}

  private:
    void compose() override {
        tables.room_names = {
            // first act
            "rm_entrypoint", "mg_casket", "rm_hall", "ho_underfirtreeho", "rm_cabinet", "mg_citymg",
            "rm_street", "ho_sledge", "rm_nearshop", "rm_shop", "rm_mansion", "ho_knightho",
            "rm_river", "mg_seedmg", "ho_elfho", "mg_statuemg",
            // second act
            "rm_workshop", "rm_secondfloor", "rm_bedroom", "mg_mousemg", "rm_citystreets",
            "rm_jewelryshop", "ho_musicansho", "rm_dressroom", "mg_hatsmg", "ho_jewelryho",
            // third act
            "rm_newyard", "rm_newhall", "ho_winterbalcony", "rm_floor", "rm_attic", "ho_train",
            "rm_backyard", "mg_labyrinth", "rm_chapel", "ho_icearbour", "mg_fight"};
        tables.first_rooms = {"rm_entrypoint", "rm_workshop", "rm_newyard"};
        tables.progress_names = MAIN_STORY;
        tables.level_tasks = MAIN_TASKS;
        tables.companions = MAIN_COMPANIONS;
        modules.load("assets/levels/level/tips");
        modules.load("assets/levels/level/inv_deploy/mod_level_inv");
    }
};

const bool known = Modules::at<MainChapter>("assets/levels/level/mod_level");

} // namespace

} // namespace game
