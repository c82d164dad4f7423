// What was made for phones and tablets, but works on every machine: taps are ignored while the
// picture changes, a tap shows a tooltip, lights show which ways are open, and there is a back key.
#pragma once

#include "game/core/module.h"

#include <set>

namespace game {

class Port : public Module {
  public:
    explicit Port(const Services& services);

    // -- taps

    /// Blocks taps in the level for `t` seconds, counted from the last call.
    void TapDown(double t = 0.7);

    /// Makes the things that are in `items` at the moment show their tooltips on a tap, not under
    /// the pointer.
    void InventoryPopupInit(const std::string& items);
    /// To be called when a tooltip has opened: it closes by itself.
    void ShowPopUp();
    /// Opens a tooltip with that text, which closes by itself. For taps on things that have none.
    void ShowPopUpHO(const std::string& text_id);
    void ClosePopup();
    bool active_popup = false;

    // -- the light over a way out of a place

    /// Lets the lights over a place's open room gates pulse, as the player enters it. A light that
    /// starts invisible waits for GrmEventLightOn.
    void GrmLightOn(const std::string& place);
    void GrmEventLightOn(const std::string& focus);

    // -- the device

    bool isTablet() const { return engine.platform.tablet; }
    /// How far above a finger a dragged thing is held, so that it can be seen; 0 for a mouse.
    double finger() const;
    /// The language of a phone or tablet, if the game is translated into it; otherwise "en".
    std::string ios_lang() const;
    /// Sets whether two fingers can enlarge the picture: with `zoom`, and only in a hidden-object
    /// scene.
    void Scale(bool zoom);
    void AndroidBackPressed();

    // -- web pages: the address for "more games" is "more_games_page" in the configuration

    bool HasPage(const std::string& page) const;
    void OpenPage(const std::string& page);

    // -- analytics

    /// Reports that a puzzle or a scene has been opened, left or won: each only once per level.
    void LogEvent(const std::string& event, const std::string& status, bool win = false);
    bool skip_mg = false; // the running puzzle was skipped

  private:
    void hide_popup_after(double seconds);
    void pulse(const std::string& focus);

    std::set<std::string> lit_; // switched on by a step
    std::set<std::string> logevent_array_;
};

} // namespace game
