// The cellar: the window, and the end of the story.
#include "game/core/modules.h"
#include "game/places/steps.h"

namespace game {

namespace {

class RmCellar : public Steps {
  public:
    explicit RmCellar(const Services& services) : Steps(services, "rm_cellar") {}

    void Init() override {
        step("opn_cellar");
        step("clk_window")
            .acts({tell({.video = "vid_cellar_dawn", .sound = "aud_dawn", .skip_after = 1})})
            .ends(reveal({"spr_cellar_light"}));
    }
};

const bool known = Modules::at<RmCellar>("assets/levels/house/rm_cellar/mod_cellar");

} // namespace

} // namespace game
