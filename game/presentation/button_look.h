// The captions and lights of buttons: warm letters, white under the pointer,
// with a glow behind them.
#pragma once

#include "game/core/module.h"

namespace game {

class ButtonLook : public Module {
  public:
    explicit ButtonLook(const Services& services);

    /// Gives the captions of the game's own dialogs their look, once these are loaded.
    void Init();

    /// Gives captions the usual look of buttons. With a size of 0 they keep their own.
    void SetButtonTextColor(const std::vector<std::string>& captions, double size = 20);

    static constexpr Color ButtonTextColorEnter = {1, 1, 1};
    static constexpr Color ButtonTextColorLeave = {1, 0.95, 0.82};

    /// The click sound that every button of a dialog makes.
    void DialogButtonMouseDown();

    /// Makes "obj_<button>" and its caption light up under the pointer.
    void BindHover(const std::string& button);

    // The light on a dialog's buttons, check boxes and sliders.
    void DialogButtonMouseEnter(const std::string& dialog_name, const std::string& side);
    void DialogButtonMouseLeave(const std::string& dialog_name, const std::string& side);
    void DialogCheckMouseEnter(const std::string& sender);
    void DialogCheckMouseLeave(const std::string& sender);
    void DialogOptionsScrollMouseEnter(const std::string& sender, const std::string& slider);
    void DialogOptionsScrollMouseLeave(const std::string& sender, const std::string& slider);

  private:
    void light(const std::string& thing, double to);
    void light_button(const std::string& button, double to, Color color);
};

} // namespace game
