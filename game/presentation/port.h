// What the game does for telephones and tablets, and for every other player too: taps that do not
// fall through while the picture changes, tooltips by tap, open ways that show themselves by a
// light of their own, the back key.
#pragma once

#include "game/core/module.h"

#include <set>

namespace game {

class Port : public Module {
  public:
    explicit Port(const Services& services);

    // -- taps

    /// Taps reach nothing in the level for that long, counted from the last call.
    void TapDown(double t = 0.7);

    /// The things that lie there now show their tooltips when they are tapped, not under the
    /// pointer.
    void InventoryPopupInit(const std::string& items);
    /// A tooltip stands: it goes by itself.
    void ShowPopUp();
    /// The same with a text of its own. Nobody calls it yet.
    void ShowPopUpHO(const std::string& text_id);
    /// The place changes, and what was tapped open closes.
    void ClosePopup();
    bool active_popup = false;

    // -- the light over a way out of a place

    /// Whoever enters a place sees which of its room gates are open. A light that starts invisible
    /// waits for GrmEventLightOn.
    void GrmLightOn(const std::string& place);
    void GrmEventLightOn(const std::string& focus);

    // -- the machine

    bool isTablet() const { return engine.platform.tablet; }
    /// A language that the game is translated into.
    std::string ios_lang() const;
    /// Fingers may enlarge the picture where there is something small to find.
    void Scale(bool zoom);
    void AndroidBackPressed();

    // -- pages on the net: the configuration gives "more games" as "more_games_page"

    bool HasPage(const std::string& page) const;
    void OpenPage(const std::string& page);

    // -- what is reported of play

    /// A puzzle or a scene opens, or closes, perhaps won. Told once a level.
    void LogEvent(const std::string& event, const std::string& status, bool win = false);
    bool skip_mg = false; // the running puzzle ends by a skip

  private:
    void hide_popup_after(double seconds);
    void pulse(const std::string& focus);

    std::set<std::string> lit_; // by a step
    std::set<std::string> logevent_array_;
};

} // namespace game
