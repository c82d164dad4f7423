// The things of the bonus chapter that open close up, and are put together or taken apart there.
#pragma once

#include "game/places/item_rules.h"

namespace game {

class BonusItems : public ItemRules {
  public:
    explicit BonusItems(const Services& services);
    void Init() override;

  private:
    void add_wrong_uses();

    // found in Ella's house
    void toy_snowman();
    void candle();
    void broken_scissors();
    void sock();
    void oven_cloth();
    void glass_tower();
    void gown();

    // found in town
    void deer_instructions();
    void ellas_bag();
    void ball_of_wool();

    // found at the castle
    void milk_jar();
    void mask();
    void hacksaw();
    void crossbow();
};

} // namespace game
