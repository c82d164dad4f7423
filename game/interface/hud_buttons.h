// The small buttons around the scene. A click is told to the core, which knows what it means.
#pragma once

#include "game/interface/widget.h"

namespace game {

/// A click on "obj_<name>" sends its event; a light on it goes on under the pointer.
class HudButton : public Widget {
  protected:
    HudButton(const Services& services, const std::string& name, std::string event, Edge edge,
              const std::string& light = "_focus");

    virtual void MouseDown();
    virtual void MouseEnter();
    virtual void MouseLeave();

    // For those that are there only now and then.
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

/// Tells the rules of the puzzle that runs, and stays away while none does.
class IntButtonInfo : public HudButton {
  public:
    explicit IntButtonInfo(const Services& services);

    /// While it is there it only changes to another puzzle.
    void Show(const std::string& minigame);
    void Hide();

    std::string ShowForGame; // the puzzle, without its prefix; "" while the button is away
};

/// Begins that puzzle anew.
class IntButtonReset : public HudButton {
  public:
    explicit IntButtonReset(const Services& services);

    void Show() { slide_in(); }
    void Hide() { slide_out(); }
};

/// A button on the inventory. Under the pointer it keeps the inventory open, as that itself does.
class InventoryButton : public HudButton {
  protected:
    using HudButton::HudButton;
    void MouseEnter() override;
    void MouseLeave() override;
};

/// The pin, which keeps it open.
class IntButtonLock : public InventoryButton {
  public:
    explicit IntButtonLock(const Services& services);
    void Init(double pos_z) override;

    /// Shows whether the inventory hides by itself, and tells it.
    void SetLock(bool hides);

  private:
    void MouseDown() override;
};

/// What the player has to do now; away while he has no task.
class IntButtonTask : public InventoryButton {
  public:
    explicit IntButtonTask(const Services& services);
    void Init(double pos_z) override;

    void Update(bool shown);
    /// A step of the story may bring the next task, or end the present one.
    void Update_FromSetEventDone(const std::string& step);

  private:
    void MouseDown() override;
};

} // namespace game
