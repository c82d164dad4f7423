// The strip at the upper edge of the screen with a remark of the hero, or of somebody else. It
// stays until another remark replaces it or it is clicked; once there was time to read it, any
// press closes it.
#pragma once

#include "game/interface/interface.h"
#include "game/interface/widget.h"

#include <optional>

namespace game {

class IntBlackBarText : public Widget {
  public:
    explicit IntBlackBarText(const Services& services);

    void Show(const std::string& text_id, const Speaker& speaker = {});
    void Hide();

    /// Silences the speaker and hides his lips; `zone` is given if it closes with the speaker in
    /// it.
    void HideLipSink(const std::string& zone = "");

  private:
    struct Remark {
        std::string text_id;
        Speaker speaker;
    };
    void hide(std::optional<Remark> next);
    void show(const Remark& remark);
    void show_portrait(const std::string& character);
    bool speak(const Speaker& speaker);
    std::string place() const;

    std::optional<Remark> next_; // comes when the one on screen has gone
    Speaker speaking_;
    bool isalreadyshow_ = false;
};

} // namespace game
