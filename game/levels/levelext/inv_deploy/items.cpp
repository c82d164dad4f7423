// What is done to the things of the bonus chapter, in their close-ups.
#include "game/core/modules.h"
#include "game/places/item_rules.h"
#include "game/rules/item_use.h"

namespace game {

namespace {

class BonusItems : public ItemRules {
  public:
    explicit BonusItems(const Services& services) : ItemRules(services) {
        load_scenes(engine, "assets/levels/levelext/inv_deploy");
    }

    void Init() override {
        add_wrong_uses();
        name_things();
    }

  private:
    void add_wrong_uses();
};

void BonusItems::add_wrong_uses() {
    item_use.use_add = {
        {COMPANION,
         {{"gfx_mannequinext_fairywithscissorsext_zone", "dressingroomext_wrong_fairy_no_scissors"},
          {"gfx_pantrydoorext_fairyclewext_zone", "pantrydoorext_wrong_fairy_no_ball"}}},
        {"inv_towelext",
         {{"gfx_ovenext_christmasspotholderext_zone",
           "dressingroomext_wrong_towel_mulledwineext"}}}};
}

const bool known = Modules::at<BonusItems>("assets/levels/levelext/mod_levelext_inv");

} // namespace

} // namespace game
