// Windows over everything else, the last one opened on top. Only that one takes clicks; those below
// are dimmed.
#pragma once

#include "game/interface/widget.h"

#include <vector>

namespace game {

class IntWindow : public Widget {
  public:
    explicit IntWindow(const Services& services);
    void Init(double pos_z) override;

    /// Opens a window that `opener` fills. It grows out of the point `from`, and shrinks back into
    /// it. If it is open already, only `opener` runs.
    void Show(const std::string& window, const Action& opener, Vec from);
    /// Closes a window, which has to be the top one.
    void Hide(const std::string& window);

    /// Called by the back key: closes what lies on top of the interface. False if there is nothing
    /// to close.
    bool GetIntShown();

  private:
    struct Open {
        std::string window;
        Vec from;
    };
    void shade(const std::string& window);
    void brighten(const std::string& window);
    void take_input(const std::string& window);

    std::vector<Open> stack_; // bottom first
};

} // namespace game
