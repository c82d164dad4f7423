// The entrance: a snowy street before the house, where the story begins.
#include "game/levels/common/sound.h"
#include "game/modules.h"
#include "game/steps.h"

namespace game {

class RmEntrypoint : public Steps {
  public:
    explicit RmEntrypoint(const Services& services) : Steps(services, "rm_entrypoint") {}

    void Init() override { step("opn_entrypoint"); }
    void PreOpen() override { sound.SoundEnv("aud_entrypoint_env"); }
};

namespace {
const bool known = Modules::at<RmEntrypoint>("assets/levels/level/rm_entrypoint/mod_entrypoint");
}

} // namespace game
