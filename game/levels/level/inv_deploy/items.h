// What the player can do to the things of the inventory in the main chapter. Those with several
// parts open close up, and are taken apart, mended or untangled there. Each act has its own file.
#pragma once

#include "game/levels/level/inv_deploy/diary.h"
#include "game/levels/level/inv_deploy/garland.h"
#include "game/places/item_rules.h"

namespace game {

class MainItems : public ItemRules {
  public:
    explicit MainItems(const Services& services);
    void Init() override;

  private:
    /// Makes the Good Ball show where the player has to go in that act.
    void SetGoodball(int act);
    void add_wrong_uses();
    void slip_off_the_tree();

    // first act
    void balerina();
    void gift();
    void postcard();
    void paper_dove();
    void broken_rackets();
    void broken_brush();
    void garland();
    void lost_wallet();
    void shield();
    void magnet();
    void broken_brooch();

    // second act
    void peters_diary();
    void broken_figurine();
    void feather_duster();
    void mouse_message();
    void dog_collar();
    void tin_of_sweets();
    void torn_diploma();
    void plain_hat();

    // third act
    void umbrella();
    void unfinished_pipe();
    void casket_of_letters();
    void baking_tray();
    void clockwork_mouse();
    void oval_frame();
    void toy_truck();

    Garland garland_{*this};
    Diary diary_{*this, [this] { perform("win_flashback"); }};
};

} // namespace game
