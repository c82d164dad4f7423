// The tailor's workshop, where the second act begins.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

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
