// The developers' console. Only a build whose edition allows cheats has one: no player, profile or
// setting can switch it on.
#pragma once

#include "game/shared/cheater/bot.h"

namespace game {

class Cheater : public Module {
  public:
    explicit Cheater(const Services& services);

  private:
    void Init();
    void key_pressed(int code);

    Bot bot_{*this};
};

} // namespace game
