// The inventory: what the player carries. It slides away when nobody needs it, unless it is pinned.
#pragma once

#include "game/interface/slot_strip.h"

#include <map>
#include <set>

namespace game {

class IntInventory : public SlotStrip {
  public:
    explicit IntInventory(const Services& services);

    /// One more of an item. What the player has picked up flies into the item's slot; `arrived` is
    /// called when it lands there, or at once where nothing flies.
    void AddObject(const std::string& item, std::string scene_object, Action arrived);
    /// All of it, however many came.
    void DeleteObject(const std::string& item);
    /// By item, how many of its parts are in the air that tell of their arrival. An item has an
    /// entry from its first such part on.
    const std::map<std::string, int>& InventoryItemAddFly() const { return arriving_; }

    /// Opens the strip if there is a reason: the pointer, something in the air, the pin.
    void Show(bool mouse_over = false);
    /// Closes it in a moment, if there is none then.
    void Hide();
    /// The pointer has left, which was a reason.
    void MouseLeave();

    /// Off: the strip is pinned open, with `force` at once.
    void SetAutohide(bool flag, bool force);
    bool GetAutohide() const { return autohide_; }
    /// Opens the strip for a while, and lets go of it again.
    void TempLock(bool on);

    /// Only slides it up, for whoever points at something in it.
    void ShowAnim();

  private:
    void arrange() override;
    void ArrowClick(int step) override;
    void hovered(bool over) override { over ? Show(true) : MouseLeave(); }
    void landed() override { MouseLeave(); }

    void fly_in(const std::string& item, const std::string& scene_object, Action arrived);
    void flutter();

    std::map<std::string, int> came_, arriving_;
    std::set<std::string> picked_up_; // each thing of the scene flies once, however fast one clicks
    bool open_ = false, autohide_ = true, mouse_over_ = false, moving_ = false, held_ = false;
};

} // namespace game
