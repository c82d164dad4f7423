// The tailor's workshop, where the second act begins.
#include "game/levels/common/sound.h"
#include "game/modules.h"
#include "game/steps.h"

namespace game {

namespace {

class RmWorkshop : public Steps {
  public:
    explicit RmWorkshop(const Services& services) : Steps(services, "rm_workshop") {}

    void Init() override { step("opn_workshop"); }
    void PreOpen() override { sound.SoundEnv("aud_workshop_env"); }
};

const bool known = Modules::at<RmWorkshop>("assets/levels/level/rm_workshop/mod_workshop");

} // namespace

} // namespace game
