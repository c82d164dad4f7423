// The close-up of an item of several parts. It grows out of the item's slot in the inventory;
// things are used and taken in it as in a zone.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntComplexInv : public Widget {
  public:
    explicit IntComplexInv(const Services& services);
    void Init(double pos_z) override;

    /// A click on such an item, named without its prefix: opens its close-up, or closes the one
    /// that is open.
    void ShowComplexItem(const std::string& item);

    // `close_up` is "inv_complex_<item>"; it replaces one that is open. Both functions do nothing
    // while a close-up opens or closes.
    void Show(const std::string& close_up);
    void Hide();

    bool CloseByKey() override;
    bool IsOnScreen() const { return state_ == State::shown; }
    const std::string& GetCurrentName() const { return current_; }

  private:
    void run_hooks(const std::string& close_up, const std::string& step,
                   const std::string& operation);
    Vec slot(const std::string& close_up) const;
    bool holds(Vec point) const;
    bool only_things_to_take() const;
    void take_things();
    void close();
    void bind_highlight(const std::string& button, const std::string& focus, int cursor);

    enum class State { hidden, showing, shown, hiding } state_ = State::hidden;
    std::string current_; // "" while hidden
    std::string next_;    // opens when this one has closed
};

} // namespace game
