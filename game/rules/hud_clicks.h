// What clicks on the buttons and boxes around the scene mean to the rules.
#pragma once

#include "game/core/module.h"

namespace game {

class HudClicks : public Module {
  public:
    explicit HudClicks(const Services& services) : Module(services, "common_impl") {}

    /// A click on the news of something won or found: opens the screen with everything of its kind,
    /// at that find.
    void PanelNotification_Click(const std::string& kind, const Value& find);
    void ButtonMap_Click();
    void Tutorial_Click(const std::string& button_id);

    /// The tip on screen. The level offers what its buttons do: "<tip>_click", and "<tip>_click_no"
    /// if "no" does anything other than switch all tips off.
    std::string tutorial_current;
    /// True if the tip belongs to a lesson that the player has not skipped yet.
    bool CanSkipTutorial() const;

  private:
    std::string teacher() const; // the level module that gives the tips
    bool tutorial_skipped_ = false;
};

} // namespace game
