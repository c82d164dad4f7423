// The hint button and the skip button. A click asks the rules for a hint, or the puzzle to solve
// itself; when they have used up the charge, the button charges again, and a film inside it shows
// how far it is.
#pragma once

#include "game/interface/widget.h"

namespace game {

class RechargeButton : public Widget {
  public:
    void Show();
    void Hide();

    /// Starts a charge with that share of it still to come: 0 is ready at once, 1 a whole charge.
    void Reload(double share);
    /// The share still to come. A whole charge is above 1 at first, while its opening plays.
    double GetTime() const;

  protected:
    struct Kind {
        std::string name;    // "hint" or "skip"
        std::string film;    // shows how far the charge is
        std::string opening; // plays first
        double casual;       // part of the configured time in the casual mode
        int pauses_a_second; // the idle clips rest for 3 to 5 s, in such steps
        int cheat_key;       // charges the button at once
    };
    RechargeButton(const Services& services, Kind kind);

    virtual void MouseDown() = 0;
    /// A whole charge has begun.
    virtual void opens() {}
    virtual void charged() { ChangeToStatic(); }
    virtual void ChangeToStatic();

    void play_opening();
    void SetHardcore(bool hardcore);
    double full_time() const;
    void follow_timer();
    /// "spr_int_button_hint_focus" of "spr", "focus".
    std::string part(const char* start, const char* end) const;

    const Kind kind_;
    const std::string timer_;
    double film_time_ = 0; // how long the film takes; 0 before the first charge
    bool charging_ = false;

  private:
    void WideScreenUpdate() override;
    void ChangeToReload();
    void StartAnimStaticCicle();
    void StopAnimStaticCicle();

    std::vector<std::string> statics_; // clips that play now and then while the button is ready
};

class IntButtonHint : public RechargeButton {
  public:
    explicit IntButtonHint(const Services& services);

    void MouseDown() override;
    /// To be called when a hint has been shown.
    void StartAnimReloadBegin() { play_opening(); }
    /// To be called when the game's mode has changed: the share that is left stays the same.
    void ReloadGameUpdate();
    /// Moves the button for the secret game, and removes its background.
    void ChangeParams(Vec at);

  private:
    void charged() override;
};

class IntButtonSkip : public RechargeButton {
  public:
    explicit IntButtonSkip(const Services& services);

    void MouseDown() override;

  private:
    void opens() override { play_opening(); }
    void ChangeToStatic() override;
};

} // namespace game
