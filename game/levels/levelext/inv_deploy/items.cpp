#include "game/levels/levelext/inv_deploy/items.h"

#include "game/core/modules.h"
#include "game/rules/item_use.h"

namespace game {

namespace {
const bool known = Modules::at<BonusItems>("assets/levels/levelext/mod_levelext_inv");
}

BonusItems::BonusItems(const Services& services) : ItemRules(services) {
    load_scenes(engine, "assets/levels/levelext/inv_deploy");
}

void BonusItems::Init() {
    add_wrong_uses();
    toy_snowman();
    candle();
    broken_scissors();
    sock();
    oven_cloth();
    glass_tower();
    gown();

    deer_instructions();
    ellas_bag();
    ball_of_wool();

    milk_jar();
    mask();
    hacksaw();
    crossbow();

    name_things();
}

void BonusItems::add_wrong_uses() {
    item_use.use_add = {
        {COMPANION,
         {{"gfx_mannequinext_fairywithscissorsext_zone", "dressingroomext_wrong_fairy_no_scissors"},
          {"gfx_pantrydoorext_fairyclewext_zone", "pantrydoorext_wrong_fairy_no_ball"}}},
        {"inv_towelext",
         {{"gfx_ovenext_christmasspotholderext_zone",
           "dressingroomext_wrong_towel_mulledwineext"}}}};
}

} // namespace game
