// Ella's parlour, where the bonus chapter begins.
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/places/steps.h"

namespace game {

namespace {

class RmEntrypointext : public Steps {
  public:
    explicit RmEntrypointext(const Services& services) : Steps(services, "rm_entrypointext") {}

    void Init() override {
        step("opn_entrypointext");
        step("get_fairyext").item("").brings([this] { interface.SimonAdd(); });
    }
};

const bool known =
    Modules::at<RmEntrypointext>("assets/levels/levelext/rm_entrypointext/mod_entrypointext");

} // namespace

} // namespace game
