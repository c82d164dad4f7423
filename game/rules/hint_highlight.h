// Shows the player where to act: sparks that spiral in upon a thing from far outside, or a glow on
// a thing of the inventory.
#pragma once

#include "game/core/module.h"

#include <set>

namespace game {

/// Round what a hint means: sparks alone are lost on snow and in lamplight.
void draw_hint_ring(engine::Scene& scene, const std::string& holder, double size);

/// Where the thing lies, be it off the middle of what takes the click, or else where nothing lies
/// over it: a click has to reach what a hint means.
Vec where_to_click(const engine::Engine& engine, const std::string& target);

class HintHighlight : public Module {
  public:
    explicit HintHighlight(const Services& services) : Module(services, "common_impl") {}

    /// Once for a thing that is lit already. With `in_close_up` it lies in the open close-up, else
    /// in the room shown or its open zone.
    void HintShowAnm(const std::string& target, bool in_close_up = false);
    /// The picture changes: nothing points anywhere any more.
    void DeleteHintFx();

    /// The step to which a dialog offers the way; "" while none does.
    std::string dialog;

  private:
    void spiral_in(const std::string& target, const std::string& holder, const std::string& place);
    void glow_in_inventory(const std::string& item, const std::string& holder);
    std::string place_shown() const;

    std::set<std::string> holders_; // a light goes with all that hangs on its holder
};

} // namespace game
