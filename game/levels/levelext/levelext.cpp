// The bonus chapter: the last invitation.
#include "game/core/modules.h"
#include "game/levels/levelext/story.h"
#include "game/places/chapter.h"

namespace game {

namespace {

class BonusChapter : public Chapter {
  public:
    explicit BonusChapter(const Services& services) : Chapter(services, "levelext", "ext") {}

  private:
    void compose() override {
        tables.room_names = {// Ella's house
                             "rm_entrypointext", "rm_corridorext", "ho_painthoext",
                             "rm_dressingroomext", "mg_laceext", "ho_portalext",
                             // Icicle Street
                             "rm_nearshopext", "rm_shopext", "ho_pearlsext", "mg_onboxext",
                             // the castle
                             "rm_nearcastleext", "mg_yardext", "rm_hallext", "rm_seconfloorext",
                             "ho_prizesext", "mg_fightext"};
        tables.progress_names = BONUS_STORY;
        tables.level_tasks = BONUS_TASKS;
        tables.companions = BONUS_COMPANIONS;
        modules.load("assets/levels/levelext/mod_levelext_inv");
    }
};

const bool known = Modules::at<BonusChapter>("assets/levels/levelext/mod_levelext");

} // namespace

} // namespace game
