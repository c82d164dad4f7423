// The inventory: what the player carries. It slides away when it is not needed, unless it is
// pinned.
#pragma once

#include "game/interface/slot_strip.h"

#include <map>
#include <set>

namespace game {

class IntInventory : public SlotStrip {
  public:
    explicit IntInventory(const Services& services);

    /// Adds one of an item. The thing that the player has picked up flies into the item's slot;
    /// `arrived` is called when it lands there, or at once if nothing flies.
    void AddObject(const std::string& item, std::string scene_object, Action arrived);
    /// Removes an item, however many of it were added.
    void DeleteObject(const std::string& item);
    /// By item, how many of its parts that were added with an `arrived` are still in the air. An
    /// item has an entry from its first such part on.
    const std::map<std::string, int>& InventoryItemAddFly() const { return arriving_; }

    /// Opens the strip if there is a reason: the pointer, something in the air, the pin.
    void Show(bool mouse_over = false);
    /// Closes the strip in a moment, if there is no such reason by then.
    void Hide();
    /// To be called when the pointer has left the strip, which was such a reason.
    void MouseLeave();

    /// Sets whether the strip hides by itself. If not, it is pinned open; with `force`, it opens at
    /// once.
    void SetAutohide(bool flag, bool force);
    bool GetAutohide() const { return autohide_; }
    /// Holds the strip open, or lets go of it again.
    void TempLock(bool on);

    /// Slides the strip up to point at something in it; it does not count as open.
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
