// Films over the whole scene, with a way to skip them and a line of subtitles. The caller plays the
// film, and hides the dialog at its end.
#pragma once

#include "game/interface/skip_caption.h"
#include "game/interface/widget.h"

#include <optional>

namespace game {

class IntDialogVideo : public Widget {
  public:
    explicit IntDialogVideo(const Services& services);

    /// Does nothing while a film is shown. With "" for a film, the dialog only covers the scene.
    void Show(const std::string& video, bool block_input, Action skip, double skip_delay);
    void Hide();
    void SkipClick();

    void ShowSubtitle(const std::string& text_id);
    void HideSubtitle();

    /// The film that is shown, or "" if the dialog only covers the scene; nothing once it closes.
    const std::optional<std::string>& GetDialogVideoActive() const { return object_current_; }

  private:
    void WideScreenUpdate() override { skip_caption_.keep_to_edge(wider()); }
    void remove_faded();

    SkipCaption skip_caption_;
    std::optional<std::string> object_current_, object_fading_;
    Action skip_func_;
};

} // namespace game
