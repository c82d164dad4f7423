// Windows over everything else, the last one opened on top. Only that one takes clicks; those below
// lie in the dark.
#pragma once

#include "game/interface/widget.h"

#include <vector>

namespace game {

class IntWindow : public Widget {
  public:
    explicit IntWindow(const Services& services);
    void Init(double pos_z) override;

    /// The opener fills the window; it runs again for one that is open already.
    void Show(const std::string& window, const Action& opener);
    /// Only ever the top one.
    void Hide(const std::string& window);

    /// The back key: closes what lies on top of the interface, and tells whether there was
    /// anything.
    bool GetIntShown();

  private:
    void shade(const std::string& window);
    void brighten(const std::string& window);

    std::vector<std::string> stack_; // bottom first
};

} // namespace game
