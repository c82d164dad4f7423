// The painting in the long corridor: by candlelight its things can be taken out of it.
#include "game/core/modules.h"
#include "game/places/ho_scene.h"
#include "game/rules/item_pieces.h"

namespace game {

namespace {

class HoPainthoext : public HoScene {
  public:
    HoPainthoext(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "corridorext",
                   .ambience = "aud_secondfloor_env",
                   .ambience_again = "aud_corridorext_env",
                   .reward = "inv_mistletoeext",
                   .panel = Panel::pictures}) {}

    void Init() override {
        pieces.add(own("win_painthoext"), "inv_mistletoeext");
        HoScene::Init();
    }
};

const bool known =
    Modules::with_replay<HoPainthoext>("assets/levels/levelext/ho_painthoext/mod_painthoext");

} // namespace

} // namespace game
