// What clicks on the buttons and boxes around the scene mean to the rules.
#pragma once

#include "game/core/module.h"

namespace game {

class HudClicks : public Module {
  public:
    explicit HudClicks(const Services& services) : Module(services, "common_impl") {}

    /// Of something that was just won or found: the screen with all of its kind opens, where that
    /// find is.
    void PanelNotification_Click(const std::string& kind, const Value& find);
    void ButtonMap_Click();
    void Tutorial_Click(const std::string& button_id);

    /// The tip on screen. The level offers what its buttons do: "<tip>_click", and "<tip>_click_no"
    /// where a "no" means more than no tips at all.
    std::string tutorial_current;
    /// Whether there is a lesson that the tip is part of, and the player has not skipped it yet.
    bool CanSkipTutorial() const;

  private:
    std::string teacher() const; // the level module that gives the tips
    bool tutorial_skipped_ = false;
};

} // namespace game
