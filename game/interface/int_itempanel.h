// The panel of a hidden-object scene in which things are put back: they lie in its slots, and the
// player drags them to their places.
#pragma once

#include "game/interface/ho_list.h"
#include "game/interface/slot_strip.h"

#include <map>

namespace game {

class IntItemPanel : public SlotStrip {
  public:
    explicit IntItemPanel(const Services& services);

    void Show(const std::vector<HoItem>& list);
    void Hide();
    /// Removes a thing that has been put in its place.
    void DeleteObject(const std::string& item);
    /// Points at a thing that can be put back now, and at its place.
    void ShowHoHint();

  private:
    std::map<std::string, std::vector<std::string>> hints_; // of the things shown
    std::string items_hub_;                                 // where the scene keeps them
    bool hidden_ = false;
};

} // namespace game
