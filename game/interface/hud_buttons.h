// The small buttons around the scene. A click sends a message to the core, which knows what to do.
#pragma once

#include "game/interface/widget.h"

namespace game {

/// A click on "obj_<name>" sends `event`; under the pointer the button lights up.
class HudButton : public Widget {
  protected:
    HudButton(const Services& services, const std::string& name, std::string event, Edge edge,
              const std::string& light = "_focus");

    virtual void MouseDown();
    virtual void MouseEnter();
    virtual void MouseLeave();

    // For buttons that are not always there.
    void slide_in();
    void slide_out();

    const std::string button, focus;

  private:
    const std::string event_;
};

/// Opens the strategy guide.
class IntButtonGuide : public HudButton {
  public:
    explicit IntButtonGuide(const Services& services);

  private:
    void MouseDown() override;
    void MouseEnter() override;
    void MouseLeave() override;
};

/// Opens the travel map.
class IntButtonMap : public HudButton {
  public:
    explicit IntButtonMap(const Services& services);

    void Lock();
    void UnLock();

  private:
    void MouseEnter() override;
    void MouseLeave() override;
};

/// Opens the options.
class IntButtonMenu : public HudButton {
  public:
    explicit IntButtonMenu(const Services& services);

  private:
    void WideScreenUpdate() override;
};

/// Shows the rules of the running puzzle; hidden while none runs.
class IntButtonInfo : public HudButton {
  public:
    explicit IntButtonInfo(const Services& services);

    /// Slides the button in or, if it is there already, only changes to another puzzle.
    void Show(const std::string& minigame);
    void Hide();

    std::string ShowForGame; // the puzzle, without its prefix; "" while the button is away
};

/// Resets the running puzzle.
class IntButtonReset : public HudButton {
  public:
    explicit IntButtonReset(const Services& services);

    void Show() { slide_in(); }
    void Hide() { slide_out(); }
};

/// A button on the inventory, which stays open while the pointer is on the button, too.
class InventoryButton : public HudButton {
  protected:
    using HudButton::HudButton;
    void MouseEnter() override;
    void MouseLeave() override;
};

/// The pin, which keeps the inventory open.
class IntButtonLock : public InventoryButton {
  public:
    explicit IntButtonLock(const Services& services);
    void Init(double pos_z) override;

    /// Shows whether the inventory hides by itself, and sends that as a message.
    void SetLock(bool hides);

  private:
    void MouseDown() override;
};

/// Shows the player's present task; hidden while there is none.
class IntButtonTask : public InventoryButton {
  public:
    explicit IntButtonTask(const Services& services);
    void Init(double pos_z) override;

    void Update(bool shown);
    /// To be called when a step is done: it may bring the next task, or end the present one.
    void Update_FromSetEventDone(const std::string& step);

  private:
    void MouseDown() override;
};

} // namespace game
