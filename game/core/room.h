// Shows one room at a time, and goes from one to the next through a black fade. Here a room is any
// place that fills the screen, including hidden-object scenes, minigames and screens of the menu.
#pragma once

#include "game/core/module.h"

#include <optional>

namespace game {

class Room : public Module {
  public:
    explicit Room(const Services& services);

    /// Goes to that room. A request during a switch is carried out after it; of several, only the
    /// last.
    void Switch(const std::string& newroom);

    /// The room on screen; "" before the first.
    const std::string& GetCurrent() const { return current_; }

    /// Sets whether the profile is saved in the middle of each switch.
    void SetAutosave(bool flag) { is_autosave_ = flag; }

    void SetCurrentRoomActive(bool flag);
    void SetCurrentRoomInput(bool flag);

    static constexpr double FADE_TIME = 1; // half of it into the dark, half out of it

  private:
    void Hidden(const std::string& newroom);
    void Shown();
    void hide_inventory_in_minigame(bool fade);
    void darken(double from, double to, Action end);

    std::string current_;
    std::optional<std::string> next_;
    std::string ShowBlackMg_; // the minigame that hid the inventory as the screen darkened
    bool switching_ = false;
    bool is_autosave_ = false;
};

} // namespace game
