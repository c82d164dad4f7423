// What a click on the hint button shows: where the player can do something now, or the way there.
// Showing the way is free; only the hint at the place itself uses up the charge.
#pragma once

#include "game/core/module.h"

namespace game {

struct HintRecord;

class HintButton : public Module {
  public:
    explicit HintButton(const Services& services) : Module(services, "common_impl") {}

    /// `hint_state` is true if the button is charged.
    void ButtonHint_Click(bool hint_state);

  private:
    void hint_in_scene(const std::string& ho);
    std::string choose_step() const;
    void show_way(const std::string& step, const HintRecord& record);
    void show_step(const HintRecord& record, bool in_close_up = false);
};

} // namespace game
