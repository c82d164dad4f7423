#include "tests/house/garden.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/places/steps.h"
#include "game/rules/plus_markers.h"

namespace game {

namespace {

class Garden : public Module {
  public:
    explicit Garden(const Services& services) : Module(services, "garden") {
        offer("Start", &Garden::Start);
    }

  private:
    void Start(const std::string& param) {
        interface.AddChapterWidgets();
        modules.load("assets/levels/garden/items/mod_items");
        engine.calls.call("level_inv", "Init");
        tables = {};
        tables.room_names = {"rm_garden", "rm_shed", "mg_well"};
        tables.progress_names = {"get_lamp",    "get_feather", "use_shears", "get_rope",
                                 "use_feather", "get_ribbon",  "use_rope",   "win_well"};
        common.LevelLoad("garden", "std", "rm_garden", param);
        interface.InventoryAutoHideSet(false, true);
        for (const char* item : {"inv_shears", "inv_basket"}) interface.InventoryItemAdd(item);
        scene.set("inv_basket", drag, 0); // a click looks into it
        plus_markers.ArrInvPlus();
    }
};

/// A basket of several parts: a feather goes into it, and a ribbon comes out.
class GardenItems : public Steps {
  public:
    explicit GardenItems(const Services& services)
        : Steps(services, "level_inv", Seen::everywhere) {}

    void Init() override {
        in_item("basket");
        step("use_feather").opens(show({"spr_basket_ribbon"}));
        step("get_ribbon");
    }
};

class RmGarden : public Steps {
  public:
    explicit RmGarden(const Services& services) : Steps(services, "rm_garden") {}

    void Init() override {
        in_zone("hedge");
        step("use_shears").opens(show({"spr_hedge_rope"}));
        step("get_rope");

        in_zone("nest");
        step("get_feather");
    }
};

class RmShed : public Steps {
  public:
    explicit RmShed(const Services& services) : Steps(services, "rm_shed") {}
    void Init() override { step("get_lamp"); }
};

class MgWell : public Steps {
  public:
    explicit MgWell(const Services& services) : Steps(services, "mg_well") {}

    void Init() override {
        in_minigame("garden");
        step("use_rope");
        hint.add("win_well", {.type = "win",
                              .room = "rm_garden",
                              .zz = "mg_well",
                              .zz_gate = "gmg_garden_well",
                              .use_place = "mg_well"});
    }
};

const bool known = Modules::at<Garden>("assets/levels/garden/mod_garden") &&
                   Modules::at<GardenItems>("assets/levels/garden/items/mod_items") &&
                   Modules::at<RmGarden>("assets/levels/garden/rm_garden/mod_garden") &&
                   Modules::at<RmShed>("assets/levels/garden/rm_shed/mod_shed") &&
                   Modules::at<MgWell>("assets/levels/garden/mg_well/mod_well");

} // namespace

} // namespace game

void GardenTest::carry(const std::string& item) {
    level().interface.InventoryItemAdd(item);
    rest();
}
