// Shows the player where to act: sparks that spiral in upon a thing from far outside, or a glow on
// a thing of the inventory.
#pragma once

#include "game/core/module.h"

#include <set>

namespace game {

/// Draws a ring around what a hint points at: sparks alone are hard to see on snow and in
/// lamplight.
void draw_hint_ring(engine::Scene& scene, const std::string& holder, double size);

/// Where the thing lies or, if something else would take a click there, a place where the click
/// reaches it.
Vec where_to_click(const engine::Engine& engine, const std::string& target);

class HintHighlight : public Module {
  public:
    explicit HintHighlight(const Services& services) : Module(services, "common_impl") {}

    /// Lights up a thing, unless it is lit already. With `in_close_up` it lies in the open
    /// close-up, else in the room shown or its open zone.
    void HintShowAnm(const std::string& target, bool in_close_up = false);
    /// Removes all lights at once, for example when the player goes elsewhere.
    void DeleteHintFx();

    /// The step for which a dialog offers to take the player to another room; "" if none is open.
    std::string dialog;

  private:
    void spiral_in(const std::string& target, const std::string& holder, const std::string& place);
    void glow_in_inventory(const std::string& item, const std::string& holder);
    std::string place_shown() const;

    std::set<std::string> holders_; // the parents of the lights: a light is removed with its holder
};

} // namespace game
