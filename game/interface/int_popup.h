// The tooltip: a short text in a frame that grows out of the pointer when it rests on a thing.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntPopup : public Widget {
  public:
    explicit IntPopup(const Services& services);
    void Init(double pos_z) override;

    /// Hides the present tooltip, and shows another after a moment. If it is called again in that
    /// time, only the last one appears.
    void Show(const std::string& text_id, const std::vector<std::string>& parameters = {});
    void Hide();

  private:
    void grow_from_pointer(const std::string& text_id, const std::vector<std::string>& parameters);
    Vec beside(Vec point, double w, double h) const;

    bool ishide_ = true;
};

} // namespace game
