// For those who test the game: a function key leads to a later part of the story, with all that
// comes before it done.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class Jumps : public Module {
  public:
    explicit Jumps(const Services& services) : Module(services, "jumps") {}

    struct Jump {
        std::string level, prg_elem, startroom; // the first step that is not done
    };
    void SetCheaterKeyF(int key_id, Jump jump) { cheater_key_f_[key_id] = std::move(jump); }

    /// The key has been pressed: the level changes.
    void Press(int key_id);
    /// As it loads, the steps of its story are done up to there.
    void JumpTo(int key_id);

  private:
    std::map<int, Jump> cheater_key_f_;
};

} // namespace game
