// The strip at the upper edge of the screen with what the hero remarks, or somebody else. It stays
// until another remark takes its place or it is clicked, and once it could be read, any press ends
// it.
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
    /// Only that remark, on the strip or about to come.
    void TakeBack(const std::string& text_id);

    /// Who speaks falls silent and closes his mouth; `zone` is given when he goes with it.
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
